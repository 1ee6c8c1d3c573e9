#pragma once

#include "items/data/ItemData.h"

#include "core/RewardTempleteValue.h"
#include "core/Store.h"

#include <array>
#include <vector>

// How often a day an item can be used.
struct ItemLimitData {
    int useCount = 0, limitCount = 0;
    bool isUsedUp() const { return useCount >= limitCount; }
};

// What the server has made of the lord's things, for windows that celebrate it.
struct ItemRisen {
    uint64_t uid;
    std::vector<uint16_t> levels; // blow by blow
};
struct ItemRefined { // a piece of equipment, or a treasure that has been fed
    uint64_t uid;
};
struct ItemForged {
    uint64_t old, forged;
};
struct ThingsSold { // equipment, and what goes into the furnace, generals too
    std::vector<RewardTempleteValue> rewards;
    auto& gains() const { return rewards; }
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
    Items itemsOf(ItemKind kind) const;   // boxes and pills before all other things
    Items idleItems(ItemKind kind) const; // that nobody wears
    Items idleEquipment() const { return idleItems(ItemKind::Equipment); }
    ItemData* getItemDataByUID(uint64_t uid) const; // null when it isn't there any more
    int getItemEntityCount(uint16_t itemID) const;
    int getItemNumForExchangeByType(uint16_t itemID) const;            // fresh ones that nobody wears
    int getBoxCount() const;                                           // that wait to be opened
    bool affords(const std::vector<RewardTempleteValue>& price) const; // items and currencies
    void removeItemByTypeID(uint16_t itemID, int number);              // what a reply says was paid
    ItemLimitData* getItemLimitDataByID(uint16_t itemID);              // null for items that have none

    // Pieces make an item or a general. Universal ones can stand in for the last of them.
    Items piecesOf(ItemKind kind) const; // those that suffice first, then those of which there are most
    int getCanComposNum(const ItemData& pieces) const; // how many, now
    int getCanComposItemNum() const { return getCanComposNumOf(ItemKind::ItemPiece); }
    int getCanComposGerNum() const { return getCanComposNumOf(ItemKind::GeneralPiece); }
    static RewardTempleteValue madeOf(const ItemTemplete& piece);
    int getStarOfMade(const ItemTemplete& piece) const;
    static uint16_t getCommonPiece(ItemKind kind, int star); // that stands in for such pieces; 0 = none does

    // What making things better takes.
    uint32_t getItemCostByUID(uint64_t uid) const;        // what it is sold for
    uint32_t getEnhanceItemCostByUID(uint64_t uid) const; // silver for its next level
    int64_t getItemRankMoney(int rank, int star) const;   // silver that the rank has cost in all
    // Up to four; empty for what can't be forged.
    const std::vector<RewardTempleteValue>& getItemForgeTempleteByID(uint16_t breakthroughID) const;

    // Treasures learn from others that they take in.
    int getExpByRank(int rank, int star) const; // in all, at which the rank ends
    int getRankByExp(int exp, int star) const;
    float get_treasure_ratio(int star, int foodStar) const; // how much of a food's experience passes over
    int getTresureOtherAttributeValue(int attribute, int rank, int star) const;

    // What generals wear: 1 to 4 are weapon, armour, horse and helmet, 5 to 8 treasures.
    ItemData* getWornItem(uint64_t general, int place) const;  // null when there is nothing
    Items getCanEquipArray(uint64_t general, int place) const; // without what he wears there
    // No two of a general's treasures may give the same.
    bool canEquipTreasure(uint64_t general, int place, const ItemData& treasure) const;

    void cs_item_bag();
    void cs_item_equip();
    void cs_item_limit();
    void cs_item_compound(uint16_t pieceID);
    void cs_item_up_equip(uint64_t general, int place, const ItemData& item);
    void cs_item_down_equip(uint64_t general, int place);
    void cs_item_reinforce(uint64_t uid);                     // one level, or more with luck
    void cs_item_max_reinforce(uint64_t uid);                 // as far as silver and the lord's level reach
    void cs_item_up_rank(uint64_t uid, uint64_t materialUID); // 0 = forged from the materials of its recipe
    void cs_item_eat(uint64_t uid, const std::vector<uint64_t>& foods);
    void cs_item_sell(const Items& sold); // also into the furnace
    void cs_item_use(uint64_t uid, uint8_t number);

private:
    void sc_item_bag(SerBuffer& reply);
    void sc_item_new(SerBuffer& reply);
    void sc_item_equip(SerBuffer& reply);
    void sc_item_update(SerBuffer& reply);
    void sc_item_delete_notify(SerBuffer& reply);
    void sc_item_update_rank(SerBuffer& reply);
    void sc_item_limit(SerBuffer& reply);

    void readTables();
    void levelUp(const Question& question, uint64_t uid);
    void awaitForged(uint64_t general, uint8_t place);
    void takeForged(SerBuffer& reply, uint64_t general, uint8_t place);
    void add(const Items& items);
    void sort();
    uint64_t getWearer(uint64_t uid) const;                      // 0 = nobody, or there is no such item
    void putOn(ItemData& item, uint64_t general, uint8_t place); // in place of what is worn there
    void removeItemByUID(uint64_t uid);
    int getCanComposNumOf(ItemKind kind) const;

    Items m_items;
    std::map<uint16_t, ItemLimitData> m_limits;

    std::map<uint16_t, ItemTemplete> m_templetes;
    std::map<std::pair<int, int>, int64_t> m_rankCosts; // by star and rank
    std::map<uint16_t, std::vector<RewardTempleteValue>> m_forgeMaterials;
    std::array<std::array<int, 10>, 4> m_treasureExps{};    // by star, from two on, and rank
    std::map<std::pair<int, int>, float> m_treasureRatios;  // by star, and star of the food
    std::map<std::array<int, 3>, int> m_treasureAttributes; // by attribute, star and rank
};
