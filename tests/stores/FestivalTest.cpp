/*
 * Plays the server for four events that depend on its clock and checks when they open, what they
 * give and when they end. Message 10014 sets that clock, and the times in the other messages are
 * chosen just before, at or after it. Claims go in pairs, a cs_ call and then the reply with its
 * result, because some replies carry no more than that result and the store has to remember what
 * was asked.
 */
#include "Upstairs.h"

#include "events/data/ZR_FireCrackerManager.h"
#include "events/data/ZR_GiftMoneyManager.h"
#include "events/data/ZR_LevelMatchManager.h"
#include "events/data/ZR_OldUserReturnData.h"
#include "player/data/ZR_RoleData.h"

using upstairs::asked;
using Rewards = std::vector<RewardTempleteValue>;

// Events that come and go: the race for levels, firecrackers, gold back, a welcome.
class Festival : public TablesTest
{
protected:
    Festival() { hear(Request(10014).u32(now)); }

    static constexpr uint32_t now = 1700000000;

    // The firecrackers last until rewardTime, and the rewards can be fetched from then until
    // closeTime. The three discounts at the end begin at 100, 500 and 1000 firecrackers.
    static void light(uint32_t rewardTime, uint32_t countOfAll, uint32_t closeTime = now + 9)
    {
        hear(Request(13102)
                 .u8(1)
                 .text("")
                 .text("")
                 .text("")
                 .u32(now - 9)
                 .u32(rewardTime)
                 .u32(closeTime)
                 .u32(countOfAll)
                 .u8(20)
                 .u8(16)
                 .u32(3)
                 .u8(0)
                 .u8(1)
                 .u16(7)
                 .u16(3)
                 .u32(100)
                 .u8(9)
                 .u32(500)
                 .u8(8)
                 .u32(1000)
                 .u8(7));
    }
};

TEST_F(Festival, FirecrackersGetCheaperStepByStep)
{
    const auto* event = ZR_FireCrackerManager::getInstance();
    EXPECT_EQ(event->discountPercent(), 0) << "no discounts known yet";
    struct Case {
        uint32_t count;
        int reached;
        float percent;
    };
    // Each discount fills a third of the bar. 250 is past the first and 150 of the 400 on the way
    // to the second, which makes (1 + 0.375) * 100 / 3, about 45.8. Exactly 500 counts as reached,
    // and 1200 can't go beyond 100. The first case names its type because the others take theirs
    // from it.
    for (const auto& [count, reached, percent] : {Case{40, 0, 40 / 3.f},
                                                  {250, 1, (1 + 150 / 400.f) * 100 / 3},
                                                  {500, 2, 200 / 3.f},
                                                  {1200, 3, 100}}) {
        light(now + 5, count);
        EXPECT_EQ(event->reachedDiscounts(), reached) << count;
        EXPECT_NEAR(event->discountPercent(), percent, 0.01f) << count;
    }
}

TEST_F(Festival, FirecrackersEndAndTheBestAreRewardedOnce)
{
    auto* event = ZR_FireCrackerManager::getInstance();
    light(now, 40);
    EXPECT_TRUE(event->isOpen());
    EXPECT_FALSE(event->isRewardTime()) << "the last second belongs to the firecrackers";
    light(now - 1, 40);
    EXPECT_TRUE(event->isRewardTime());

    event->cs_firecracker_get_reward();
    hear(Request(13112).u8(3));
    EXPECT_EQ(asked.back(), "toast 失败，不在领奖排行榜内");
    EXPECT_TRUE(event->canGetReward());
    // The refusal has left the reward claimable, so he can ask again.
    event->cs_firecracker_get_reward();
    hear(Request(13112).u8(1).u16(0));
    light(now - 1, 40); // still says that he may
    EXPECT_FALSE(event->canGetReward());

    // The closing second no longer belongs to the event, unlike the second of rewardTime above.
    light(now - 5, 40, now);
    EXPECT_FALSE(event->isOpen());
    EXPECT_FALSE(event->isRewardTime());
}

TEST_F(Festival, LargePaymentsBringTheirWholePartBack)
{
    auto* event = ZR_GiftMoneyManager::getInstance();
    hear(Request(11952)
             .u8(1)
             .text("返利")
             .text("")
             .text("")
             .u32(0)
             .u32(now + 9)
             .u16(1)
             .u8(5)
             .text("充值")
             .u8(3)
             .u32(0)
             .u32(0)
             .u32(0)
             .u16(3)
             .u8(2)
             .u8(100)
             .u32(50'000'000)
             .u8(1)
             .u8(0)
             .u32(7)
             .u8(9)
             .u8(10)
             .u32(70));
    ASSERT_TRUE(event->isOpen());
    // 100 percent of 50,000,000 passes through 5,000,000,000 when multiplied before the division,
    // more than 32 bits hold. The other two parts give nothing: one is 0 percent of 7, the other
    // has the unknown kind 9.
    EXPECT_EQ(event->rebates.at(0).rewards, (Rewards{{1, 21101, 50'000'000}}));

    event->cs_activity_rebate_get_reward(5);
    hear(Request(11956).u8(2));
    // A refusal must not mark the rebate as fetched; only result 1 moves it from 3 to 4.
    EXPECT_EQ(event->rebates[0].status, 3);
    event->cs_activity_rebate_get_reward(5);
    hear(Request(11956).u8(1).u16(0));
    EXPECT_EQ(event->rebates[0].status, 4);

    hear(Request(10014).u32(now + 10));
    EXPECT_FALSE(event->isOpen());
}

TEST_F(Festival, TheBestRacersStayAtTheLastLevel)
{
    const auto* race = ZR_LevelMatchManager::getInstance();
    hear(Request(11960)
             .u32(now + 5)
             .u32(now + 9)
             .u16(1)
             .u64(7410)
             .u8(1)
             .text("关羽")
             .u32(500)
             .u32(0)
             .u32(300)
             .u32(20)
             .u32(0)
             .u16(0)
             .u16(0));
    const auto& racer = race->racers.at(0);
    EXPECT_EQ(racer.rewards, (Rewards{{1, 21100, 500}, {1, 21104, 300}}));
    EXPECT_EQ(ZR_RoleData::getLevelByExp(racer.exp), 10) << "who fills a level is at the next";
    // 7410 is exactly where level 10 begins, so nothing of that level is done yet.
    EXPECT_EQ(ZR_RoleData::progress(10, racer.exp).percent(), 0);
    // Experience has 64 bits: 2^40 would be 0 if it were cut to 32. Beyond the table the level
    // stays at 150.
    EXPECT_EQ(ZR_RoleData::getLevelByExp(uint64_t{1} << 40), 150);
}

TEST_F(Festival, WhoComesBackIsWelcomedForAWhile)
{
    auto* back = ZR_OldUserReturnData::getInstance();
    // The clock goes back from the fixture's time, since the welcome below uses the small times
    // 2000 and 3000.
    hear(Request(10014).u32(1000));
    const auto reward = [](Request& reply, uint8_t day) {
        reply.u8(day).u32(500).u32(0).u32(0).u32(0).u32(0).u16(0).u16(0);
    };
    Request welcome(14002);
    welcome.u8(1).u8(5).u32(2000).u32(3000).u8(2).u8(8).u8(3).u32(600).u16(2);
    reward(welcome, 1), reward(welcome, 2);
    // The list of claimed days holds day 1, which leaves day 2 to be fetched.
    hear(welcome.u16(1).u8(1));
    EXPECT_TRUE(back->isOpen());
    EXPECT_TRUE(back->canGetMore());
    EXPECT_EQ(back->discountEnd(), 2000u);
    back->cs_iback_get_reward(2);
    // The reply doesn't say which day it is about; the store knows that from the call before it.
    hear(Request(14005).u8(1));
    EXPECT_EQ(asked.back(), "showRewards 1");

    back->claimed = {1, 2};
    EXPECT_FALSE(back->canGetMore()) << "three days, but two rewards";
    // One reward is open again, so that only the time can be the reason for the next answer.
    back->claimed = {1};

    hear(Request(10014).u32(2000));
    EXPECT_FALSE(back->canGetMore()) << "its time is over";
    EXPECT_EQ(back->discountEnd(), 0u);
    hear(Request(14002).u8(0));
    EXPECT_FALSE(back->isBack);
}
