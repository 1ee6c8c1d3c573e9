/*
 * Runs the firecracker event from the server's answers and notices. The opening answer fills the
 * whole state, later notices refresh the common count and the price, and setting off updates the
 * lord's own numbers. The discount steps are compared with serverCount, so reachedDiscounts() and
 * the bar of discountPercent() both move with the notices. Times are compared with the server's
 * clock, not the device's.
 */
#include "events/data/ZR_FireCrackerManager.h"

#include "events/data/Messages.h"

#include "core/net/SocketClient.h"

#include <algorithm>

static constexpr float patience = 15;
static uint32_t now() { return SocketClient::getInstance()->getServerTime(); }

ZR_FireCrackerManager::ZR_FireCrackerManager()
{
    on(message::firecrackers, &ZR_FireCrackerManager::sc_firecracker_open);
    on(message::firecrackersChanged, &ZR_FireCrackerManager::sc_firecracker_info_sync);
    on(message::firecrackerRanking, &ZR_FireCrackerManager::sc_firecracker_rank);
}

bool ZR_FireCrackerManager::isOpen() const { return m_isOpen && startTime < now() && now() < closeTime; }
// Doesn't look at m_isOpen: the clock alone decides, and both limits are exclusive.
bool ZR_FireCrackerManager::isRewardTime() const { return rewardTime < now() && now() < closeTime; }

int ZR_FireCrackerManager::reachedDiscounts() const
{
    // Counts from the top step down, so the list must rise: with steps from 100, 500 and 1000 and
    // 600 set off, it returns 2.
    for (size_t count = discounts.size(); count > 0; --count)
        if (discounts[count - 1].from <= serverCount) return int(count);
    return 0;
}

float ZR_FireCrackerManager::discountPercent() const
{
    constexpr double steps = 3;
    if (discounts.empty()) return 0;
    const auto reached = size_t(reachedDiscounts());
    // With all steps reached the bar is full; returning here also keeps discounts[reached] below
    // within the list.
    if (reached == discounts.size()) return 100;
    const double from = reached > 0 ? discounts[reached - 1].from : 0, to = discounts[reached].from;
    // The next step lies above serverCount, or it would count as reached, so the divisor is above
    // 0. Steps at 100, 500 and 1000 with 600 set off give 2 + 100 / 500 = 2.2 of 3, about 73
    // percent.
    const double done = double(reached) + (serverCount - from) / (to - from);
    return float(std::min(100 * done / steps, 100.));
}

void ZR_FireCrackerManager::cs_firecracker_open() { Request(message::firecrackers).send(); }
void ZR_FireCrackerManager::cs_firecracker_close() { Request(message::leaveFirecrackers).send(); }
void ZR_FireCrackerManager::cs_firecracker_rank() { ask(Request(message::firecrackerRanking), patience); }

void ZR_FireCrackerManager::sc_firecracker_open(SerBuffer& reply)
{
    m_isOpen = reply.u8() != 0;
    if (!m_isOpen) return;
    // An empty text leaves the one already held.
    for (std::string* each : {&name, &description, &icon})
        if (auto text = reply.text(); !text.empty()) *each = std::move(text);
    const uint32_t before = startTime;
    for (uint32_t* each : {&startTime, &rewardTime, &closeTime, &serverCount}) *each = reply.u32();
    // Having taken the reward is remembered for the same start time only; another one means a new
    // event.
    m_hasGotReward &= startTime == before;
    markedPrice = reply.u8();
    price = reply.u8();
    ownCount = reply.u32();
    rank = reply.u8();
    m_canGetReward = reply.u8() != 0;
    returnGold = reply.u16();
    discounts = reply.list(reply.u16(), [](SerBuffer& reply) { return Discount{reply.u32(), reply.u8()}; });
}

void ZR_FireCrackerManager::sc_firecracker_info_sync(SerBuffer& reply)
{
    serverCount = reply.u32();
    price = reply.u8();
}

void ZR_FireCrackerManager::cs_firecracker_setoff(Setoff mode)
{
    static constexpr Refusal why[] = {
        {2, "失败，不在活动时间内哦"}, {3, "失败，元宝不足"}, {4, "失败，未知原因"}};
    ask(Request(message::lightFirecrackers).u8(mode), patience, [this](SerBuffer& reply) {
        if (!accepted(reply, why)) return;
        ownCount = reply.u32();
        returnGold = reply.u16();
        m_canGetReward = reply.u8() != 0;
        auto rewards = reply.list(reply.u16(), readRewards);
        // A single gift gets the usual reward display; several, or none at all, go to
        // showBlessings().
        if (rewards.size() == 1) return showRewards(std::move(rewards[0]));
        showBlessings(std::move(rewards));
    });
}

void ZR_FireCrackerManager::sc_firecracker_rank(SerBuffer& reply)
{
    ranking = reply.list(reply.u16(), [](SerBuffer& reply) {
        EventRanker lord{reply.u8(), reply.text(), reply.u32(), {}};
        // The number says whether a reward block follows; reading one after 0 would eat into the
        // next lord.
        if (reply.u16() != 0) lord.rewards = readRewards(reply);
        return lord;
    });
}

void ZR_FireCrackerManager::cs_firecracker_get_reward()
{
    static constexpr Refusal why[] = {{2, "失败，不在活动时间内"},
                                      {3, "失败，不在领奖排行榜内"},
                                      {4, "失败，已经领取了奖励"},
                                      {5, "失败，未知原因"}};
    ask(Request(message::takeFirecrackerReward), patience, [this](SerBuffer& reply) {
        if (!accepted(reply, why)) return;
        // m_canGetReward isn't touched, so this flag is what makes canGetReward() false.
        m_hasGotReward = true;
        if (reply.u16() != 0) showRewards(readRewards(reply));
    });
}
