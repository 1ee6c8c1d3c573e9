/*
 * Works out the numbers on the buttons from what the data managers hold at the moment. isLive()
 * decides for one mode and openChallenges() adds up its answers over the whole enum, so a new mode
 * counts once it has a case there.
 */
#include "player/data/Badges.h"

#include "contests/data/ZR_EmperorDataManager.h"
#include "contests/data/ZR_KingDataManager.h"
#include "guild/data/GuildGifts.h"
#include "guild/data/ZR_GuildDataManager.h"
#include "player/data/ZR_RoleData.h"
#include "raids/data/ZR_EventData2.h"
#include "raids/data/ZR_EventManager.h"

bool isLive(Feature mode)
{
    const auto* role = ZR_RoleData::getInstance();
    const auto* raids = ZR_EventManager::getInstance();
    if (!role->isOpen(mode)) return false;
    switch (mode) {
    case Feature::Pvp: return role->pvp.left > 0;
    case Feature::HuLao: return raids->hulao.isOnline;
    case Feature::HuaRong: return ZR_EventData2::getInstance()->waits();
    case Feature::King: return ZR_KingDataManager::getInstance()->hasBegun();
    case Feature::NanMan: return raids->nanman.isOnline;
    case Feature::Emperor: return ZR_EmperorDataManager::getInstance()->hasBegun();
    // Features without a contest end up here, Guild among them, which lets openChallenges() ask
    // for each value without a list of its own.
    default: return false;
    }
}

int openChallenges()
{
    int count = 0;
    for (int mode = 0; mode < int(Feature::Count); ++mode) count += isLive(Feature(mode));
    return count;
}

int guildErrands()
{
    const auto* guild = ZR_GuildDataManager::getInstance();
    const auto* role = ZR_RoleData::getInstance();
    // Without a guild the managers aren't asked, so whatever they still hold doesn't count.
    if (role->clan == 0 || !role->isOpen(Feature::Guild)) return 0;
    const auto* gifts = GuildGifts::getInstance();
    return gifts->getGuildCanContribution() + guild->openRequests() + int(gifts->GetActivityArray().size());
}
