/*
 * Feeds the stores of daily rewards, tasks, achievements and stars with messages built by hand, as
 * if the server had sent them, and checks what the stores then hold and tell. The tests fetch a
 * store with getInstance before they call hear, since a message reaches just those stores that
 * already exist. What the player is told ends up in asked, and published events are collected by a
 * Said object, which has to be made before the event comes.
 */
#include "Upstairs.h"

#include "engine/Scheduler.h"
#include "events/data/AchieveManager.h"
#include "events/data/DailyRewards.h"
#include "events/data/ZR_DiviningData.h"
#include "events/data/ZR_TaskManager.h"
#include "player/data/ZR_RoleData.h"

using upstairs::asked;
using Lines = std::vector<std::string>;

// What a lord is given again and again.
class RecurringRewards : public TablesTest
{
protected:
    // Keeps the order of the records, so that one comparison checks both which records came and
    // how they are sorted.
    template <class Records>
    static std::vector<int> idsOf(const Records& records)
    {
        std::vector<int> ids;
        for (const auto& record : records) ids.push_back(record.id);
        return ids;
    }
};

// Rows 31 to 37 repeat every seven days: day 40 is nine days past 31, and 9 % 7 = 2 leads to row
// 33. Day 0 counts as day 1, and 255, the last day a byte can hold, falls on row 31 again.
TEST_F(RecurringRewards, TheDaysAfterTheThirtiethComeRoundAgain)
{
    const auto* rewards = DailyRewards::getInstance();
    for (const auto& [day, row] :
         {std::pair{0, 1}, {1, 1}, {30, 30}, {37, 37}, {38, 31}, {40, 33}, {44, 37}, {255, 31}})
        EXPECT_EQ(rewards->find(DailyRewardValue::Daily, day)->id, row) << day;
}

TEST_F(RecurringRewards, EachLevelIsRewardedOnceItIsReached)
{
    using enum DailyRewardValue::State;
    const auto* rewards = DailyRewards::getInstance();
    auto* role = ZR_RoleData::getInstance();
    // The told reward and the lord's level together give the one shown. At level 12 with 8 taken,
    // the next step is 10 and already reached, so it waits; at 14 with 12 taken, 15 is still to
    // come. A told ToCome gives way to the level, and after the last step, 100, the taken one
    // stays on show.
    struct {
        int level, told, state; // by the server; told 0: nothing
        int shown, isGet;
    } const cases[] = {{4, 0, 0, 5, ToCome},        {5, 0, 0, 5, Waits},
                       {12, 8, Taken, 10, Waits},   {14, 12, Taken, 15, ToCome},
                       {14, 12, ToCome, 12, Waits}, {99, 100, Taken, 100, Taken}};
    for (const auto& each : cases) {
        role->level = each.level;
        Request told(11002);
        // The comparison gives the number of entries, 0 or 1; with 0 the store has to start from
        // the first step, level 5.
        told.u16(each.told > 0);
        if (each.told) told.u8(DailyRewardValue::Level).u8(uint8_t(each.told)).u8(uint8_t(each.state));
        hear(told);
        const DailyRewardValue level = rewards->now(DailyRewardValue::Level);
        EXPECT_EQ(level.value, each.shown) << each.level << ' ' << each.told;
        EXPECT_EQ(level.isGet, each.isGet) << each.level << ' ' << each.told;
    }
}

TEST_F(RecurringRewards, OneTapFetchesAllAndTheyAreToldTogether)
{
    auto* rewards = DailyRewards::getInstance();
    const auto fetched = make<Said<DayFetched>>();
    EXPECT_FALSE(rewards->cs_daily_draw_all());
    // Each entry is a kind, a value and a state. These two and the messages 11004 and 11007 make
    // four rewards wait.
    hear(Request(11002).u16(2).u8(1).u8(3).u8(0).u8(2).u8(5).u8(0));
    hear(Request(11004).u8(1).u8(5));
    hear(Request(11007).u8(1).u8(5));
    EXPECT_EQ(rewards->waiting(), 4);
    EXPECT_TRUE(rewards->cs_daily_draw_all());
    hear(Request(11006).u8(1).u8(1).u8(3).u8(1));
    // A refusal carries no kind, yet it counts as an answer to the batch: the event waits for the
    // third answer and then holds the rewards of the two that were granted.
    hear(Request(11006).u8(2));
    EXPECT_EQ(asked.back(), "toast 领取失败");
    EXPECT_TRUE(upstairs::isWheelTurning()) << "the guild's is still under way";
    EXPECT_TRUE(fetched->all.empty());
    hear(Request(11006).u8(1).u8(4).u8(5).u8(1));
    ASSERT_EQ(fetched->all.size(), 1u);
    EXPECT_EQ(fetched->all[0].rewards.size(), 4u) << "the title's and the guild's";

    // The day's reward, refused in the batch, still waits and can be fetched by itself.
    rewards->cs_daily_draw(DailyRewardValue::Daily);
    hear(Request(11006).u8(1).u8(2).u8(5).u8(1));
    EXPECT_EQ(asked.back(), "showRewards 3");
    EXPECT_FALSE(rewards->waits(DailyRewardValue::Daily));
    rewards->cs_daily_draw(DailyRewardValue::Newcomer);
    hear(Request(11006).u8(1).u8(5).u8(5).u8(1));
    EXPECT_EQ(rewards->waiting(), 0) << "the guild's and the newcomer's go without another word";
}

TEST_F(RecurringRewards, OneThatIsntAnsweredInTimeHidesNoneBeforeIt)
{
    // Held time lets the test decide when the wait for an answer is over.
    scheduler::holdTime();
    auto* rewards = DailyRewards::getInstance();
    const auto fetched = make<Said<DayFetched>>();
    hear(Request(11002).u16(2).u8(1).u8(3).u8(0).u8(2).u8(5).u8(0));
    rewards->cs_daily_draw_all();
    hear(Request(11006).u8(1).u8(1).u8(3).u8(1));
    EXPECT_TRUE(fetched->all.empty());
    // Past the time limit the batch closes with what has come, here the title's reward. The day's
    // answer arrives later and is told as a second event of its own.
    scheduler::step(31);
    frame();
    ASSERT_EQ(fetched->all.size(), 1u);
    EXPECT_FALSE(fetched->all[0].rewards.empty());
    hear(Request(11006).u8(1).u8(2).u8(5).u8(1));
    ASSERT_EQ(fetched->all.size(), 2u);
    EXPECT_EQ(fetched->all[1].rewards.size(), 3u) << "the day's alone";
}

TEST_F(RecurringRewards, WhatComesNextFollowsFromTheLordAndHisGuild)
{
    const auto* rewards = DailyRewards::getInstance();
    ZR_RoleData::getInstance()->title = 5;
    // He still has the pay of an older title.
    hear(Request(11002).u16(1).u8(DailyRewardValue::Title).u8(1).u8(1));
    // Counted from the lord's present title, 5, and not from the 1 in the message.
    EXPECT_EQ(rewards->next(DailyRewardValue::Title)->id, 6);
    hear(Request(11004).u8(1).u8(200)); // beyond the table
    // A level past the table is answered with the last row, while next gives nothing there, so its
    // result must be checked before use.
    EXPECT_EQ(rewards->find(DailyRewardValue::Guild, 200), &rewards->all(DailyRewardValue::Guild).back());
    EXPECT_FALSE(rewards->next(DailyRewardValue::Guild));
}

TEST_F(RecurringRewards, FinishedTasksComeFirstAndRewardedOnesGo)
{
    auto* tasks = ZR_TaskManager::getInstance();
    // 1 wants 5 times, 2 ten, 3 one, 4 one, 5 three; the table has no 99.
    hear(Request(13602)
             .u16(6)
             .u16(1)
             .u16(2)
             .u16(3)
             .u16(1)
             .u16(2)
             .u16(9)
             .u16(4)
             .u16(7)
             .u16(5)
             .u16(0xffff)
             .u16(99)
             .u16(1));
    // Tasks 3 (1 of 1) and 4 (7 of 1) are finished and lead. Task 5 has 0xffff, the mark of a
    // rewarded one, and 99 has no row, so both drop out.
    EXPECT_EQ(idsOf(tasks->openTasks()), (std::vector{3, 4, 2, 1}));
    tasks->cs_task_reward(1);
    hear(Request(13604).u16(0));
    EXPECT_EQ(asked.back(), "toast 未达到领取条件");
    tasks->cs_task_reward(4);
    hear(Request(13604).u16(4));
    EXPECT_EQ(asked.back(), "showRewards 1");
    // With 4 gone, 1 and 2 have changed places: the order among unfinished tasks isn't fixed.
    EXPECT_EQ(idsOf(tasks->openTasks()), (std::vector{3, 1, 2}));
}

TEST_F(RecurringRewards, TasksCountTheirDeedsUntilTheirRewardIsTaken)
{
    auto* tasks = ZR_TaskManager::getInstance();
    hear(Request(13602).u16(3).u16(1).u16(4).u16(2).u16(0).u16(3).u16(0xffff));
    // Task 1 goes from 4 to 6 although 5 are enough, as the count isn't capped.
    tasks->addTime(kTaskDungeon, 2);
    tasks->addTime(kTaskBuyCoin);
    EXPECT_EQ(tasks->tasks[0].done, 6);
    EXPECT_EQ(tasks->tasks[1].done, 0);
    // 0xffff is read as -1, and the deeds above leave such a task alone.
    EXPECT_EQ(tasks->tasks[2].done, -1);
    tasks->cs_task_reward(1);
    hear(Request(13604).u16(1));
    EXPECT_EQ(tasks->tasks[0].done, -1);
}

TEST_F(RecurringRewards, AchievementsStandByWhatBecameOfThem)
{
    auto* achieves = AchieveManager::getInstance();
    Request all(14502);
    all.u16(0).u16(7);
    for (const auto& [id, state] : {std::pair{11, 0}, {12, 1}, {13, 3}, {14, 1}, {15, 0}, {16, 2}, {999, 1}})
        all.u16(uint16_t(id)).u32(1).u8(uint8_t(state));
    hear(all);
    // The higher state comes first, 13 with 3 and then 16 with 2, and equal states stand in
    // ascending order of id.
    EXPECT_EQ(idsOf(achieves->ofPage(1)), (std::vector{13, 16, 12, 14, 11, 15}));
    EXPECT_EQ(achieves->getActivedAchieveNumber(1), 2);
    EXPECT_EQ(idsOf(achieves->ofPage(4)), std::vector{999}) << "the table lacks it";

    // The full list brings no news, but single updates can: 15 and 11 come with state 1 and are
    // added in order of arrival, while 12 comes with state 3 and isn't.
    EXPECT_TRUE(achieves->news.empty());
    hear(Request(14504).u16(0).u8(2).u16(15).u32(3).u8(1));
    hear(Request(14504).u16(0).u8(2).u16(11).u32(10).u8(1));
    hear(Request(14504).u16(0).u8(2).u16(12).u32(10).u8(3));
    EXPECT_EQ(idsOf(achieves->news), (std::vector{15, 11}));
}

TEST_F(RecurringRewards, StarsThatRefuseChangeNothing)
{
    auto* stars = ZR_DiviningData::getInstance();
    hear(Request(13902).u8(1).u8(10).u8(3).u8(1).u8(5).u8(2).u32(40).u32(36).u32(320).u8(1));
    hear(Request(13902).u8(2));
    stars->cs_augur_alter();
    hear(Request(13906).u8(2).u32(12).u32(50)); // a change for the worse: the next 13902 tells the rest
    stars->cs_augur_collect();
    hear(Request(13908).u8(3));
    EXPECT_EQ(asked.back(), "toast 暂时无法进行，请稍后再试。");
    // These are still the values of the first 13902, although the refused 13906 brought 12 and 50
    // along.
    EXPECT_EQ(stars->augurTimes, 3);
    EXPECT_EQ(stars->alterCost, 40);
    EXPECT_EQ(stars->starSoul, 36);
    EXPECT_EQ(stars->starSoulTotal, 320);
}
