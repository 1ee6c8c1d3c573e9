#include "events/data/ZR_OnlineRewardData.h"

#include "core/net/SocketClient.h"

ZR_OnlineRewardData::ZR_OnlineRewardData()
{
    on(newDay, &ZR_OnlineRewardData::cs_onlineRwd_info);
    on(14402, &ZR_OnlineRewardData::sc_onlineRwd_info);
    on(14404, &ZR_OnlineRewardData::sc_onlineRwd_draw);
}

bool ZR_OnlineRewardData::isReady() const
{
    return hasReward && readyTime <= SocketClient::getInstance()->getServerTime();
}

void ZR_OnlineRewardData::cs_onlineRwd_info() { Request(14401).send(); }
void ZR_OnlineRewardData::cs_onlineRwd_draw() { Request(14403).u16(m_rewardID).sendAndWait(15); }

void ZR_OnlineRewardData::sc_onlineRwd_info(SerBuffer& reply)
{
    hasReward = reply.u8() == 1;
    if (!hasReward) return;
    readyTime = SocketClient::getInstance()->getServerTime() + reply.u32();
    m_rewardID = reply.u16();
    rewards = readRewards(reply);
}

void ZR_OnlineRewardData::sc_onlineRwd_draw(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{Refusal::Other, "领取失败"}};
    if (accepted(reply, why)) showRewards(rewards);
    cs_onlineRwd_info();
}
