/*
 * Plays the server for the explorer's store: each test sends requests through the cs_ methods,
 * feeds hand-built replies in with hear(), and compares what the store then holds with what was
 * shown upstairs. Most replies are judged by the request before them, since some name neither the
 * find nor the shop they are about, so the order of call and hear() matters throughout. The stores
 * are shared singletons, and what they show piles up in `asked` until a test empties it.
 */
#include "Upstairs.h"

#include "adventure/data/ZR_ExplorerManager.h"
#include "events/data/ZR_TaskManager.h"
#include "items/data/ItemManager.h"
#include "player/data/ZR_RoleData.h"

using upstairs::asked;
using Lines = std::vector<std::string>;

// What the lord has found, with the game's own tables: 502 is a levy, 605 a treasure hunt, 7777 a hidden shop.
class Explorer : public TablesTest
{
protected:
    Explorer()
    {
        buildStores();
        explorer = ZR_ExplorerManager::getInstance();
    }

    // Builds the list of finds that several replies share. All but 10513 begin with a result byte,
    // here 1 for success. Of the two u32 the first is the closing time. Callers append what else
    // their message needs, such as three u32 for 10533.
    static Request found(uint16_t message, std::initializer_list<uint16_t> ids)
    {
        Request reply(message);
        if (message != 10513) reply.u8(1);
        reply.u16(uint16_t(ids.size()));
        for (const uint16_t id : ids) reply.u16(id).u32(9000).u32(100).u8(0);
        return reply;
    }
    // Describes one shop. The front differs by message: 10711 has a u16 before the shop, 10721 a
    // result byte and a u16, 10713 nothing. The rest is alike for all three.
    static Request shop(uint16_t message, std::initializer_list<uint16_t> goods, uint16_t id = 7777)
    {
        Request news(message);
        if (message == 10711) news.u16(1);
        if (message == 10721) news.u8(1).u16(1);
        news.u16(id).u32(600).u16(uint16_t(goods.size()));
        for (const uint16_t each : goods) news.u16(each);
        return news.u32(1800);
    }
    // Keeps the order of the store's own array, so the comparisons below check the order as well
    // as the content.
    std::vector<int> ids() const
    {
        std::vector<int> ids;
        for (const auto& each : explorer->getExplorerArray()) ids.push_back(each.id);
        return ids;
    }
    using Ids = std::vector<int>;

    ZR_ExplorerManager* explorer;
    const Ref<Said<Explored>> explored = make<Said<Explored>>();
};

TEST_F(Explorer, WhatIsCollectedGoesAndTheRestStays)
{
    // 9999 is not among what the collecting reply names, yet it isn't left over afterwards either:
    // such an id must not stay in the array.
    hear(found(10513, {502, 601, 605, 9999}));
    EXPECT_EQ(ids(), Ids()) << "they wait for him";
    explorer->cs_explore_collect_left();
    hear(Request(10535).u16(2).u16(502).u16(601));
    EXPECT_EQ(ids(), Ids{605}) << "it still takes its time";
    // Takes the lines out as well, so that the comparison further down sees only what came later.
    EXPECT_EQ(std::exchange(asked, {}), Lines{"showRewards 2"}) << "what it has brought meanwhile";

    explorer->cs_explore_auto();
    hear(found(10533, {502, 601}).u32(10).u32(0).u32(20));
    ASSERT_EQ(explored->all.size(), 1u);
    EXPECT_EQ(explored->all[0].yield, 601);
    explorer->cs_explore_auto_collect([](auto& collected) { EXPECT_EQ(collected.size(), 3u); });
    // The callback counts 605 twice and so gets three entries, while the array loses it once. Only
    // 502, which the reply doesn't name, stays.
    hear(Request(10535).u16(3).u16(601).u16(605).u16(605)); // he has come upon it twice
    EXPECT_EQ(ids(), Ids{502});

    explorer->cs_explore_collect(502);
    // The last number decides: 2 means too early, so the find stays and a box says so. With 1 it
    // is collected and goes. The refusal of the late cs_explore_finish then adds no line of its
    // own.
    hear(Request(10515).u16(502).u8(0).u16(2));
    EXPECT_EQ(ids(), Ids{502});
    explorer->cs_explore_collect(502);
    explorer->cs_explore_finish(502, ZR_ExplorerManager::Gold); // too late
    hear(Request(10515).u16(502).u8(0).u16(1));
    hear(Request(10517).u16(502).u8(3).u8(3));
    EXPECT_EQ(ids(), Ids());
    EXPECT_EQ(asked, (Lines{"box 失败|时间未到", "toast 恭喜主公，成功征收到银两：4000"}));

    explorer->cs_explore_auto();
    hear(found(10533, {502, 601}).u32(10).u32(0).u32(20));
    explorer->cs_explore_collect(502);
    explorer->cs_explore_finish(601, ZR_ExplorerManager::Gold);
    // Neither 3 nor 6 brings him anything, but both finds must go, or he could press them for
    // ever.
    hear(Request(10515).u16(502).u8(0).u16(3));
    hear(Request(10517).u16(601).u8(3).u8(6));
    EXPECT_EQ(ids(), Ids()) << "the server has closed them";
}

TEST_F(Explorer, FindsOnlyWhatHisLevelLetsHimComeUpon)
{
    // Both values sit on a border: the blade needs level 12 and the hermit level 8, so one level
    // less must fail. The last check takes the hermit's number as an item's, which shows that the
    // type is compared too.
    constexpr RewardTempleteValue blade{RewardTempleteValue::Item, 22118},
        hermit{RewardTempleteValue::General, 16};
    const auto canBring = [this](int level, const RewardTempleteValue& thing) {
        ZR_RoleData::getInstance()->level = level;
        return explorer->canBring(thing);
    };
    EXPECT_TRUE(canBring(12, blade) && canBring(8, hermit));
    EXPECT_FALSE(canBring(11, blade) || canBring(7, hermit));
    EXPECT_FALSE(canBring(60, {RewardTempleteValue::Item, hermit.valueID}));
}

TEST_F(Explorer, WhatIsFoundAgainTakesThePlaceOfTheOldOne)
{
    const auto find = [this](uint32_t closeTime) {
        explorer->cs_explore_one();
        hear(Request(10502).u8(1).u16(1).u16(502).u32(closeTime).u32(100).u8(0).u32(1).u32(0).u32(1).u8(1));
    };
    // The same id comes twice with different closing times. There must be one entry afterwards,
    // with the 9000 of the second reply.
    find(1000), find(9000);
    EXPECT_EQ(ids(), Ids{502});
    EXPECT_EQ(explorer->getExplorerDataByID(502)->closeTime, 9000u);
}

TEST_F(Explorer, AStepCountsAndARefusalSaysWhy)
{
    hear(Request(13602).u16(1).u16(2).u16(0));
    const auto steps = [] { return ZR_TaskManager::getInstance()->tasks[0].done; };
    explorer->cs_explore_one();
    hear(found(10502, {}).u32(10).u32(0).u32(20).u8(3));
    EXPECT_EQ(explored->all.at(0).crit, 3);
    EXPECT_EQ(steps(), 1);
    explorer->cs_explore_one();
    // A 6 is still a step that listeners hear of, with isFull set, but the task doesn't count it.
    // The 2 further down ends the reply at once: no listener hears it, and isExploring must be
    // reset or he couldn't go on.
    hear(Request(10502).u8(6).u16(0).u32(10).u32(0).u32(20).u8(1));
    EXPECT_TRUE(explored->all.at(1).isFull);
    EXPECT_EQ(steps(), 1);
    explorer->cs_explore_one();
    hear(Request(10502).u8(2));
    EXPECT_EQ(explored->all.size(), 2u);
    EXPECT_FALSE(explorer->isExploring);
    EXPECT_EQ(asked, Lines{"box 探索失败|探索次数不足。"});
}

TEST_F(Explorer, AHiddenShopHasItsGoodsWhicheverMessageComesFirst)
{
    // The step knows the shop without its goods and the push brings them. Both orders must end
    // with one shop and two goods.
    const auto step = found(10502, {7777}).u32(10).u32(0).u32(20).u8(1), push = shop(10713, {7001, 7002});
    for (const auto& [first, second] : {std::pair(step, push), std::pair(push, step)}) {
        explorer->cs_explore_one();
        hear(first);
        hear(second);
        EXPECT_EQ(ids(), Ids{7777});
        EXPECT_EQ(explorer->getExplorerArray()[0].goods.size(), 2u);
        // Closes the shop, so that the second round starts from an empty array.
        hear(Request(10731).u16(7777));
    }
}

TEST_F(Explorer, AHiddenShopOpensOnceAndRemembersWhatWasBought)
{
    // A shop without goods isn't taken up. When 7777 is told twice it stays one entry and is news
    // only once, and its first goods remain 7001, as the purchases below rely on.
    hear(shop(10711, {}));
    EXPECT_EQ(ids(), Ids());
    hear(shop(10713, {7001, 7002}));
    hear(shop(10713, {7003}));
    EXPECT_EQ(ids(), Ids{7777});
    EXPECT_EQ(explorer->takeNews()->id, 7777);
    EXPECT_FALSE(explorer->takeNews());
    hear(shop(10713, {6001}, 6666));
    explorer->visited(6666);
    EXPECT_FALSE(explorer->takeNews()) << "he has found it by himself";
    hear(Request(10731).u16(6666));

    // Looks the goods up anew at each call, because a refresh may replace them.
    const auto bought = [&] { return explorer->getExplorerArray()[0].goods.at(0).buyTimes; };
    // The reply names neither shop nor goods. They come from the request under way, so without one
    // nothing may be counted.
    hear(Request(10705).u8(1)); // in another shop
    EXPECT_EQ(bought(), 0);
    explorer->cs_shop_buy(7777, 7001);
    hear(Request(10705).u8(1));
    EXPECT_EQ(bought(), 1);
    explorer->cs_shop_buy(7777, 7001);
    hear(Request(10705).u8(9));
    EXPECT_EQ(bought(), 1);

    // Three pieces of 21111 pay for refreshing. One is used, which leaves two, and the new goods
    // begin with no purchases.
    hear(Request(10613).u16(1).u64(7).u16(21111).u8(1).u8(0).u16(3).u32(0).u16(0));
    explorer->cs_shop_refresh(7777);
    hear(shop(10721, {7001}));
    EXPECT_EQ(bought(), 0);
    EXPECT_EQ(ItemManager::getInstance()->getItemEntityCount(21111), 2);
    hear(Request(10731).u16(7777));
    EXPECT_EQ(ids(), Ids());
}
