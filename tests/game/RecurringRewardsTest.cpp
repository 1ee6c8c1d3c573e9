/*
 * Walks a lord through the gifts he can fetch more than once: tasks, daily presents, guild gifts,
 * achievements and the oracle. The tests tap what a player would tap and look for the texts that
 * answer, while server.run changes the data on the server's side. Each test calls startAtHome
 * itself, because some must change the generals before the lord comes in. Several check the order
 * in which waiting news is told.
 */
#include "Player.h"

#include "engine/Director.h"
#include "events/data/DailyRewards.h"
#include "player/data/Pages.h"

// What a lord of level 12 is given again and again, from his hall.
class RecurringRewardsRoad : public PlayerTest
{};

TEST_F(RecurringRewardsRoad, AFinishedTaskBringsItsReward)
{
    startAtHome();
    tap("军务");
    tapIn("征讨四方", "领取");
    see("银两 ×5000");
    tap("确定");
    see("四方寻踪");
    EXPECT_FALSE(isShown("征讨四方"));
    // The push sends the tasks unasked, so the open page must show the new count without being
    // opened again.
    server.run(
        "count_task(type 2, times 9)\npush 13602: u16 [ for task in tasks { u16 task.id, i16 task.done } ]");
    see("10/10");
    tapIn("磨砺兵甲", "前往");
    see("装 备");
}

TEST_F(RecurringRewardsRoad, TheCentreGivesEachOnceAndTheRestWithOneTap)
{
    startAtHome();
    tap("奖励");
    see("第5天");
    tapIn("第5天", "领取");
    see("获得奖励");
    tap("确定");
    tap("升级礼");
    see("10级");
    tapIn("10级", "领取");
    tap("确定");
    see("12级");
    tap("今日犒赏");
    tap("一键领取");
    see("恭喜主公您获得了");
    pass(3);
    tap("今日犒赏");
    tap("一键领取");
    see("主公请明日再登录领取登录奖励");
    // A whole day on the server's clock moves the present on from the fifth day to the sixth.
    server.pass(24 * 3600);
    tap("首页");
    pass(3); // until that is gone
    tap("奖励");
    see("第6天");
}

TEST_F(RecurringRewardsRoad, WhoGoesFromGuildToGuildHasOneGiftADay)
{
    startAtHome();
    auto* gifts = DailyRewards::getInstance();
    // Takes the lord out of his guild, then puts him into another, asking for the list after each
    // step since the client knows only what it has asked for. The half seconds let the answers
    // arrive. Returns whether a guild gift waits.
    const auto joins = [&](const std::string& guild) {
        server.run("set guild = 0\nclear members");
        gifts->cs_daily_get_list();
        pass(0.5f);
        EXPECT_FALSE(gifts->hasGuild());
        server.run("fill_guild(number " + guild + ")");
        gifts->cs_daily_get_list();
        pass(0.5f);
        return gifts->waits(DailyRewardValue::Guild);
    };
    EXPECT_TRUE(joins("1"));
    gifts->cs_daily_draw(DailyRewardValue::Guild);
    pass(0.5f);
    // The gift drawn in guild 1 counts for the whole day, so guild 2 has none for him; 86400
    // seconds later guild 3 has.
    EXPECT_FALSE(joins("2"));
    server.pass(86400);
    EXPECT_TRUE(joins("3"));
}

TEST_F(RecurringRewardsRoad, AchievementsAreToldOneByOneAndRewarded)
{
    startAtHome();
    server.run("set login_day = 30\ncount_task(type 1, times 10)");
    see("风雨无阻");
    // Both are earned by the same run, yet only one may be on the screen at a time.
    EXPECT_FALSE(isShown("初露锋芒"));
    see("初露锋芒");
    EXPECT_FALSE(isShown("风雨无阻"));
    pass(3);
    tap("成就");
    tap("初来乍到");
    see("元宝 ×20");
    tap("确定");
}

TEST_F(RecurringRewardsRoad, TheStarsAnswerAndTheLordKeepsIt)
{
    server.run("for general in generals set general.rank = 10");
    startAtHome();
    goTo(page::divining);
    tap("占 卜");
    tap("收 取");
    see("收取了");
    see("(9/10)");

    server.answer(13903, "# never");
    tap("占 卜");
    see("暂时无法进行，请稍后再试。");
    // The cross has no text that tap could find, so the touch is reckoned from the right edge and
    // from the height of a label.
    const Point cross{director::designSize().width - 24, middleOf(*see("说明")).y};
    touches::began(0, cross);
    touches::ended(0, cross);
    see("征 战 四 方");
}

TEST_F(RecurringRewardsRoad, WhoReadsTheRulesWhileTheShellSpeaksHearsItAfterwards)
{
    server.run("for general in generals set general.rank = 10");
    startAtHome();
    goTo(page::divining);
    tap("占 卜");
    see("20", Match::Whole);
    tap("逆天改命");
    tap("说明");
    if (const Label* title = see("规 则")) {
        const Point cross{director::designSize().width - 24, middleOf(*title).y};
        touches::began(0, cross);
        touches::ended(0, cross);
    }
    see("40", Match::Whole);
    see("倍"); // what has become of his star soul
}

TEST_F(RecurringRewardsRoad, WhatAFightAchievesIsToldAfterIt)
{
    startAtHome();
    server.run("count_task(type 1, times 10)");
    pass(0.3f);
    director::pushScene(make<Scene>()); // the fight's
    pass(3);
    EXPECT_FALSE(isShown("初露锋芒"));
    director::popScene();
    see("初露锋芒");
}

TEST_F(RecurringRewardsRoad, ANewLevelIsToldAfterWhatHeIsReading)
{
    startAtHome();
    server.run("count_task(type 1, times 10)");
    see("初露锋芒");
    server.run("set level = level + 1\npush 10107: u16 level");
    // The level arrives while the achievement is still being told, and has to wait until that is
    // gone.
    pass(1);
    EXPECT_FALSE(isShown("升級"));
    see("升級");
    EXPECT_FALSE(isShown("初露锋芒"));
}
