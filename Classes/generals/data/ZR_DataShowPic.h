#pragma once

#include "core/RewardTempleteValue.h"
#include "core/Store.h"

#include <array>
#include <set>

// The handbook's contents: all generals, equipment and treasures that there are, and which of them the player has ever
// had.
class ZR_DataShowPic : public Store<ZR_DataShowPic>
{
public:
    ZR_DataShowPic();

    // The generals of Wei, Shu, Wu and the free lords; weapons, armour, horses, helmets; treasures.
    std::array<std::vector<RewardTempleteValue>, 9> chapters;
    bool isGathered(const RewardTempleteValue& thing) const;

    enum Kind { Generals = 1, Items = 2 }; // as the server counts
    void cs_gather_get_list(Kind kind);

private:
    void sc_gather_new(SerBuffer& reply);

    std::set<uint16_t> m_generals, m_items;
};
