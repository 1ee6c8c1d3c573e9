/*
 * Checks what the guild, its gifts, the union war and the mines make of server replies. The
 * fixture builds the stores, sets the clock and names lord 7, and the later fixtures inherit that
 * and add builders for their own messages. Many answers don't say whom they concern, so the order
 * matters: a request is made first, and the store has to match the answer with it. The guild
 * message is central, since membership, office, gifts and chat all depend on whether lord 7 is in
 * its list.
 */
#include "Upstairs.h"

#include "core/Store.h"
#include "guild/data/GuildGifts.h"
#include "guild/data/GuildRanking.h"
#include "guild/data/ZR_GuildDataManager.h"
#include "guild/mining/data/ZR_MiningDataManager.h"
#include "guild/war/data/ZR_UnionWarDataManager.h"
#include "localserver/Server.h"
#include "social/chat/data/ZR_ChatDataManager.h"

#include <algorithm>

using upstairs::asked;

// Lord 7 and those around him.
class GuildStore : public TablesTest
{
protected:
    GuildStore()
    {
        // The stores come first so that they hear the clock, and asked is emptied last, so each
        // test starts with nothing said.
        buildStores();
        hear(Request(10014).u32(now));
        ZR_RoleData::getInstance()->uid = 7;
        ZR_RoleData::getInstance()->name = "刘备";
        asked.clear();
    }

    static constexpr uint32_t now = 1766640000;

    // Has defaults so that {21} alone is a plain member of level 10.
    struct Member {
        uint32_t uid;
        uint8_t office = 0;
        uint16_t level = 10;
    };
    // Appends the guild to whatever the reply starts with, since several messages carry the same
    // body after different heads. It returns the reply it was given, so the result must be used
    // while that lives.
    static Request& guild(Request& reply, std::vector<Member> members, const char* notice = "",
                          uint32_t id = 5, uint16_t level = 1, uint32_t points = 0)
    {
        // The number of members is sent twice, here in the head and again right before the list.
        reply.u32(id).text("桃园").u16(level).u32(1).text("a").u32(7).text("刘备").u16(
            uint16_t(members.size()));
        reply.u32(points).text(notice).u16(uint16_t(members.size()));
        for (const auto& [uid, office, level] : members)
            reply.u32(uid)
                .text("友" + std::to_string(uid))
                .u32(9)
                .u32(0)
                .u32(0)
                .u8(1)
                .u8(1)
                .u8(1)
                .u16(level)
                .u64(1)
                .u8(office)
                .u32(uid)
                .u32(0);
        return reply.u32(3).u32(0).u32(80).u32(12);
    }
    static Request told(std::vector<Member> members, const char* notice = "", uint32_t id = 5)
    {
        // Returned by value, because guild() only hands back a reference to this local.
        Request reply(13218);
        return guild(reply.u8(0), std::move(members), notice, id);
    }
    static ZR_GuildDataManager& guilds() { return *ZR_GuildDataManager::getInstance(); }
    static GuildGifts& gifts() { return *GuildGifts::getInstance(); }
    static uint32_t clan() { return ZR_RoleData::getInstance()->clan; }
};

TEST_F(GuildStore, KnowsItsMembersAndWhoLeaves)
{
    hear(told({{21}, {7, 1}, {22, 2}, {23, 0, 30}}, "义结金兰"));
    std::string order;
    for (auto& member : guilds().guild.GuildMemberArray) order += std::to_string(member.MemberRoleID) + ' ';
    // Those with an office come first, 1 before 2, then the rest by level: 23 has 30 and 21 has
    // 10.
    EXPECT_EQ(order, "7 22 23 21 ");
    // The office is not stored as it was sent: 1 in the message becomes 3 here.
    EXPECT_EQ(guilds().GuildOfficalPosition, 3);
    EXPECT_EQ(clan(), 5u);
    hear(Request(13253).u16(3).text("友21").text("").text("友99"));
    EXPECT_EQ(gifts().GetActivityArray(), std::vector<std::string>{"友21"}) << "99 is no member";

    // Breaks off in the middle of the head. The name has been read by then, so the store may only
    // take over a guild once the whole message has proved good.
    Request cut(13218);
    hear(cut.u8(0).u32(6).text("铜雀").u16(9));
    EXPECT_EQ(guilds().guild.GuildName, "桃园");

    Request left(13224);
    hear(guild(left.u8(0).u8(0), {{7, 1}, {22, 2}}));
    EXPECT_EQ(gifts().GetActivityArray().size(), 0u) << "his gift went with him";
    // An empty notice keeps the old one as long as the guild is the same; further down, guild 6
    // starts with none.
    EXPECT_EQ(guilds().guild.GuildNotice, "义结金兰") << "what hasn't changed may be left out";

    // He was the one who had to go, although he has just tried to expel somebody himself.
    guilds().cs_family_kick(22);
    // A refusal names nobody, yet the request for 22 must be over after it, or the next message of
    // this number would be taken for its answer.
    hear(Request(13220).u8(2).u8(0));
    EXPECT_EQ(asked.back(), "toast 不能踢自己");
    // Rights and a line of chat are given to him first, so that the checks after his expulsion
    // have something to miss.
    hear(Request(13251).u16(2).u8(1).u8(7));
    Request line(12603);
    hear(line.u8(3).text("友22").text("后会有期").u8(1).u64(now).u32(22).u8(0));
    Request kicked(13220);
    // The list holds 22 but not 7. That absence tells him he is out, and clan, rights and chat all
    // go with it.
    hear(guild(kicked.u8(0).u8(0), {{22, 1}}));
    EXPECT_EQ(clan(), 0u);
    EXPECT_FALSE(guilds().may(ZR_GuildDataManager::GuildCanAgreeJoin));
    EXPECT_TRUE(ZR_ChatDataManager::getInstance()->lines(ZR_ChatData::Guild).empty());
    hear(told({{7}}, "", 6));
    EXPECT_EQ(guilds().guild.GuildNotice, "") << "not the old one's";
    EXPECT_EQ(clan(), 6u);
}

TEST_F(GuildStore, IsForgottenWhenTheServerKnowsOfNone)
{
    hear(told({{7, 1}}, "义结金兰"));
    // What he typed differs from what comes back, which shows that the text of the answer is kept
    // and not that of the request.
    guilds().cs_family_change_notice("坏字");
    hear(Request(13226).u8(0).u8(0).text("**"));
    EXPECT_EQ(guilds().guild.GuildNotice, "**") << "as the server has let it stand";
    hear(Request(13218).u8(1));
    EXPECT_EQ(clan(), 0u);
    EXPECT_FALSE(guilds().isOfficer());
}

TEST_F(GuildStore, ForgetsWhoNoLongerAsks)
{
    Request requests(13228);
    requests.u8(0).u16(4);
    for (const uint32_t lord : {31, 32, 33, 34})
        requests.u32(lord).text("友").u16(9).u64(1).u32(now).u32(lord);
    hear(requests);
    // The results 2 and 7 take the lord off the list, 4 keeps him there so that he can be admitted
    // later.
    for (const auto& [lord, result] : {std::pair(31u, 2), {32u, 7}, {33u, 4}}) { // the last one finds no room
        // Asked before each answer, as the answer doesn't carry the lord's number.
        guilds().cs_family_agree_join(lord);
        hear(Request(13214).u8(uint8_t(result)).u8(0));
    }
    // This one is told by the server unasked and does name the lord, which leaves 33 alone.
    hear(Request(13229).u32(34));
    ASSERT_EQ(guilds().GuildRequestArray.size(), 1u);
    EXPECT_EQ(guilds().GuildRequestArray[0].GuildRoleID, 33u);
}

// Its windows show all of this.
TEST_F(GuildStore, SaysNothingWhereNothingWasRefused)
{
    GuildRanking::getInstance()->cs_family_request_join(5);
    hear(Request(13210).u8(0).u8(0).u32(0).u32(5));
    Request admitted(13214);
    hear(guild(admitted.u8(0).u8(0), {{7, 1}, {31}}));
    EXPECT_EQ(clan(), 5u);
    hear(Request(13218).u8(1));
    hear(Request(13233).u8(1));
    // Joining, being admitted, having no guild and getting no list of gifts must all pass without
    // a box or toast; the fixture has emptied asked before.
    EXPECT_EQ(asked, std::vector<std::string>{});
}

TEST_F(GuildStore, RightsAreWhatWasSaidLast)
{
    using Guild = ZR_GuildDataManager;
    // 99 is no right this code knows, and it must not spoil the two beside it.
    hear(Request(13251).u16(3).u8(1).u8(2).u8(99));
    EXPECT_TRUE(guilds().may(Guild::GuildCanKickout));
    // The list replaces the former one and is not added to it, so the right to expel is lost by
    // not being named.
    hear(Request(13251).u16(1).u8(7));
    EXPECT_FALSE(guilds().may(Guild::GuildCanKickout));
    EXPECT_TRUE(guilds().may(Guild::GuildCanChangeNotice));
}

TEST_F(GuildStore, GrowsLevelByLevel)
{
    const auto progress = [](uint16_t level, uint32_t points) {
        Request reply(13218);
        hear(guild(reply.u8(0), {{7}}, "", 5, level, points));
        const auto progress = guilds().progress();
        return std::to_string(progress.done) + '/' + std::to_string(progress.whole);
    };
    // Level 0 is shown like the start of the scale and still gets a whole that is not zero.
    EXPECT_EQ(progress(0, 300), "300/1000");
    // Level 3 begins at 3000 points, so 3500 shows 500 of the 4000 it takes. With 10 points the
    // difference would be negative, and as an unsigned number enormous, so it is held at 0.
    EXPECT_EQ(progress(3, 3500), "500/4000");
    EXPECT_EQ(progress(3, 10), "0/4000");
    // At the highest level the bar stays full whatever comes in, and for level 200, which no table
    // has, 1/1 draws a full bar without dividing by zero.
    EXPECT_EQ(progress(10, 999999), "110000/110000");
    EXPECT_TRUE(guilds().isHighest(10));
    EXPECT_EQ(progress(200, 999999), "1/1");

    Request ways(13233);
    // Days are sent as whole days since 1970, so one less than today means that he may give again.
    ways.u8(0).u32(now / 86400 - 1).u16(1).u16(1002).u8(2).u32(20).u32(50);
    hear(ways.u32(0).u32(0).u32(0).u32(0).u32(60).u16(0).u16(0).u16(1).text("关羽").u16(1002));
    EXPECT_TRUE(gifts().getGuildCanContribution());
    EXPECT_EQ(gifts().getContribution(1002)->ReputationGet, 60u);
    EXPECT_EQ(gifts().getContribution(1003), nullptr);
    EXPECT_EQ(gifts().ContributionLogArray.size(), 1u);
    gifts().cs_family_do_contribute(1002);
    hear(Request(13237).u8(6));
    EXPECT_FALSE(gifts().getGuildCanContribution());
}

TEST_F(GuildStore, WhoHasGivenWaitsUntilTheServersMidnight)
{
    // Must be set before the client is created anew, since it has taken its zone by then.
    setenv("GAME_SERVER_ZONE", "8", 1);
    SocketClient::destroyInstance(); // which knows another zone
    // When Greenwich has its afternoon, and the server still the old day.
    constexpr uint32_t midnight = 1766678400;
    // 1766678400 is 20447 days and 57600 seconds, 16:00 in UTC and thus 0:00 eight hours further
    // east. A minute later the new day has begun there, while a division by 86400 still gives
    // 20447.
    hear(Request(10014).u32(midnight + 60));
    const Request yesterday = Request(13233).u8(0).u32(midnight / 86400 - 1).u16(0).u16(0);
    const Request sameDay = Request(13233).u8(0).u32(midnight / 86400).u16(0).u16(0);
    hear(yesterday);
    EXPECT_TRUE(gifts().getGuildCanContribution());
    // A yes and the 6 both mean that he has given today. The list heard afterwards must not open
    // the button again.
    for (const uint8_t given : {0, 6}) {
        gifts().cs_family_do_contribute(1002);
        hear(Request(13237).u8(given));
        hear(sameDay);
        EXPECT_FALSE(gifts().getGuildCanContribution());
    }
    ZR_RoleData::getInstance()->clan = 6;
    hear(yesterday);
    EXPECT_TRUE(gifts().getGuildCanContribution()) << "another guild, to which he hasn't given anything";
    // He asks in the last second of the day and is answered two seconds later, after midnight.
    // Booked at the time of the answer, the gift would cost him the new day.
    hear(Request(10014).u32(midnight + 86400 - 1));
    gifts().cs_family_do_contribute(1002);
    hear(Request(10014).u32(midnight + 86400 + 1));
    hear(Request(13237).u8(0));
    EXPECT_TRUE(gifts().getGuildCanContribution()) << "it counts for the day on which he gave";
    unsetenv("GAME_SERVER_ZONE");
}

TEST_F(GuildStore, EachGiftLeavesTheListWhenItHasArrived)
{
    hear(Request(13253).u16(3).text("关羽").text("张飞").text("赵云"));
    // The names are asked for one at a time, so each answer belongs to the name at the head of the
    // queue.
    gifts().cs_family_get_role_energy(gifts().GetActivityArray());
    hear(Request(13247).u8(1));
    EXPECT_TRUE(upstairs::isWheelTurning()) << "for the next one";
    // Ends the run: 张飞 stays on the list, and 赵云 is not asked for any more.
    hear(Request(13247).u8(3));
    hear(Request(13247).u8(1)); // nobody has asked for it
    EXPECT_EQ(gifts().GetActivityArray(), (std::vector<std::string>{"张飞", "赵云"}));

    for (const uint32_t member : {21, 22}) gifts().cs_family_send_role_energy(member);
    // Two requests are out and one answer is in; answers come in the order of the requests, so it
    // is for 21.
    hear(Request(13245).u8(1));
    EXPECT_TRUE(gifts().isMemberSendedEnergy(21));
    EXPECT_FALSE(gifts().isMemberSendedEnergy(22));
}

// ---- The union war

class UnionWar : public GuildStore
{
protected:
    static ZR_UnionWarDataManager& war() { return *ZR_UnionWarDataManager::getInstance(); }
    static Request& fighters(Request& reply, std::vector<std::pair<uint32_t, uint8_t>> fighters)
    {
        // Both halves of a side carry this head with its 5 stars, and the side still counts 5, not
        // 10.
        reply.u32(5).u32(2).text("桃园").u32(4).u32(12).u16(uint16_t(fighters.size()));
        // After the title come the stars he has won, the attacks he has left and the stars that
        // can still be won from him: 1, 3 and 2.
        for (auto [uid, title] : fighters) reply.u32(uid).text("n").u8(title).u8(1).u8(3).u8(2).u8(0);
        return reply;
    }
};

TEST_F(UnionWar, GoesOnByTheClock)
{
    using Phase = ZR_UnionWarDataManager::Phase;
    Request status(13502);
    status.u8(1).u16(0).u8(0).u8(1).u16(10).u16(1);
    for (const uint32_t day : {1, 2, 3, 4, 5}) status.u32(now + day * 100);
    hear(status.u32(1280).u16(0).u16(0).u16(0).u16(0).u16(0).u32(0).u16(30).u16(15).u16(5));
    const Phase phases[] = {Phase::Before, Phase::SignUp, Phase::Pairing,
                            Phase::Battle, Phase::Result, Phase::Over};
    // Five times divide six phases, and a phase begins in the very second of its time: now + 100
    // is already SignUp. The number printed on failure is one too high, because past has been
    // raised by then.
    for (uint32_t past = 0; const Phase phase : phases) {
        hear(Request(10014).u32(now + 100 * past++));
        EXPECT_EQ(war().phase(), phase) << past;
    }
    EXPECT_EQ(guilds().guild.GuildWarScore, 1280u);
}

TEST_F(UnionWar, SaysHowSigningUpWent)
{
    const std::pair<uint8_t, const char*> answers[] = {
        {3, "只有盟主和副盟主可以报名。"}, {5, "联盟人数不足，无法报名。"},
        {6, "现在不是报名时间。"},         {8, "服务器繁忙，请稍后再试。"}, // it has no words of its own
        {1, "报名成功，静候对手！"},       {4, "贵盟已经报名，静候对手。"}};
    hear(Request(10014).u32(now));
    war().BattleTime = war().RandomEndTime = war().ResultTime = now + 100;
    // The two answers that leave the guild signed up stand last, so each refusal is checked while
    // it has not signed up yet.
    for (const auto& [result, words] : answers) {
        war().cs_family_fight_sign();
        hear(Request(13504).u8(result));
        EXPECT_EQ(asked.back(), std::string("toast ") + words);
        EXPECT_EQ(war().IsSign, result == 1 || result == 4);
    }
}

TEST_F(UnionWar, StarsAreWonFromThoseWhoHaveSomeLeft)
{
    Request reply(13509);
    reply.u8(1).u16(2);
    fighters(reply, {{21, 0}, {22, 2}});
    fighters(reply, {{7, 0}, {23, 1}});
    // The left side comes in two groups that are joined and sorted together: first title 1, then
    // title 2, then those without.
    hear(fighters(reply.u16(1), {{31, 0}}));
    EXPECT_EQ(war().UinionLeft.fighters[0].RoleId, 23u);
    EXPECT_EQ(war().UinionLeft.fighters[1].RoleId, 22u);
    EXPECT_EQ(war().UinionLeft.fighters.size(), 4u);

    // Chooses 31 on the other side as the one being looked at, so that the next fight against him
    // also lands in the history.
    war().cs_familyfighte_get_fighter_history(31, false);
    hear(Request(13522).u16(0));
    Request stars(13523);
    stars.u32(7).u32(31).u8(0).u16(3);
    hear(stars.u8(3).u8(2).text("刘备").text("n").text("u").u64(9).u32(7).u32(31));
    // The fight brought 3 stars, but 31 had only 2 left to lose: 1 + 2 makes 3 for the lord, 5 + 2
    // makes 7 for the guild, and 31 is left with 0.
    EXPECT_EQ(war().IFighter()->RoleStar, 3);
    EXPECT_EQ(war().UinionLeft.Star, 7u);
    EXPECT_EQ(war().NowCheckFighter()->DefineTimes, 0);
    EXPECT_EQ(war().history.size(), 1u);
    hear(Request(13523).u32(22).u32(31).u8(0).u16(0));
    EXPECT_EQ(war().UinionLeft.find(22)->AttackTimes, 2);
    EXPECT_EQ(war().IFighter()->AttackTimes, 3) << "until the server has answered him";
    // Neither lord is on the board, so the stars go to nobody.
    hear(Request(13523).u32(99).u32(98).u8(0).u16(3));
    EXPECT_EQ(war().UinionLeft.Star, 7u);

    war().cs_family_fight_attack();
    hear(Request(13511).u8(3));
    EXPECT_EQ(asked.back(), "toast 主公的进攻次数已经用完。");
    war().cs_family_fight_attack();
    hear(Request(13511).u8(1).u64(9).u8(2)); // no fight in it
    // The refusal cost nothing and the yes costs one, 3 - 1. The attempt is spent even though the
    // message has no fight to show.
    EXPECT_EQ(war().IFighter()->AttackTimes, 2);
    EXPECT_EQ(std::ranges::count(asked, "battle"), 0);
}

// ---- The mines

class Mining : public GuildStore
{
protected:
    static ZR_MiningDataManager& mining() { return *ZR_MiningDataManager::getInstance(); }
    // Sends the attacks suffered, while the store keeps those still possible out of 3. The last
    // two numbers are the end and the server's time, 100 seconds apart.
    static Request& mine(Request& reply, uint32_t owner, uint8_t suffered)
    {
        return reply.u32(owner)
            .text("a")
            .text("")
            .u32(9)
            .u32(100)
            .u32(2)
            .u8(3)
            .u8(suffered)
            .u32(50)
            .u32(1000)
            .u32(900);
    }
};

TEST_F(Mining, ItsTimesAreByThisClock)
{
    // Each pair is an end and the server's time: 1000 - 900 and 930 - 900 are added to this clock.
    // The counts are allowed less used, 5 - 1 and 3 - 3.
    hear(Request(13702).u8(1).u32(1000).u32(900).u32(930).u32(900).u8(5).u8(1).u8(3).u8(3));
    // The first byte says no, so none of these numbers may be taken over.
    hear(Request(13702).u8(2).u32(1).u32(1).u32(1).u32(1).u8(9).u8(0).u8(9).u8(0));
    EXPECT_EQ(mining().BufFinishTime, now + 100);
    EXPECT_EQ(mining().DigFinishTime, now + 30);
    EXPECT_EQ(mining().AttackTimes, 4);
    EXPECT_EQ(mining().DigTimes, 0);
    hear(Request(13743).u32(0).u32(now + 5)); // no buff, and a clock that runs behind the server's
    // A plain 0 - (now + 5) + now would be below zero and wrap to a time far ahead; no buff has to
    // stay 0.
    EXPECT_EQ(mining().BufFinishTime, 0u);

    Request mines(13704), newer(13739), unknown(13739);
    mine(mines.u16(2), 21, 1);
    mining().cs_mine_explore();
    hear(mine(mines, 22, 0));
    EXPECT_EQ(mining().GetMineData(21)->AttackedTimes, 2);
    EXPECT_EQ(mining().GetMineData(21)->MineFinishTime, now + 100);
    // Replaces the mine of 21, which is known: 3 - 3 leaves no attack. The same message for 99
    // adds nothing, so there are still two.
    hear(mine(newer.u8(1), 21, 3));
    EXPECT_EQ(mining().GetMineData(21)->AttackedTimes, 0);
    hear(mine(unknown.u8(1), 99, 3));
    hear(Request(13739).u8(0).u32(22));
    // This form names only the owner: his mine is finished, and its end moves to the present.
    EXPECT_EQ(mining().GetMineData(22)->MineFinishTime, now);
    EXPECT_EQ(mining().mines.size(), 2u);

    for (const uint32_t owner : {21, 22}) mining().cs_mine_attack(owner);
    hear(Request(13707).u8(2).u32(100).u16(0));
    hear(Request(13707).u8(1).u32(100).u16(0));
    // The answers name no mine. The refusal belongs to 21, asked first, and the yes to 22, whose 3
    // become 2.
    EXPECT_EQ(mining().GetMineData(22)->AttackedTimes, 2);
}

// Until the server has told how long it takes, a press on the button beside it would change the mine.
TEST_F(Mining, WhatIsDugIsKnownAtOnce)
{
    hear(Request(13702).u8(1).u32(0).u32(now).u32(0).u32(now).u8(5).u8(1).u8(3).u8(2));
    Request own(13709);
    // The 300 is how long a dig takes, and it has to be known before the answer comes, since that
    // answer holds no time.
    hear(own.u32(6).u32(300).u32(72000).u8(40).u32(0).u32(20).u32(3).u32(3).u16(0));
    mining().cs_mine_dig();
    hear(Request(13730).u8(1));
    EXPECT_EQ(mining().DigFinishTime, now + 300);
    EXPECT_EQ(mining().DigTimes, 0);
}

TEST_F(Mining, TheNewestReportIsRememberedByLord)
{
    localserver::Options options;
    options.time = [] { return double(now); }; // on another day the lord would ask for more
    localserver::Server server(options);
    SocketClient::getInstance()->setAddress("127.0.0.1:" + std::to_string(server.ports().game));
    const auto seen = [&server] {
        mining().cs_mine_unread_hist_num();
        // Counted after the request is made but before the server is polled, so the loop ends with
        // the request that is meant. It gives up after 5000 rounds, so a silent client fails the
        // test and doesn't hang it.
        const size_t before = server.requests().size();
        for (int i = 0; i < 5000 && server.requests().size() == before; ++i) server.poll(1), frame();
        return server.requests().empty() ? "" : server.requests().back();
    };
    Request reports(13733);
    reports.u16(3);
    for (const uint64_t id : {uint64_t{5}, UINT64_MAX, uint64_t{7}})
        reports.u64(id).u8(1).text("a").text("b").text("c").u8(1).u32(3).u32(now);
    hear(reports);
    hear(Request(13733).u16(0));
    // The highest id counts and not the last, and it is compared without a sign: signed,
    // UINT64_MAX would be less than 5. It is only printed as -1. The empty list heard in between
    // resets nothing.
    EXPECT_EQ(seen(), "13740 seen -1");
    ZR_RoleData::getInstance()->uid = 8;
    EXPECT_EQ(seen(), "13740 seen 0");
}

TEST_F(Mining, AFightSeenAgainEndsForHimAsItsReportSays)
{
    for (const auto& [isDefence, end] :
         {std::pair(true, "关羽, 张飞: victory"), {false, "关羽, 张飞: defeat"}}) {
        mining().cs_mine_replay(
            {.isDefence = isDefence, .ownerName = "刘备", .guardName = "张飞", .attackerName = "关羽"});
        // The same fight both times, lost by the attacker. Only the side he was on turns that into
        // victory or defeat.
        hear(Request(13736).u16(1).u16(1).u64(7).u16(4).u8(1).u32(9).u32(9).u32(0).u8(0).u16(0).u8(0));
        EXPECT_EQ(asked.back(), std::string("playReplay ") + end);
    }
}

TEST_F(Mining, InvitationsAreAnswered)
{
    Request list(13721);
    list.u16(3);
    for (const uint32_t lord : {21, 22, 23}) list.u32(lord).text("n").u8(1).u32(9).u32(100).u8(2).u8(2);
    hear(list);
    EXPECT_TRUE(mining().invitations[0].isBusy);
    for (const uint8_t result : {1, 2}) { // the second has thought better of it
        // Passes a copy, as the answer takes the invitation out of the list. The next round then
        // finds another lord at 0, and one of three is left.
        mining().cs_mine_partner_invite(true, ZR_MineFriendData(mining().invitations[0]));
        EXPECT_TRUE(upstairs::isWheelTurning());
        hear(Request(13742).u8(result));
    }
    EXPECT_EQ(asked.back(), "toast 这份邀约已经撤回。");
    EXPECT_EQ(mining().openInvitations(), 1);
}
