/*
 * Turns kind, quality and level into what is shown of a general. The tens of quality raise grade
 * and stars, the units become the "+n": a three-star kind at quality 12 has grade 4, four stars
 * and "+2".
 */
#include "generals/data/GerLook.h"

#include "core/text/Grade.h"
#include "core/text/Text.h"
#include "core/text/ZR_GameInfo.h"

#include <algorithm>

GerLook::GerLook(const GerData& general) : GerLook(general.gerTypeID, general.gerQuality, general.gerLevel)
{
    isOwned = true;
}

GerLook::GerLook(uint16_t typeID, int quality, int level)
    : kind(ZR_GerManager::getInstance()->getGerTempleteByID(typeID)), quality(quality), level(level)
{}

std::string GerLook::name() const
{
    return kind ? ZR_GerManager::getInstance()->getGerRealName(kind->gerTypeID, quality) : std::string();
}

Color GerLook::color() const { return gradeColor(grade()); }

std::string GerLook::country() const
{
    return kind ? ZR_GameInfo::GetConfigValue("countrytype.xml", kind->gerKingdom, "Icon") : std::string();
}

std::string GerLook::rank() const { return quality % 10 ? fillIn("+%d", quality % 10) : std::string(); }

const ZR_GerChangeTempleteValue& GerLook::frames() const
{
    return ZR_GerManager::getInstance()->getChangeVale(grade());
}

std::string GerLook::tierFrame() const
{
    // The index is also checked against the five frames, as the list of tiers has a length of its
    // own.
    const auto tier = ZR_GerManager::getInstance()->getGerLvIndex(quality);
    return tier && *tier < frames().rankFrames.size() ? frames().rankFrames[*tier] : std::string();
}

int GerLook::stars() const { return kind ? kind->gerStar + redStars() : 0; }

// Capped apart from grade(), so no quality adds more than two stars.
int GerLook::redStars() const { return std::min(quality / 10, 2); }
