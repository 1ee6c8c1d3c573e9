/*
 * Holds the ids of generals chosen as food and looks them up in the manager at each use, so one
 * who has gone drops out of the list and the sum by himself.
 */
#include "generals/data/GerMeal.h"

#include "player/data/ZR_RoleData.h"
#include "team/data/ZR_TeamData.h"

#include <ranges>

ZR_GerManager::Generals GerMeal::generals() const
{
    ZR_GerManager::Generals generals;
    for (const uint64_t uid : places)
        if (GerData* general = ZR_GerManager::getInstance()->getGerDataByUID(uid))
            generals.emplace_back(general);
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
    for (uint64_t& uid : places)
        if (!ZR_GerManager::getInstance()->getGerDataByUID(uid)) uid = 0;
}

bool GerMeal::fill(const GerData& eater)
{
    const auto* generals = ZR_GerManager::getInstance();
    const uint64_t goal = generals->getExpByLevel(ZR_RoleData::getInstance()->level - 1);
    // Who has learnt more than his level let him use rises with a single one.
    int64_t missing = std::max<int64_t>(int64_t(goal) - int64_t(eater.gerExp), 1);
    // At least 1 is missing at the start, so one general can always be tried. With 100 missing and
    // 60 gained from each, two are added: 100, 40, -20.
    bool added = false;
    for (const auto& general : generals->getGerDataArray() | std::views::reverse) {
        if (missing <= 0) break;
        const GerTemplete* kind = general->templete();
        if (!kind || kind->gerStar > 2 || general->gerID == eater.gerID || contains(general->gerID)) continue;
        if (ZR_TeamData::getInstance()->checkInTeam(general)) continue;
        // Duplicates were passed over above, so a refusal is taken for a full meal and ends the
        // search.
        if (!add(general->gerID)) break;
        added = true;
        missing -= generals->calEatExpByUID(general->gerID);
    }
    return added;
}
