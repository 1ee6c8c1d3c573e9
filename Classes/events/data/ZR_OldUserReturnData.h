#pragma once

#include "core/RewardTempleteValue.h"
#include "core/Store.h"

// The welcome for a lord who comes back after a long absence: a reward for each day since, a better VIP rank, and
// cheaper recruits for a while.
class ZR_OldUserReturnData : public Store<ZR_OldUserReturnData>
{
public:
    ZR_OldUserReturnData();

    struct Reward {
        uint8_t index = 0; // by which it is asked for
        std::vector<RewardTempleteValue> rewards;
    };

    bool isBack = false;
    int vipLevel = 0;      // that comes with it
    uint32_t stopTime = 0; // until when rewards can be taken
    uint32_t endTime = 0;
    int dungeonMultiple = 0, generalDiscount = 0; // the server reckons with them
    int days = 0;                                 // since his return: as many rewards can be taken
    uint32_t payAmount = 0;
    std::vector<Reward> rewards; // a day each
    std::vector<uint8_t> claimed;

    bool isOpen() const;
    bool isStopped() const; // nothing can be taken any more
    bool isTaken(const Reward& reward) const;
    bool canTake(int reward) const; // by its place
    bool canGetMore() const;
    uint32_t discountEnd() const; // of his cheaper recruits; 0 when he has none

    void cs_iback_info();
    void cs_iback_get_reward(uint8_t index);

private:
    void sc_iback_info(SerBuffer& reply);
    void sc_iback_vip(SerBuffer& reply);
    void sc_iback_day(SerBuffer& reply);
};
