/*
 * Reads rewards out of replies in their different forms, and brings them all into the same list of
 * type, id and number. Every field has to be read in the order in which it is sent, even one that
 * nobody needs, or all that follows is misread. addReward sums up such a list, and untold keeps
 * one until a window is ready for it.
 */
#include "core/RewardTempleteValue.h"

#include "core/net/SerBuffer.h"

#include "engine/Scheduler.h"

#include <algorithm>

std::vector<RewardTempleteValue> readRewards(SerBuffer& reply)
{
    using namespace currency;
    std::vector<RewardTempleteValue> rewards;
    // All five numbers are read, but a currency of which there is none gets no entry.
    for (uint16_t each : {silver, lordExp, generalExp, gold, reputation})
        if (const auto number = reply.u32()) rewards.push_back({RewardTempleteValue::Item, each, number});
    reply.each(reply.u16(), [&](SerBuffer& reply) {
        const auto item = reply.u16();
        reply.u8(), reply.u8(); // its level and rank
        const auto number = reply.u16();
        if (reply.ok()) rewards.push_back({RewardTempleteValue::Item, item, number});
    });
    reply.each(reply.u16(), [&](SerBuffer& reply) {
        const auto rank = reply.u16();
        reply.u16(); // his level
        const auto general = reply.u16();
        if (reply.ok()) rewards.push_back({RewardTempleteValue::General, general, 1, rank});
    });
    return rewards;
}

std::vector<RewardTempleteValue> readRewardList(SerBuffer& reply)
{
    return reply.list(reply.u16(), [](SerBuffer& reply) {
        // Braces evaluate from left to right, which keeps the three reads in order; arguments in
        // parentheses would not promise that.
        return RewardTempleteValue{reply.u8(), reply.u16(), reply.u32()};
    });
}

RewardTempleteValue packedReward(int kind, uint32_t value)
{
    using namespace currency;
    constexpr uint16_t token = 21157;
    // Indexed by kind. A 0 stands where the value itself holds the id, or where there is no such
    // kind.
    constexpr uint16_t counted[] = {0, silver, gold, reputation, lordExp, generalExp, 0, 0, token};
    if (kind < 1 || kind >= int(std::size(counted))) return {};
    if (counted[kind]) return {RewardTempleteValue::Item, counted[kind], value};
    // The upper half is the id and the lower the number: kind 6 with 0x00050003 gives 3 of item 5.
    return {kind == 7 ? RewardTempleteValue::General : RewardTempleteValue::Item, uint16_t(value >> 16),
            value & 0xffff};
}

void addReward(std::vector<RewardTempleteValue>& rewards, const RewardTempleteValue& more)
{
    // Rank and level don't count here: a general who is there already keeps his own, and only the
    // number grows.
    const auto same = std::ranges::find_if(
        rewards, [&](auto& each) { return each.type == more.type && each.valueID == more.valueID; });
    if (same == rewards.end())
        rewards.push_back(more);
    else
        same->number += more.number;
}

Untold untold(std::vector<RewardTempleteValue> rewards)
{
    // Runs when the last owner lets go of the list. What has been taken out by then leaves it
    // empty, and nothing is shown. The rest is moved into a call for later, as the list itself is
    // deleted here.
    const auto tell = [](std::vector<RewardTempleteValue>* left) {
        if (!left->empty()) scheduler::after(0, [rewards = std::move(*left)] { showRewards(rewards); });
        delete left;
    };
    return {new std::vector(std::move(rewards)), tell};
}
