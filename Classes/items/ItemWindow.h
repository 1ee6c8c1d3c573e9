#pragma once

#include "items/data/ItemManager.h"

#include "ui/CardWindow.h"

// What the windows that make an item better share: its name, and the cards of all of its kind to turn to.
class ItemWindow : public CardWindow
{
protected:
    explicit ItemWindow(uint64_t uid);

    // Null when it has gone.
    ItemData* item() const { return ItemManager::getInstance()->getItemDataByUID(m_uid); }

    // Opens the layout, which has room for the cards and a label for the name.
    void openWith(std::string_view file, std::string_view cards, std::string_view name);
    // Null when the item has gone: then the window goes, too.
    const ItemData* showCards(const std::function<bool(const ItemData&)>& leavesOut = {});

    void hailRank(std::string_view timeline); // one that it has just gained

private:
    Ref<Node> m_place;
    Ref<Label> m_name;
};
