#include "Upstairs.h"
#include "player/data/ZR_ServerList.h"
#include "raids/data/ZR_EventManager.h"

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
    hear(Request(12414).u16(87).u32(300).u32(0));
    loadAnew(7);
    EXPECT_EQ(raids().nanman.lastReport.bossLevel, 87);
    EXPECT_TRUE(raids().nanman.lastReport.harms.empty());
}

TEST_F(Raids, ARecordThatIsCutShortIsNoFight)
{
    for (const uint16_t reply : {11232, 12432, 11332, 12706, 13406}) {
        upstairs::asked.clear();
        hear(Request(reply).u8(1).u16(0).u16(3).u8(1));
        for (const auto& asked : upstairs::asked) EXPECT_EQ(asked.find("playBattle"), asked.npos) << reply;
        EXPECT_FALSE(upstairs::asked.empty()) << reply;
    }
    EXPECT_FALSE(raids().huarong.isBeaten);
}

TEST_F(Raids, TheEndStaysUntilItHasBeenRead)
{
    hear(Request(11225).u8(1).u64(900).u32(50).u32(3));
    hear(Request(11202).u8(0).u32(900).u16(1).u8(0).u16(0).u8(0).u32(99));
    ASSERT_TRUE(raids().hulao.ending);
    EXPECT_EQ(raids().hulao.ending->harm, 900u);
    EXPECT_FALSE(raids().nanman.ending);
}
