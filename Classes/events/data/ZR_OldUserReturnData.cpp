/*
 * Keeps what a lord who has come back may claim, and until when. Three messages fill the fields:
 * the full one loads everything, the one about his rank has the shop ask for its prices again, and
 * the one about a new day is followed by a request for the full one. Taking a reward marks it as
 * claimed at once, and then the server's own list is asked for.
 */
#include "events/data/ZR_OldUserReturnData.h"

#include "events/data/Messages.h"
#include "events/shop/data/ZR_ShopManager.h"

#include "core/net/SocketClient.h"

#include <algorithm>

static uint32_t now() { return SocketClient::getInstance()->getServerTime(); }

ZR_OldUserReturnData::ZR_OldUserReturnData()
{
    on(message::welcomeBack, &ZR_OldUserReturnData::sc_iback_info);
    on(message::welcomeBackVip, &ZR_OldUserReturnData::sc_iback_vip);
    on(message::welcomeBackDay, &ZR_OldUserReturnData::sc_iback_day);
}

bool ZR_OldUserReturnData::isOpen() const { return isBack && now() < endTime; }
// Before the first full reply stopTime is 0, so this is true and canTake refuses whatever it is
// asked.
bool ZR_OldUserReturnData::isStopped() const { return stopTime <= now(); }

bool ZR_OldUserReturnData::isTaken(const Reward& reward) const
{
    return std::ranges::count(claimed, reward.index) > 0;
}

bool ZR_OldUserReturnData::canTake(int reward) const
{
    // With days at 3, places 0 to 2 can be taken and place 3 can't yet. The place must lie within
    // rewards.
    return !isStopped() && reward < days && !isTaken(rewards[size_t(reward)]);
}

bool ZR_OldUserReturnData::canGetMore() const
{
    for (int i = 0; i < int(rewards.size()); ++i)
        if (canTake(i)) return true;
    return false;
}

uint32_t ZR_OldUserReturnData::discountEnd() const { return isBack && !isStopped() ? stopTime : 0; }

void ZR_OldUserReturnData::cs_iback_info() { Request(message::welcomeBack).send(); }

void ZR_OldUserReturnData::cs_iback_get_reward(uint8_t index)
{
    static constexpr Refusal why[] = {{2, 80000047}, {3, 80000048}, {4, 80000049}, {5, 80000053}};
    ask(Request(message::takeWelcomeBack).u8(index), 15, [this, index](SerBuffer& reply) {
        const auto taken = std::ranges::find(rewards, index, &Reward::index);
        // accepted stands first, so it sees the reply even when the index has left the list
        // meanwhile.
        if (accepted(reply, why) && taken != rewards.end()) {
            claimed.push_back(index);
            showRewards(taken->rewards);
        }
        cs_iback_info();
    });
}

void ZR_OldUserReturnData::sc_iback_info(SerBuffer& reply)
{
    isBack = reply.u8() == 1;
    if (isBack) {
        vipLevel = reply.u8();
        stopTime = reply.u32();
        endTime = reply.u32();
        dungeonMultiple = reply.u8();
        generalDiscount = reply.u8();
        days = reply.u8();
        payAmount = reply.u32();
        rewards = reply.list(reply.u16(), [](SerBuffer& reply) {
            // Braces are evaluated from left to right, so the index is read before the rewards
            // that follow it.
            return Reward{reply.u8(), readRewards(reply)};
        });
        claimed = reply.list(reply.u16(), &SerBuffer::u8);
    }
}

void ZR_OldUserReturnData::sc_iback_vip(SerBuffer& reply)
{
    const int level = reply.u8();
    const uint32_t amount = reply.u32();
    // Both values are read before this test, so a reply that isn't ok leaves the old ones
    // standing.
    if (!reply.ok()) return;
    vipLevel = level;
    payAmount = amount;
    ZR_ShopManager::getInstance()->cs_box_shop_info(); // recruits may cost less now
}

void ZR_OldUserReturnData::sc_iback_day(SerBuffer& reply)
{
    const bool isStillBack = reply.u8() == 1;
    const int reached = reply.u8();
    if (reply.ok()) {
        isBack = isStillBack;
        days = reached;
    }
    cs_iback_info();
}
