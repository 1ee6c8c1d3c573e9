#pragma once

#include "core/Store.h"

#include <map>

// A treasure that is made from pieces of one kind.
struct sComposeInformation {
    uint8_t id = 0;
    uint16_t material = 0; // the piece, an item
    int needs = 0, owns = 0;
    uint16_t treasure = 0; // the item that it becomes
    int star = 0;          // 2 to 5

    bool isReady() const { return owns >= needs; }
};

// The treasures that lords rob each other of, piece by piece, and make when they have all.
class ZR_TreasureScrambleManager : public Store<ZR_TreasureScrambleManager>
{
public:
    ZR_TreasureScrambleManager();

    // In the table's order, the lower stars first.
    const std::vector<sComposeInformation>& treasures() const { return m_treasures; }
    const sComposeInformation* queryComposeInformationbyId(uint8_t id) const; // null when there is none

    void cs_plunder_info();
    void cs_plunder_collect(uint8_t id); // makes it; the bag hears of the treasure, and of the pieces that have gone

private:
    sComposeInformation* find(uint8_t id);
    void countPieces();

    std::vector<sComposeInformation> m_treasures;
    std::map<uint16_t, int> m_inBag; // pieces, as they were counted last
};
