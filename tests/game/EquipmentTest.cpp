/*
 * Plays the windows for levelling, refining, forging and treasures against a scripted server. The
 * fixture writes the lord, his general and five things into the server, connects, asks for them
 * and lets frames run until they have come. A test then opens a window on the worn piece, presses
 * buttons by their labels and checks the words on the screen against what the client's managers
 * hold. A script changes only the server's side; the client learns of it by a push or by asking
 * again.
 */
#include "Player.h"

#include "generals/data/ZR_GerManager.h"
#include "items/ZR_LayerItemEnhance.h"
#include "items/ZR_LayerItemForge.h"
#include "items/ZR_LayerItemUpdate.h"
#include "items/ZR_LayerTreasureEnhance.h"
#include "items/data/ItemManager.h"
#include "player/data/ZR_RoleData.h"

#include "engine/Director.h"

// 张飞 wears a blade and a drum, for both of which there is something in the bag.
class Equipment : public PlayerTest
{
protected:
    Equipment()
    {
        // Uids 1 and 3 belong to general 1 and are worn; 2, 4 and 5 name no general and so lie in
        // the bag as material.
        server.run("clear generals\n"
                   "clear items\n"
                   "set level = 30\n"
                   "set silver = 500000\n"
                   "add generals(uid 1, type 8, level 5)\n"
                   "add items(uid 1, type 114, general 1, place 1, level 10)\n"
                   "add items(uid 2, type 114, rank 2)\n"
                   "add items(uid 3, type 503, general 1, place 5)\n"
                   "add items(uid 4, type 503)\n"
                   "add items(uid 5, type 502, exp 50)\n");
        connect();
        ZR_RoleData::getInstance()->cs_role_info();
        ZR_GerManager::getInstance()->cs_ger_info();
        ItemManager::getInstance()->cs_item_bag();
        ItemManager::getInstance()->cs_item_equip();
        director::runScene(make<Scene>());
        // What is worn is asked for last, so when uid 1 is there the earlier answers are taken to
        // be in as well.
        while (!item(1)) {
            server.poll(1);
            director::frame(0.1f);
        }
    }

    static ItemData* item(uint64_t uid) { return ItemManager::getInstance()->getItemDataByUID(uid); }
    static uint32_t attack() { return ZR_GerManager::getInstance()->getGerDataByUID(1)->gerAttack; }
    static void open(const Ref<ZR_LayerWindow>& window) { director::runningScene()->add(window); }
};

TEST_F(Equipment, GainsLevelsForSilverUpToTheLords)
{
    const uint32_t before = attack();
    // The window has to open on a poor lord, so the client asks for his new purse before it is
    // made.
    server.run("set silver = 3");
    ZR_RoleData::getInstance()->cs_role_info();
    open(make<ZR_LayerItemUpdate>(1));
    see("强 化");
    server.run("earn_silver(amount 500000)"); // while he looks on
    pass(0.1f);
    tap("一键强化");
    pass(5);
    see("30", Match::Whole);
    EXPECT_EQ(item(1)->itemLevel, 30);
    // He had 3 + 500000 = 500003, so less than 500000 means that silver was really spent.
    EXPECT_LT(ZR_RoleData::getInstance()->coin, 500000);
    EXPECT_GT(attack(), before); // who wears it is stronger for it
    tap("强 化");
    see("装备的等级已经达到当前主公等级");
}

TEST_F(Equipment, TakesInACopyAfterAWarning)
{
    open(make<ZR_LayerItemEnhance>(1));
    tap("精 炼");
    see("消耗的材料品阶大于0级");
    tap("取消");
    EXPECT_TRUE(item(2));
    tap("更换");
    tapIn("七星宝刀 +2", "选择");
    tap("精 炼");
    tap("继续");
    // The copy's rank counts too: 0 of his own, 2 of the copy and 1 for the step make 3.
    see("七星宝刀 +3");
    EXPECT_FALSE(item(2));
    pass(1);
    tap("精 炼");
    see("精炼需要吞噬一张相同的装备卡");
}

TEST_F(Equipment, ACopyIsChosenForOnePieceAlone)
{
    server.run("gain_item(type 114)");
    open(make<ZR_LayerItemEnhance>(1));
    tap("更换");
    tapIn("七星宝刀 +2", "选择");
    see("七星宝刀 +2");
    for (const float way : {80.f, -80.f}) { // to another, and back
        // To the right the finger goes from 65 to 145, to the left from 105 to 25; the height of
        // the level's line keeps it on the card.
        const Point from{85 - way / 4, middleOf(*see("等级：")).y};
        touches::began(0, from);
        for (const float part : {0.3f, 0.6f, 1.f}) touches::moved(0, from + Point{way * part, 0});
        touches::ended(0, from + Point{way, 0});
        pass(0.5f);
    }
    see("等级：10"); // the one that he wears
    EXPECT_FALSE(isShown("七星宝刀 +2"));
}

TEST_F(Equipment, AtItsHighestRankIsForgedIntoSomethingGreater)
{
    // The loop changes the server's item, and the push tells the client the same rank.
    server.run("for item in items where item.uid = 1 set item.rank = 9\n"
               "push 10624: u64 1, u8 9, u32 0");
    open(make<ZR_LayerItemEnhance>(1));
    see("精炼已至巅峰");
    tap("锻 造");
    tap("锻 造");
    see("材料不足");
    EXPECT_EQ(item(1)->itemGerID, 1u);

    server.run("gain_item(type 601, number 30)\n"
               "gain_item(type 602, number 10)\n"
               "gain_item(type 603, number 2)\n"
               "gain_item(type 22117, number 10)");
    pass(1);
    EXPECT_FALSE(isShown("不足", Match::Whole)) << "they have come while the window was open";
    tap("锻 造");
    see("倚天剑 +1");
    // Forging doesn't change the old piece: uid 1 is gone, and a new one of type 117 is worn by
    // the same general.
    EXPECT_FALSE(item(1));
    const auto& forged = ItemManager::getInstance()->getItemArray().front();
    EXPECT_EQ(forged->itemID, 117);
    EXPECT_EQ(forged->itemGerID, 1u);
}

TEST_F(Equipment, TreasuresTakeInOthersAndRise)
{
    open(make<ZR_LayerTreasureEnhance>(3));
    tap("自动添加");
    // The 50 that uid 5 has gathered are counted in, with 20 for the two treasures themselves.
    see("可获经验：70");
    see("+0 → +1");
    tap("炼 化");
    see("战鼓 +1");
    EXPECT_FALSE(item(4));
    EXPECT_FALSE(item(5));

    // What the server refuses stays chosen.
    server.run("gain_item(type 501)");
    pass(1);
    tap("自动添加");
    see("可获经验：10");
    // This takes the place of the server's own answer, so nothing is consumed and the chosen 10
    // must still be there after the message.
    server.answer(10633, "reply 10634: u8 6");
    tap("炼 化");
    see("穿戴中的宝物不能用来炼化");
    tap("确定");
    see("可获经验：10");
}
