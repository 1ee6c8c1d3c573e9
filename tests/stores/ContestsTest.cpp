#include "Upstairs.h"

#include "contests/data/ZR_DataPVPManager.h"
#include "contests/data/ZR_KingDataManager.h"
#include "contests/data/ZR_TreasureScrambleManager.h"
#include "core/text/ZR_TextMgr.h"
#include "engine/files/Files.h"
#include "player/data/ZR_RoleData.h"

class Contests : public StoreTest
{
protected:
    Contests()
    {
        files::addSearchPath("Resources");
        ZR_TextMgr::sharedZR_TextMgr()->loadText("zh");
        buildStores();
        auto* role = ZR_RoleData::getInstance();
        role->uid = 7, role->name = "刘玄德", role->pvp.left = role->plunder.left = 3;
        upstairs::asked.clear();
    }
    ~Contests() override { files::clearSearchPaths(); }

    // A list of rivals at these ranks.
    static void hearLadder(uint16_t own, std::vector<uint16_t> ranks)
    {
        Request reply(10802);
        reply.u16(own).u16(uint16_t(ranks.size()));
        for (const uint16_t rank : ranks)
            reply.u32(2000u + rank).u8(1).u8(9).u8(1).text("某").u64(5).u16(rank);
        hear(reply);
    }
    // A fight of nobody against nobody.
    static Request& addFight(Request& reply, bool isWon) { return reply.u16(0).u16(0).u8(isWon); }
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
        hearLadder(uint16_t(own), {3, 9});
        ASSERT_EQ(ranks.size(), isAdded ? 3u : 2u) << own;
        EXPECT_EQ(ranks.back().lord.uid == 7, isAdded) << own;
    }
    hear(Request(10802).u16(20).u16(60000).u32(1)); // cut short
    EXPECT_EQ(ranks.size(), 1u);
}

TEST_F(Contests, AWonFightBringsThePlaceAndANewList)
{
    auto* ladder = ZR_DataPVPManager::getInstance();
    hearLadder(20, {18, 19});
    for (const bool isWon : {false, true}) {
        ladder->cs_pvp_fight({.uid = 2018}, 18);
        Request reply(10805);
        hear(addFight(reply.u8(1).u16(1), isWon).u16(18));
        EXPECT_EQ(ladder->rank, isWon ? 18 : 20);
        EXPECT_EQ(upstairs::asked.back(), isWon ? "playBattle 2 won" : "playBattle 2 lost");
    }
    upstairs::asked.clear();
    hear(Request(10805).u8(1).u16(1).u16(9)); // cut short
    EXPECT_EQ(upstairs::asked, std::vector<std::string>{"removeWait"});
    EXPECT_EQ(ladder->rank, 18);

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
    EXPECT_EQ(treasures->fightRoleList121[0].piece, 25207);
    hear(Request(10905).u8(3));
    EXPECT_TRUE(treasures->fightRoleList121.empty());
    EXPECT_EQ(upstairs::asked.back(), "toast 您的残片已经齐全，无需再夺。");

    treasures->cs_plunder_fight({{.uid = 2001}, 7, 25207});
    hear(Request(10908).u8(1).u32(0).u16(0)); // no fight comes of it
    EXPECT_EQ(upstairs::asked.back(), "removeWait");
}

TEST_F(Contests, TheCrownsFightsAreToldStageByStage)
{
    auto* contest = ZR_KingDataManager::getInstance();
    const auto fight = [](Request& reply, uint8_t type) -> Request& {
        return reply.text("甲").text("乙").u8(type).u64(1);
    };
    for (const uint8_t type : {0x83, 3, 2, 0x81, 1}) {
        Request push(12130);
        hear(fight(push, type));
    }
    EXPECT_EQ(texts(contest->fights), (std::vector<std::string>{"8进4", "甲", "乙", "半决赛", "乙", "决赛",
                                                                "甲", "甲力压群雄，夺得本轮冠军！", "乙"}));

    Request reply(12151);
    reply.u16(4);
    for (const uint8_t type : {0x81, 2, 2, 127}) fight(reply, type);
    hear(reply);
    EXPECT_EQ(texts(contest->report.lines),
              (std::vector<std::string>{"经过一场大战，本轮的冠军得主是甲", "甲", "决赛", "乙", "乙", "乙"}))
        << "no stage is that long";
    hear(Request(12151).u16(0));
    EXPECT_EQ(contest->report.count, 4);
    EXPECT_EQ(upstairs::asked.back(), "toast 没有更多战报信息");
}

TEST_F(Contests, PlacesAreRoundedToTheirStage)
{
    for (const auto& [rank, name] :
         {std::pair(0, "--"), {1, "冠军"}, {2, "亚军"}, {3, "4强"}, {9, "16强"}, {512, "512强"}, {513, "--"}})
        EXPECT_EQ(ZR_KingDataManager::standing(rank), name);
}
