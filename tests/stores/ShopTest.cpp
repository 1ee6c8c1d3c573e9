/*
 * Plays purchases, opened boxes and recruiting against the shop store, with the server's answers
 * written by hand. A cs_ call sends the request or turns the player away at once, and the
 * following hear gives the answer, which the store reads in the light of what was asked. Results
 * show in the counts the store keeps, in the BoxOpened and Recruited events, or in asked.
 */
#include "Upstairs.h"

#include "engine/nodes/Node.h"
#include "events/shop/data/ZR_ShopManager.h"
#include "items/data/ItemManager.h"

using upstairs::asked;
using Lines = std::vector<std::string>;

class Shop : public TablesTest
{};

TEST_F(Shop, EachPurchaseCountsOnceAndSoldOutIsSoldOut)
{
    auto* shop = ZR_ShopManager::getInstance();
    constexpr uint16_t ingots = 1, horse = 11; // one a lord
    hear(Request(10705).u8(1));                // somebody else has bought
    EXPECT_TRUE(asked.empty());

    shop->cs_shop_buy(ingots, horse);
    // Code 5 is a refusal, so the count stays 0 and the horse can be asked for again.
    hear(Request(10705).u8(5));
    EXPECT_EQ(shop->getShopGoodsItemByID(horse)->realBuyNum, 0);
    shop->cs_shop_buy(ingots, horse);
    hear(Request(10705).u8(1));
    asked.clear();
    // No answer is needed here: the one purchase allowed is already counted, so the store itself
    // turns him away.
    shop->cs_shop_buy(ingots, horse);
    EXPECT_EQ(asked, Lines{"toast 此商品的购买次数已经用完。"});

    hear(Request(newDay));
    hear(Request(10702).u16(0)); // nobody has bought anything today
    EXPECT_TRUE(shop->getShopGoodsItemByID(horse)->isLeft());
}

TEST_F(Shop, WhatIsMissingIsWhatItCosts)
{
    for (const auto& [shop, goods, missing] :
         {std::tuple(1, 11, "toast 元宝不足。"), {2, 103, "toast 积分不足。"}}) {
        ZR_ShopManager::getInstance()->cs_shop_buy(uint16_t(shop), uint16_t(goods));
        // The same code 2 stands for gold in shop 1 and for points in shop 2, so the store must
        // still know which shop was asked.
        hear(Request(10705).u8(2));
        EXPECT_EQ(asked.back(), missing);
    }
}

TEST_F(Shop, BoxesBringWhatCanBeReadOfThem)
{
    auto* shop = ZR_ShopManager::getInstance();
    const auto opened = make<Said<BoxOpened>>();
    ItemManager::getInstance();
    hear(Request(10613).u16(1).u64(7).u16(801).u8(1).u8(0).u16(3).u32(0).u16(0));
    shop->cs_box_item(801);
    // Kinds 6 and 7 pack id and amount into one number: 601 << 16 | 10 becomes ten of item 601.
    // Kind 1 has just an amount, 500, and its id 21100 is filled in. One of the three boxes is
    // used up, which leaves 2.
    hear(
        Request(12002).u8(1).u16(3).u8(1).u32(500).u8(6).u32(601 << 16 | 10).u8(7).u32(4 << 16 | 1).u16(801));
    ASSERT_EQ(opened->all.size(), 1u);
    EXPECT_EQ(opened->all.back().rewards,
              (std::vector<RewardTempleteValue>{{1, 21100, 500}, {1, 601, 10}, {2, 4, 1}}));
    EXPECT_EQ(ItemManager::getInstance()->getItemEntityCount(801), 2);

    shop->cs_box_item(801);
    hear(Request(12002).u8(1).u16(2).u8(2).u32(5).u8(9).u32(1).u16(801));
    EXPECT_EQ(opened->all.size(), 1u) << "what follows an unknown kind can't be read";
    EXPECT_EQ(ItemManager::getInstance()->getItemEntityCount(801), 1) << "but the box is open";
}

TEST_F(Shop, NobodyPaysAPriceThatIsOver)
{
    auto* shop = ZR_ShopManager::getInstance();
    // Sends two offers, of which the test varies the first. An until of 0 means that the price has
    // no end.
    const auto tell = [](uint32_t price, uint32_t until) {
        hear(Request(12008)
                 .u16(2)
                 .u16(24002)
                 .u32(price)
                 .u32(500)
                 .u32(until)
                 .u32(80)
                 .u16(24012)
                 .u32(1)
                 .u32(1)
                 .u32(0)
                 .u32(1));
    };
    hear(Request(10014).u32(1000));
    tell(50, 1100);
    // The price holds before 1100 and no longer at 1100 itself.
    hear(Request(10014).u32(1100));
    const auto recruited = make<Said<Recruited>>();
    shop->cs_box_shop(ZR_ShopManager::One, 24002); // asks for the new one
    // No purchase was sent, so this answer belongs to nothing and no event may follow.
    hear(Request(12004).u8(1).u16(0));
    EXPECT_TRUE(recruited->all.empty());
    tell(80, 0);
    shop->cs_box_shop(ZR_ShopManager::One, 24002);
    hear(Request(12004).u8(1).u16(0));
    EXPECT_EQ(recruited->all.size(), 1u);
}

// A window that waits behind another one can't show what has come.
TEST_F(Shop, ABoxIsToldThoughItsWindowWaits)
{
    struct Bag : Node, Listener<Bag> {
        Bag()
        {
            on<BoxOpened>([](const BoxOpened&) { ADD_FAILURE(); });
        }
    };
    // The bag is made but never put on show, so its handler must stay silent.
    const auto bag = make<Bag>();
    ZR_ShopManager::getInstance()->cs_box_item(801);
    hear(Request(12002).u8(1).u16(1).u8(1).u32(500).u16(801));
    // The reward is told by the common display instead of being lost.
    EXPECT_EQ(asked, Lines{"showRewards 1"});
}

TEST_F(Shop, ATokenIsSpentWhateverItBrings)
{
    auto* shop = ZR_ShopManager::getInstance();
    Request boxes(12008);
    boxes.u16(4);
    for (const uint16_t box : {24002, 24003, 24012, 24013}) boxes.u16(box).u32(60).u32(600).u32(0).u32(60);
    hear(boxes);
    EXPECT_EQ(shop->boxesOnShow().size(), 2u);
    // The twin's number is ten higher; without such a box the result is 0.
    EXPECT_EQ(shop->twinOf(24003), 24013);
    EXPECT_EQ(shop->twinOf(24013), 0) << "has none";

    shop->cs_box_token(24002);
    // Without a token the store refuses by itself.
    EXPECT_EQ(asked, Lines{"box |点将令不足。"});
    hear(Request(14102).u16(1).u32(0).u32(0).u32(7));
    const auto recruited = make<Said<Recruited>>();
    shop->cs_box_token(24002);
    // Kind 9 is unknown, yet the two rewards behind it are still read, unlike in message 12002.
    hear(Request(14104).u8(1).u16(3).u8(9).u16(1).u16(1).u8(7).u16(4).u16(1).u8(1).u16(0).u16(500));
    ASSERT_EQ(recruited->all.size(), 1u);
    EXPECT_EQ(recruited->all[0].rewards, (std::vector<RewardTempleteValue>{{2, 4, 1}, {1, 21100, 500}}));
    EXPECT_EQ(shop->exger.tokens, 0);
}
