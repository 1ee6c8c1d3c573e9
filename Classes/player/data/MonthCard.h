#pragma once

#include "core/RewardTempleteValue.h"
#include "core/Store.h"

// The card that brings gifts for thirty days, to lords who have charged enough on the day they buy it.
class MonthCard : public Store<MonthCard>
{
public:
    MonthCard();

    struct Terms {
        uint32_t buyingDay = 0;                        // the last one, counted from 1970
        int days = 0;                                  // left
        int goldToday = 0, needGold = 0;               // charged today, and needed to buy the daily bag
        int rewardPrice = 0;                           // of that bag
        int giftsLeft = 0, bagsLeft = 0, hronPass = 0; // today
        std::vector<RewardTempleteValue> gift, bag;    // of each day
    } terms;
    bool isActive() const { return terms.days > 0; }

    void cs_monthVIP_info();
    // After each he waits until he can see what is left to him.
    void cs_monthVIP_buy();
    void cs_monthVIP_get_gift();
    void cs_monthVIP_buy_reward();

private:
    void order(const Question& what, std::span<const Refusal> why, std::function<void()> celebrate);
};
