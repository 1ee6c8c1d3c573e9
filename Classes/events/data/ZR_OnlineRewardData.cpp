/*
 * Follows the reward for staying that is on offer now. Each reply turns the time left into a
 * moment on the server's clock, which isReady compares with the present, and each draw ends by
 * asking for the next reward.
 */
#include "events/data/ZR_OnlineRewardData.h"

#include "events/data/Messages.h"

#include "core/net/SocketClient.h"

static constexpr float patience = 15;

ZR_OnlineRewardData::ZR_OnlineRewardData()
{
    on(newDay, &ZR_OnlineRewardData::cs_onlineRwd_info);
    on(message::onlineReward, &ZR_OnlineRewardData::sc_onlineRwd_info);
}

bool ZR_OnlineRewardData::isReady() const
{
    return hasReward && readyTime <= SocketClient::getInstance()->getServerTime();
}

void ZR_OnlineRewardData::cs_onlineRwd_info() { Request(message::onlineReward).send(); }

// He waits until he can see what comes next.
void ZR_OnlineRewardData::cs_onlineRwd_draw()
{
    static constexpr Refusal why[] = {{Refusal::Other, "领取失败"}};
    // The gift is copied now, since a new offer may replace rewards before the answer comes.
    ask(Request(message::takeOnlineReward).u16(m_rewardID), patience,
        [this, gift = rewards](SerBuffer& reply) {
            if (accepted(reply, why)) showRewards(gift);
            ask(Request(message::onlineReward), patience);
        });
}

void ZR_OnlineRewardData::sc_onlineRwd_info(SerBuffer& reply)
{
    hasReward = reply.u8() == 1;
    if (!hasReward) return;
    // With the clock at 1000 and 300 left, readyTime becomes 1300.
    readyTime = SocketClient::getInstance()->getServerTime() + reply.u32();
    m_rewardID = reply.u16();
    rewards = readRewards(reply);
}
