#pragma once

#include "items/data/ItemData.h"

#include "core/RewardTempleteValue.h"
#include "core/Store.h"

#include <vector>

// A reward for each day, level or title, by its number.
struct RewardTemplete {
    uint8_t id = 0;
    std::vector<RewardTempleteValue> rewards;
};

// Whether a reward of the reward centre has been taken.
struct DailyRewardValue {
    enum Type : uint8_t { Title = 1, Daily = 2, Level = 3, Guild = 4 };

    uint8_t type = 0, value = 0, isGet = 0;
};

// How often a day an item can be used.
struct ItemLimitData {
    int useCount = 0, limitCount = 0;
    bool isUsedUp() const { return useCount >= limitCount; }
};

// The bag: every item the player owns, and the tables that say what items are.
class ItemManager : public Store<ItemManager>
{
public:
    using Items = std::vector<Ref<ItemData>>;

    ItemManager();

    // The bag: what is worn first, then by grade, level and number of the item.
    const Items& getItemArray() const { return m_items; }
    Items itemsOf(ItemKind kind) const;             // boxes and pills before all other things
    ItemData* getItemDataByUID(uint64_t uid) const; // null when it isn't there any more
    int getItemEntityCount(uint16_t itemID) const;
    int64_t getOwned(uint16_t itemID) const; // the same, also for the currencies that stand in the table of items
    void removeItem(uint16_t itemID, int number); // what a reply says was paid
    ItemLimitData* getItemLimitDataByID(uint16_t itemID); // null for items that have none

    // How many things the pieces in the bag make now.
    int getCanComposNum(const ItemData& piece) const;
    int getStarOfMade(const ItemTemplete& piece) const;
    uint16_t
    getCommonPiece(const ItemTemplete& piece) const; // the universal one for the last of these; 0 = none
    int getCanComposItemNum() const { return getCanComposNumOf(ItemKind::ItemPiece); }
    int getCanComposGerNum() const { return getCanComposNumOf(ItemKind::GeneralPiece); }

    const ItemTemplete* getItemTempleteByID(uint16_t itemID) const;
    // "青龙偃月刀 +3"
    std::string realName(const ItemData& item) const;

    // The reward centre.
    std::vector<DailyRewardValue> dailyStates;
    uint8_t dailyGuildState = 0, dailyGuildLv = 0;
    uint8_t newHandDayState = 0, newHandDay = 0;
    bool showsDailyRewards = false; // a window shows them as they come, not as a sum at the end
    std::vector<RewardTemplete> dailyRewards, levelRewards, titleRewards, familyRewards, newHandRewards;
    static const RewardTemplete* rewardWith(const std::vector<RewardTemplete>& rewards, int id);

    void cs_item_bag();
    void cs_item_equip();
    void cs_item_limit();
    void cs_item_compound(uint16_t pieceID);
    void cs_daily_get_list();
    void cs_daily_draw(uint8_t type);

private:
    void sc_item_bag(SerBuffer& reply);
    void sc_item_new(SerBuffer& reply);
    void sc_item_equip(SerBuffer& reply);
    void sc_item_update(SerBuffer& reply);
    void sc_item_delete_notify(SerBuffer& reply);
    void sc_item_update_rank(SerBuffer& reply);
    void sc_item_compound(SerBuffer& reply);
    void sc_item_limit(SerBuffer& reply);
    void sc_daily_get_list(SerBuffer& reply);
    void sc_daily_draw(SerBuffer& reply);

    void readTables();
    void sortItemDataArray();
    int getCanComposNumOf(ItemKind kind) const;

    Items m_items;
    std::map<uint16_t, ItemLimitData> m_limits;
    std::map<uint16_t, ItemTemplete> m_templetes;
};
