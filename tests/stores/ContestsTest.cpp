/*
 * Plays hand-built server messages into the contest stores and checks what they keep and what they
 * ask of the layer above. A Request takes a message number and then its fields in order, and
 * hear() delivers it, so widths and order must match what the receiving store reads. Several tests
 * first call a cs_ method, since an answer is read in the light of what was asked. Effects outside
 * the stores show up as text in upstairs::asked. The stores are singletons and keep their state
 * from step to step, so the steps within a test can't be reordered freely.
 */
#include "Upstairs.h"

#include "contests/data/ZR_DataPVPManager.h"
#include "contests/data/ZR_EmperorDataManager.h"
#include "contests/data/ZR_KingDataManager.h"
#include "contests/data/ZR_OnesData.h"
#include "contests/data/ZR_TreasureScrambleManager.h"
#include "player/data/ZR_RoleData.h"

class Contests : public TablesTest
{
protected:
    Contests()
    {
        buildStores();
        auto* role = ZR_RoleData::getInstance();
        role->uid = 7, role->name = "刘玄德", role->pvp.left = role->plunder.left = 3;
        // Cleared last, so that a test sees no entries from the setup.
        upstairs::asked.clear();
    }

    // A list of rivals at these ranks.
    static void hearLadder(uint16_t own, std::vector<uint16_t> ranks)
    {
        Request reply(10802);
        reply.u16(own).u16(uint16_t(ranks.size()));
        // The uid is made from the rank, so the rival at rank 18 is lord 2018, whom the fights
        // below name.
        for (const uint16_t rank : ranks)
            reply.u32(2000u + rank).u8(1).u8(9).u8(1).text("某").u64(5).u16(rank);
        hear(reply);
    }
    // A fight of nobody against nobody.
    static Request& addFight(Request& reply, bool isWon) { return reply.u16(0).u16(0).u8(isWon); }
    // Flattens a fight list into one string per line: a heading gives its text, a fight the name
    // of its winner. A line of any other kind would make std::get throw and fail the test.
    static std::vector<std::string> texts(const FightLines& lines)
    {
        std::vector<std::string> texts;
        for (const auto& line : lines)
            if (const auto* heading = std::get_if<ZR_KingFightUnitDescrible>(&line))
                texts.push_back(heading->text);
            else
                texts.push_back(std::get<ZR_KingFightUnit>(line).winner());
        return texts;
    }
};

// The cases sit on the edges of the rule. Rank 1 may fight down to 6 but not 7, and rank 7 reaches
// up five places to 2 but not to 1. Rank 16 may even fight 500, far below him, but not 10.
TEST_F(Contests, OnTheLadderTheFirstFightAmongThemselves)
{
    const struct {
        int own;
        std::vector<int> above, below; // the ranks that he can challenge, and the next ones that he can't
    } cases[] = {{1, {2, 6}, {1, 7}},
                 {6, {1, 5}, {6, 7}},
                 {7, {2, 6}, {1, 7}},
                 {15, {10, 14}, {9, 15}},
                 {16, {11, 500}, {1, 10}}};
    for (const auto& [own, can, cannot] : cases) {
        for (const int rank : can) EXPECT_TRUE(ZR_DataPVPManager::canFight(own, rank)) << own << ' ' << rank;
        for (const int rank : cannot)
            EXPECT_FALSE(ZR_DataPVPManager::canFight(own, rank)) << own << ' ' << rank;
    }
}

TEST_F(Contests, TheLadderEndsWithThePlayerWhereTheServerLeavesHimOut)
{
    const auto& ranks = ZR_DataPVPManager::getInstance()->ranks;
    for (const auto& [own, isAdded] : {std::pair(10, false), {11, true}, {12, false}, {16, true}}) {
        // The rows heard are the same two each time, so a third entry can only be the player
        // himself, whose uid the fixture set to 7.
        hearLadder(uint16_t(own), {3, 9});
        ASSERT_EQ(ranks.size(), isAdded ? 3u : 2u) << own;
        EXPECT_EQ(ranks.back().lord.uid == 7, isAdded) << own;
    }
    // Announces 60000 rows but ends after the uid of the first. The list must follow what could be
    // read, not the announced count.
    hear(Request(10802).u16(20).u16(60000).u32(1)); // cut short
    EXPECT_EQ(ranks.size(), 1u);
}

TEST_F(Contests, AWonFightBringsThePlaceAndANewList)
{
    auto* ladder = ZR_DataPVPManager::getInstance();
    hearLadder(20, {18, 19});
    // Both answers carry place 18, so the flag of the fight alone decides: after the defeat the
    // rank is still 20, after the victory it is 18. The defeat has to come first for this to show.
    for (const bool isWon : {false, true}) {
        ladder->cs_pvp_fight({.uid = 2018}, 18);
        Request reply(10805);
        hear(addFight(reply.u8(1).u16(1), isWon).u16(18));
        EXPECT_EQ(ladder->rank, isWon ? 18 : 20);
        EXPECT_EQ(upstairs::asked.back(), isWon ? "playBattle 2 won" : "playBattle 2 lost");
    }
    upstairs::asked.clear();
    ladder->cs_pvp_fight({.uid = 2018}, 18);
    // The fight announces nine entries and then breaks off. No battle may be played from half a
    // message, and the rank won before has to stay.
    hear(Request(10805).u8(1).u16(1).u16(9)); // cut short
    EXPECT_EQ(upstairs::asked, std::vector<std::string>());
    EXPECT_EQ(ladder->rank, 18);
    ladder->cs_pvp_fight({.uid = 2018}, 18);
    hear(Request(10805).u8(99));
    EXPECT_EQ(upstairs::asked.back(), "toast 服务器繁忙，请稍后再试。");

    // With no attempts left, the same call offers a purchase in a box.
    ZR_RoleData::getInstance()->pvp.left = 0;
    ladder->cs_pvp_fight({.uid = 2018}, 18);
    EXPECT_TRUE(upstairs::asked.back().starts_with("box 购买")) << upstairs::asked.back();
}

TEST_F(Contests, WhoeverCanBeRobbedIsToldAnew)
{
    auto* treasures = ZR_TreasureScrambleManager::getInstance();
    treasures->cs_plunder_tarlist(7);
    hear(Request(10905).u8(1).u16(1).u32(2001).u8(0).u16(300).text("某").u8(1).u32(5).u16(0));
    ASSERT_EQ(treasures->fightRoleList121.size(), 1u);
    // No field of the reply holds this number. It comes from the 7 that was asked for, as 25200 +
    // 7, so the store has to remember its request.
    EXPECT_EQ(treasures->fightRoleList121[0].piece, 25207);
    treasures->cs_plunder_tarlist(7);
    hear(Request(10905).u8(3));
    EXPECT_TRUE(treasures->fightRoleList121.empty());
    EXPECT_EQ(upstairs::asked.back(), "toast 您的碎片已经齐全，无须再夺。");

    upstairs::asked.clear();
    treasures->cs_plunder_fight({{.uid = 2001}, 7, 25207});
    hear(Request(10908).u8(1).u32(0).u16(0)); // no fight comes of it
    // Other entries may be logged here, so each one is searched instead of expecting an empty log.
    for (const auto& asked : upstairs::asked) EXPECT_EQ(asked.find("playBattle"), asked.npos);
}

TEST_F(Contests, TreasuresKnowTheirPieces)
{
    auto* treasures = ZR_TreasureScrambleManager::getInstance();
    // Looks the treasure up afresh on every call, so no pointer is held across a message.
    const auto owns = [&] { return treasures->queryComposeInformationbyId(5)->owns; };
    hear(Request(10902).u16(2).u8(5).u16(3).u16(0).u8(99).u16(1).u16(1));
    EXPECT_EQ(owns(), 3);
    EXPECT_FALSE(treasures->queryComposeInformationbyId(5)->isReady()) << "four are needed";
    // The bag now reports a stack of four of piece 25205. That replaces the three heard before;
    // adding them would give 7.
    hear(Request(10613).u16(1).u64(9).u16(25205).u8(1).u8(0).u16(4).u32(0).u16(0));
    EXPECT_EQ(owns(), 4);
    // The removal names just the item's id, 9, so the store must still know which piece that stack
    // was.
    hear(Request(10619).u16(1).u64(9));
    EXPECT_EQ(owns(), 0);
}

TEST_F(Contests, TheCrownsFightsAreToldStageByStage)
{
    auto* contest = ZR_KingDataManager::getInstance();
    uint64_t replay = 0;
    const auto fight = [&replay](Request& reply, uint8_t type) -> Request& {
        return reply.text("甲").text("乙").u8(type).u64(++replay);
    };
    // The high bit says that the first lord won, and the low bits give the stage: 0x83 is stage 3
    // won by 甲, 3 the same stage won by 乙. A heading appears where the stage changes, hence one
    // 8进4 for two fights. The champion's line follows the final that 甲 won.
    for (const uint8_t type : {0x83, 3, 2, 0x81, 1}) {
        Request push(12130);
        hear(fight(push, type));
    }
    EXPECT_EQ(texts(contest->fights), (std::vector<std::string>{"8进4", "甲", "乙", "半决赛", "乙", "决赛",
                                                                "甲", "甲力压群雄，夺得本轮冠军！", "乙"}));

    contest->cs_king_history(contest->thisPeriod(), 1);
    Request reply(12151);
    reply.u16(4);
    for (const uint8_t type : {0x81, 2, 2, 127}) fight(reply, type);
    hear(reply);
    EXPECT_EQ(texts(contest->report.lines),
              (std::vector<std::string>{"经过一场大战，本轮的冠军得主是甲", "甲", "决赛", "乙", "乙", "乙"}))
        << "no stage is that long";
    // An empty answer leaves the earlier report in place. Its count is 4, the number of fights
    // sent, although it shows six lines with the headings.
    contest->cs_king_history(contest->thisPeriod(), 2);
    hear(Request(12151).u16(0));
    EXPECT_EQ(contest->report.count, 4);
    EXPECT_EQ(upstairs::asked.back(), "toast 没有更多战报信息");
}

TEST_F(Contests, WhoAsksWhileTheKingsFightsGoOnKeepsWhatHeHasSeen)
{
    const auto* contest = ZR_KingDataManager::getInstance();
    const auto look = [](uint8_t state, uint8_t round) {
        hear(Request(12102).u32(0).u8(state).u8(round).u16(0).u32(11).text("甲").u16(0).u8(0).u8(1).u16(0));
    };
    // The second pass repeats the same state, round and fights. The list must still come out with
    // seven lines, not fourteen.
    for (int time = 0; time < 2; ++time) { // he is told anew
        look(3, 1);
        hear(Request(12130).text("甲").text("").u8(0x83).u64(0)); // without a rival
        hear(Request(12130).text("甲").text("").u8(0x82).u64(0));
        hear(Request(12130).text("甲").text("乙").u8(0x81).u64(5));
    }
    EXPECT_EQ(texts(contest->fights), (std::vector<std::string>{"8进4", "甲", "半决赛", "甲", "决赛", "甲",
                                                                "甲力压群雄，夺得本轮冠军！"}));
    // A new round drops the fights of the old one.
    look(3, 2);
    EXPECT_TRUE(contest->fights.empty());
}

// From 3 on, a rank is rounded up to the next power of two: 3 gives 4, 9 gives 16, and 512 stays
// as it is. Ranks 0 and 513 lie outside and give dashes.
TEST_F(Contests, PlacesAreRoundedToTheirStage)
{
    for (const auto& [rank, name] :
         {std::pair(0, "--"), {1, "冠军"}, {2, "亚军"}, {3, "4强"}, {9, "16强"}, {512, "512强"}, {513, "--"}})
        EXPECT_EQ(ZR_KingDataManager::standing(rank), name);
}

TEST_F(Contests, TheEmperorsBetsAreTakenOnThreeDays)
{
    tm thursday{};
    // The -1 lets mktime work out daylight saving time for itself.
    thursday.tm_year = 126, thursday.tm_mon = 11, thursday.tm_mday = 24, thursday.tm_isdst = -1;
    const auto open = [thursday](int day, int hour) {
        tm time = thursday;
        // The minute is 59, so hour 19 means the last minute before 20:00.
        time.tm_mday += day, time.tm_hour = hour, time.tm_min = 59;
        const auto places = ZR_EmperorDataManager::openForBets(uint32_t(mktime(&time)));
        return std::pair(places.first, places.last);
    };
    EXPECT_EQ(open(0, 19), std::pair(1, 4));
    // A first place above the last, 1 and 0, is an empty range: nothing is open.
    EXPECT_EQ(open(0, 20), std::pair(1, 0));
    EXPECT_EQ(open(1, 0), std::pair(5, 6));
    EXPECT_EQ(open(2, 12), std::pair(7, 7));
    EXPECT_EQ(open(3, 12), std::pair(1, 0));
}

TEST_F(Contests, AFightForTheThroneIsSeenAgainWhenItsStageHasBegun)
{
    auto* contest = ZR_EmperorDataManager::getInstance();
    // Sets the time that the cases are measured against: a next of 2000 is still to come, one of
    // 900 has passed.
    hear(Request(10014).u32(1000));
    const struct {
        int stage, game, next, last;
    } cases[] = {{0, 0, 0, 0},    {1, 0, 2000, 0}, {1, 1, 2000, 4}, {1, 1, 900, 0}, {1, 2, 900, 4},
                 {2, 0, 2000, 4}, {2, 1, 2000, 6}, {3, 0, 2000, 6}, {3, 2, 900, 7}, {4, 0, 2000, 7}};
    // The results 4, 6 and 7 are the last places of the three stages. In stage 1, game 1 gives 4
    // while the next start is ahead, but 0 once it has passed; game 2 gives 4 even then. A stage
    // without games yet falls back on the one before, so stage 2 with game 0 gives 4.
    for (const auto& [stage, game, next, last] : cases) {
        hear(Request(12804)
                 .u8(1)
                 .u8(1)
                 .u8(uint8_t(stage))
                 .u8(uint8_t(game))
                 .u16(2)
                 .u32(0)
                 .u32(0)
                 .u32(0)
                 .u16(0)
                 .u64(uint64_t(next)));
        EXPECT_EQ(contest->lastReplay(), last) << stage << ' ' << game << ' ' << next;
    }
    // Breaks off after the session, which is taken over, while the stage keeps the 4 of the last
    // case.
    hear(Request(12804).u8(1).u8(9)); // cut short
    EXPECT_EQ(contest->session, 9);
    EXPECT_EQ(contest->stage, 4);
}

TEST_F(Contests, GamesOfOneNumberShareAHeading)
{
    // Headings follow the game number, not the place. Place 5 is a semifinal, yet its first game
    // stays under 8进4 because the fight before it was also game 1.
    for (const auto& [place, game] : {std::pair(2, 1), {5, 1}, {5, 2}, {7, 3}})
        hear(Request(12806).text("甲").text("乙").u8(1).u8(uint8_t(place)).u8(uint8_t(game)).u64(1));
    EXPECT_EQ(
        texts(ZR_EmperorDataManager::getInstance()->live),
        (std::vector<std::string>{"8进4  第1局", "甲", "甲", "半决赛  第2局", "甲", "决赛  第3局", "甲"}));
    EXPECT_EQ(ZR_EmperorDataManager::getInstance()->game, 3) << "the page says so, too";
}

TEST_F(Contests, ABetNeedsSilverAndALordWhoCanTakeIt)
{
    auto* contest = ZR_EmperorDataManager::getInstance();
    ZR_RoleData::getInstance()->coin = 1000;
    // A lord can hold 2000000000 at most. Here 1999999000 + 1001 passes that by one, and the limit
    // is reported although the silver is short as well. The next call lands exactly on the limit,
    // so the missing silver is what it reports. The third meets both bounds exactly and goes
    // through.
    contest->cs_emperor_role_bet(1, {7, 1999999000}, {1, 1001});
    EXPECT_EQ(upstairs::asked.back(), "toast 此身价已达上限，请选择其他主公");
    contest->cs_emperor_role_bet(1, {7, 1999998999}, {1, 1001});
    EXPECT_EQ(upstairs::asked.back(), "toast 银两不足，选择其他档位");
    contest->cs_emperor_role_bet(1, {7, 1999999000}, {1, 1000});
    contest->cs_emperor_role_bet(1, {8, 0}, {1, 500}); // the answer has been late
    // The first answer belongs to the bet on lord 7, not to the later one on 8, and the 3 after it
    // leaves that bet as it was.
    hear(Request(12814).u8(1));
    hear(Request(12814).u8(3));
    EXPECT_EQ(contest->betRoleID, 7u);
    EXPECT_EQ(contest->betMoney, 1000u);
}

// A duel of these lords, told by who has won each game for its attacker.
static Request& addDuel(Request& reply, int round, uint32_t first, uint32_t second,
                        std::vector<uint8_t> results)
{
    // A second uid of 0 stands for a missing rival and gets an empty name.
    reply.text("甲").text(second ? "乙" : "").u16(uint16_t(results.size()));
    for (size_t i = 0; i < results.size(); ++i) reply.u64(i + 1);
    reply.u32(first).u32(second).u64(5).u64(5).u8(uint8_t(round)).u8(1).u8(1).u8(1).u8(1).u16(1).u16(1);
    reply.u16(uint16_t(results.size()));
    for (const uint8_t result : results) reply.u8(result);
    return reply;
}

// Attackers alternate, beginning with the first lord, so a 1 counts for him in odd games and for
// his rival in even ones. With {1, 0, 0} he wins game 1 as attacker and game 2 as defender, then
// loses game 3: two wins. A lord without a rival wins with no games at all.
TEST_F(Contests, LordsTakeTurnsToAttack)
{
    const struct {
        uint32_t second;
        std::vector<uint8_t> results;
        int wins;
        uint32_t winner; // 0: none
    } cases[] = {{2, {1, 1, 0, 0}, 2, 0}, {2, {1, 0, 0}, 2, 1}, {2, {0, 1, 1}, 1, 2}, {0, {}, 0, 1}};
    for (const auto& [second, results, wins, winner] : cases) {
        Request reply(12921);
        addDuel(reply.u8(8).u32(0).u16(1).u8(0).u16(1), 3, 1, second, results);
        hear(reply);
        const auto& fights = ZR_OnesData::getInstance()->fights;
        ASSERT_EQ(fights.size(), 1u);
        EXPECT_EQ(fights[0].first.winCount, wins);
        EXPECT_EQ(fights[0].getWinner() ? fights[0].getWinner()->uid : 0, winner);
    }
}

TEST_F(Contests, TheLastEightFindTheirWays)
{
    Request reply(12921);
    reply.u8(11).u32(0).u16(1).u8(0).u16(15);
    // Told first, yet expected in the second semifinal, since lords 6 and 7 come from the lower
    // half.
    addDuel(reply, 2, 6, 7, {1}); // whatever comes first
    for (uint32_t lord = 1; lord < 9; ++lord) addDuel(reply, 4, lord, 10 + lord, {1});
    addDuel(reply, 3, 7, 8, {1}), addDuel(reply, 3, 5, 6, {0});
    addDuel(reply, 3, 1, 2, {1, 1}), addDuel(reply, 3, 3, 4, {1}); // a tie has no winner
    addDuel(reply, 2, 99, 98, {1}), addDuel(reply, 9, 1, 2, {1});  // strangers
    hear(reply);
    const auto& fights = ZR_OnesData::getInstance()->fights;
    const OnesBracket bracket(fights);
    std::vector<int> wins;
    for (const auto& head : bracket.heads) wins.push_back(head.wins);
    // Wins count from round 3 on, so the eight victories of round 4 leave no trace. Lord 6 beats 5
    // and then 7, which makes 2.
    EXPECT_EQ(wins, (std::vector<int>{0, 0, 1, 0, 0, 2, 1, 0}));
    std::vector<uint32_t> firsts;
    for (const auto* duel : bracket.duels) firsts.push_back(duel ? duel->first.uid : 0);
    // Four duels of round 3, two of round 2 and the final, which is empty here. The strangers 99
    // and 98 take the semifinal left over, and round 9 has no place.
    EXPECT_EQ(firsts, (std::vector<uint32_t>{1, 3, 5, 7, 99, 6, 0}));
}

TEST_F(Contests, DuelsFindTheirPlacesWhateverIsMissing)
{
    const auto firsts = [](const Request& reply) {
        hear(reply);
        std::vector<uint32_t> lords;
        // The temporary bracket lives through the loop because duels is a data member of it; a
        // function returning a reference would leave the loop with a dead object.
        for (const auto* duel : OnesBracket(ZR_OnesData::getInstance()->fights).duels)
            lords.push_back(duel ? duel->first.uid : 0);
        return lords;
    };
    Request finals(12921); // without those for the last eight
    finals.u8(13).u32(0).u16(1).u8(0).u16(7);
    addDuel(finals, 1, 1, 5, {1}), addDuel(finals, 2, 5, 7, {1}), addDuel(finals, 2, 1, 3, {1});
    for (uint32_t lord = 1; lord < 9; lord += 2) addDuel(finals, 3, lord, lord + 1, {1});
    EXPECT_EQ(firsts(finals), (std::vector<uint32_t>{1, 3, 5, 7, 1, 5, 1}));

    Request few(12921); // four lords: each has an empty place beside him
    few.u8(9).u32(0).u16(1).u8(0).u16(12);
    // Even places have uid 0 on both sides, four times over, so that uid can't be used to tell
    // places apart.
    for (uint32_t lord = 1; lord < 9; ++lord) addDuel(few, 4, lord % 2 ? lord : 0, 0, {});
    for (uint32_t lord = 1; lord < 9; lord += 2) addDuel(few, 3, lord, 0, {});
    EXPECT_EQ(firsts(few), (std::vector<uint32_t>{1, 3, 5, 7, 0, 0, 0}));
}

TEST_F(Contests, SupportCostsWhatTheLevelSays)
{
    auto* contest = ZR_OnesData::getInstance();
    for (const auto& [level, price] : {std::pair(1, 10000u), {49, 50000u}, {50, 100000u}}) {
        ZR_RoleData::getInstance()->level = level;
        EXPECT_EQ(contest->priceOf(ZR_OnesData::Sky), price);
    }
    // The level is still 50 from the loop, so the expected price is the 700 of the row plus
    // 100000.
    contest->cs_cross_price_list();
    hear(Request(12933).u16(1).u32(5).text("甲").u8(1).u16(60).u64(9).u64(700).u8(1).u16(2).u32(0));
    contest->cs_cross_support(5);
    hear(Request(12931).u8(0).u32(5));
    EXPECT_EQ(contest->candidates[0].price, 100700u);
    EXPECT_EQ(contest->supportName, "甲");
    contest->cs_cross_support(6);
    hear(Request(12931).u8(4));
    EXPECT_EQ(upstairs::asked.back(), "toast 银两不足");
}
