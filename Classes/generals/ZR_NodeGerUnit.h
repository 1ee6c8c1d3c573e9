#pragma once

#include "generals/data/GerData.h"

#include "ui/ChoiceRow.h"

#include <functional>

class ZR_LayerWindow;

// One of the player's generals in a list: who he is, how strong, and what can be done with him there.
class ZR_NodeGerUnit : public ChoiceRow
{
public:
    enum Use {
        Browse, // raise his level or his rank
        Change, // send him to a place of the lineup, unless he has one
        Choose,
        Mark, // as one of several, to be devoured or taken apart
    };
    // `pressed` hears the row's button; in Browse the row knows itself what to do.
    ZR_NodeGerUnit(const GerData& general, Use use, std::function<void(ZR_NodeGerUnit& row)> pressed = {});

    uint64_t uid() const { return m_uid; }
    void choose() override;
    bool isMarked() const { return onSoldSelect2->visible(); }
    void setMarked(bool marked) { onSoldSelect2->setVisible(marked); }
    void setIsHeadCanClick(bool can) { m_pHead->setEnabled(can); } // shows all about him

private:
    void lead(const Ref<ZR_LayerWindow>& window); // on from the list
    void show(const GerData& general);

    uint64_t m_uid;
    Use m_use;
    std::function<void(ZR_NodeGerUnit& row)> m_pressed;
    Ref<Button> m_pHead; // only while he isn't being chosen
    Ref<Label> level_name, text_level, text_attack, text_hp;
    Ref<Node> node_icon, sprite_inbattle, onSoldSelect2;
    Ref<Sprite> sprite_country;
    std::array<Ref<Sprite>, 7> m_stars;
    std::array<Ref<Node>, 4> m_uses;
};
