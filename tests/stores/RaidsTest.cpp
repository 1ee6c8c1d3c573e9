/*
 * Sends raid, duel and fight packets to their stores and checks what is kept, what is shown and
 * what is asked for again. Reports are saved on the device for each server, so the server id has
 * to be set before the stores are built. As that id lives in a singleton, the fixture puts it back
 * at the end. The fight tests call the request first and then hear its reply, just as the game
 * would.
 */
#include "Upstairs.h"

#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_ServerList.h"
#include "raids/data/Changban.h"
#include "raids/data/ZR_EventData2.h"
#include "raids/data/ZR_EventManager.h"
#include "raids/data/ZR_GodDataManager.h"
#include "team/data/ZR_TeamData.h"

class Raids : public TablesTest
{
protected:
    Raids()
    {
        ZR_ServerList::getInstance()->nowServerID = 7;
        buildStores();
    }
    ~Raids() override { ZR_ServerList::getInstance()->nowServerID = 0; }

    static ZR_EventManager& raids() { return *ZR_EventManager::getInstance(); }
    // Stands for ending the game and starting it on a server: what is left afterwards must have
    // come from the saved data.
    static void loadAnew(int server)
    {
        ZR_ServerList::getInstance()->nowServerID = server;
        destroyStores();
        buildStores();
    }
};

TEST_F(Raids, TheReportOfTheLastOneOutlivesTheGame)
{
    const std::string name = "<\"a\" & 'b'>";
    raids().nanman.cs_last_info();
    // Two harms and two lucky names. One of each is empty and must be read as 未知, the other has to
    // survive the saving with all its signs.
    hear(Request(12413)
             .u16(86)
             .u32(512)
             .u32(42000000)
             .u16(2)
             .text(name)
             .u32(900)
             .text("")
             .u32(7)
             .u16(2)
             .text(name)
             .text(""));
    // The visit to server 8 in the middle must neither find the report of 7 nor replace it.
    for (const int server : {7, 8, 7}) {
        loadAnew(server);
        const auto& report = raids().nanman.lastReport;
        EXPECT_TRUE(raids().hulao.lastReport.harms.empty());
        if (server == 8) {
            EXPECT_TRUE(report.harms.empty()) << "another server's";
            continue;
        }
        ASSERT_EQ(report.harms.size(), 2u);
        EXPECT_EQ(report.harms[0].name, name);
        EXPECT_EQ(report.harms[1].name, "未知");
        EXPECT_EQ(report.luckyRoles, (std::vector<std::string>{name, "未知"}));
        EXPECT_EQ(report.seconds, 512u);
        EXPECT_EQ(report.bossMaxHp, 42000000u);
    }
    raids().nanman.cs_last_info();
    // This reply has no list of harms. The new report replaces the old one as a whole, so the
    // harms of the old one have to go.
    hear(Request(12414).u16(87).u32(300).u32(0));
    loadAnew(7);
    EXPECT_EQ(raids().nanman.lastReport.bossLevel, 87);
    EXPECT_TRUE(raids().nanman.lastReport.harms.empty());
}

TEST_F(Raids, ARecordThatIsCutShortIsNoFight)
{
    ZR_TeamData::getInstance()->slots[0].ger = make<GerData>();
    ZR_GodDataManager::getInstance()->duels.gerPos = 1;
    const std::pair<uint16_t, std::function<void()>> fights[] = {
        {11232, [] { raids().hulao.cs_fight(); }},
        {12432, [] { raids().nanman.cs_fight(); }},
        {11332, [] { ZR_EventData2::getInstance()->cs_hron_fight(0); }},
        {12706, [] { ZR_GodDataManager::getInstance()->cs_challenge(10001); }},
        {13406, [] { Changban::getInstance()->cs_cbpo_fight({}); }}};
    for (const auto& [reply, fight] : fights) {
        upstairs::asked.clear();
        fight();
        // It says yes and announces three fighters, but ends after the first byte of the first.
        hear(Request(reply).u8(1).u16(0).u16(3).u8(1));
        for (const auto& asked : upstairs::asked) EXPECT_EQ(asked.find("playBattle"), asked.npos) << reply;
        // The player isn't left without a word: something has to be said in place of the fight.
        EXPECT_FALSE(upstairs::asked.empty()) << reply;
    }
    // A reply that couldn't be read must not count as a defeat.
    EXPECT_FALSE(ZR_EventData2::getInstance()->isBeaten);
}

TEST_F(Raids, TheEndStaysUntilItHasBeenRead)
{
    hear(Request(11225).u8(1).u64(900).u32(50).u32(3));
    // The state of the raid comes in after the end and must not wipe it.
    hear(Request(11202).u8(0).u32(900).u16(1).u8(0).u16(0).u8(0).u32(99));
    ASSERT_TRUE(raids().hulao.ending);
    EXPECT_EQ(raids().hulao.ending->harm, 900u);
    EXPECT_FALSE(raids().nanman.ending);
}

TEST_F(Raids, WhatHasBeenPaidForIsntPaidAgain)
{
    auto& raid = raids().hulao;
    raid.rebornTime = 99;
    raid.cs_reborn();
    hear(Request(11242).u8(1));
    EXPECT_EQ(raid.rebornTime, 0u);
    // With the waiting time at 0 there is nothing to pay for, so no request goes out and no wheel
    // turns.
    raid.cs_reborn();
    EXPECT_FALSE(upstairs::isWheelTurning());
}

TEST_F(Raids, TheNextDuelsCostWhatTheButtonSays)
{
    ZR_TeamData::getInstance()->slots[0].ger = make<GerData>();
    // A reference, so the assignment below changes the store itself.
    auto& left = ZR_GodDataManager::getInstance()->duels;
    left = {.freeTimes = 3, .payTimes = 30, .gerPos = 1, .eachPayPrice = 20};
    ZR_GodDataManager::getInstance()->cs_challenge_ten(10001);
    Request reply(12709);
    reply.u8(1).u16(10);
    for (int duel = 0; duel < 10; ++duel) reply.u8(0).u32(0).u32(0).u16(0).u32(0).u16(0).u16(0);
    hear(reply);
    EXPECT_EQ(left.freeTimes, 0);
    // Ten duels use the 3 free ones first and then 7 of the 30 paid ones, which leaves 0 + 23.
    EXPECT_EQ(left.times(), 23);
}
