#include "player/data/Badges.h"

#include "contests/data/ZR_EmperorDataManager.h"
#include "contests/data/ZR_KingDataManager.h"
#include "guild/data/ZR_GuildDataManager.h"
#include "items/data/ItemManager.h"
#include "player/data/ZR_RoleData.h"
#include "raids/data/ZR_EventManager.h"

#include <algorithm>

int openChallenges()
{
    const auto* role = ZR_RoleData::getInstance();
    auto* raids = ZR_EventManager::getInstance();
    int count = 0;
    const auto add = [&](Feature feature, bool waits) { count += waits && role->isOpen(feature); };
    add(Feature::Pvp, role->pvp.left > 0);
    add(Feature::HuLao, raids->hulao.isOnline);
    if (role->isOpen(Feature::HuaRong)) count += raids->huarongWaits();
    add(Feature::King, ZR_KingDataManager::getInstance()->firstSignTime == 0);
    add(Feature::NanMan, raids->nanman.isOnline);
    add(Feature::Emperor, ZR_EmperorDataManager::getInstance()->hasBegun());
    return count;
}

// A reward for the lord's level: the state names the last one that was taken, or the next one to take.
static bool levelRewardWaits()
{
    const auto* items = ItemManager::getInstance();
    const auto& rewards = items->levelRewards;
    const int level = ZR_RoleData::getInstance()->level;
    const auto reached = [level](auto& reward) { return reward.id <= level; };

    const auto state =
        std::ranges::find(items->dailyStates, DailyRewardValue::Level, &DailyRewardValue::type);
    if (state == items->dailyStates.end()) return !rewards.empty() && reached(rewards.front());
    switch (state->isGet) {
    case 0: return true;
    case 1: {
        const auto next =
            std::ranges::find_if(rewards, [&](auto& reward) { return reward.id > state->value; });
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
        return (state.type == DailyRewardValue::Title || state.type == DailyRewardValue::Daily) &&
               state.isGet == 0;
    }));
    if (levelRewardWaits()) ++count;
    if (items->dailyGuildState == 1 && ItemManager::rewardWith(items->familyRewards, items->dailyGuildLv))
        ++count;
    if (items->newHandDayState == 1) ++count;
    return count;
}

int guildErrands()
{
    const auto* guild = ZR_GuildDataManager::getInstance();
    const auto* role = ZR_RoleData::getInstance();
    if (role->clan == 0 || !role->isOpen(Feature::Guild)) return 0;
    const size_t requests = guild->GuildOfficalPosition != 0 ? guild->GuildRequestArray.size() : 0;
    return int(guild->GuildCanContribution + requests + guild->GetActivityArray.size());
}
