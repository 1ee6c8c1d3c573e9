/*
 * Sells, melts, opens, uses and combines things in the bag through its windows, then checks both
 * what the windows say and what the managers hold. The server's script supplies the goods, and the
 * client learns of them by a push or by asking. Counts are read before the first tap wherever the
 * lord's initial goods matter, so that the checks speak of differences. Data is looked at only
 * after some text or a short pause has shown that the answer is in.
 */
#include "Player.h"

#include "engine/Director.h"
#include "events/shop/data/ZR_ShopManager.h"
#include "generals/data/ZR_GerManager.h"
#include "items/data/ItemManager.h"
#include "items/widgets/ZR_LayerItemDetail.h"
#include "player/data/ZR_RoleData.h"
#include "player/home/ZR_SceneMain.h"

// What a lord of level 12 can do with the things in his bag.
class BagWindows : public PlayerTest
{
protected:
    BagWindows() { startAtHome(); }

    static size_t idleEquipment() { return ItemManager::getInstance()->idleEquipment().size(); }
};

TEST_F(BagWindows, TheFurnaceTakesWhatHeChoseAndSaysWhatItGave)
{
    const size_t before = idleEquipment();
    tap("背包");
    tap("装备", Match::Whole);
    tap("化无用之物");
    tap("放入装备"); // the weakest six
    tap("分解");
    see("银两 ×");
    EXPECT_EQ(idleEquipment(), before - 6);

    tap("放入装备"); // what is left is worth a question
    tap("放入武将");
    tap("分解");
    see("分解的道具里含有3星以上品质，是否继续分解？");
    tap("取消");
    // Refusing the question leaves both the things and the choice as they were: the next 分解 needs
    // no new filling.
    EXPECT_EQ(idleEquipment(), before - 6);
    tap("分解");
    tap("确定");
    // Both boxes are in world coordinates, so they can be compared whatever nodes the two labels
    // hang on.
    const Rect silver = see("银两 ×")->worldBox(), merit = see("战功 ×")->worldBox();
    EXPECT_GE(std::abs(silver.y - merit.y), silver.height) << "one lies over the other";
    EXPECT_EQ(idleEquipment(), 0u);
    tap("分解");
    see("未选择装备和道具分解。");
}

// A hidden shop has one of them for it, or a jade for each: the last step of a general's rank takes eighty.
TEST_F(BagWindows, TheMeritOfADozenGeneralsBuysSomething)
{
    server.run("clear generals\nfor n in 1..12 add generals(uid 100 + n, type 94)");
    auto* generals = ZR_GerManager::getInstance();
    // The script has changed the generals on the server alone. The list must be asked for again,
    // or the old ones would be sold below.
    generals->cs_ger_info();
    pass(0.1f);
    generals->cs_ger_sell(generals->getGerDataArray());
    pass(0.1f);
    const int merit = ZR_RoleData::getInstance()->getCurrency(kmCurrency_WarMerit);
    const auto price = [](uint16_t goods) {
        return ZR_ShopManager::getInstance()->getShopGoodsItemByID(goods)->price;
    };
    // Nothing is bought: the same merit is measured against each offer by itself, not against
    // their sum.
    EXPECT_GE(merit, price(8014));
    EXPECT_GE(merit, price(7014) * 12);
}

TEST_F(BagWindows, CommonEquipmentIsSoldWithOneTap)
{
    const size_t before = idleEquipment();
    tap("装备", Match::Whole);
    tap("出售");
    tap("选二星以下");
    see("680", Match::Whole);
    // The first tap takes one of the three out and the second puts it back, so the sum is 680
    // again when they are sold.
    for (const char* count : {"2", "3"}) { // wherever he touches its row
        tap("短刀");
        see(count, Match::Whole);
    }
    tap("出 售");
    see("银两 ×680");
    EXPECT_LT(idleEquipment(), before);
}

TEST_F(BagWindows, ManyBoxesAreOpenedAtOnce)
{
    server.run("gain_item(type 24001, number 7)");
    tap("背包");
    tapIn("乡勇榜", "开启");
    // One less than the seven he has: six are opened and one stays for the second half.
    tap("-1");
    tap("开启6个");
    see("滿載而歸");
    EXPECT_EQ(ItemManager::getInstance()->getItemEntityCount(24001), 1);
    tap("确定");

    // One alone is opened without a question, and leaves the bag even if silver is all that it held.
    server.answer(12001, "ask u16 box\nuse_up(type box)\n"
                         "reply 12002: u8 1, u16 [ { u8 1, u32 500 } ], u16 box");
    tapIn("乡勇榜", "开启");
    see("获得奖励");
    tap("确定");
    pass(0.1f);
    EXPECT_FALSE(isShown("乡勇榜"));
}

TEST_F(BagWindows, APillGivesWhatItPromises)
{
    const int before = ZR_RoleData::getInstance()->energy.left;
    tap("背包");
    see("食用后恢复5点体力");
    tap("使用", Match::Whole);
    see("使用成功");
    EXPECT_EQ(ZR_RoleData::getInstance()->energy.left, before + 5);
}

TEST_F(BagWindows, ATreasureIsMadeOfItsPieces)
{
    // He has two pieces already, so three more make 5/5, and the making uses up all five.
    server.run("gain_item(type 25210, number 3)");
    tap("宝物");
    tap("碎片");
    see("5/5");
    tap("合成");
    see("获得奖励");
    EXPECT_EQ(ItemManager::getInstance()->getItemEntityCount(25210), 0);
    tap("确定");

    server.run("gain_item(type 25216)"); // of five stars: nobody can be robbed of those
    see("遁甲天书碎片");
    // The first and the last place of the word are the same only if there is no second one.
    const std::string all = texts(*director::runningScene()), way = "\"夺宝\"";
    EXPECT_EQ(all.find(way), all.rfind(way)) << "only the window's own is there";
}

TEST_F(BagWindows, SoulsStandInForTheLastPieces)
{
    // Of the five souls three fill the gap, which leaves two. Item 118 is what the pieces 22118
    // become.
    server.run("gain_item(type 22118, number 30)\ngain_item(type 21146, number 5)");
    tap("装备");
    tap("碎片");
    see("额外消耗3个五星器魂可以合成");
    tap("合成");
    see("龙胆亮银枪");
    EXPECT_EQ(ItemManager::getInstance()->getItemEntityCount(118), 1);
    EXPECT_EQ(ItemManager::getInstance()->getItemEntityCount(21146), 2);
}

TEST_F(BagWindows, ALostFightLeadsToWhatMakesHimStronger)
{
    for (const auto& [tip, shown] : {std::pair(GeneralsTip, "进阶"), {EquipmentTip, "青龙偃月刀"}}) {
        // Set before the scene is made, so that the new main scene finds it when it opens.
        ZR_RoleData::getInstance()->willShowLayer = tip;
        director::runScene(ZR_SceneMain::makeScene());
        see("背 包");
        see(shown);
    }
}

TEST_F(BagWindows, AThingThatNobodyKnowsHidesNothingOfTheOthers)
{
    server.run("push 10613: u16 [ { u64 0, u16 65000, u8 1, u8 0, u16 1, u32 0, u16 0 } ]");
    pass(0.1f);
    // The unknown thing must really have entered the data, or the row seen below would prove
    // nothing.
    ASSERT_TRUE(ItemManager::getInstance()->getItemDataByUID(0));
    showItemKind(24001);
    see("乡勇榜");
}
