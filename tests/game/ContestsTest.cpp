/*
 * Leads a lord through the ladder, the robberies, the king's and the emperor's contests and the
 * lists of all servers. Two clocks matter: the server's, which decides how far a contest has come,
 * and the client's, which moves the windows. Most tests move the first by hours or days, tell the
 * client the new time and wait for the page to follow. Others replace an answer or push a message
 * by hand to bring about late, absent or empty news. Windows are reached by goTo or by taps, and
 * the managers are read where the screen doesn't tell enough.
 */
#include "Player.h"

#include "contests/data/ZR_DataPVPManager.h"
#include "contests/data/ZR_EmperorDataManager.h"
#include "contests/data/ZR_KingDataManager.h"
#include "contests/data/ZR_OnesData.h"
#include "contests/data/ZR_TreasureScrambleManager.h"
#include "contests/widgets/TurnPages.h"
#include "core/OCandCppHelper.h"
#include "core/text/Text.h"
#include "engine/Director.h"
#include "engine/nodes/List.h"
#include "events/data/ZR_MoneyEevntManager.h"
#include "player/data/Pages.h"
#include "player/data/Rise.h"
#include "player/data/ZR_RoleData.h"
#include "social/mail/data/ZR_MailData.h"

#include <algorithm>

// Goes depth first and takes the first list with exactly this count, so the number of rows must
// tell the wanted list from others in the scene.
static List* findList(Node& node, int count)
{
    if (auto* list = dynamic_cast<List*>(&node); list && list->count() == count) return list;
    for (const auto& child : node.children())
        if (List* found = findList(*child, count)) return found;
    return nullptr;
}

class Contests : public PlayerTest
{
protected:
    Contests()
    {
        startAtHome();
        // This raises the level in the client alone. Where the server has to agree, a test also
        // runs "set level = 60".
        ZR_RoleData::getInstance()->level = 60; // everything is open to him
    }
    void watchBriefly(const std::string& page = "演武争霸")
    {
        // The battle scene must be there before it is popped, or the page beneath would be taken
        // away instead.
        see("列陣");
        OCandCppHelper::wnb_popscene();
        see(page);
    }
    void passOnServer(float seconds)
    {
        server.pass(seconds);
        // Must follow the passing of time, since "now" is read when the push is made.
        server.run("push 10014: u32 now"); // sooner than the next beat
    }
    Label* comes(const char* text, Match match = Match::Whole)
    {
        // Twelve rounds at most, each with ten seconds for the server and two for the client. The
        // final see reports a text that hasn't come.
        for (int i = 0; i < 12 && !isShown(text, match); ++i) passOnServer(10), pass(2);
        return see(text, match);
    }
};

TEST(ContestPages, AreTurnedByPulling)
{
    constexpr int none = -1;
    // A list of 63 is not full, so nothing comes after it. Going back stops at 0: from 30 it asks
    // for 0, not for -34. Forward from 30 gives 94, and at lastStart there is no further page.
    const struct {
        int start, count, lastStart, before, after;
    } cases[] = {{0, 64, 512, none, 64},   {0, 63, 512, none, none}, {64, 64, 512, 0, 128},
                 {30, 64, 512, 0, 94},     {448, 64, 512, 384, 512}, {512, 64, 512, 448, none},
                 {384, 64, 448, 320, 448}, {448, 64, 448, 384, none}};
    for (const auto& [start, count, lastStart, before, after] : cases) {
        const auto list = make<List>();
        int asked = none;
        turnPages(
            *list, start, count, [&asked](uint16_t start) { asked = start; }, lastStart);
        list->onPulled(false);
        // The answer is taken out and reset, or a second pull that asks for nothing would still
        // show the first one's page.
        EXPECT_EQ(std::exchange(asked, none), before) << start;
        list->onPulled(true);
        EXPECT_EQ(asked, after) << start;
    }
}

TEST_F(Contests, WhoWinsClimbsTheLadder)
{
    tap("征战");
    tap("演武爭霸");
    see("2277");
    tapIn("五丈原", "挑战");
    see("1803");
    tap("继续");
    see("剩余次数:14/15");
    EXPECT_FALSE(isShown("2277"));
    server.run("for lord in lords set lord.power = 90000000");
    server.pass(60);
    see("1", Match::Whole); // somebody wants his place back
    see("2277");            // and has got it

    tap("战报");
    for (const auto& [row, deed] : {std::pair("1803", "回放"), {"西凉锦马超", "反击"}}) {
        tapIn(row, deed);
        watchBriefly();
    }
    // A reference to the manager's own list, so its size is the current one when it is read again
    // below.
    const auto& reports = ZR_MailData::getInstance()->getMails(kmMailsPvp);
    const auto before = reports.size();
    tap("战报", Match::Whole);
    pass(0.5f);
    EXPECT_EQ(reports.size(), before + 1) << "of the fight that he has just had";
    server.run("for lord in lords set lord.power = 1");
    tapIn("西凉锦马超", "反击");
    watchBriefly();
    tapIn("西凉锦马超", "反击"); // who stands below him now
    see("对方的名次已经变动");
    tap("确定");
    tap("排位");
    // Fifteen less three: the first climb and two fights of revenge. Replays cost nothing, nor
    // does the revenge that was refused.
    see("剩余次数:12/15");
    tap("巅峰对决");
    tapIn("一决高下", "回放");
    watchBriefly();

    server.run("set contests = 0\npush 10116: u8 0, u32 now + 125");
    tap("排位");
    // Only the beginning is compared: the countdown starts at about 02:05, and some seconds have
    // gone by.
    see("02:0");
    tapIn("荆襄游侠", "挑战");
    see("购买争霸次数");
}

TEST_F(Contests, TheLadderIsReadFromItsFirstPlaceDown)
{
    goTo(page::ladder);
    for (const int rank : {1, 11, 15, 21}) {
        // These places lie at the top and a little below it, where the lords shown above him are
        // few or begin to leave gaps.
        server.run(fillIn("take_place(rank %d)", rank));
        auto* ladder = ZR_DataPVPManager::getInstance();
        ladder->cs_pvp_get_list();
        pass(0.1f);
        EXPECT_TRUE(std::ranges::is_sorted(ladder->ranks, {}, &ZR_DataPVPRank::rank)) << rank;
        // His own place is in the list once, neither left out nor there a second time.
        EXPECT_EQ(std::ranges::count(ladder->ranks, rank, &ZR_DataPVPRank::rank), 1);
    }
}

// They can't be looked for, but all the same it is said that other lords have them.
TEST_F(Contests, WhoRobsManyFindsPiecesOfTheGreatTreasuresToo)
{
    server.run("set robberies = 60\nfor lord in lords set lord.power = 1\n"
               "for foe in lords where foe.uid = 2030 for times in 1..60 rob(foe, piece 25201)");
    goTo(page::mail);
    tapIn("意外之获", "领取");
    see("碎片");
}

TEST_F(Contests, TreasuresAreMadeOfWhatOthersHad)
{
    goTo(page::robbery);
    see("护心镜");
    server.run("gain_item(type 25202, number 2)");
    see("2/3");
    tapIn("护心镜", "夺宝");
    see("胜利后有机会获得护心镜碎片");
    tap("换一批");
    tap("抢夺");
    watchBriefly("夺 宝");
    server.run("gain_item(type 25202)");
    see("合成"); // he may have won one more
    tapIn("护心镜", "合成");
    see("获得奖励");
    tap("确定");

    tapIn("护心镜", "夺宝");
    // This answer stands for a victim who can't be robbed any more. The window must send him
    // elsewhere and stay open.
    server.answer(10907, "reply 10908: u8 4, u32 0");
    tap("抢夺");
    see("请另寻目标");
    tap("确定");
    EXPECT_TRUE(isShown("换一批")) << "there are the others";
}

TEST_F(Contests, OtherVictimsAreOthers)
{
    goTo(page::robbery);
    tapIn("护心镜", "夺宝");
    const auto& victims = ZR_TreasureScrambleManager::getInstance()->fightRoleList121;
    for (int times = 0; times < 4; ++times) {
        // The number is copied, because the list behind the reference changes with the next
        // answer.
        const uint32_t before = victims.at(0).lord.uid;
        tap("换一批");
        pass(0.1f);
        EXPECT_NE(victims.at(0).lord.uid, before);
    }
}

TEST_F(Contests, AKingIsFoundInThreeRounds)
{
    // The first contest lies two and a half hours ahead, so the page must refuse to open.
    server.run("set level = 60\nset king_first = now + 9000");
    goTo(page::king);
    see("活动未开启");
    EXPECT_TRUE(isShown("麾 下 六 将")) << "he stays where he is";

    server.run("set king_first = 0");
    tap("皇权");
    tap("本届排名");
    see("名次未定");
    tap("首页");
    pass(0.5f);
    passOnServer(86400); // sign-up waits for him
    goTo(page::king);
    tap("报 名");
    see("报名成功");
    tap("激 励");
    tap("元宝激励");
    see("+10%战斗力");
    passOnServer(120);
    see("群雄争锋");
    EXPECT_FALSE(isShown("元宝激励")) << "the fights are decided";
    tap("本届排名");
    see("名次未定"); // the fights are still to be told
    goTo(page::king);
    see("刘玄德 对阵");
    const auto asked = server.requests().size();
    live(12);
    // Twelve seconds of watching may add three requests at most: the page must not keep asking
    // while it waits.
    EXPECT_LE(server.requests().size(), asked + 3) << "beats alone";
    server.pass(40);
    see("力压群雄");
    see("第2轮");

    // Counts the requests 12106, which are sent when the contest is left.
    const auto leaves = [&] { return std::ranges::count(server.requests(), "12106"); };
    const auto before = leaves();
    goTo(page::king); // a new window comes before the old one goes
    pass(0.1f);
    // Opening the page over itself must not count as leaving, or the server would stop sending
    // news to a lord who is still there.
    EXPECT_EQ(leaves(), before);
    tap("首页");
    EXPECT_EQ(leaves(), before + 1);
}

TEST_F(Contests, TheKingsRoundsGoOnWhileHeReadsOfThem)
{
    server.run("set level = 60");
    // Kept under a name so that it lives until the end of the test; a discarded result would be
    // gone after this line.
    const auto hold = Rise::getInstance()->hold();
    goTo(page::king);
    tap("报 名");
    comes("第2轮");
    tap("本届战报");
    see("第13届 战报");
    for (const int passed : {2, 3}) { // which he learns only here
        const auto* contest = ZR_KingDataManager::getInstance();
        // The report stays open while the contest moves on, for up to thirty rounds of ten server
        // seconds. The loop ends as soon as the round is no longer the one that is to be read.
        for (int i = 0; i < 30 && contest->round == passed; ++i) passOnServer(10), pass(2);
        tap(passed == 2 ? "第二轮" : "第三轮");
        pass(0.5f);
        EXPECT_EQ(contest->report.round, passed);
        EXPECT_TRUE(isShown("第13届 战报"));
    }
}

TEST_F(Contests, WhereNothingComesTheServerIsAskedAgain)
{
    // The argument holds the first two fields, a time and the number of the phase: 3 shows the
    // fighting, 1 the countdown to it.
    const auto answer = [this](const std::string& phase) {
        server.answer(12101, "reply 12102: " + phase +
                                 ", u8 1, u16 0, u32 11, str \"甲\", u16 0, u8 0, u8 1, u16 0");
    };
    answer("u32 now, u8 3");
    goTo(page::king);
    see("群雄争锋");
    server.run("push 12130: str \"甲\", str \"乙\", u8 129, u64 1");
    see("激战正酣");
    // The push tells of the fight, whose winner must come only after it has been shown.
    EXPECT_FALSE(isShown("力压群雄"));
    see("力压群雄");
    // Nothing is pushed after this, so the countdown can appear only if the client asks 12101
    // again by itself.
    answer("u32 now + 500, u8 1");
    see("战斗开始倒计时");
}

TEST_F(Contests, WhoFindsNoMoreKeepsHisPlace)
{
    // Sixty-four rows are a full page; with fewer the list wouldn't ask for a next one.
    server.answer(12160, "reply 12161: u8 1, u16 [ for n in 1..64 { u32 5, u16 [], str \"甲\" } ]");
    goTo(page::king);
    tap("上届排名");
    see("第12届 排名");
    List* list = findList(*director::runningScene(), 64);
    ASSERT_TRUE(list);
    list->scrollTo(60);
    pass(0.5f);
    const float before = list->offset().y;
    server.answer(12160, "reply 12161: u8 1, u16 []");
    list->onPulled(true);
    see("没有更多排名信息");
    pass(0.1f);
    // Exactly equal: an empty page must neither replace the rows nor move them.
    EXPECT_EQ(list->offset().y, before);
}

TEST_F(Contests, PastGamesStayForAMinute)
{
    goTo(page::emperor);
    see("四强赛");
    const auto play = [this] {
        // The first message begins a game and the second ends it, so the window is left in the
        // state of a past game.
        server.run("push 12806: str \"吕布\", str \"关羽\", u8 1, u8 1, u8 1, u64 5\npush 12820");
        see("激 战 正 酣");
    };
    play();
    tap("返回");
    live(50);
    play();
    // A hundred seconds after the first game but only fifty after the second: the second must have
    // started the minute anew. Fifteen more make sixty-five, and the window goes.
    live(50);
    EXPECT_TRUE(isShown("激 战 正 酣")) << "the first minute is over";
    live(15);
    EXPECT_FALSE(isShown("激 战 正 酣"));
}

TEST_F(Contests, GamesWhoseEndNobodyTellsEndAllTheSame)
{
    goTo(page::emperor);
    see("四强赛");
    // The message 12820 that ends a game in the test above is left out here.
    server.run("push 12806: str \"吕布\", str \"关羽\", u8 1, u8 1, u8 1, u64 5");
    see("激 战 正 酣");
    live(30);
    tap("返回");
    EXPECT_FALSE(isShown("激 战 正 酣"));
}

// On Thursday, Friday and Saturday, whenever he looks in.
TEST_F(Contests, AnEmperorIsFoundOnThreeDays)
{
    server.run("set level = 60");
    goTo(page::emperor);
    see("四强赛  第1局");
    EXPECT_FALSE(isShown("竞猜", Match::Whole)) << "on a Wednesday";
    // Thirteen hours lead from Wednesday into Thursday, when bets are taken.
    passOnServer(86400 / 2 + 3600);
    tap("竞猜", Match::Whole);
    tap("下 注");
    see("竞猜完成，扣除10000银两");
    const auto silver = [] { return ZR_RoleData::getInstance()->coin; };
    // Read after the stake has been paid, so that any later change is the payment for the bet.
    const auto before = silver();
    tap("首页");
    passOnServer(3600);
    goTo(page::emperor);
    for (const std::string stage : {"四强赛", "半决赛", "决赛"}) {
        for (const char* game : {"  第1局", "  第2局", "  第3局"}) {
            ASSERT_TRUE(see(stage + game));
            // During the first stage the silver must be unchanged, and from the next one on it
            // must differ.
            EXPECT_EQ(silver() == before, stage == "四强赛") << "paid when all has been told";
            // Forty-five seconds bring the game on and thirteen more let it end, so each game
            // takes 58 on the server.
            passOnServer(45);
            see("激 战 正 酣");
            passOnServer(13);
            tap("返回");
        }
        // No day is added after the final: its result is to be read at once.
        if (stage != "决赛") passOnServer(86400);
    }
    see("下一届开始时间");
    const auto* emperor = ZR_EmperorDataManager::getInstance();
    const auto* champion = emperor->lord(emperor->emperorID);
    ASSERT_TRUE(champion);
    EXPECT_EQ(ZR_MoneyEevntManager::getInstance()->emperorName, champion->name) << "who holds court";
    tap("战报");
    tap("回放");
    watchBriefly("战 报");
    // The reports stay in the client while the server loses the fights, so the second replay has
    // to be refused.
    server.run("clear emperor_fights");
    tap("回放");
    see("这场战斗已经无法回放");
    goTo(page::emperor);
    tap("竞猜记录");
    see("看好");
    EXPECT_FALSE(isShown("还没结束"));
}

// While he reads the rules the games of the day begin, and they have told him what that means.
TEST_F(Contests, NobodyBetsOnceTheEmperorsGamesHaveBegun)
{
    server.run("set level = 60");
    passOnServer(86400);
    goTo(page::emperor);
    see("竞猜", Match::Whole);
    tap("规则");
    see("首局开战");
    live(50);
    goTo(page::emperor);
    pass(0.5f);
    EXPECT_FALSE(isShown("竞猜", Match::Whole));
}

TEST_F(Contests, AnAnswerThatComesTooLateLeadsNowhere)
{
    // The same message serves as answer and as push, so the two rounds differ in nothing but the
    // time of its coming.
    const std::string answer =
        "12804: u8 1, u8 1, u8 1, u8 1, u16 0, u32 0, u32 0, u32 0, u16 [], u64 now + 90";
    for (const bool isLate : {true, false}) {
        // An empty script leaves the question without an answer. The late round goes first, as the
        // other one really opens the page.
        server.answer(12803, isLate ? "" : "reply " + answer);
        ZR_EmperorDataManager::getInstance()->goToContest();
        live(isLate ? 31 : 1);
        if (isLate) server.run("push " + answer);
        pass(0.5f);
        EXPECT_EQ(isShown("竞猜记录"), !isLate);
    }
    server.answer(10904, "");
    goTo(page::robbery);
    tapIn("护心镜", "夺宝");
    live(31);
    server.run("push 10905: u8 1, u16 []");
    pass(0.5f);
    EXPECT_FALSE(isShown("换一批"));
}

// Else a bet would be no guess.
TEST_F(Contests, AreNotAlwaysWonByTheStrongest)
{
    constexpr uint32_t strongest = 2001;
    auto* emperor = ZR_EmperorDataManager::getInstance();
    auto* ones = ZR_OnesData::getInstance();
    int thrones = 0, titles = 0;
    for (int week = 0; week < 20; ++week) {
        passOnServer(7 * 86400);
        // Plays the rounds from 4 down to 1: "less" runs from 0 to 3 and is taken from 4.
        server.run("ones_open\nones_first_fights\nfor less in 0..3 ones_round(round 4 - less)");
        emperor->cs_emperor_enter();
        ones->cs_cross_info(ZR_OnesData::Sky);
        pass(0.1f);
        thrones += emperor->emperorID == strongest;
        // The last duel of the bracket is the final, and it must have been decided before its
        // winner is asked for.
        titles += OnesBracket(ones->fights).duels.back()->getWinner()->uid == strongest;
    }
    // Of twenty contests the strongest may win sixteen at most. Both counts are checked, as the
    // two contests are decided apart.
    EXPECT_LT(thrones, 17);
    EXPECT_LT(titles, 17);
}

TEST_F(Contests, TheEmperorsGamesDontWaitForWhoHasLeft)
{
    goTo(page::emperor);
    see("四强赛");
    server.run("push 12806: str \"吕布\", str \"关羽\", u8 1, u8 1, u8 1, u64 5");
    see("吕布 对阵 关羽");
    // He leaves while the game is still going on, and no message ever ends it.
    tap("首页");
    goTo(page::emperor);
    pass(0.5f);
    EXPECT_FALSE(isShown("吕布 对阵 关羽")) << "they hide the bracket until others are over";
}

TEST_F(Contests, WhoComesBackSeesThatTheServersHaveFoundEachOther)
{
    const auto answer = [this](int status, int isReady) {
        server.answer(12920, "reply 12921: u8 " + std::to_string(status) +
                                 ", u32 0, u16 6, u8 1, u16 [], str \"\", u32 0, u32 0, u8 0, u8 1, u8 " +
                                 std::to_string(isReady) + ", u16 [], u16 []");
    };
    answer(4, 0);
    // Fills the manager with the old state before the page is opened, so that the page has
    // something outdated to replace.
    ZR_OnesData::getInstance()->cs_cross_info(ZR_OnesData::Sky);
    pass(0.1f);
    goTo(page::ones);
    see("等待其他服务器结果");
    tap("首页");
    // The change comes while he is at home and nothing is pushed: the page must ask again when it
    // is opened.
    answer(5, 1);
    goTo(page::ones);
    see("八强资格争夺战");
}

// On a Thursday he bets, and stands by the champion to be.
TEST_F(Contests, GoOnWhileHeIsAway)
{
    server.run("set level = 60");
    passOnServer(86400);
    goTo(page::emperor);
    tap("竞猜", Match::Whole);
    tap("下 注");
    see("竞猜完成");
    goTo(page::ones);
    comes("八强资格争夺战");
    tap("支持", Match::Whole);
    tapIn("常山赵子龙", "支持");
    see("人气");
    const auto silver = [] { return ZR_RoleData::getInstance()->coin; };
    // Both stakes have been paid by now, the emperor's and the one on the lists.
    const auto before = silver();
    tap("首页");
    pass(0.5f);
    passOnServer(7 * 86400);
    goTo(page::ones);
    see("本届已结束");
    // Backing the champion returns at least twice the stake. What the emperor's bet may bring
    // comes on top, so the sum has no upper limit here.
    EXPECT_GE(silver(), before + 2 * int64_t(ZR_OnesData::priceOf(ZR_OnesData::Sky)));
    goTo(page::emperor);
    tap("竞猜记录");
    see("看好");
    EXPECT_FALSE(isShown("还没结束"));
}

TEST_F(Contests, TheListsOfAllServersFindTheirChampions)
{
    server.run("set level = 60");
    goTo(page::ones);
    tap("报 名");
    see("已报名");
    comes("距离预选赛开始还剩");
    comes("对阵", Match::Part);
    comes("进入天榜的主公");
    comes("八强资格争夺战");
    tap("支持", Match::Whole);
    tapIn("常山赵子龙", "支持");
    see("人气");
    // Back from the window of support to the page itself, where the stages are announced.
    goTo(page::ones);
    // The order matters: each stage is waited for in turn, and the first that doesn't come ends
    // the test.
    for (const char* stage : {"四强赛", "半决赛", "决赛", "本届已结束"}) ASSERT_TRUE(comes(stage));
    tap("战报");
    tap("回放");
    watchBriefly("对 决");
}
