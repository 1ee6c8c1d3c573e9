#include "generals/data/GerMeal.h"

#include "player/data/ZR_RoleData.h"
#include "team/data/ZR_TeamData.h"

#include <algorithm>
#include <ranges>

bool GerMeal::add(GerData* general)
{
    const auto free = std::ranges::find(places, nullptr, &Ref<GerData>::get);
    if (free == places.end()) return false;
    *free = general;
    return true;
}

void GerMeal::remove(uint64_t uid)
{
    for (auto& place : places)
        if (place && place->gerID == uid) place = nullptr;
}

bool GerMeal::contains(uint64_t uid) const
{
    return std::ranges::any_of(places, [uid](auto& place) { return place && place->gerID == uid; });
}

ZR_GerManager::Generals GerMeal::generals() const
{
    ZR_GerManager::Generals generals;
    std::ranges::copy_if(places, std::back_inserter(generals), [](auto& place) { return place.get(); });
    return generals;
}

int64_t GerMeal::exp() const
{
    int64_t exp = 0;
    for (const auto& general : generals())
        exp += ZR_GerManager::getInstance()->calEatExpByUID(general->gerID);
    return exp;
}

void GerMeal::forgetLost()
{
    for (auto& place : places)
        if (place && !ZR_GerManager::getInstance()->getGerDataByUID(place->gerID)) place = nullptr;
}

bool GerMeal::fill(const GerData& eater)
{
    const auto* generals = ZR_GerManager::getInstance();
    const uint64_t goal = generals->getExpByLevel(ZR_RoleData::getInstance()->level - 1);
    int64_t missing = static_cast<int64_t>(goal - eater.gerExp);
    bool added = false;
    for (const auto& general : generals->getGerDataArray() | std::views::reverse) {
        if (missing <= 0) break;
        const GerTemplete* kind = general->templete();
        if (!kind || kind->gerStar > 2 || general->gerID == eater.gerID || contains(general->gerID)) continue;
        if (ZR_TeamData::getInstance()->checkInTeam(general)) continue;
        if (!add(general)) break;
        added = true;
        missing -= generals->calEatExpByUID(general->gerID);
    }
    return added;
}
