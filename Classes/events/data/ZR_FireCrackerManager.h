#pragma once

#include "events/data/EventRanker.h"

#include "core/Store.h"

// Tells him what each of several firecrackers has brought, wherever he is by then.
void showBlessings(std::vector<std::vector<RewardTempleteValue>> gifts);

// Firecrackers: first they are set off for gold, the cheaper the more all lords have set off; then the busiest are
// rewarded.
class ZR_FireCrackerManager : public Store<ZR_FireCrackerManager>
{
public:
    ZR_FireCrackerManager();

    std::string name, description, icon; // of its button
    uint32_t startTime = 0, rewardTime = 0, closeTime = 0;
    uint32_t serverCount = 0, ownCount = 0; // firecrackers so far
    int markedPrice = 0, price = 0;         // gold for one, and with the discount
    int rank = 0;
    int returnGold = 0;
    bool canGetReward() const { return m_canGetReward && !m_hasGotReward; }
    bool hasGotReward() const { return m_hasGotReward; } // as far as he has been seen to take it

    struct Discount {
        uint32_t from = 0; // so many firecrackers of all lords
        int tenths = 0;    // of the price
    };
    std::vector<Discount> discounts;
    int reachedDiscounts() const;
    float discountPercent() const; // how far along the three of them; all steps are equally long

    std::vector<EventRanker> ranking;

    bool isOpen() const;
    bool isRewardTime() const;

    void cs_firecracker_open();
    static void cs_firecracker_close();
    enum Setoff : uint8_t { Once = 1, TenTimes = 2 };
    void cs_firecracker_setoff(Setoff mode);
    void cs_firecracker_rank();
    void cs_firecracker_get_reward();

private:
    void sc_firecracker_open(SerBuffer& reply);
    void sc_firecracker_info_sync(SerBuffer& reply);
    void sc_firecracker_rank(SerBuffer& reply);

    bool m_isOpen = false;
    bool m_canGetReward = false, m_hasGotReward = false;
};
