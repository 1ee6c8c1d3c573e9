#pragma once

#include "items/data/ItemData.h"

#include "ui/ChoiceRow.h"

#include "engine/nodes/Sprite.h"

#include <functional>

class ZR_LayerWindow;

// One of the player's items in a list: what it is, what it gives, who wears it, and what can be done with it there.
//     list->show(items, [](auto& item, int) { return make<ZR_NodeItemUnit>(*item, ZR_NodeItemUnit::Equipment); });
//     list->show(items, [this](auto& item, int) {
//         return make<ZR_NodeItemUnit>(*item, ZR_NodeItemUnit::Choose, [this](auto& row) { choose(row.uid()); });
//     });
class ZR_NodeItemUnit : public ChoiceRow
{
public:
    enum Use {
        // The row itself knows what its buttons do, and leads on from the window that it stands in.
        Equipment,    // raise its level and its rank, or forge something greater of it
        Treasure,     // feed it, or rob others of theirs
        WornTreasure, // feed it
        Other,        // open it, if it is a box or a pill
        // `pressed` hears the row's button.
        Wear,
        Choose,
        Mark, // as one of several
    };
    ZR_NodeItemUnit(const ItemData& item, Use use, std::function<void(ZR_NodeItemUnit& row)> pressed = {});

    uint64_t uid() const { return m_uid; }
    void choose() override;
    bool isMarked() const { return isChecked->visible(); }
    void setMarked(bool marked) { isChecked->setVisible(marked); }

private:
    void show(const ItemData& item);
    void showButtons(const ItemData& item, Use use);
    template <class Window>
    void leadTo(std::string_view button); // on from the list
    void unpack();

    uint64_t m_uid;
    std::function<void(ZR_NodeItemUnit& row)> m_pressed;

    Ref<Node> PositionSign, sheen;
    Ref<Label> name, beEquip, Exp, Description;
    std::array<Ref<Sprite>, 7> m_stars;
    std::array<Ref<Sprite>, 4> m_icons; // of what it gives
    std::array<Ref<Label>, 4> m_values;

    Ref<Node> m_button; // the one of this use, or two
    Ref<Node> m_pEnhanceNode, m_pForgeNode, rob, isChecked;
};
