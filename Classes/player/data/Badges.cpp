#include "player/data/Badges.h"

#include "items/data/ItemManager.h"
#include "player/data/ZR_RoleData.h"

#include <algorithm>

int openChallenges()
{
    const auto* role = ZR_RoleData::getInstance();
    return role->pvp.left > 0 && role->isOpen(Feature::Pvp) ? 1 : 0;
}

// A reward for the lord's level: the state names the last one that was taken, or the next one to take.
static bool levelRewardWaits()
{
    const auto* items = ItemManager::getInstance();
    const auto& rewards = items->levelRewards;
    const int level = ZR_RoleData::getInstance()->level;
    const auto reached = [level](auto& reward) { return reward.id <= level; };

    const auto state = std::ranges::find(items->dailyStates, DailyRewardValue::Level, &DailyRewardValue::type);
    if (state == items->dailyStates.end()) return !rewards.empty() && reached(rewards.front());
    switch (state->isGet) {
    case 0: return true;
    case 1: {
        const auto next = std::ranges::find_if(rewards, [&](auto& reward) { return reward.id > state->value; });
        return next != rewards.end() && reached(*next);
    }
    case 2: {
        const RewardTemplete* reward = ItemManager::rewardWith(rewards, state->value);
        return reward && reached(*reward);
    }
    default: return false;
    }
}

int waitingRewards()
{
    const auto* items = ItemManager::getInstance();
    int count = static_cast<int>(std::ranges::count_if(items->dailyStates, [](auto& state) {
        return (state.type == DailyRewardValue::Title || state.type == DailyRewardValue::Daily) && state.isGet == 0;
    }));
    if (levelRewardWaits()) ++count;
    if (items->dailyGuildState == 1 && ItemManager::rewardWith(items->familyRewards, items->dailyGuildLv)) ++count;
    if (items->newHandDayState == 1) ++count;
    return count;
}

int guildErrands() { return 0; }
