#pragma once

#include "core/Store.h"

#include <cstdint>
#include <set>
#include <vector>

// The handbook's contents: all generals, equipment and treasures that there are, by page, and which of them the player
// has ever had.
class ZR_DataShowPic : public Store<ZR_DataShowPic>
{
public:
    ZR_DataShowPic();

    enum Kind { Generals = 1, Items = 2 };
    std::vector<uint16_t> gerWei, gerShu, gerWu, gerQun;
    std::vector<uint16_t> equipWeapon, equipDefence, equipHorse, equipHead, equipTreasure;
    bool isGathered(Kind kind, uint16_t id) const;

    void cs_gather_get_list(Kind kind);

private:
    void sc_gather_new(SerBuffer& reply);

    std::set<uint16_t> m_generals, m_items;
};
