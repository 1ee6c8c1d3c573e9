/*
 * Checks who wears an item and what is offered for a place. `comes` delivers items through message
 * 10605, and `offered` and `worn` read the manager afterwards. Equipping and taking off only ask
 * the server, so a test has to play the answer before it looks for the change.
 */
#include "Upstairs.h"
#include "items/data/ItemManager.h"

// What two generals wear, by the game's own table.
class Wardrobe : public TablesTest
{
protected:
    Wardrobe() { items = ItemManager::getInstance(); }

    // A `general` of 0 means that nobody wears the item.
    static void comes(uint64_t uid, uint16_t type, uint64_t general = 0, uint8_t place = 0)
    {
        hear(Request(10605).u16(1).u64(uid).u16(type).u8(1).u8(0).u64(general).u8(place).u32(0).u16(0));
    }
    std::vector<uint64_t> offered(uint64_t general, int place) const
    {
        std::vector<uint64_t> uids;
        for (const auto& item : items->getCanEquipArray(general, place)) uids.push_back(item->itemUID);
        return uids;
    }
    uint64_t worn(uint64_t general, int place) const
    {
        const ItemData* item = items->getWornItem(general, place);
        return item ? item->itemUID : 0;
    }
    ItemManager* items;
};

TEST_F(Wardrobe, AWeaponGoesFromOneToTheOther)
{
    comes(1, 121, 10, 1);
    comes(2, 114, 20, 1);
    comes(3, 101);
    comes(4, 208);                                            // an armour
    // 2 is missing because this general already wears it, and 4 because it doesn't fit the place.
    EXPECT_EQ(offered(20, 1), (std::vector<uint64_t>{3, 1})); // what is free comes first
    items->cs_item_up_equip(20, 1, *items->getItemDataByUID(1));
    hear(Request(10612).u8(1).u64(20).u8(1).u64(1));
    EXPECT_EQ(worn(20, 1), 1u);
    EXPECT_EQ(worn(10, 1), 0u);
    EXPECT_EQ(upstairs::asked, std::vector<std::string>{}) << "he sees it";
    EXPECT_EQ(offered(20, 1), (std::vector<uint64_t>{2, 3}));

    items->cs_item_down_equip(20, 1);
    // 2 is a refusal and carries no general or place, so the weapon stays on.
    hear(Request(10610).u8(2));
    EXPECT_EQ(worn(20, 1), 1u);
    items->cs_item_down_equip(20, 1);
    hear(Request(10610).u8(1).u64(20).u8(1));
    EXPECT_EQ(worn(20, 1), 0u);
}

TEST_F(Wardrobe, NoTwoTreasuresGiveTheSame)
{
    comes(1, 503, 10, 5);
    comes(2, 503);
    comes(3, 502);
    // The second 503 is held back, since the general already wears one in place 5.
    EXPECT_EQ(offered(10, 6), (std::vector<uint64_t>{3}));
    EXPECT_EQ(offered(10, 5), (std::vector<uint64_t>{3, 2})); // in its own place it can be replaced
}
