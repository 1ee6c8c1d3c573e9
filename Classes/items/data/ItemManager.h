#pragma once

#include "items/data/ItemData.h"

#include "core/RewardTempleteValue.h"
#include "core/Store.h"

#include <vector>

// How often a day an item can be used.
struct ItemLimitData {
    int useCount = 0, limitCount = 0;
    bool isUsedUp() const { return useCount >= limitCount; }
};

// One item as messages tell it. What is worn says by whom and where, all other things how many there are.
Ref<ItemData> readItem(SerBuffer& reply, bool isWorn);

// The bag: every item the player owns, and the table that says what items are.
class ItemManager : public Store<ItemManager>
{
public:
    using Items = std::vector<Ref<ItemData>>;

    ItemManager();

    const ItemTemplete* getItemTempleteByID(uint16_t itemID) const; // null for an id that the table lacks

    // What is worn comes first, then the best.
    const Items& getItemArray() const { return m_items; }
    Items itemsOf(ItemKind kind) const;             // boxes and pills before all other things
    ItemData* getItemDataByUID(uint64_t uid) const; // null when it isn't there any more
    int getItemEntityCount(uint16_t itemID) const;
    bool affords(const std::vector<RewardTempleteValue>& price) const; // items and currencies
    void removeItemByTypeID(uint16_t itemID, int number);              // what a reply says was paid
    ItemLimitData* getItemLimitDataByID(uint16_t itemID);              // null for items that have none

    // Pieces make an item or a general. Universal ones can stand in for the last of them.
    int getCanComposNum(const ItemData& pieces) const; // how many, now
    int getCanComposItemNum() const { return getCanComposNumOf(ItemKind::ItemPiece); }
    int getCanComposGerNum() const { return getCanComposNumOf(ItemKind::GeneralPiece); }
    int getStarOfMade(const ItemTemplete& piece) const;
    uint16_t getCommonPiece(const ItemTemplete& piece) const; // 0 = none

    void cs_item_bag();
    void cs_item_equip();
    void cs_item_limit();
    void cs_item_compound(uint16_t pieceID);

private:
    void sc_item_bag(SerBuffer& reply);
    void sc_item_new(SerBuffer& reply);
    void sc_item_equip(SerBuffer& reply);
    void sc_item_update(SerBuffer& reply);
    void sc_item_delete_notify(SerBuffer& reply);
    void sc_item_update_rank(SerBuffer& reply);
    void sc_item_limit(SerBuffer& reply);
    void sc_item_compound(SerBuffer& reply);

    void add(const Items& items);
    int getCanComposNumOf(ItemKind kind) const;

    Items m_items;
    std::map<uint16_t, ItemLimitData> m_limits;
    std::map<uint16_t, ItemTemplete> m_templetes;
};
