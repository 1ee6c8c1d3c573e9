#include "generals/data/GerLook.h"

#include "core/Grade.h"
#include "core/Text.h"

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
    return kind ? fill("ico_camp_%d.png", kind->gerKingdom - 1) : std::string();
}

std::string GerLook::rank() const { return quality % 10 ? fill("+%d", quality % 10) : std::string(); }

const ZR_GerChangeTempleteValue* GerLook::frames() const
{
    return kind ? ZR_GerManager::getInstance()->getChangeVale(std::min(grade(), 5)) : nullptr;
}

std::string GerLook::tierFrame() const
{
    const auto tier = ZR_GerManager::getInstance()->getGerLvIndex(quality);
    const auto* row = frames();
    return row && tier && *tier < row->rankFrames.size() ? row->rankFrames[*tier] : std::string();
}

GerLook::Stars GerLook::stars() const
{
    const int star = kind ? kind->gerStar : 0;
    if (quality < 10) {
        static constexpr Stars few[] = {
            {false, 0, 4}, {false, 3, 3}, {false, 1, 2}, {false, 1, 3}, {false, 0, 3}};
        return few[star <= 4 ? star : 0];
    }
    if (star == 1) return {true, 4, 4};
    return {true, std::clamp(5 - star, 0, 3), std::min(quality / 10 + 4, 6)};
}
