#pragma once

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

// Several purchases of silver at a stroke, as the server offers it for those that are left today: a new offer is asked
// for as soon as the old one no longer holds.
void askForStroke();
void buyStroke();

// One more encounter at a time on the adventure.
void cs_explore_free();
int getExplorFreeNeedMonney();

// A pill that brings energy, from his bag.
void goUsePill(uint16_t itemID);

// The answers, read by the lord's record before any window hears them.
void sc_role_buy_energy(SerBuffer& reply);
void sc_role_buy_coin(SerBuffer& reply);
void sc_role_buy_coin_ten_info(SerBuffer& reply);
void sc_explore_free(SerBuffer& reply);
void sc_role_use_pill(SerBuffer& reply);
