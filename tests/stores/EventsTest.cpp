/*
 * Feeds handmade server replies to the two event stores and checks what they keep. A Request
 * starts with its message number and takes its fields in the order in which the store reads them,
 * and hear delivers it. Where a reply answers a cs_ call, that call comes first.
 */
#include "Upstairs.h"

#include "events/data/ZR_KingTreasuresEventManager.h"
#include "events/data/ZR_MoneyEevntManager.h"
#include "player/data/ZR_RoleData.h"

using upstairs::asked;
using Lines = std::vector<std::string>;

class Events : public StoreTest
{
protected:
    ZR_MoneyEevntManager& events = *ZR_MoneyEevntManager::getInstance();
    ZR_KingTreasuresEventManager& house = *ZR_KingTreasuresEventManager::getInstance();

    // What it gives: silver alone.
    static Request& silver(Request& reply, uint32_t amount)
    {
        return reply.u32(amount).u32(0).u32(0).u32(0).u32(0).u16(0).u16(0);
    }
    std::string known() const
    {
        std::string known;
        for (const auto& event : events.eventList)
            known += std::to_string(event->activityID) + ':' + std::to_string(event->units.size()) + ' ';
        return known;
    }
};

TEST_F(Events, WhatIsKnownOfAnActivityStaysUntilItsPictureChanges)
{
    hear(Request(11902).u16(2).u16(1).text("a").text("").u16(2).text("b").text(""));
    // Activity 9 isn't in the list, so what is told of it is dropped.
    for (const uint16_t id : {1, 2, 9}) {
        Request about(11911);
        about.u16(id).u8(5).text("兑换").u16(1).u16(7).text("").u16(0xffff).u16(0).u16(1);
        // Kind 1 with 90 becomes {1, 21100, 90}, and kind 6 with item 601 times 3 becomes {1, 601,
        // 3}. Kind 9 is unknown and carries no value, so the next byte is already kind 2, whose
        // amount 0 is left out.
        silver(about, 500).u16(4).u8(1).u32(90).u8(6).u16(601).u16(3).u8(9).u8(2).u32(0);
        hear(about.u32(0).u32(50).u32(12).u8(1).u8(0));
    }
    EXPECT_EQ(known(), "1:1 2:1 ");
    // Used again after the next replies, so those must change the unit in place.
    const auto& unit = events.eventList[0]->units[0];
    EXPECT_TRUE(unit.isUnlimited());
    EXPECT_EQ(unit.price, (std::vector<RewardTempleteValue>{{1, 21100, 90}, {1, 601, 3}}))
        << "no unknown or free ones";
    EXPECT_FALSE(events.eventList[0]->hasEnd);
    EXPECT_EQ(events.eventList[0]->typeValue, 12u);

    hear(Request(11940).u16(1).u16(7).u16(5));
    // Activity 2 has only unit 7, so the answer about 8 must count nowhere.
    for (const uint16_t draw : {7, 8}) {
        events.cs_activity_draw(2, draw);
        hear(Request(11921).u8(1).u16(2).u16(draw).u16(1).u16(0));
    }
    EXPECT_EQ(unit.canDrawTimes, 5);
    EXPECT_EQ(events.eventList[1]->units[0].alreadyDrawTimes, 1);

    hear(
        Request(11902).u16(3).u16(3).text("").text("").u16(2).text("new").text("").u16(1).text("a").text(""));
    // 1 keeps its unit because its picture is still "a"; 2 came with "new" instead of "b" and
    // loses its unit.
    EXPECT_EQ(known(), "1:1 3:0 2:0 ");
}

TEST_F(Events, ARefusedSearchOfTheTreasureHouseCostsNothing)
{
    house.freeTimes = 2;
    house.cs_treaHouse_explore_ten(); // its price isn't told yet
    hear(Request(13010).u8(3));
    EXPECT_EQ(house.freeTimes, 2);

    house.oneTimeNeedGold = 10;
    ZR_RoleData::getInstance()->gold = 95;
    house.cs_treaHouse_explore_ten();
    hear(Request(13010).u8(1).u8(0).u8(1).u16(0));
    EXPECT_EQ(house.self.score, 9u);
    EXPECT_EQ(house.freeTimes, 0);
}

TEST_F(Events, SearchesAreShownOneByOneAndNothingLiesOutsideTheRing)
{
    const auto card = [](Request& reply, uint8_t pos, uint32_t value) -> Request& {
        return reply.u8(pos).u8(1).u8(4).u8(0).u32(value);
    };
    for (const uint32_t value : {100, 200}) {
        Request found(13007);
        found.u8(1).u8(0).u16(1).u16(3);
        house.cs_treaHouse_explore_one();
        card(card(card(found, 0, 1), 5, value), 17, 2).u16(2);
        // Positions count from 1, so 5 is board[4], while 0, 17 and 200 are dropped.
        hear(card(card(found, 5, value + 1), 200, 3));
    }
    for (const uint32_t value : {100, 200}) {
        const auto found = house.takeSearch();
        ASSERT_EQ(found.size(), 1u);
        EXPECT_EQ(found[0].reward.number, value);
        // Both replies are in by now, yet the first round sees 101 here: a board waits with its
        // search until that one is taken.
        EXPECT_EQ(house.board[4].reward.number, value + 1);
    }
    EXPECT_TRUE(house.takeSearch().empty());
}

TEST_F(Events, TheBarOfTheTreasureHouseFillsFromChestToChest)
{
    EXPECT_EQ(house.progress(), 0) << "before anything is told";
    Request chests(13021);
    chests.u16(7);
    for (uint8_t i = 1; i <= 7; ++i) silver(chests.u8(i).u32(i * 100u), 5);
    hear(chests);
    // The bar has five steps of 20 percent. With 2 reached, a score of 250 is halfway from 200 to
    // 300: 40 + 10 = 50. A score outside its step is held at the step's ends, so 900 gives 60, and
    // so does 100 with 3 reached.
    const struct {
        size_t reached;
        uint32_t score;
        float percent;
    } cases[] = {{0, 50, 10}, {2, 250, 50}, {2, 900, 60}, {3, 100, 60}, {5, 900, 100}, {200, 900, 100}};
    for (const auto& [reached, score, percent] : cases) {
        house.boxProgress = reached;
        house.self.score = score;
        EXPECT_FLOAT_EQ(house.progress(), percent) << reached << ", " << score;
    }
}

TEST_F(Events, NonsenseIsLivedThrough)
{
    hear(Request(11902).u16(1).u16(0).text("").text(""));
    hearNonsense({11902, 11911, 11921, 11940, 11941, 11944, 11946, 11948, 11950, 10127,
                  13003, 13005, 13007, 13010, 13012, 13014, 13017, 13019, 13021, 13024});
    while (!house.searches.empty()) house.takeSearch();
    EXPECT_LE(house.progress(), 100);
}
