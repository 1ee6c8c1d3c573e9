/*
 * Plays the events that last for a while: month card, rebates, firecrackers and the welcome for
 * those who return. The fixture logs in with the server's usual lord, and each test then bends the
 * server's state with a script. The client notices such a change when a page is opened again or
 * when the test sends the request itself, so that step has to follow the script. Taken rewards are
 * checked by the words that replace their buttons.
 */
#include "Player.h"

#include "events/data/ZR_FireCrackerManager.h"
#include "events/data/ZR_OldUserReturnData.h"
#include "events/shop/data/ZR_ShopManager.h"
#include "items/data/ItemManager.h"
#include "player/data/MonthCard.h"
#include "player/data/Pages.h"

// A lord of level 12 among the events that come and go.
class Festivals : public PlayerTest
{
protected:
    Festivals() { startAtHome(); }
};

TEST_F(Festivals, TheMonthCardBringsGoldAndABagEveryDay)
{
    goTo(page::monthCard);
    tap("购买");
    see("需要今天充值满300元宝");
    tap("取消");
    // Counted from what he had paid before, so that exactly the 300 asked for are reached,
    // whatever the lord began with.
    server.run("set charged = charged_before + 300");
    goTo(page::monthCard);
    see("300", Match::Whole);
    pass(0.5f);

    tap("购买");
    see("恭喜主公");
    tap("确定");
    tap("领 取");
    see("获得奖励");
    tap("确定");
    see("今日已领取");
    tapIn("特惠礼包", "30");
    see("获得奖励");
    tap("确定");
    see("今日已购买");
    tap("续费");
    see("明天才可以继续给月卡续费");
}

TEST_F(Festivals, TheCardsBagIsABargain)
{
    const auto& card = MonthCard::getInstance()->terms;
    const auto& things = card.bag.at(0);
    // The bag is compared with buying the same number of things singly in the shop; goods of
    // another kind pass by the first half of the condition.
    for (const auto& goods : ZR_ShopManager::getInstance()->goodsOf(1)) {
        const bool isSame = goods.rewards.at(0).valueID == things.valueID;
        EXPECT_TRUE(!isSame || card.rewardPrice < goods.price * int(things.number)) << goods.price;
    }
}

TEST_F(Festivals, WhatIsPaidAndSpentComesBackAlsoOnTheNextDay)
{
    // Both marks are moved up to the present totals, so that only the 30 paid and the 500 spent
    // now count for the rebates.
    server.run(
        "set paid_before = charged\nset spent_before = gold_used\ncharge(price 30)\nspend_gold(price 500)");
    tap("确定");
    // The rebates are earned on one day and fetched on the next, when they must still be waiting.
    server.pass(86400);
    pass(1);
    goTo(page::monthCard);
    for (const char* rebate : {"充值返利", "消费返利"}) {
        tap("返利大典");
        pass(1);
        tapIn(rebate, "领取");
        see("获得奖励");
        tap("确定");
    }
}

TEST_F(Festivals, WhoSetsOffTheMostFirecrackersIsRewarded)
{
    goTo(page::events);
    tap("爆竹迎春");
    pass(1); // the page turns
    for (int i = 0; i < 2; ++i) {
        tap("连放十次");
        tapIn("第10次祈福", "000");
        see("通行天下的白银"); // in front of what he has won
        tap("确定");
        tap("收 下");
    }
    // The time for rewards now lies a second back, but the client learns of it only by asking,
    // hence the request that follows.
    server.run("set fire_rewards = now - 1");
    ZR_FireCrackerManager::getInstance()->cs_firecracker_open();
    tap("领取奖励");
    see("获得奖励");
    tap("确定");
    pass(0.5f);
    EXPECT_FALSE(isShown("领取奖励"));
    tap("排行");
    see("爆竹排行");
}

TEST_F(Festivals, FirecrackersGiveNothingThatNobodyKnows)
{
    // Twelve times ten firecrackers are paid for with this, enough tries to meet many of the
    // possible prizes.
    server.run("set gold = 100000");
    for (int i = 0; i < 12; ++i) {
        ZR_FireCrackerManager::getInstance()->cs_firecracker_setoff(ZR_FireCrackerManager::TenTimes);
        pass(0.1f);
    }
    for (const auto& item : ItemManager::getInstance()->getItemArray())
        EXPECT_TRUE(item->templete()) << item->itemID;
}

TEST_F(Festivals, WhoComesBackToTheFirecrackersSeesHowManyThereAreNow)
{
    goTo(page::events);
    tap("爆竹迎春");
    see("全服燃放");
    tap("首页");
    // He is on the home page now, so a number kept from the first visit would be out of date.
    server.run("set fires_of_all = 4321");
    goTo(page::events);
    tap("爆竹迎春");
    see("4321", Match::Whole);
}

TEST_F(Festivals, GoldComesBack)
{
    goTo(page::monthCard); // beside it
    tap("返利大典");
    pass(1); // the page turns
    tapIn("消费返利", "领取");
    see("获得奖励");
    tap("确定");
    see("已领取");
}

TEST_F(Festivals, WhoHasComeBackIsWelcomedEveryDay)
{
    EXPECT_FALSE(isShown("回归"));
    // The welcome lasts another 25 hours, and the button for it appears once the client has asked.
    server.run("set returned = 1\nset return_days = 2\nset return_until = now + 90000");
    ZR_OldUserReturnData::getInstance()->cs_iback_info();
    tap("回归");
    tapIn("回归第1天", "领取");
    see("获得奖励");
    tap("确定");
    see("0/1");
    // Anything sent after the fetching would stand last instead, so this also shows that no
    // further request followed.
    EXPECT_EQ(server.requests().back(), "14001");
}
