#pragma once

#include "team/GerSheet.h"

class GerCarousel;
class List;

// A general of the lineup, or one who helps, before the lord's armoury: what he wears, and what can be done for him. A
// swipe or a touch in the strip above turns to the next; ZR_TeamData::nowGer is the one who is shown.
class ZR_LayerGerEquipment : public GerSheet
{
public:
    ZR_LayerGerEquipment();

    void onResetWnd() override;

private:
    void bindAid();
    void clickDeeds();

    void turnTo(uint64_t uid);
    using Square = std::function<Ref<Node>()>; // of the strip, made when it comes into sight
    void showPortraits();
    Ref<Node> portraitOf(uint64_t uid);
    std::vector<Square> placesForMore();
    void showHim();
    void showAid(int place);

    void choose(int place); // what he wears there
    void exchange();        // him for another
    bool mustChooseDrill(const char* no);
    void drill();
    void openStars();

    std::vector<uint64_t> m_generals; // in the carousel: the lineup's, then those who help

    Ref<List> m_pNodeScroller;
    Ref<Node> scrollSize;
    Ref<Node> m_pPlate, m_pDeeds, m_pNobody; // the last one while the lineup is empty
    Ref<GerCarousel> m_cards;

    // Of a fighter, and of one who helps.
    std::array<Ref<Node>, 3> m_fighters, m_helpers;
    Ref<Label> m_pAidAddAtk, m_pAidAddHp;

    struct Bonus {
        Ref<Node> icon;
        Ref<Label> name, value;
    };
    std::array<Bonus, 3> m_bonuses; // as LiBox::Kind counts
    Ref<Label> m_pLabelFigterCovert, m_pAidAddAtkLi, m_pAidAddHpLi;
};

// What those who help are good for.
class ZR_LayerGerAidHelp : public ZR_LayerWindow
{
public:
    ZR_LayerGerAidHelp();
};
