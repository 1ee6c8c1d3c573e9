#pragma once

#include "core/RewardTempleteValue.h"
#include "core/Store.h"
#include "player/data/ZR_RoleData.h"

// Gold, and what a lord buys for it when he has used something up: energy, explorations, fights on the ladder,
// robberies and silver.

constexpr std::string_view tooLittleGold = "您的元宝不足，是否要立即进行充值？";

// Whether his gold covers a price. If not, he is asked whether he wants to charge.
bool canPay(int64_t price, std::string_view title = {}, std::function<void()> otherwise = {});
void offerCharge(std::string_view title, std::string_view text = tooLittleGold,
                 std::function<void()> otherwise = {});
void goCharge();

// A window's answer when none are left: offers the next purchase at its price, or tells that today's are used up.
void offerTimes(kBuyTimesType kind);
void buyTimes(kBuyTimesType kind);         // without asking
int getNowBuyLimit(kBuyTimesType kind);    // purchases a day at his VIP level
int purchasesLeft(kBuyTimesType kind);     // of them, today
int getNeedGoldByTime(kBuyTimesType kind); // for the next one
void buyEenergy();                         // the plus beside his energy
void goSecondTip(); // for a lord who has declined: what he could do with what he has left

// One more encounter at a time on the adventure.
void cs_explore_free();
int getExplorFreeNeedMonney();

// A pill that brings energy, from his bag.
void goUsePill(uint16_t itemID);

struct SilverBought {
    uint32_t silver;
    auto gains() const { return std::vector{packedReward(1, silver)}; }
};

// What silver costs.
class Purchases : public Store<Purchases>
{
public:
    Purchases();

    uint32_t coinPerPurchase = 0; // silver
    void cs_role_buy_coin_value();

    // Several purchases at a stroke, as the server offers them for those that are left today.
    struct Stroke {
        int times = 0, gold = 0; // 0 times: not told yet
        uint32_t silver = 0;
        std::array<int, 3> madeFor{}; // see today()
    } silverStroke;
    bool isStrokeTold() const { return silverStroke.times > 0 && silverStroke.madeFor == today(); }
    void askForStroke(); // when the old offer no longer holds
    void buyStroke();

private:
    static std::array<int, 3> today(); // the lord's level, the purchases that he has made, and their limit
};
