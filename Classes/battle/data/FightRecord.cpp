/*
 * Decodes a fight and its reward from the server's reply. The order of the reads is the format, so
 * a value that isn't needed is still read to reach the next one. sc_fight::read refuses a record
 * that is cut short, then puts the actions in order, drops fighters without a real place and marks
 * the bosses.
 */
#include "battle/data/FightRecord.h"

#include "core/net/SerBuffer.h"

#include <algorithm>

// The byte is signed: 0xFF is -1, the first place of the other side.
static int place(SerBuffer& reply) { return int8_t(reply.u8()); }
static bool isPlace(int position) { return position != 0 && std::abs(position) <= 6; }

static p_fighter readFighter(SerBuffer& reply)
{
    p_fighter fighter{.uid = reply.u64(), .gerTypeID = reply.u16(), .position = place(reply)};
    for (int* value : {&fighter.hp, &fighter.hpMax, &fighter.sp}) *value = int32_t(reply.u32());
    fighter.rank = reply.u8();
    return fighter;
}

static p_action readAction(SerBuffer& reply)
{
    // Values in braces are evaluated from left to right, so they are read in the order written.
    p_action action{.actor = place(reply), .action = reply.u8(), .targets = reply.list(reply.u16(), place)};
    action.spChange = int8_t(reply.u8());
    action.hpChange = int32_t(reply.u32());
    action.flags = reply.u8();
    std::erase_if(action.targets, [](int target) { return !isPlace(target); });
    return action;
}

std::optional<sc_fight> sc_fight::read(SerBuffer& reply, std::string_view bosses)
{
    sc_fight fight;
    fight.fighters = reply.list(reply.u16(), readFighter);
    fight.actions = reply.list(reply.u16(), readAction);
    fight.isWon = reply.u8() == 1;
    if (!reply.ok()) return std::nullopt;

    std::ranges::reverse(fight.actions); // the last one comes first
    std::erase_if(fight.fighters, [](auto& fighter) { return !isPlace(fighter.position); });
    for (auto& fighter : fight.fighters) {
        // -1 gives index 0 and -6 gives 5. For the player's side the value wraps round, but the
        // sign is tested before it is used.
        const auto at = size_t(-fighter.position - 1);
        fighter.isBoss = fighter.position < 0 && at < bosses.size() && bosses[at] == '1';
    }
    return fight;
}

std::vector<RewardTempleteValue> p_reward::gains() const
{
    auto gains = drops;
    gains.push_back(packedReward(4, roleExp));
    gains.push_back(packedReward(1, coin));
    return gains;
}

// A count of zero or below brings an empty reward, and nothing more is read.
p_reward p_reward::read(SerBuffer& reply) { return int16_t(reply.u16()) > 0 ? readRound(reply) : p_reward(); }

p_reward p_reward::readRound(SerBuffer& reply)
{
    p_reward reward;
    reward.coin = reply.u32();
    reward.roleExp = reply.u32();
    reward.generals = reply.list(reply.u16(), [](SerBuffer& reply) {
        return Learnt{reply.u8(), reply.u32(), reply.u8() != 0};
    });
    reply.u32();
    reply.each(reply.u16(), [&](SerBuffer& reply) {
        const uint16_t item = reply.u16();
        reply.u16(); // its level and rank, which nobody sees
        const uint16_t number = reply.u16();
        // Nothing is added from an entry that is cut short.
        if (reply.ok()) reward.drops.push_back({RewardTempleteValue::Item, item, number});
    });
    reply.each(reply.u16(), [&](SerBuffer& reply) {
        const uint16_t rank = reply.u16(), level = reply.u16(), general = reply.u16();
        if (reply.ok()) reward.drops.push_back({RewardTempleteValue::General, general, 1, rank, level});
    });
    return reward;
}
