/*
 * Loads the destinies once and finds them by id. Whether one holds is decided by `isMet`, with a
 * test from the caller for who or what is there, so one rule serves different lineups.
 */
#include "generals/data/ZR_DestinyManager.h"

#include "generals/data/ZR_GerManager.h"
#include "items/data/ItemManager.h"

#include <algorithm>
#include <cmath>

ZR_DestinyData::ZR_DestinyData(Row row)
    : destinyName(row["destinyName"]), destinyType(int(row.number("destinyType")))
{
    for (size_t i = 0; i < needs.size(); ++i) {
        needs[i] = int(row.number("destinyNeed" + std::to_string(i + 1)));
        alternatives[i] = int(row.number("destinyNeedlist" + std::to_string(i + 1)));
    }
    for (Row bonus : row) {
        attributes.push_back(readAttribute(bonus));
        attributes.back().value = std::trunc(attributes.back().value); // whole numbers alone, unlike talents
    }
}

ZR_DestinyManager::ZR_DestinyManager()
{
    // If an id occurs twice, try_emplace keeps the first row.
    eachRow("xml/destiny.xml",
            [this](Row row) { m_destinies.try_emplace(int(row.number("destinyID")), ZR_DestinyData(row)); });
}

const ZR_DestinyData* ZR_DestinyManager::getDestinyDataByID(int id) const
{
    const auto found = m_destinies.find(id);
    // The pointer stays good as long as the manager lives, since a map doesn't move its entries
    // and none is removed.
    return found == m_destinies.end() ? nullptr : &found->second;
}

bool ZR_DestinyData::isMet(const std::function<bool(int)>& isThere) const
{
    const auto isKnown = [this](int kind) {
        const auto id = uint16_t(kind);
        return destinyType == Generals ? ZR_GerManager::getInstance()->getGerTempleteByID(id) != nullptr
                                       : ItemManager::getInstance()->getItemTempleteByID(id) != nullptr;
    };
    // Unknown kinds pass the first test but fail the second: needs of {5, 0, 0, 0} ask for 5
    // alone, while four zeros as alternatives never make a destiny hold.
    return std::ranges::all_of(needs, [&](int kind) { return !isKnown(kind) || isThere(kind); }) ||
           std::ranges::any_of(alternatives, [&](int kind) { return isKnown(kind) && isThere(kind); });
}
