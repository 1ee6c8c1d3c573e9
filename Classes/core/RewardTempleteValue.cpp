#include "core/RewardTempleteValue.h"

#include "core/net/SerBuffer.h"

std::vector<RewardTempleteValue> readRewards(SerBuffer& reply)
{
    using namespace currency;
    std::vector<RewardTempleteValue> rewards;
    for (uint16_t each : {silver, lordExp, generalExp, gold, reputation})
        if (const auto number = reply.u32()) rewards.push_back({RewardTempleteValue::Item, each, number});
    reply.each(reply.u16(), [&](SerBuffer& reply) {
        const auto item = reply.u16();
        reply.u8(), reply.u8(); // its level and rank
        const auto number = reply.u16();
        if (reply.ok()) rewards.push_back({RewardTempleteValue::Item, item, number});
    });
    reply.each(reply.u16(), [&](SerBuffer& reply) {
        reply.u16(), reply.u16(); // his level and rank
        const auto general = reply.u16();
        if (reply.ok()) rewards.push_back({RewardTempleteValue::General, general, 1});
    });
    return rewards;
}

std::vector<RewardTempleteValue> readRewardList(SerBuffer& reply)
{
    return reply.list(reply.u16(), [](SerBuffer& reply) {
        return RewardTempleteValue{reply.u8(), reply.u16(), reply.u32()};
    });
}
