/*
 * Fills the bag with hand-built messages and checks what leaves it: by sale, as a price, in the
 * furnace, by joining pieces or by use. A request is sent first and its reply heard afterwards,
 * and the bag may change only when that reply agrees. Equipment worn by general 7 is kept apart
 * from idle things, and most tests make sure that nothing takes it by mistake.
 */
#include "Upstairs.h"

#include "items/data/Offerings.h"

using upstairs::asked;
using Lines = std::vector<std::string>;
using Uids = std::vector<uint64_t>;

// What leaves the bag: 105 and 208 are equipment, 121 a five-star blade.
class Bag : public TablesTest
{
protected:
    Bag()
    {
        items = ItemManager::getInstance();
        ZR_GerManager::getInstance();
    }

    // Tells of one stack in the bag. It names no wearer, unlike isWorn(), which puts the item on
    // place 1 of general 7.
    static void has(uint64_t uid, uint16_t type, uint16_t number = 1)
    {
        hear(Request(10613).u16(1).u64(uid).u16(type).u8(1).u8(0).u16(number).u32(0).u16(0));
    }
    static void isWorn(uint64_t uid, uint16_t type)
    {
        hear(Request(10605).u16(1).u64(uid).u16(type).u8(1).u8(0).u64(7).u8(1).u32(0).u16(0));
    }
    // Tells of one general; uid and type are all that the tests vary.
    static void comes(uint64_t uid, uint16_t type)
    {
        hear(Request(10406).u64(uid).u16(type).u16(0).u16(1).u32(0).u32(0).u64(0).u64(0));
    }
    Uids idle() const
    {
        Uids uids;
        for (const auto& item : items->idleEquipment()) uids.push_back(item->itemUID);
        return uids;
    }

    ItemManager* items;
};

TEST_F(Bag, OnlyWhatWasChosenIsSoldAndOnlyWhenTheServerAgrees)
{
    has(1, 105), has(2, 105), has(3, 208), isWorn(4, 121);
    items->cs_item_sell({});
    EXPECT_EQ(asked, Lines{"toast 请先选择要出售的物品。"});

    // Looks the items up again for each sale, so the second request doesn't lean on what the first
    // one held.
    const auto sell = [this] {
        items->cs_item_sell({items->getItemDataByUID(1), items->getItemDataByUID(3)});
    };
    sell();
    hear(Request(10608).u8(3));
    EXPECT_EQ(asked.back(), "box 温馨提示|穿戴中的物品不能出售。");
    hear(Request(10608).u8(1)); // nobody has asked for this one
    // The refusal and the unasked success have changed nothing. 3 stands first because its type
    // 208 goes before 105.
    EXPECT_EQ(idle(), (Uids{3, 1, 2}));
    sell();
    // Arrives between the request and its reply. Only what was chosen when he asked may go, so 5
    // stays though it is of the same type as 1.
    has(5, 105);
    hear(Request(10608).u8(1).u16(0));
    EXPECT_EQ(idle(), (Uids{2, 5}));
}

TEST_F(Bag, WhatIsWornStaysWhenTheBagIsToldAnew)
{
    has(1, 105), has(2, 105), isWorn(4, 105);
    // Tells the bag as a whole: 1 isn't named and goes, 2 stays. What is worn isn't part of this
    // message and must survive it, and hearing of 4 once more must not double it.
    hear(Request(14028).u8(1).u8(1).u16(1).u64(2).u16(105).u8(3).u8(0).u16(1).u32(0).u16(0));
    isWorn(4, 105); // told again, too
    EXPECT_EQ(items->getItemArray().size(), 2u);
    EXPECT_EQ(items->getWornItem(7, 1)->itemUID, 4u);
    EXPECT_EQ(idle(), Uids{2});
}

TEST_F(Bag, APriceIsTakenFromAllStacksAndNeverFromAGeneral)
{
    has(1, 801, 3), has(2, 801, 60), has(3, 105), isWorn(4, 105);
    // Neither stack has to suffice alone: 3 + 60 - 50 leaves 13.
    items->removeItemByTypeID(801, 50);
    EXPECT_EQ(items->getItemEntityCount(801), 13);
    // Two are wanted but only 3 is idle. The worn one isn't taken to make up the number.
    items->removeItemByTypeID(105, 2);
    EXPECT_FALSE(items->getItemDataByUID(3));
    EXPECT_TRUE(items->getItemDataByUID(4));

    const auto affords = [this](uint16_t type) {
        return items->affords({{RewardTempleteValue::Item, type, 1}});
    };
    has(5, 601, 0), has(6, 208, 0); // nothing is left of a stack; equipment isn't counted
    EXPECT_FALSE(affords(601));
    EXPECT_TRUE(affords(208));
    EXPECT_FALSE(affords(105)) << "it is worn";
}

TEST_F(Bag, TheFurnaceForgetsWhatIsNeededElsewhere)
{
    Offerings offerings;
    for (uint64_t uid = 1; uid <= 5; ++uid) has(uid, 105);
    comes(1, 4), comes(2, 8), comes(3, 29); // the last has one star
    offerings.fillWithGenerals();
    offerings.fillWithItems();
    // Six things fill it: generals 1 and 2, since the one with a single star is left out, and four
    // of the five items. So item 5 finds no room.
    EXPECT_TRUE(offerings.isFull());
    EXPECT_FALSE(offerings.contains({.general = 3}));
    EXPECT_FALSE(offerings.add({.item = 5}));

    hear(Request(10412).u16(1).u64(1).u8(1).u16(0)); // into the lineup
    hear(Request(10619).u16(1).u64(3));
    // General 1 now fights and item 3 is gone, so 6 - 2 = 4 things remain.
    offerings.forgetLost();
    EXPECT_EQ(offerings.things().size(), 4u);
    EXPECT_TRUE(offerings.add({.item = 1}) || offerings.contains({.item = 1}));

    ZR_GerManager::getInstance()->cs_ger_sell(offerings.generals());
    hear(Request(10415).u8(9));
    EXPECT_EQ(asked.back(), "box 温馨提示|操作失败，请稍后再试。");
    // After a refusal the same offer can be made again. Only general 2 is still in it, so general
    // 1 outlives the sale.
    ZR_GerManager::getInstance()->cs_ger_sell(offerings.generals());
    hear(Request(10415).u8(1).u16(0));
    EXPECT_FALSE(ZR_GerManager::getInstance()->getGerDataByUID(2));
    EXPECT_TRUE(ZR_GerManager::getInstance()->getGerDataByUID(1));
}

TEST_F(Bag, PiecesThatSufficeStandFirst)
{
    // Piece 22119 needs 40: 38 and the two souls just suffice, so it stands before those that lack
    // more. 22205 suffices by itself. The other two don't, though 22118 has more pieces than
    // 22205.
    has(1, 22118, 12), has(2, 22205, 10), has(3, 22119, 38), has(4, 22206, 4), has(5, 21146, 2); // two souls
    std::vector<uint16_t> order;
    for (const auto& each : items->piecesOf(ItemKind::ItemPiece)) order.push_back(each->itemID);
    EXPECT_EQ(order, (std::vector<uint16_t>{22119, 22205, 22118, 22206}));

    items->cs_item_compound(22119);
    hear(Request(10632).u8(1).u16(22119));
    EXPECT_EQ(items->getItemEntityCount(22119), 0);
    EXPECT_EQ(items->getItemEntityCount(21146), 0) << "they have stood in for two pieces";
    EXPECT_EQ(items->getCanComposItemNum(), 1);

    // 5 + 36 = 41 pieces over two stacks, of which 40 are used. Souls are touched only when pieces
    // are missing.
    has(6, 22119, 5), has(7, 22119, 36), has(8, 21146, 9);
    items->cs_item_compound(22119);
    hear(Request(10632).u8(1).u16(22119));
    EXPECT_EQ(items->getItemEntityCount(22119), 1) << "of both stacks";
    EXPECT_EQ(items->getItemEntityCount(21146), 9) << "nothing was missing";
}

TEST_F(Bag, WhatIsUsedUpIsTakenAway)
{
    has(1, 612, 3);
    has(2, 801, 1);
    EXPECT_EQ(items->itemsOf(ItemKind::Other).size(), 2u);
    // Sets the number of stack 2 to zero, and with that it must drop out of the list.
    hear(Request(10614).u16(1).u64(2).u16(0));
    EXPECT_EQ(items->itemsOf(ItemKind::Other).size(), 1u) << "an empty box can't be opened";
    const auto use = [this](uint8_t number, const Request& reply) {
        items->cs_item_use(1, number);
        hear(reply);
    };
    // The reply names the stack and how many were used: 3 - 2 leaves 1, and the last use below
    // removes the item itself.
    use(2, Request(10618).u8(1).u64(1).u8(2));
    EXPECT_EQ(items->getItemEntityCount(612), 1);
    use(9, Request(10618).u8(3));
    EXPECT_EQ(asked.back(), "box 温馨提示|物品的数量不足。");
    use(1, Request(10618).u8(99)); // a reason of the server's own
    EXPECT_EQ(asked.back(), "box 温馨提示|服务器繁忙，请稍后再试。");
    use(1, Request(10618).u8(1).u64(1).u8(1));
    EXPECT_FALSE(items->getItemDataByUID(1));
}

// After midnight the server names only what has been used since.
TEST_F(Bag, WhatWasUsedUpYesterdayCanBeUsedToday)
{
    hear(Request(14302).u16(1).u16(701).u16(3).u16(3));
    ASSERT_TRUE(items->getItemLimitDataByID(701)->isUsedUp());
    // The list replaces the old one instead of being added to it, so an empty one clears the limit
    // of 701.
    hear(Request(14302).u16(0));
    EXPECT_FALSE(items->getItemLimitDataByID(701));
}
