/*
 * Tests the helpers who support the team: opening and changing places, drilling for better values,
 * choosing from a batch, and viewing another lord's team. The fixture writes a known state to the
 * server and only then goes home, so the client loads it at login. Tests then either call the team
 * data directly or work through the window.
 */
#include "Player.h"

#include "player/data/ZR_RoleData.h"
#include "team/ZR_LayerAidGerBox.h"

#include "engine/Director.h"

// A lord of VIP 5, for whom Zhang Fei helps from the first place.
class AidWindows : public PlayerTest
{
protected:
    AidWindows()
    {
        server.run("set vip = 5\n"
                   "set free_drills = 2\n"
                   "set bonus_gold = 0\n"
                   "set gold = 45\n"
                   "add generals(uid 50, type 60)\n"
                   "add items(uid 1614, type 614, number 1)\n"
                   "add aides(place 1, general 50, special 1002, attack 11, hp 111)");
        startAtHome();
    }
};

TEST_F(AidWindows, PlacesOpenForReputationAndGeneralsChangeBetweenThem)
{
    auto* team = ZR_TeamData::getInstance();
    // Gives the helper's id, or 0 for an empty place. Places count from zero in this list but from
    // one in the requests: request 2 concerns aides[1].
    const auto helper = [team](size_t place) {
        return team->aides[place].ger ? team->aides[place].ger->gerID : 0;
    };
    server.run("set level = 45\nset reputation = 5100");
    // Level 45 is too low for the third place but enough for the second, which costs 5000 of his
    // 5100 reputation.
    team->cs_ger_lieu_untie(3);
    see("主公的等级不足");
    team->cs_ger_lieu_untie(2);
    pass(0.2f);
    EXPECT_TRUE(team->aides[1].isUnlocked);
    EXPECT_EQ(ZR_RoleData::getInstance()->reputation, 100u);

    team->cs_ger_lieu_standup(2, 1); // he fights
    see("这名武将不能助阵");
    team->cs_ger_lieu_standup(2, 5);
    pass(0.2f);
    EXPECT_EQ(helper(1), 5u);
    // The target is taken, so the two helpers change places and neither is lost.
    team->cs_ger_lieu_move_pos(2, 1);
    pass(0.2f);
    EXPECT_EQ(helper(0), 5u);
    EXPECT_EQ(helper(1), 50u);
}

TEST_F(AidWindows, DrillsAreFreeThenTakeTokensThenGold)
{
    director::runningScene()->add(make<ZR_LayerAidGerBox>(0));
    see("本次刷新免费");
    // The reply fixes the result, which would otherwise vary, and the push lowers the free drills
    // to 1 so the next one is free too.
    server.answer(10467,
                  "ask u8 mode, u8 place\n"
                  "set free_drills = 1\n"
                  "reply 10468: u8 1, u8 1, u16 [ { u8 1, u16 1002, u8 0, u16 42, u8 0, u16 111, u8 0 } ]\n"
                  "push 10473: u16 free_drills");
    tap("免费操练");
    see("↑18.0%");

    // What is precious isn't lost by one careless touch.
    tap("免费操练");
    see("继续操练可能会失去它");
    tap("不操练");

    // With no free drill left, a drill takes the one token he owns. Locking a value adds 20 gold,
    // which his 45 would still cover.
    server.run("set free_drills = 0\npush 10473: u16 0");
    see("本次刷新需要消耗1操练令");
    tapIn("攻击助阵", "锁定");
    see("本次刷新需要消耗1操练令,20元宝");

    // Five at once need 140 gold, more than his 45, so the batch is refused although he has the
    // token.
    tap("批量操练");
    see("消耗：1个操练令和140元宝");
    tap("操练五次");
    see("元宝不足，无法刷新");
}

TEST_F(AidWindows, OfABatchOneSetIsKept)
{
    // Enough gold for the batch that the fixture's 45 couldn't pay.
    server.run("set gold = 4000");
    director::runningScene()->add(make<ZR_LayerAidGerBox>(0));
    tap("批量操练");
    // The batch offers two sets, with specials 1001 and 1003; the 1002 he already has isn't among
    // them.
    server.answer(10467, "ask u8 mode, u8 place\n"
                         "add drilled(number 0, place 1, special 1001, attack 11, hp 111)\n"
                         "add drilled(number 1, place 1, special 1003, attack 53, hp 153)\n"
                         "reply 10468: u8 2, u8 1, u16 [ for each in drilled aide_record(aide each) ]");
    tap("操练五次");
    see("刘备专属");
    EXPECT_FALSE(isShown("张飞专属"));
    tapIn("孙权专属", "选择");
    EXPECT_FALSE(isShown("刘备专属"));
    tap("保存");
    see("一次操练五回");
    see("孙权专属");
    // Sets are numbered from zero, so the second one, which he chose, goes out as 1.
    EXPECT_EQ(server.requests().back(), "10474 number 1");
}

TEST_F(AidWindows, AnotherLordsGeneralsOpenWithAllTheyWear)
{
    // The comparison opens by itself when the other lord's team has arrived, so no window is made
    // in the test.
    ZR_TeamData::getInstance()->cs_ger_view_other(2003);
    see("阵容对比");
    see("卧龙先生");
    tap("张飞");
    see("丈八蛇矛");
    see("刘玄德");
}
