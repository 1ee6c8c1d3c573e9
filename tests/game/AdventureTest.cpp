/*
 * Plays the exploring part of the game against a scripted server, through what the player sees and
 * touches. A test brings the lord home, changes the server's tables with `run` or replaces one
 * request's reply with `answer`, and then taps labels and waits for others. An empty answer stands
 * for a slow server, and a later push supplies what it held back. Most checks concern order: which
 * pop-up comes first, what may already be on the map, and whether client and server still agree.
 */
#include "Player.h"

#include "adventure/ZR_LayerExploreShop.h"
#include "events/data/ZR_TaskManager.h"
#include "player/data/ZR_RoleData.h"

#include "engine/Director.h"

class Adventure : public PlayerTest
{
protected:
    // One step of exploring: waits for the yield window and then half a second more, so that its
    // content has come to rest before a test looks at it or touches it.
    void explore()
    {
        tap("探索");
        see("探索所得");
        pass(0.5f);
    }
};

TEST_F(Adventure, StepsFillTheMapAndItsYieldIsCollected)
{
    startAtHome();
    tap("奇遇");
    see("探索次数：9/35");
    EXPECT_TRUE(isShown("待探索"));
    EXPECT_FALSE(isShown("VIP3可以使用")) << "he has VIP 3";

    // One that takes its time.
    server.answer(10501, "set explores = explores - 1\npush 10115: u8 explores, u32 next_supply\n"
                         "add encounters(id 502, ends now + 120, closes now + 900)\n"
                         "reply 10502: u8 1, u16 [ for each in encounters encounter_record(each) ], "
                         "u32 20, u32 0, u32 300, u8 3");
    explore();
    EXPECT_TRUE(isShown("银两 ×4000"));
    EXPECT_TRUE(isShown("稍后到地图上收取"));
    EXPECT_TRUE(isShown("3倍暴击"));
    // The second step is refused with a first byte of 6 and takes no explore away. That is why the
    // count below has gone from 9 to 8 and not to 7.
    server.answer(10501, "reply 10502: u8 6, u16 [], u32 20, u32 0, u32 300, u8 1");
    explore(); // and on
    see("奇遇空位已满");
    EXPECT_FALSE(isShown("待探索")) << "it has taken the only place";
    tap("轻触继续");
    see("探索次数：8/35");
    see("城中征税");

    tap("城中征税");
    see("使用征收令：1");
    EXPECT_TRUE(isShown("银两：4000"));
    // Read before the levy, since the check is on the gain of 4000 and not on a fixed sum.
    const int silver = ZR_RoleData::getInstance()->coin;
    tapIn("使用声望", "征收");
    see("恭喜主公，成功征收到银两：4000");
    EXPECT_EQ(ZR_RoleData::getInstance()->coin, silver + 4000);
    EXPECT_EQ(ZR_RoleData::getInstance()->reputation, 2500);
    see("待探索");
}

TEST_F(Adventure, WhatAHuntHasBroughtMeanwhileIsToldAtHome)
{
    // Two encounters are already over when he comes home and make up the pop-up. The third has 900
    // seconds to go, so it is the one still found on the map.
    server.run("add encounters(id 604, ends now)\nadd encounters(id 502, ends now)\n"
               "add encounters(id 605, ends now + 900, closes now + 9000)");
    startAtHome();
    see("奇遇所得");
    see("关平");
    see("银两");
    tap("确定");
    tap("奇遇");
    see("古墓寻宝");
    EXPECT_FALSE(isShown("山中隐士"));
}

TEST_F(Adventure, NewsComeOneAfterTheOther)
{
    startAtHome();
    tap("奇遇");
    // One step brings two shops and enough experience for a new level. The three pieces of news
    // must queue up: first shop, level, second shop, with the visit to the first shop in between.
    server.answer(10501, "for id in 6666..7777 where id = 6666 or id = 7777 add hidden_shops(id, refresh now "
                         "+ 300, closes now + 900)\n"
                         "add hidden_wares(shop 6666, goods 6001)\n"
                         "add hidden_wares(shop 7777, goods 7001)\n"
                         "for shop in hidden_shops push 10713: hidden_shop_record(shop)\n"
                         "earn(exp 5000)\n"
                         "reply 10502: u8 1, u16 [], u32 5000, u32 0, u32 300, u8 1");
    explore();
    EXPECT_FALSE(isShown("店家不久留")) << "it is a surprise";
    tap("轻触继续");
    see("炉火正旺");
    tap("前 往");
    see("古锭刀");
    see("升級");
    tap("确定");
    EXPECT_FALSE(isShown("巷尾灯火未熄")) << "first he buys";
    // The server closes the shop he is standing in; only after he has confirmed that may the
    // second one be announced.
    server.run("push 10731: u16 6666");
    tap("确定"); // it has closed
    see("巷尾灯火未熄");
    tap("前 往");
    see("征收令");
}

TEST_F(Adventure, GoldOpensRoomForOneMore)
{
    startAtHome();
    tap("奇遇");
    tap("解锁");
    see("需要消耗50元宝");
    tap("解锁");
    pass(0.3f);
    // He has paid 50, so he began with 1350 in gold of both kinds.
    EXPECT_EQ(ZR_RoleData::getInstance()->allGold(), 1300);
    EXPECT_EQ(ZR_RoleData::getInstance()->freeDiscovery, 1);
}

TEST_F(Adventure, TheFirstVisitBeginsWithAStory)
{
    // Puts the guide of channel 2 back to its start, before he comes home and loads it.
    server.run("set level = 6\nfor each in guide where each.channel = 2 set each.state = 0");
    startAtHome();
    tap("奇遇");
    see("有趣的奇遇开启了");
    pass(0.5f);
    // The touches go to the middle of the scene and not to a label, because the story changes its
    // text under the finger.
    const Point middle = middleOf(*director::runningScene());
    for (int i = 0; i < 6; ++i) { // who reads quickly: the rest of each line, and the next one
        touches::began(0, middle);
        touches::ended(0, middle);
        pass(0.2f);
    }
    see("待探索");
    // The last request reports the story's end, so the server won't have it told again.
    EXPECT_EQ(server.requests().back(), "10155 state 300, channel 2");
}

TEST_F(Adventure, TenStepsFindSomethingOfEachKind)
{
    startAtHome();
    // He is already at home with the old number, so the push is needed to bring the new one to the
    // client.
    server.run("set explores = 10\npush 10115: u8 explores, u32 now + 100");
    tap("奇遇");
    bool isShop = false, isLevy = false, isHunt = false;
    for (int step = 0; step < 10; ++step) {
        explore();
        // The kinds are gathered over all ten steps, since the order of finds isn't fixed. A yield
        // of silver is a levy; one with an amount but no silver is a hunt.
        isLevy |= isShown("银两 ×");
        isHunt |= !isShown("银两 ×") && isShown("×");
        tap("轻触继续");
        if (!isShown("前 往")) continue;
        isShop = true;
        // The shop is put off, or its pop-up would stand in the way of the next step.
        tap("稍后");
    }
    EXPECT_TRUE(isLevy && isHunt && isShop);
    EXPECT_TRUE(isShown("补充")) << "no strength is left";
    tap("补充");
    see("购买探索次数");
}

TEST_F(Adventure, ABatchIsCollectedBeforeTheLordGoesOn)
{
    server.run("set vip = 9");
    startAtHome();
    tap("奇遇");
    // A whole match, as this single character also occurs within other labels. It switches the
    // batch on.
    tap("关", Match::Whole);
    // Collecting gets no reply, so the client has to wait for the push further down.
    server.answer(10534, ""); // it takes a while
    server.answer(10532, "add encounters(id 502, ends now, closes now + 900)\n"
                         "reply 10533: u8 1, u16 [ for each in encounters encounter_record(each) ], "
                         "u32 20, u32 0, u32 300");
    tap("探索", Match::Whole);
    see("满载而归");
    pass(0.5f);
    // The touch asks for the yield, but the window must stay until the server has confirmed.
    tap("轻触继续");
    EXPECT_TRUE(isShown("满载而归")) << "else he would meet on the map what he is just getting";
    // One encounter, number 502, is confirmed as collected. That lets the window close, and the
    // map must come up without it.
    server.run("push 10535: u16 1, u16 502");
    tap("轻触继续");
    see("待探索");
    EXPECT_FALSE(isShown("城中征税"));
}

// Else the day's task would wait for ever: no strength is left for it.
TEST_F(Adventure, EachStepOfABatchCounts)
{
    startAtHome();
    auto* tasks = ZR_TaskManager::getInstance();
    tasks->cs_task_info();
    tap("奇遇");
    tap("关", Match::Whole);
    // Counted before the batch, so that just the one task it completes makes the difference.
    const int waiting = tasks->waiting();
    tap("探索", Match::Whole); // nine times
    see("满载而归");
    EXPECT_EQ(tasks->waiting(), waiting + 1);
    // Asks the server for the true state: the client's own count must not change, which shows that
    // both have counted the same steps.
    tasks->cs_task_info();
    pass(0.5f);
    EXPECT_EQ(tasks->waiting(), waiting + 1);
}

TEST_F(Adventure, NoWheelCoversWhatAStepHasJustFound)
{
    startAtHome();
    tap("奇遇");
    // The request stays open, so a waiting wheel would have reason to appear while the yield is
    // being shown.
    server.answer(10514, ""); // it takes a while
    server.answer(10501, "add encounters(id 502, ends now, closes now + 900)\n"
                         "reply 10502: u8 1, u16 [ for each in encounters encounter_record(each) ], "
                         "u32 20, u32 0, u32 300, u8 1");
    explore();
    const Label* found = see("银两 ×");
    // Being visible isn't enough: a touch at the label's middle must reach it, which fails if
    // something lies on top.
    EXPECT_TRUE(touches::reach(*found, middleOf(*found)));
    tap("轻触继续");
    EXPECT_FALSE(isShown("探索所得"));
}

// Its pop-up is still being read, and the server's word of it is late.
TEST_F(Adventure, AShopThatHasJustClosedLeavesTheMap)
{
    startAtHome();
    tap("奇遇");
    // The shop closes after 20 seconds and no push tells of it.
    server.answer(10501, "add hidden_shops(id 8888, refresh now + 3000, closes now + 20)\n"
                         "for shop in hidden_shops push 10713: hidden_shop_record(shop)\n"
                         "reply 10502: u8 1, u16 [], u32 20, u32 0, u32 300, u8 1");
    explore();
    tap("轻触继续");
    see("纳贤堂");
    // Ten seconds past the closing time, with the pop-up still open. Going there must lead to the
    // message that it is closed.
    live(30);
    tap("前 往");
    see("关门啦");
    tap("确定");
    see("探索次数");
    EXPECT_FALSE(isShown("店家不久留"));
}

TEST_F(Adventure, AHiddenShopIsAnnouncedSellsAndCloses)
{
    startAtHome();
    tap("奇遇");
    // Eight wares, numbers 8001 to 8008, so that the eighth place is filled as well.
    server.answer(10501, "add hidden_shops(id 8888, refresh now + 300, closes now + 900)\n"
                         "for n in 1..8 add hidden_wares(shop 8888, goods 8000 + n)\n"
                         "for shop in hidden_shops push 10713: hidden_shop_record(shop)\n"
                         "reply 10502: u8 1, u16 [], u32 20, u32 0, u32 300, u8 1");
    explore();
    EXPECT_TRUE(isShown("似有奇遇"));
    tap("轻触继续");
    see("纳贤堂");
    tap("前 往");
    see("张郃"); // the eighth is there at the first visit only
    tap("2400");
    see("购买成功");
    see("已售罄");
    // The ware costs 2400 and leaves 200, so he came with 2600.
    EXPECT_EQ(ZR_RoleData::getInstance()->reputation, 200);

    // Leaves the page and comes back: the sale must be remembered, while the special eighth ware
    // is gone.
    tap("首页");
    tap("奇遇");
    tap("纳贤堂");
    see("店家离开");
    EXPECT_TRUE(isShown("已售罄"));
    EXPECT_FALSE(isShown("张郃"));
    tap("换一批");
    pass(0.3f);
    EXPECT_FALSE(isShown("已售罄"));

    // A second shop opens before the first closes, so the visitor finds himself at the one that
    // remains. When that closes too, there is nowhere left but the map.
    server.run("add hidden_shops(id 6666, refresh now + 300, closes now + 900)\n"
               "add hidden_wares(shop 6666, goods 6001)\n"
               "for shop in hidden_shops where shop.id = 6666 push 10713: hidden_shop_record(shop)\n"
               "push 10731: u16 8888");
    see("古锭刀"); // the other one is still open
    server.run("push 10731: u16 6666");
    see("商店大佬关门啦");
    tap("确定");
    see("未现身");
}

// He hurries, since the wares change under a countdown: the price that he has pressed was another ware's.
TEST_F(Adventure, AWareThatHasJustComeIsntSoldForTheOneBeforeIt)
{
    // Without bonus gold, allGold() is exactly the 5000 set here, and the sums below come out
    // even.
    server.run("set gold = 5000\nset bonus_gold = 0\n"
               "add hidden_shops(id 8888, refresh now + 300, closes now + 900)\n"
               "add hidden_wares(shop 8888, goods 8002)");
    startAtHome();
    director::runningScene()->add(make<ZR_NodeGerShop>(8888));
    // The label is kept, because the same one shows the next ware's price after the change. Both
    // touches below go to it.
    const Label* price = see("480", Match::Whole);
    live(1);
    server.run("clear hidden_wares\nadd hidden_wares(shop 8888, goods 8003)\n"
               "for shop in hidden_shops push 10730: hidden_shop_record(shop)");
    see("1980");
    // Only 0.15 seconds after the change a touch still belongs to the old ware and must buy
    // nothing.
    live(0.15f);
    tapOn(*price);
    live(0.5f);
    EXPECT_EQ(ZR_RoleData::getInstance()->allGold(), 5000);
    // Half a second later the same touch counts, at the new price: 5000 - 1980 leaves 3020.
    tapOn(*price);
    pass(0.5f);
    EXPECT_EQ(ZR_RoleData::getInstance()->allGold(), 5000 - 1980);
}
