/*
 * Buys, draws and pays in the market with taps, and judges by the words and numbers on the screen.
 * The fixture brings the lord before the stalls, so each test starts there with the same purse.
 * Server scripts then change his state or push news to him, and the open page must follow. Prices
 * are proved by what is left of the purse, so the steps that spend depend on their order.
 */
#include "Player.h"

#include "events/data/ZR_OldUserReturnData.h"
#include "generals/data/ZR_GerManager.h"
#include "player/data/Purchases.h"

#include <algorithm>

// A lord of level 12 goes to the market with 1350 gold, 820 points and two tokens.
class Market : public PlayerTest
{
protected:
    Market()
    {
        startAtHome();
        tap("商店");
    }
};

TEST_F(Market, GeneralsAnswerTheCallOfABox)
{
    // One call costs 60 gold and ten cost 600, so the purse goes from 1350 to 1290, 690 and 90,
    // and the third ten are refused. The token call takes one of his two tokens and no gold.
    see("02:1");
    see("再招");
    tap("招一次");
    see("招募成功");
    tap("确定");
    see("1290");
    tap("用令招将");
    see("招募成功");
    tap("确定");
    see("×1", Match::Whole);

    tap("招十次");
    see("群 英 來 投");
    tap("收 下");
    see("690");
    tap("招十次");
    tap("收 下");
    tap("招十次");
    see("开启失败，元宝不足。");
    tap("充值");
    see("再充值400元宝提升为VIP4");
}

TEST_F(Market, WhomHeHasWonCanBeSeenWhileTheNextPriceIsOnItsWay)
{
    pass(1);
    // From here on answers are late, so the button must be within reach while one is still
    // missing.
    moveAway(localserver::Misbehaviour::Slow);
    tap("招一次");
    see("招募成功");
    live(1);
    const Label* yes = see("确定");
    EXPECT_TRUE(touches::reach(*yes, middleOf(*yes)));
}

TEST_F(Market, WhoIsRareStepsForwardUntilSeen)
{
    server.answer(
        12003,
        "ask u8 draws, u16 box\nreply 12004: u8 1, u16 [ for n in 1..10 { u8 7, u32 65536 * 87 + 1 } ]");
    tap("招十次");
    // Ten like draws take nine taps; after the ninth the list must stand there by itself.
    for (int i = 0; i < 9; ++i) {
        see("吕布");
        pass(0.7f);
        tap("吕布");
    }
    see("群 英 來 投");
    tap("收 下");
    EXPECT_FALSE(isShown("收 下"));
}

TEST_F(Market, TheFirstDrawIsFree)
{
    // The push tells the page of no tokens, while the script leaves recruit_tokens alone, so the
    // refusal rests on what the page was told.
    server.run("set recruit_free = now + 2\nset recruits = 10\npush 14102: u16 0, u32 0, u32 recruit_free, "
               "u32 recruits");
    see("本次免费");
    see("下一次，必得四星！");
    tap("用令招将");
    see("点将令不足。");
    tap("确 定");
    tap("招一次");
    see("招募成功");
    tap("确定");
    see("23:5");
    see("1350");
}

TEST_F(Market, WhoIsCertainToComeNextComesForATokenToo)
{
    const auto& generals = ZR_GerManager::getInstance()->getGerDataArray();
    for (int times = 0; times < 9; ++times) {
        server.run("set recruits = 10\nset recruit_tokens = 1\n"
                   "push 14102: u16 recruit_tokens, u32 0, u32 recruit_free, u32 recruits");
        see("下一次，必得四星！");
        tap("用令招将");
        see("招募成功");
        // The highest gerID is taken for the newest. The array can't be empty, as he has just won
        // somebody.
        const auto newest = std::ranges::max_element(generals, {}, [](auto& one) { return one->gerID; });
        EXPECT_EQ((*newest)->templete()->gerStar, 4);
        tap("确定");
        see("×0", Match::Whole);
        EXPECT_FALSE(isShown("下一次，必得四星！"));
    }
}

TEST_F(Market, ABoxSaysWhatItCostsOnceItsDiscountIsOver)
{
    see("1960", Match::Whole);
    // Of 2800, 1960 is 70 percent and 2240 is 80. After 9010 his own discount has 10990 left,
    // which the next 20000 use up.
    server.run("set returned = 1\nset return_until = now + 20000");
    ZR_OldUserReturnData::getInstance()->cs_iback_info();
    server.pass(9010);
    see("2240", Match::Whole); // he has one of his own
    EXPECT_FALSE(isShown("1960", Match::Whole));
    tap("首页");
    server.pass(20000);
    tap("商店");
    see("2800", Match::Whole);
    EXPECT_FALSE(isShown("2240", Match::Whole));
}

TEST_F(Market, GoodsRunOut)
{
    tap("珍宝");
    tapIn("行军丹", "购买");
    see("购买成功");
    see("余 9");
    see("1295");

    server.run("set gold_used = 20000");
    tap("积分");
    see("20000");
    tapIn("赤兔马", "购买");
    see("14000");
    EXPECT_FALSE(isShown("赤兔马"));
}

// What the market offers, and what he may buy a day.
TEST_F(Market, AHigherRankCountsAtOnce)
{
    tap("积分");
    see("VIP4", Match::Whole); // in place of 点将台's 购买
    see("4", Match::Whole);    // goods that he may have
    EXPECT_EQ(getNowBuyLimit(kBuyTimesEnergy), 4);

    server.run("charge(price 10)");
    see("充值成功！");
    tap("确定");
    see("5", Match::Whole);
    EXPECT_FALSE(isShown("VIP4", Match::Whole));
    EXPECT_EQ(getNowBuyLimit(kBuyTimesEnergy), 5);
}

TEST_F(Market, APaymentBringsGoldAndRank)
{
    tap("充值");
    see("600/1000");
    // A price of 10 adds 1000 to what he has paid, so 600 of 1000 becomes 1600 of 2000.
    server.run("charge(price 10)");
    see("充值成功！");
    tap("确定");
    see("1600/2000");
    see("VIP-4");
    tap("看特权");
    see(">>你已经拥有此特权");
    see("12级");
}
