#pragma once

#include "core/RewardTempleteValue.h"
#include "core/Store.h"

// What a lord is given for staying: one reward after the other, each after its time.
class ZR_OnlineRewardData : public Store<ZR_OnlineRewardData>
{
public:
    ZR_OnlineRewardData();

    bool hasReward = false;
    uint32_t readyTime = 0; // by the server's clock
    std::vector<RewardTempleteValue> rewards;

    bool isReady() const;

    void cs_onlineRwd_info();
    void cs_onlineRwd_draw();

private:
    void sc_onlineRwd_info(SerBuffer& reply);

    uint16_t m_rewardID = 0;
};
