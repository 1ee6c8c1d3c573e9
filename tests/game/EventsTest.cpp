/*
 * Walks through the pages of the events' hub: court visits, meals, silver, the treasure house,
 * activities and exchanges. The server's state is mostly set before the login, so that the client
 * starts with it; later changes arrive by passing time, by scripted answers or by asking again.
 * Many tests leave a page in the middle of something and come back, since running shows, found
 * prizes and counters have to outlive the turn of a page. The last test needs no server and checks
 * only the timing of the running light.
 */
#include "Player.h"

#include "events/TreasureRing.h"
#include "events/data/ZR_MoneyEevntManager.h"
#include "generals/data/ZR_CallGeneralData.h"
#include "generals/data/ZR_GerManager.h"
#include "items/data/ItemManager.h"
#include "player/data/Pages.h"

class EventsGame : public PlayerTest
{
protected:
    void openHub(const std::string& before)
    {
        // The script must run before the login, which is how the client comes to know the state
        // without asking again.
        server.run("set level = 60\n" + before);
        startAtHome();
        tap("活动");
    }
    void tapExactly(const std::string& text)
    {
        // Needed where the text is also part of longer labels: a score of 60, say, could be found
        // inside another number.
        if (const Label* label = see(text, Match::Whole)) tapOn(*label);
        pass(0.5f);
    }
    void turnTo(const std::string& page)
    {
        // Each drag takes the strip 260 to the left. The loop ends as soon as the page's name is
        // shown, so a page already in sight costs no drag.
        for (int i = 0; i < 9 && !isShown(page); ++i) { // along the strip, which rests before he lets go
            touches::began(0, {300, 510});
            touches::moved(0, {40, 510});
            pass(0.5f);
            touches::ended(0, {40, 510});
        }
        tap(page);
        pass(0.5f);
    }
};

TEST_F(EventsGame, TheEmperorsCourtMealsAndSilver)
{
    openHub("set visits = 3");
    turnTo("拜见皇帝");
    // Three visits are behind him, so these are the fourth and the fifth, with a day between them
    // because one day allows one visit. The fifth fills the chest that is opened next.
    for (int day = 4; day <= 5; ++day) {
        if (day > 4) server.pass(24 * 3600);
        pass(1);
        tap("觐 见");
        see("受到皇帝打赏：银两 ×");
        tap("确定");
    }
    tap("点击开启");
    see("白银宝箱 ×2");
    pass(1);
    tap("确定");

    turnTo("补充体力");
    tap("领取");
    see("成功领取，体力恢复20点。");
    see("已领取");

    turnTo("兑换银两");
    // Ten and two use up the twelve of a day, so the second stroke brings both its silver and the
    // end.
    tapExactly("招财十次");
    see("招财成功，获得了银两");
    tapExactly("招财两次");
    see("今日的招财次数已经用完");
}

// The device may be far west of the server, whose noon was yesterday evening there.
TEST_F(EventsGame, AMealIsReadyByTheServersClock)
{
    // The first meal ended eleven hours ago and the second lasts from an hour ago to an hour from
    // now, all by the server's clock. Measured by a clock many hours behind, the second would
    // still lie ahead.
    server.answer(11943,
                  "reply 11944: u16 [ { u32 now - 13 * 3600, u32 now - 11 * 3600, u8 20, u8 2, u8 1 }, "
                  "{ u32 now - 3600, u32 now + 3600, u8 20, u8 1, u8 1 } ]");
    openHub("");
    turnTo("补充体力");
    see("领取", Match::Whole);
}

TEST_F(EventsGame, SilverAtAStrokeIsOfferedForWhatTheNewDayAllows)
{
    openHub("set silver_bought = 13"); // once more than he may
    goTo(page::coinExchange);
    // 12 - 13 would be -1; what is left is never shown below zero.
    see("0/12");
    server.pass(24 * 3600);
    // The page is open all the while, so it has to notice the new day by itself.
    see("12/12");
    tapExactly("招财十次");
    see("2/12");
    tapExactly("招 财");
    see("招财成功");
    EXPECT_FALSE(isShown("购买成功")) << "he is told once";
}

TEST_F(EventsGame, TheTreasureHouseIsSearchedForChestsAndAPrize)
{
    // With all cards of the ring alike, it doesn't matter where the light stops: the prize is 5000
    // silver. The score of 70 has already passed the chest at 60.
    openHub("set free_searches = 1\nset search_score = 70\n"
            "for card in ring set card.state = 1\nfor card in ring set card.kind = 4\nfor card in ring set "
            "card.value = 5000");
    turnTo("汉帝宝库");
    tap("免费探宝");
    tap("跳 过");
    see("银两 ×5000");
    pass(0.4f);
    tapExactly("60");
    tap("领取");
    see("元宝 ×100");
    pass(1);
    tap("确定");
    tap("探十次");
    tap("跳 过");
    // 70, one for the free search and ten for the stroke.
    see("81");
    // After 600 seconds the ranking's prize can be taken; 601 more and the event is over, and its
    // button must go with it.
    server.pass(600);
    pass(1.5f);
    tap("领取排名奖励");
    see("元宝 ×");
    pass(1);
    tap("确定");
    server.pass(601);
    see("活动已结束");
    EXPECT_FALSE(isShown("领取排名奖励"));
}

TEST_F(EventsGame, TheRankingOfSearchersOpensWhenTheServerTellsIt)
{
    openHub("");
    turnTo("汉帝宝库");
    // Here the server answers with 2 instead of a list, and the window must stay away.
    server.answer(13016, "reply 13017: u8 2");
    tap("排行");
    pass(1);
    EXPECT_FALSE(isShown("探宝排行"));
}

TEST_F(EventsGame, WhoTurnsAwayFromSearchesIsToldWhatTheyHaveFound)
{
    openHub("");
    turnTo("汉帝宝库");
    // Two finds of 5000 and 7000 silver, and a new card of 1234 for the ring. He leaves before the
    // light has stopped, so the sum of 12000 is told at once, as 1.2万.
    server.answer(13006, "reply 13007: u8 1, u8 0, u16 2, u16 1, u8 1, u8 1, u8 4, u8 0, u32 5000, u16 0, "
                         "u16 1, u8 2, u8 1, u8 4, u8 0, u32 7000, u16 1, u8 2, u8 1, u8 4, u8 0, u32 1234");
    tap("免费探宝");
    see("跳 过");
    tap("冲级大赛");
    see("银两 ×1.2万");
    turnTo("爆竹迎春");
    turnTo("汉帝宝库");
    see("1234", Match::Whole); // lies there now
}

TEST_F(EventsGame, WhatCountsDoubleDoesSoAfterALookElsewhere)
{
    openHub("");
    turnTo("汉帝宝库");
    // This draws the card that doubles the next prize. The client has to remember it through three
    // turns of the page, so that the 1500 of the next answer are told as 3000.
    server.answer(13006, "reply 13007: u8 1, u8 0, u16 1, u16 1, u8 1, u8 3, u8 0, u8 0, u32 0, u16 0");
    tap("免费探宝");
    tap("跳 过");
    for (const char* page : {"冲级大赛", "爆竹迎春", "汉帝宝库"}) turnTo(page);
    server.answer(13006, "reply 13007: u8 1, u8 0, u16 1, u16 1, u8 1, u8 1, u8 4, u8 0, u32 1500, u16 0");
    tap("免费探宝");
    tap("跳 过");
    see("银两 ×3000");
}

TEST_F(EventsGame, WhatBeginsOrChangesElsewhereLeavesAPageAlone)
{
    openHub("set free_searches = 1");
    turnTo("汉帝宝库");
    tap("免费探宝");
    server.run("add activities(id 9, icon \"event_days.png\", name \"新活动\", text \"新岁同庆\", days 0)");
    // Asking for the list again is what brings the new activity to an open hub; building all pages
    // anew would cut off the running light.
    ZR_MoneyEevntManager::getInstance()->cs_activity_get_list();
    pass(0.3f);
    EXPECT_TRUE(isShown("跳 过")) << "the light still runs";

    turnTo("累充大礼");
    // Only the icon of the activity he is looking at changes, which must not be taken for its end.
    server.run("for each in activities where each.id = 2 set each.icon = \"event_days.png\"");
    ZR_MoneyEevntManager::getInstance()->cs_activity_get_list();
    pass(1);
    see("累计充值100元");
    EXPECT_FALSE(isShown("活动已结束"));

    turnTo("新活动");
    see("新岁同庆"); // all that there is to it
    // The page has been seen without offers, so what was kept of it then must not be all that he
    // finds on his return.
    server.run("add offers(activity 9, draw 1, text \"新岁红包\", silver 500)");
    for (const char* page : {"精铁换宝", "消费送礼", "精铁换宝", "新活动"}) turnTo(page);
    see("新岁红包");
}

TEST_F(EventsGame, AnEventThatBeginsAfterTheLoginIsThere)
{
    server.run("set level = 60\nset fire_rewards = now - 86500"); // the last firecracker was long ago
    startAtHome();
    // Changed after the login and not told to the client, so opening the hub has to find out by
    // itself.
    server.run("set fire_rewards = now + 3600");
    tap("活动");
    tap("爆竹迎春");
    tap("点 燃");
    see("获得奖励");
}

TEST_F(EventsGame, AnActivityGivesAsOftenAsItSays)
{
    openHub("set charged = 1000");
    turnTo("每日军粮");
    tap("领取");
    pass(1);
    tap("确定");
    see("0/1");
    server.pass(86400);
    see("1/1");

    turnTo("累充大礼");
    tapIn("累计充值100元", "领取");
    pass(1);
    tap("确定");
    see("0/1");
    // The round ends while he looks at it, and the page says so. Only after leaving and coming
    // back does he see the next one, where the 1000 he had paid no longer count.
    server.pass(7 * 86400);
    see("活动已结束");
    tap("首页");
    tap("活动", Match::Whole); // where it has begun anew
    turnTo("累充大礼");
    see("已经累计充值0元");
    EXPECT_FALSE(isShown("0/1"));
}

TEST_F(EventsGame, AnExchangeTakesWhatItCosts)
{
    openHub("");
    turnTo("以旧换新");
    tap("兑换", Match::Whole); // the last one: a general for another
    pass(1);
    see("关平");
    tap("确定");
    see("0/1");
    EXPECT_EQ(ItemManager::getInstance()->getItemNumForExchangeByType(601), 31);
    EXPECT_EQ(ZR_GerManager::getInstance()->getGerNumByType(60), 1);
}

TEST_F(EventsGame, WhatComesWhenHeLooksAtTheNextPageIsToldToo)
{
    openHub("");
    turnTo("神兵天将");
    turnTo("返利大典");
    // Said directly to the listeners, as if the answer to a draw came late, when the page that
    // would show it has been left.
    ZR_CallGeneralData::say(AllCardsDrawn{{packedReward(1, 4321)}});
    see("获得奖励");
    see("4321");
}

TEST(TreasureHouse, TheLightSetsOutSlowlyRushesAndSlowsDown)
{
    constexpr int steps = 40;
    // Of 40 steps, 0 to 39, the light speeds up from 0.2 to 0.04 seconds within eight. The last
    // five slow down from 0.09 to 0.37, by 0.07 a step on average; with the last argument true
    // even the final step takes 0.015.
    EXPECT_FLOAT_EQ(secondsAt(0, steps, false), 0.2f);
    EXPECT_FLOAT_EQ(secondsAt(8, steps, false), 0.04f);
    EXPECT_FLOAT_EQ(secondsAt(34, steps, false), 0.015f);
    EXPECT_FLOAT_EQ(secondsAt(35, steps, false), 0.09f);
    EXPECT_FLOAT_EQ(secondsAt(39, steps, false), 0.37f);
    EXPECT_FLOAT_EQ(secondsAt(39, steps, true), 0.015f);
}
