/*
 * Plays the raids against the local server, each from its page. Scripts run on the server set
 * levels, stages and remaining tries, so that a fight is surely won or lost, and server.pass()
 * brings the hours at which raids begin and end. Most fights go through watch(), which skips to
 * the result. Where the screen can't tell enough, the tests read the game's data or count the
 * server's requests.
 */
#include "Player.h"

#include "generals/data/ZR_GerManager.h"
#include "player/data/Badges.h"
#include "player/data/MonthCard.h"
#include "player/data/Pages.h"
#include "player/data/ZR_RoleData.h"
#include "raids/data/ZR_EventData2.h"
#include "raids/data/ZR_EventManager.h"
#include "team/data/ZR_TeamData.h"

#include <algorithm>

namespace {

class RaidPages : public PlayerTest
{
protected:
    RaidPages()
    {
        // Set before startAtHome(), so that the first answers already contain it. Tests that
        // change it later may have to ask for the data again.
        server.run("set level = 60\nset gold = 5000\n"
                   "for general in generals set general.level = 200");
        startAtHome();
    }

    // To the end of a fight, and back to where it began.
    void watch()
    {
        // Waits for the fight itself, then skips it; the four seconds leave time for the result to
        // appear.
        see("跳过");
        tap("跳过");
        pass(4);
    }

    void takeTheRoad() // of Huarong
    {
        goTo(page::huaRong);
        tap("追 击");
        see("三条山路");
    }
    void fight(const std::string& way)
    {
        tap(way);
        watch();
        tap("继 续");
    }
};

}

TEST_F(RaidPages, HulaoIsFoughtUntilLuBuFalls)
{
    goTo(page::huLao);
    see("累计伤害:0 (0.00%)");
    tap("击鼓助威");
    tap("三军齐鸣");
    see("+30%");
    tap("出 战");
    watch();
    const auto harm = std::to_string(ZR_EventManager::getInstance()->hulao.curHarm);
    EXPECT_NE(harm, "0");
    EXPECT_TRUE(isShown(harm, Match::Whole)) << "what the drum has added is in it";
    tap("继 续");
    see("兵马休整");
    // The blank after the number closes it: without it, a harm of 123 would also be found in 1234.
    EXPECT_TRUE(isShown("累计伤害:" + harm + " "));
    tap("立即再战");
    tap("出 战");
    watch();
    tap("继 续");
    see("兵马休整");
    // Longer than the army's rest of 45 seconds, so the button must be back without a payment.
    pass(50);
    EXPECT_TRUE(isShown("出 战")) << "they have rested, and need no gold";

    server.pass(250); // the others have gone on
    see("吕布已经被击杀");
    tap("确定");
    see("距出兵还有");
    tap("前回战报");
    see("吕布品阶:86");
    EXPECT_TRUE(isShown("刘玄德"));

    goTo(page::huLao);
    see("距出兵还有");
    // A result with nothing but zeros for somebody who took no part: he is told so, and no reward
    // is listed.
    server.run("push 11225: u8 1, u64 0, u32 0, u32 0"); // he has only watched this one
    see("主公并未出战");
    EXPECT_FALSE(isShown("累计获得声望"));
    tap("确定");

    server.pass(900);
    see("出 战"); // this time he has more life than the others can take
    server.pass(260);
    see("虎牢关坚不可摧");
}

TEST_F(RaidPages, AYoungArmyDoesNoMoreWithoutItsLord)
{
    server.run("set level = 15\nfor general in generals set general.level = 15");
    // A reference, so that later lines read the current harm, while alone below keeps a copy of
    // the earlier one.
    const auto& harm = ZR_EventManager::getInstance()->hulao.curHarm;
    goTo(page::huLao);
    tap("离线参战");
    server.pass(45); // as long as it rests after a fight
    pass(4);
    const auto alone = harm;
    EXPECT_GT(alone, 0);
    tap("出 战");
    watch();
    // The difference is what the fight with the lord added. If alone is 100 and harm is then 250,
    // he did 150, which is enough.
    EXPECT_LE(alone, harm - alone);
}

TEST_F(RaidPages, OneRaidKnowsNothingOfAnother)
{
    goTo(page::huLao);
    see("累计伤害:0 (0.00%)");
    tap("累计伤害");
    see("常山赵子龙");
    tap("前回");
    see("没有战报");
    pass(4);
    // Having no report can be said in two ways, by the server's usual answer or by a report full
    // of zeros. Both must lead to the same words.
    server.answer(11211, "reply 11214: u16 0, u32 0, u32 0"); // the same in other words
    tap("前回");
    see("没有战报");
    tap("出 战");
    watch();
    tap("继 续");
    see("兵马休整");
    tap("首页");
    server.pass(540); // he hears of the end at home, and comes back for the next one
    see("征战");
    // Leaving the page tells the server so. The raid's end, heard at home, must not send it a
    // second time.
    EXPECT_EQ(std::ranges::count(server.requests(), "11204"), 1) << "he has left once";
    server.answer(11216, "reply 11217");
    goTo(page::huLao);
    see("累计伤害:0 (0.00%)");
    EXPECT_FALSE(isShown("攻打结束"));
    tap("累计伤害");
    see("虚位以待");
}

// When the others alone are too weak.
TEST_F(RaidPages, LuBuFallsIfAYoungLordDoesHisPart)
{
    server.run("set level = 15\nfor general in generals set general.level = 15");
    server.pass(1110);
    goTo(page::huLao);
    for (int strikes = 0; strikes < 6; ++strikes) {
        tap("出 战");
        watch();
        tap("继 续");
        see("兵马休整");
        // Together with the four seconds in watch() this makes 46, just over the 45 that the army
        // rests, so the next tap finds it ready.
        pass(42);
    }
    server.pass(60);
    see("吕布已经被击杀");
}

TEST_F(RaidPages, AnArmyThatIsToldToStrikesByItself)
{
    // Counts from the beginning of the test, hence 1 after the first strike and 2 after the
    // second.
    const auto strikes = [this] { return std::ranges::count(server.requests(), "12431"); };
    ZR_EventManager::getInstance()->nanman.setAutoFight(true);
    goTo(page::nanMan);
    see("距接战还有");
    // Ends shortly before the raid begins; watch() then waits for a fight that nobody has tapped
    // for.
    server.pass(209); // the raid begins before his eyes
    watch();
    EXPECT_EQ(strikes(), 1);
    see("立即再战");
    tap("立即再战");
    watch();
    EXPECT_EQ(strikes(), 2);
}

TEST_F(RaidPages, HuarongGoesOnUntilTheLordIsBeaten)
{
    takeTheRoad();
    fight("士气+2");
    see("鼓舞");
    EXPECT_TRUE(isShown("2", Match::Whole)) << "the next stage";

    // So high a stage makes the next fight a sure defeat, which is what ends the run.
    server.run("set huarong_stage = 300");
    fight("士气+4");
    see("闯关结束");
    EXPECT_TRUE(isShown("1", Match::Whole)) << "the stages passed";
    tap("确定");
    see("剩余次数");

    server.run("set huarong_best = 60");
    server.pass(86400);
    server.run("new_day");
    goTo(page::mail);
    tapIn("华容道封赏", "领取");
    see("元宝 ×350");
}

TEST_F(RaidPages, ACardThatIsLateCanBeWaitedForAgain)
{
    takeTheRoad();
    server.run("set huarong_reward = 1\nhuarong_state");
    // An empty script leaves the request without a reply. live() is used for the wait because the
    // game has to run into its own time limit.
    server.answer(11370, "");
    tap("点击翻开");
    live(16);
    EXPECT_TRUE(isShown("收下")) << "or he may leave";
    tap("点击翻开");
    server.run("push 11371: u8 0, u16 [ { u16 4, u32 0, u16 500, u8 1 } ]");
    see("×500");
    tap("收下");

    server.run("set huarong_reward = 1\nhuarong_state");
    tap("点击翻开");
    live(16);
    tap("收下");
    // The answer comes after he has gone on, but the prize is his and has to be shown.
    server.run("push 11371: u8 0, u16 [ { u16 4, u32 0, u16 600, u8 1 } ]");
    see("×600"); // though he has left
}

TEST_F(RaidPages, WhatACardShowsCanBeWonAnotherTime)
{
    constexpr RewardTempleteValue best{RewardTempleteValue::Item, currency::silver, 50000};
    auto* road = ZR_EventData2::getInstance();
    bool isWon = false;
    // Cards are drawn by chance, so it tries up to 60 times and stops at the first win. Being
    // shown isn't enough: the prize must lie on the card that was chosen.
    for (int cards = 0; cards < 60 && !isWon; ++cards) {
        server.run("set huarong_reward = 1");
        road->cs_hron_succ_reward([] {});
        pass(0.1f);
        for (const auto& [prize, isChosen] : road->cards) isWon |= isChosen && prize == best;
    }
    EXPECT_TRUE(isWon);
}

TEST_F(RaidPages, ACardStillWaitsForWhoHasBeenBeaten)
{
    takeTheRoad();
    server.run("set huarong_reward = 1\nhuarong_state");
    // The server refuses to turn the card, so it is still owed to him when the run is over.
    server.answer(11370, "reply 11371: u8 1");
    tap("点击翻开");
    tap("收下");
    server.run("set huarong_stage = 300");
    fight("士气+4");
    tap("确定");
    see("点击翻开");
}

TEST_F(RaidPages, ANewRunBeginsWithoutTheResultsOfTheLast)
{
    MonthCard::getInstance()->terms.days = 5;
    ZR_EventData2::setJumpFight(true);
    takeTheRoad();
    server.run("set huarong_stage = 300");
    // Not through fight(), whose watch() would wait for a button to skip: with these settings the
    // result comes at once.
    tap("士气+4");
    see("确定");
    // Leaves with the result still open. It has to be shown on his return, and then not again in
    // the new run.
    tap("首页");
    goTo(page::huaRong);
    see("闯关结束");
    tap("确定");
    tap("追 击");
    see("三条山路");
    pass(0.5f);
    EXPECT_FALSE(isShown("确定"));
}

TEST_F(RaidPages, HulaosSealGoesWithItsFoe)
{
    EXPECT_TRUE(isLive(Feature::HuLao));
    server.pass(190); // nearly five minutes after its beginning
    pass(1);
    EXPECT_FALSE(isLive(Feature::HuLao));
}

TEST_F(RaidPages, HuarongsSealFollowsItsHours)
{
    EXPECT_TRUE(isLive(Feature::HuaRong));
    server.run("huarong_ends");
    pass(0.5f);
    EXPECT_FALSE(isLive(Feature::HuaRong));
    // The opening is five seconds away. After two it must still be closed; after six more, eight
    // in all, the game has to have asked again by itself and found the answer scripted below.
    server.answer(11301, "reply 11303: u32 now + 5");
    ZR_EventData2::getInstance()->cs_hron_info();
    pass(2);
    EXPECT_FALSE(isLive(Feature::HuaRong));
    server.answer(11301, "reply 11302: u8 3, u16 0, u8 3");
    pass(6);
    EXPECT_TRUE(isLive(Feature::HuaRong)) << "nobody has told him";
}

TEST_F(RaidPages, MidnightLeadsOffTheRoad)
{
    takeTheRoad();
    server.pass(86400);
    // The beat's answer carries the server's time, by which the game learns that a new day has
    // begun.
    server.run("push 10014: u32 now");
    see("剩余次数");
}

TEST_F(RaidPages, WhoIsOnTheRoadWhenItClosesHearsHowFarHeHasCome)
{
    takeTheRoad();
    fight("士气+2");
    see("鼓舞");
    server.run("push 11341: u16 5, u16 3");
    // All three are scripted before the tap, since the refusal makes the game ask for the new
    // hours at once.
    server.answer(11331, "reply 11332: u8 2");
    server.answer(11301, "reply 11303: u32 now + 50000");
    tap("士气+2");
    see("活动结束了");
    tap("确定");
    see("闯关时间已到");
    EXPECT_TRUE(isShown("1", Match::Whole)) << "the stages passed";
    tap("确定");
    see("距设伏还有");
}

TEST_F(RaidPages, HuarongCallsAgainAfterMidnight)
{
    server.run("set huarong_lives = 0");
    goTo(page::huaRong);
    pass(0.5f);
    EXPECT_FALSE(isLive(Feature::HuaRong));
    tap("首页");
    server.pass(86400);
    server.run("push 10014: u32 now");
    pass(2);
    EXPECT_TRUE(isLive(Feature::HuaRong));
}

TEST_F(RaidPages, AGodMeetsOneOrTenTimes)
{
    goTo(page::challengeGod);
    see("今日免费挑战");
    tap("天神关羽");
    see("免费");
    tap("张飞");
    pass(0.5f);
    tap("连战十次");
    see("第1次挑战");
    // Ten fights follow each other without a tap, so he has to watch them in the game's own time.
    live(19);
    tap("确 定");
    EXPECT_FALSE(isShown("免费", Match::Whole));
    EXPECT_TRUE(isShown("20", Match::Whole)) << "none is free any more";
}

TEST_F(RaidPages, TheServerHearsWhoMeetsAGod)
{
    server.run("set god_place = 6"); // where nobody stands any more
    goTo(page::challengeGod);
    see("今日免费挑战");
    tap("天神关羽");
    tap("挑 战");
    see("跳过");
    EXPECT_FALSE(isShown("三星开启")) << "a god has no stars to give";
    // A copy, so that both searches run over the same list.
    const auto asked = server.requests();
    const auto chosen = std::ranges::find(asked, "12703 wanted 1");
    // Searched from the choice onwards: the fight must be asked for after it. If the choice is
    // missing, the search starts at the end and fails, too.
    EXPECT_NE(std::find(chosen, asked.end(), "12705 id 10001"), asked.end());
}

TEST_F(RaidPages, ChangbanSaysWhatComesNext)
{
    server.run("set changban_times = 1\nset changban_fight = 10\n"
               "for general in generals set general.level = 1");
    goTo(page::changBan);
    see("长坂桥头");
    tap("冲 阵");
    watch();
    // He has used his last try, but may hear of it only once the fight's result is closed.
    EXPECT_FALSE(isShown("今日的次数已经用完"));
    tap("继 续");
    see("今日的次数已经用完");

    server.run("set changban_times = 3\nset changban_fight = 0");
    // With no fight left the page asks for the reward itself. When that fails, the button has to
    // ask for it again instead of starting a fight.
    server.answer(13409, "reply 13410: u8 0");
    goTo(page::changBan);
    see("服务器繁忙");
    server.answer(13409, "reply 13410: u8 1, u16 [ reward(silver 500) ]");
    tap("冲 阵");
    see("长坂坡已被主公杀穿");
}

TEST_F(RaidPages, AtChangbanSomeRestAndWhoComesThroughIsRewarded)
{
    // The level is 240 plus the general's uid, so each has a number of his own on the screen: 241
    // is the general with uid 1.
    server.run("set changban_fight = 12\n"
               "for place in 4..6 add lineup(place, general place)\n"
               "for general in generals set general.level = 240 + general.uid\n"
               "for general in generals set general.rank = 20");
    // The game got its generals and their places before the script changed them, so it must ask
    // for both again.
    ZR_GerManager::getInstance()->cs_ger_info();
    ZR_TeamData::getInstance()->cs_ger_pos_list();
    goTo(page::changBan);
    see("七进七出");
    tap("助阵");
    see("援军已到");
    tap("241");
    tap("242");
    tap("冲 阵");
    see("请点选3名武将留守");
    pass(3);
    tap("243");
    // Three are to rest and three are chosen, so 245 replaces 243, the last one. The server
    // therefore hears 1, 2 and 5.
    tap("245"); // in his place
    server.run("set changban_times = 0");
    tap("冲 阵");
    see("今日的次数已经用完");
    server.run("set changban_times = 3");
    tap("冲 阵");
    watch();
    // Both tries, the refused and the accepted one, name the same three.
    EXPECT_EQ(std::ranges::count(server.requests(), "13405 tired 1 2 5, id 12"), 2)
        << "a refusal wakes nobody";
    see("+540"); // the generals learn, too
    tapOn(*see("继 续"));
    see("长坂坡已被主公杀穿");
    EXPECT_EQ(std::ranges::count(server.requests(), "13409"), 1);
    tap("收下");
    see("当阳道上");
    see("今日的次数已经用完");
    EXPECT_TRUE(isShown("1", Match::Whole)) << "nobody has come further";
}
