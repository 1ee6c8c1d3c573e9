/*
 * Shows the fighter whose history was last asked for, with a row for each attack on him, and lets
 * the lord attack him if he is a foe. Nothing of this is kept here: each draw reads the checked
 * fighter, the history and the lord's remaining attacks from the war's data manager, and attack()
 * hands over to it too. The fighter and his history must have been fetched before the window
 * opens.
 */
#include "guild/war/ZR_LayerUnionFightDetail.h"

#include "guild/war/data/ZR_UnionWarDataManager.h"

#include "core/text/Text.h"
#include "ui/Countdown.h"
#include "ui/message/ZR_Message.h"

static ZR_UnionWarDataManager* war() { return ZR_UnionWarDataManager::getInstance(); }

namespace {

// "第二十一战"
std::string ordinal(int number)
{
    // Suffix is 50000090 and Ten 50000100, so the digits 1 to 9 must stay at 50000091 to 50000099.
    // 21 gives prefix, 2, ten, 1, suffix; 10 gives only ten between prefix and suffix, as a single
    // ten takes no digit before it and a zero gives no text.
    enum { Prefix = 50000089, Suffix, Ten = 50000100 };
    const auto digit = [](int value) { return value > 0 ? getText(Suffix + value) : std::string(); };
    const int tens = number / 10 % 10;
    std::string text = getText(Prefix);
    if (tens > 1) text += digit(tens);
    if (tens > 0) text += getText(Ten);
    return text + digit(number % 10) + getText(Suffix);
}

// An attack on him, or room for one.
class ZR_NodeUnionFightDetailUnite : public View
{
public:
    ZR_NodeUnionFightDetailUnite(const ZR_UnionFighteRecord* record, int index)
    {
        Ref<Label> m_pLabelName, m_pName1;
        Ref<Node> m_pWin1, m_pFail1, m_pNotStart1, m_pStar[3];
        BIND(m_pLabelName, m_pName1, m_pWin1, m_pFail1, m_pNotStart1);
        for (int star = 0; star < 3; ++star) bind("m_pStar" + std::to_string(star), m_pStar[star]);
        open("ccbfiles/obj_warfare_unit_01.ccbi");

        m_pLabelName->setText(ordinal(index + 1));
        m_pName1->setText(record ? record->Name1 : "");
        m_pNotStart1->setVisible(!record);
        m_pWin1->setVisible(record && record->isWon);
        m_pFail1->setVisible(record && !record->isWon);
        for (int star = 0; star < 3; ++star) m_pStar[star]->setVisible(record && star < record->WinStar);
    }
};

}

ZR_LayerUnionFightDetail::ZR_LayerUnionFightDetail()
{
    BIND(m_pRoleName, m_pCamp, m_pNode, m_pScroller);
    click("onBattleClick", [this] { attack(); });
    click("onCloseClick", [this] { popLayer(); });
    open("ccbfiles/gui_role_warfare.ccbi");
    follow<ZR_UnionWarDataManager>();
    whenOver(this, war()->BattleTime, [this] { popLayer(); }); // the map leads on to the result
}

void ZR_LayerUnionFightDetail::attack()
{
    constexpr int nothingToWin = 50000046, yes = 10000014, no = 10000003;
    const auto* fighter = war()->NowCheckFighter();
    if (!fighter) return;
    // DefineTimes falls with the stars that attacks take from him; at 0 the lord is asked first
    // whether he wants to attack all the same.
    if (fighter->DefineTimes > 0) return war()->cs_family_fight_attack();
    ZR_Message::box(
        {.title = "", .text = getText(nothingToWin), .yes = getText(yes), .no = getText(no), .then = [] {
             war()->cs_family_fight_attack();
         }});
}

void ZR_LayerUnionFightDetail::showGuild()
{
    constexpr size_t attacks = 3; // that there is room for, at least
    const auto* fighter = war()->NowCheckFighter();
    const auto* self = war()->IFighter();
    const auto& history = war()->history;
    if (fighter) {
        m_pRoleName->setText(fighter->name);
        m_pCamp->setPicture(fillIn("camp_%s_%s.png", war()->CheckIsOur ? "own" : "foe",
                                   fighter->FamilyTitle ? "fort" : "tent"));
    }
    m_pNode->setVisible(fighter && !war()->CheckIsOur && self && self->AttackTimes > 0);
    // Rows are built by index from a copy of the history, as the manager's own can be replaced or
    // grow meanwhile. One attack gives its record in row 0 and null in rows 1 and 2, which show as
    // not started.
    m_pScroller->showRows(int(std::max(history.size(), attacks)), [history](int index) {
        const auto* record = index < int(history.size()) ? &history[size_t(index)] : nullptr;
        return make<ZR_NodeUnionFightDetailUnite>(record, index);
    });
    if (history.size() >= attacks) m_pScroller->leadTo(int(history.size()) - 1);
}
