#pragma once

#include "generals/data/GerTemplete.h"

#include "core/Store.h"
#include "core/text/Grade.h"

#include <map>

// A bonus that a general has while certain others fight beside him, or while he wears certain items.
struct ZR_DestinyData {
    enum Type { Generals = 1 }; // any other: items

    std::string destinyName;
    int destinyType = 0;
    std::array<int, 4> needs{};        // kinds that must all be there; 0 = nothing
    std::array<int, 4> alternatives{}; // or one of these
    std::vector<ZR_DestinyAttribute> attributes;

    explicit ZR_DestinyData(Row row);

    // All needs are there, or one of the alternatives. Kinds that no table knows, 0 too, ask for nothing. `isThere` is
    // asked for kinds of generals or of items, in whose lineup ever.
    bool isMet(const std::function<bool(int kind)>& isThere) const;
};

// Of its name: it doesn't hold, it does, it does through those who help. See ZR_TeamData::DestinyState.
constexpr std::array<Color, 3> destinyColors{asleepColor, awakeColor, {124, 222, 236}};

class ZR_DestinyManager : public Store<ZR_DestinyManager>
{
public:
    ZR_DestinyManager();

    const ZR_DestinyData* getDestinyDataByID(int id) const; // null when there is none

private:
    std::map<int, ZR_DestinyData> m_destinies;
};
