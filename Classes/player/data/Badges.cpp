#include "player/data/Badges.h"

#include "contests/data/ZR_EmperorDataManager.h"
#include "contests/data/ZR_KingDataManager.h"
#include "events/data/DailyRewards.h"
#include "guild/data/ZR_GuildDataManager.h"
#include "player/data/ZR_RoleData.h"
#include "raids/data/ZR_EventManager.h"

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

int waitingRewards()
{
    const auto* rewards = DailyRewards::getInstance();
    return rewards->waiting() + rewards->levelRewardWaits() + rewards->newcomerRewardWaits;
}

int guildErrands()
{
    const auto* guild = ZR_GuildDataManager::getInstance();
    const auto* role = ZR_RoleData::getInstance();
    if (role->clan == 0 || !role->isOpen(Feature::Guild)) return 0;
    const size_t requests = guild->GuildOfficalPosition != 0 ? guild->GuildRequestArray.size() : 0;
    return int(guild->GuildCanContribution + requests + guild->GetActivityArray.size());
}
