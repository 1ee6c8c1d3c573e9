/*
 * Plays the life of a guild from its screens: joining, ranking, founding, leading, war and the
 * mines. The tests tap and read the texts that the client shows, while scripts change the state of
 * the test's server behind it. Two clocks run here: server.pass moves the server's time, and pass
 * lets the client go on, so a leap of the server is often followed by a short pass in which the
 * client catches up. What a script changes stays unknown to the client until it asks again or a
 * push tells it, which is why many scripts are followed by cs_role_info, a push or a newly opened
 * page.
 */
#include "Player.h"

#include "core/GameApplication.h"
#include "engine/Director.h"
#include "guild/data/GuildRanking.h"
#include "guild/mining/data/ZR_MiningDataManager.h"
#include "guild/war/data/ZR_UnionWarDataManager.h"
#include "player/data/Badges.h"
#include "player/data/Rise.h"
#include "player/data/ZR_RoleData.h"
#include "social/chat/ZR_LayerChatList.h"

#include <algorithm>

// Lord 12, who has no guild yet.
class Guild : public PlayerTest
{
protected:
    Guild() { startAtHome(); }
    // Waits for a button of the guild's page, so that a tap after it finds the page open.
    void enter()
    {
        tap("联盟");
        see("盟 战");
    }
};

TEST_F(Guild, TakesSomebodyIn)
{
    tap("联盟");
    type(0, "江东");
    tap("查找");
    see("查找成功");
    // Only the guild that was looked for is left in the list, so this count of members is its own.
    // It must be one more, 29, once he has been taken in.
    EXPECT_TRUE(isShown("28/42"));
    EXPECT_FALSE(isShown("桃园"));
    type(0, "");
    // The whole text has to match, because the message 查找成功 contains the word on the button, too.
    tap("查找", Match::Whole);
    see("桃园");
    tapIn("卧龙先生", "申请");
    see("撤回");
    server.pass(7);
    see("盟 战"); // they have agreed
    see("决机于两阵之间");
    EXPECT_TRUE(isShown("29/42"));
    tap("成员");
    tapIn("貂蝉拜月", "赠体力");
    see("已赠");
    tap("申请", Match::Whole);
    see("你没有添加成员的权限");
    server.pass(86400);
    pass(3);
    EXPECT_FALSE(isShown("已赠")) << "on the next day";
    // The script takes him out on the server, but the client only leaves the page when message
    // 13220 tells it.
    server.run("set guild = 0\nfor member in members where member.uid = lord remove member\n"
               "push 13220: u8 0, u8 0, guild_record");
    see("麾 下"); // sent away, and home again
}

TEST_F(Guild, IsOneOfManyInTheRanking)
{
    server.run("for each in guilds where each.uid > 20 remove each"); // two whole pages
    tap("联盟");
    // The rank of the first row tells which page is loaded. An empty list counts as 0, so the
    // first page to arrive is a change, too.
    const auto firstRank = [] {
        const auto& guilds = GuildRanking::getInstance()->GuildListArray;
        return guilds.empty() ? 0 : guilds.front().GuildRank;
    };
    const auto turn = [&](float by) { // pulls until another page has come, or none does
        const uint32_t before = firstRank();
        // Stops at the first pull that changes the page. When there is no further page the rank
        // stays, and all four pulls are spent before the test goes on.
        for (int i = 0; i < 4 && firstRank() == before; ++i) {
            // The finger starts where its whole way fits: with 240 it goes from 170 up to 410,
            // with -240 from 410 down to 170.
            const Point from{160, by > 0 ? 170.f : 410.f};
            touches::began(0, from);
            for (int step = 1; step <= 10; ++step) touches::moved(0, from + Point{0, by * float(step) / 10});
            touches::ended(0, from + Point{0, by});
            pass(1);
        }
    };
    turn(240);
    see("青州兵");
    turn(240);
    see("当阳"); // nothing comes after the last
    turn(-240);
    see("桃园"); // the first of all is there again
}

TEST_F(Guild, RisesInTheRankingWithItsLevel)
{
    server.run("for each in guilds where each.uid = 24 set each.level = 8");
    tap("联盟");
    see("祁山");
    EXPECT_EQ(GuildRanking::getInstance()->GuildListArray.at(0).GuildName, "祁山");
    // The ranks are counted anew, too: whoever follows the guild that rose must be second.
    EXPECT_EQ(GuildRanking::getInstance()->GuildListArray.at(1).GuildRank, 2);
}

TEST_F(Guild, CostsNothingThatHasntBeenSaid)
{
    server.run("set guild = 0\nset gold = 5000");
    // An empty answer keeps the server silent about the costs, so the client doesn't know them
    // when the button is pressed. It must then send no 13207, the request to found a guild,
    // however long he waits.
    server.answer(13221, "");
    tap("联盟");
    tap("创建联盟");
    type(1, "天下");
    tap("元宝创建");
    pass(6);
    EXPECT_EQ(std::ranges::count_if(server.requests(), [](auto& one) { return one.starts_with("13207"); }),
              0);
    // Now the costs arrive, and the same button that did nothing before founds the guild.
    server.run("push 13222: u32 500000, u32 200");
    see("200", Match::Whole);
    tap("元宝创建");
    see("0/1000");
}

TEST_F(Guild, IsFoundedAndBuiltUp)
{
    // He has left another one, which somebody would like to join, and one was disbanded.
    server.run("earn(silver 500000)\nfill_guild(number 3)\nadd askers(uid 2030, time now)\nset guild = 0\n"
               "for each in guilds where each.uid = 4 remove each");
    tap("联盟");
    tap("创建联盟");
    // Thirteen characters, one more than the limit of twelve.
    type(1, "天下英雄尽入吾彀中千秋万代");
    tap("银两创建");
    see("联盟名字最多12个字符");
    tap("确定");
    type(1, "天下😀");
    tap("银两创建");
    see("含有非法字符，请修改");
    tap("确定");
    // An ordinary space and an ideographic one: both are taken out, and the name that remains is
    // accepted.
    type(1, "天 \u3000下");
    tap("银两创建");
    see("天下");
    see("0/1000");
    EXPECT_TRUE(isShown("--", Match::Whole)) << "its rank";
    openChat(ZR_ChatData::Guild);
    see("还没有人说话");
    type(0, "明日开战");
    tap("发送");
    see("[盟主] 刘玄德");
    // The chat is a child of the scene and not of the page, so it is taken away by its tag before
    // the page's buttons are used.
    director::runningScene()->removeChildren(ZR_LayerChatList::kTag);
    server.pass(12);
    tap("管理");
    tap("入盟申请");
    see("同意"); // it grows
    EXPECT_FALSE(isShown("涿郡草民")) << "who has asked the other guild";
    goTo(page::guild);
    tap("建设");
    tap("20000");
    see("建设成功");
    see("10/1000");
    // The first gift has used up the day's only one, so a second is refused, even from another
    // row.
    tapIn("绵薄之力", "20000");
    see("今日建设次数已用尽");

    goTo(page::guild);
    tap("管理");
    tap("解散联盟");
    see("主公是否要解散联盟");
    tap("是", Match::Whole);
    see("麾 下"); // home again
    tap("联盟", Match::Whole);
    tapIn("卧龙先生", "申请");
    see("还在保护时间1分钟"); // too soon
}

TEST_F(Guild, IsLed)
{
    server.run("fill_guild(number 2, leads 1)");
    // The script has made him leader on the server only. Asking for his own data again brings the
    // client up to date before the page opens.
    ZR_RoleData::getInstance()->cs_role_info();
    pass(0.5f);
    enter();
    server.run("add askers(uid 2030, time now)"); // of which nobody tells
    tap("管理");
    tap("入盟申请");
    tapIn("涿郡草民", "同意");
    see("还没有人申请加入");
    tapIn("体力", "成员");
    tap("常山赵子龙");
    tap("逐出联盟");
    pass(0.5f);
    EXPECT_FALSE(isShown("常山赵子龙"));
}

// It is a Wednesday.
TEST_F(Guild, CountsWhatIsGivenInAWeekAnewOnMonday)
{
    server.run("fill_guild(number 2, leads 1)");
    ZR_RoleData::getInstance()->cs_role_info();
    // Four days after Wednesday it is Sunday, and the 650 still belong to the week. One day more
    // makes it Monday: the week begins at 0, and only the total stays. The comma after the number
    // keeps a longer or shorter one from matching.
    for (const auto& [days, given] : {std::pair(4, "本周贡献650，"), {1, "本周贡献0，累计16800"}}) {
        server.pass(float(days) * 86400);
        pass(0.5f);
        // Opens the page anew, so that the list of members isn't the one from before the leap.
        goTo(page::guild);
        tap("成员");
        see(given);
    }
}

// Lord 60, who leads one.
class GuildLeader : public PlayerTest
{
protected:
    // Logs in by the login page, then gives the client a second at home, so that what it learns at
    // the start is there before a test reads it.
    GuildLeader()
    {
        showLogin();
        logIn("赤壁之战");
        comeHome();
        pass(1);
    }
};

TEST_F(GuildLeader, KnowsFromTheStartWhatWaitsForHim)
{
    EXPECT_EQ(ZR_MiningDataManager::getInstance()->openInvitations(), 4);
    const int errands = guildErrands();
    tap("联盟", Match::Whole);
    see("盟 战");
    // Opening the page must not change the number: it was right before the guild's own data were
    // shown.
    EXPECT_EQ(guildErrands(), errands);

    tap("管理");
    tap("入盟申请");
    see("官渡小卒");
    server.run("clear askers"); // he has thought better of it, and nobody has said so
    // The client still lists him. The server's refusal has to take him off the list as well as
    // show the message.
    tapIn("官渡小卒", "同意");
    see("没有此玩家的请求");
    see("还没有人申请加入");
}

TEST_F(GuildLeader, MayHaveNoneWithoutKnowing)
{
    server.run("set guild = 0\nclear members");
    tap("联盟", Match::Whole);
    see("输入联盟名称");
}

TEST_F(GuildLeader, StaysInTheHallWhenNewsOfTheWarComeTooLate)
{
    tap("联盟", Match::Whole);
    see("盟 战");
    // The request for the war gets no reply. Its news come by a push after 31 seconds, when he
    // should no longer be led away from the hall.
    server.answer(13501, "");
    tap("盟 战");
    live(31);
    server.run("push 13502: u8 1, u16 0, u8 0, u8 1, u16 10, u16 1, u32 now, u32 now + 180, u32 now + 240, "
               "u32 now + 720,\n"
               "    u32 now + 960, u32 0, u16 0, u16 3, u16 0, u16 3, u16 0, u32 12, u16 30, u16 15, u16 5");
    pass(0.5f);
    EXPECT_TRUE(isShown("管理"));
}

TEST_F(Guild, GoesToWar)
{
    server.run("fill_guild(number 2, leads 1)");
    ZR_RoleData::getInstance()->cs_role_info();
    pass(0.5f);
    enter();
    tap("盟 战");
    tap("报 名");
    see("战书已下，静候对手");
    tap("首页");
    server.pass(190); // the guilds are being paired
    pass(3);
    enter();
    tap("盟 战");
    see("战书已下，静候对手");
    server.pass(60);
    pass(3); // by the server's new time
    see("虎啸江东");
    // Foes this weak make the victory certain, so the checks below don't hang on chance.
    server.run("for foe in war_foes set foe.power = 10");
    tap("张辽文远");
    see("尚未交战");
    tap("进 攻");
    pass(1);
    const auto* war = ZR_UnionWarDataManager::getInstance();
    // Ends the test here if there is no fight, since the next line reads the first entry.
    ASSERT_EQ(war->history.size(), 1u);
    EXPECT_TRUE(war->history[0].isWon);
    EXPECT_EQ(war->IFighter()->AttackTimes, 2);
    tap("跳过");
    tap("继续");
    see("破", Match::Whole);

    // Rank 0 means that the guild has none. Going from 100 to 0 must be told as a fall, although
    // the number is smaller.
    server.run("set war_settled = 1\nset war_rank_before = 100\nset war_rank = 0");
    server.pass(500);
    pass(3); // by the server's new time
    see("排名下降  100 → 未上榜");
}

// A plain member's guild is signed up by its leader, and fights without him, too.
TEST_F(Guild, TellsHimLaterHowItsWarHasEnded)
{
    server.run("fill_guild(number 3)");
    ZR_RoleData::getInstance()->cs_role_info();
    pass(0.5f);
    enter();
    tap("盟 战");
    see("静候盟主下战书");
    server.pass(100);
    see("战书已下");
    tap("首页");
    // The whole war passes while he is at home, so its end is first shown when he comes back.
    server.pass(86400);
    enter();
    tap("盟 战");
    see("累计积分");
    server.pass(60);
    pass(3); // by the server's new time
    tap("首页");
    enter();
    tap("盟 战");
    see("静候盟主下战书"); // the next one
}

TEST_F(Guild, AFriendCanBeAskedToGuardTheMine)
{
    // Holds back the windows that a new level opens, which would lie over the mine's pages. It has
    // to be a named variable, as it works only while it lives.
    const auto hold = Rise::getInstance()->hold();
    server.run("set level = 60\npush 10107: u16 level");
    pass(0.5f);
    goTo(page::mining);
    tap("我的矿山");
    tap("守将");
    see("洛神赋");
    EXPECT_TRUE(isShown("乱世枭雄"));
}

TEST_F(Guild, OrNoneLetsDigAndRob)
{
    const auto hold = Rise::getInstance()->hold(); // a jump that nobody makes
    server.run("set level = 60\npush 10107: u16 level\nadd mine_calls(uid 2005)\npush 13719: u8 1");
    pass(0.5f);
    goTo(page::mining);
    tap("我的矿山");
    tap("守将");
    tapIn("常山赵子龙", "邀请");
    see("邀请中");
    tap("开 采");
    see("守将尚未答复");
    server.pass(10);
    // The invitation lapses by the client's own time. After that the mine opens without a guard's
    // answer.
    live(21); // without a word from the server
    tap("开 采");
    see("开采开始");
    // Weakens everybody but himself, so that whoever comes to rob him is beaten.
    server.run("for other in lords where other.uid != 2001 set other.power = 10");
    server.pass(120);
    pass(0.5f);
    goTo(page::mining);
    tap("战报");
    see("被守军击退");
    tap("回放");
    tap("跳过");
    tap("重看");
    tap("跳过");
    tap("继续");
    see("被守军击退");
    EXPECT_EQ(std::ranges::count(server.requests(), "13703"), 1) << "he has found the mines that he knows";
    goTo(page::mining);
    see("我", Match::Whole);
    server.pass(300);
    see("129万"); // the silver comes home
    pass(12);
    EXPECT_FALSE(isShown("我", Match::Whole)) << "nobody digs there any more";

    // The day's digs are used up. The next day has to give new ones, or the button would not start
    // another.
    server.run("set mine_digs = 3");
    goTo(page::mining);
    tap("我的矿山");
    server.pass(86400);
    live(60); // by the server's new time
    tap("开 采");
    see("开采开始");
}

// Whose mine is the best one, and who digs as often as a day allows.
TEST_F(Guild, ATreatForTheMinersBringsWhatItsGoldWouldBuy)
{
    constexpr uint32_t silverForOneGold = 4200; // at the level at which the mountain opens
    server.run("set mine_kind = 6");
    auto* mines = ZR_MiningDataManager::getInstance();
    mines->cs_mine_look();
    // Both replies must have come before the sums below, which take the yield from one and the
    // price from the other.
    mines->cs_mine_buff_info();
    pass(0.5f);
    const auto& treat = mines->buff;
    // Multiplies before it divides, since these are whole numbers: a yield of 1000 and 20 percent
    // give 200 for a dig, and 600 for three.
    const auto more = mines->self.BaseRewardCoin * treat.value2 / 100 * uint32_t(mines->DigTimes);
    EXPECT_GE(more / treat.goldCost, silverForOneGold);
}

TEST_F(Guild, AGoodMineIsntSweptAwayUnasked)
{
    const auto hold = Rise::getInstance()->hold();
    server.run("set level = 60\npush 10107: u16 level\nset gold = 5000\nset mine_kind = 1");
    server.answer(13710, "set mine_kind = 3\nreply 13711: u8 1"); // by chance
    pass(0.5f);
    // Presses a button, waits for the server and tells which kind of mine he has then.
    const auto press = [this](const std::string& button) {
        tap(button, Match::Whole);
        pass(0.5f);
        return ZR_MiningDataManager::getInstance()->self.MineTypeID;
    };
    goTo(page::mining);
    tap("我的矿山");
    EXPECT_EQ(press("刷新"), 3) << "it could only get better";
    EXPECT_EQ(press("300"), 6);
    // With the best mine the button only asks first: the kind stays 6 until he agrees, and 取消
    // leaves it so.
    EXPECT_EQ(press("刷新"), 6);
    EXPECT_EQ(press("取消"), 6);
    press("刷新");
    EXPECT_EQ(press("更换"), 3);
}

TEST_F(Guild, AMineThatComesByChanceIsAnotherOne)
{
    server.run("set gold = 5000");
    auto* mines = ZR_MiningDataManager::getInstance();
    // The first round compares with 0, and each later one with the mine that the round before has
    // left.
    for (int times = 0, before = 0; times < 30; ++times, before = mines->self.MineTypeID) {
        mines->cs_mine_refresh();
        pass(0.1f);
        ASSERT_NE(mines->self.MineTypeID, before) << "he may have paid for it";
    }
}
