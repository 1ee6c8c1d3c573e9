#include "events/data/DailyRewards.h"

#include "player/data/ZR_RoleData.h"

#include "core/text/Tables.h"

#include <algorithm>

static std::vector<RewardTemplete> rewardsOf(std::string_view table, std::string_view key)
{
    std::vector<RewardTemplete> rewards;
    eachRow(table, [&](Row row) {
        RewardTemplete& reward = rewards.emplace_back();
        reward.id = static_cast<uint8_t>(row.number(key));
        for (Row part : row)
            reward.rewards.push_back({static_cast<uint8_t>(part.number("type")),
                                      static_cast<uint16_t>(part.number("value")),
                                      static_cast<uint32_t>(part.number("number"))});
    });
    return rewards;
}

DailyRewards::DailyRewards()
    : m_rewards{{DailyRewardValue::Title, rewardsOf("xml/item/reward_title.xml", "Id")},
                {DailyRewardValue::Daily, rewardsOf("xml/item/reward_daily.xml", "id")},
                {DailyRewardValue::Level, rewardsOf("xml/item/reward_level.xml", "Id")},
                {DailyRewardValue::Guild, rewardsOf("xml/item/reward_family.xml", "level")}}
{
    on(11002, &DailyRewards::sc_daily_get_list);
    on(11006, &DailyRewards::sc_daily_draw);
    on(11004, [this](SerBuffer& reply) {
        m_guildState = reply.u8();
        m_guildLevel = reply.u8();
    });
    on(11007, [this](SerBuffer& reply) { newcomerRewardWaits = reply.u8() == 1; });
}

const RewardTemplete* DailyRewards::find(int type, int id) const
{
    const auto rewards = m_rewards.find(type);
    if (rewards == m_rewards.end()) return nullptr;
    const auto found = std::ranges::find(rewards->second, id, &RewardTemplete::id);
    return found == rewards->second.end() ? nullptr : &*found;
}

int DailyRewards::waiting() const
{
    const auto waits = [](const auto& state) {
        return (state.type == DailyRewardValue::Title || state.type == DailyRewardValue::Daily) &&
               state.isGet == 0;
    };
    return static_cast<int>(std::ranges::count_if(m_states, waits)) + guildRewardWaits();
}

bool DailyRewards::guildRewardWaits() const
{
    return m_guildState == 1 && find(DailyRewardValue::Guild, m_guildLevel);
}

// The state names the last one that was fetched, or the next one.
bool DailyRewards::levelRewardWaits() const
{
    const auto& rewards = m_rewards.at(DailyRewardValue::Level);
    const auto isReached = [level = ZR_RoleData::getInstance()->level](const RewardTemplete* reward) {
        return reward && reward->id <= level;
    };
    const auto firstAfter = [&](int id) {
        const auto next = std::ranges::find_if(rewards, [id](auto& reward) { return reward.id > id; });
        return next == rewards.end() ? nullptr : &*next;
    };
    const auto state = std::ranges::find(m_states, DailyRewardValue::Level, &DailyRewardValue::type);
    if (state == m_states.end()) return isReached(firstAfter(-1));
    switch (state->isGet) {
    case 0: return true;
    case 1: return isReached(firstAfter(state->value));
    case 2: return isReached(find(DailyRewardValue::Level, state->value));
    default: return false;
    }
}

void DailyRewards::cs_daily_get_list() { Request(11001).send(); }
void DailyRewards::cs_daily_draw(uint8_t type) { Request(11005).u8(type).send(); }

static DailyRewardValue readState(SerBuffer& reply) { return {reply.u8(), reply.u8(), reply.u8()}; }

void DailyRewards::sc_daily_get_list(SerBuffer& reply)
{
    m_states = reply.list(reply.u16(), readState);
    const bool isOpen = ZR_RoleData::getInstance()->isOpen(Feature::ChangBan);
    if (!m_states.empty() && isOpen) Request(13403).send(); // how he stands at Changban
}

void DailyRewards::sc_daily_draw(SerBuffer& reply)
{
    if (reply.u8() != 1) return;
    const DailyRewardValue state = readState(reply);
    if (!reply.ok()) return;
    std::erase_if(m_states, [&](auto& old) { return old.type == state.type; });
    m_states.push_back(state);
}
