#include "generals/data/ZR_DestinyManager.h"

#include <cmath>

ZR_DestinyData::ZR_DestinyData(Row row)
    : destinyName(row["destinyName"]), destinyType(static_cast<int>(row.number("destinyType")))
{
    for (size_t i = 0; i < needs.size(); ++i) {
        needs[i] = static_cast<int>(row.number("destinyNeed" + std::to_string(i + 1)));
        alternatives[i] = static_cast<int>(row.number("destinyNeedlist" + std::to_string(i + 1)));
    }
    for (Row bonus : row) {
        attributes.push_back(readAttribute(bonus));
        attributes.back().value = std::trunc(attributes.back().value); // whole numbers alone, unlike talents
    }
}

ZR_DestinyManager::ZR_DestinyManager()
{
    eachRow("xml/destiny.xml", [this](Row row) {
        m_destinies.try_emplace(static_cast<int>(row.number("destinyID")), ZR_DestinyData(row));
    });
}

const ZR_DestinyData* ZR_DestinyManager::getDestinyDataByID(int id) const
{
    const auto found = m_destinies.find(id);
    return found == m_destinies.end() ? nullptr : &found->second;
}
