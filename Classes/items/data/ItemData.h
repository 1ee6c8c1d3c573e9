#pragma once

#include "items/data/ItemTemplete.h"

#include "engine/Object.h"

// One item that the player owns, or a stack of equal ones. Windows hold it by reference, since it may be sold or used
// up meanwhile.
class ItemData : public Object
{
public:
    uint64_t itemUID = 0;
    uint16_t itemID = 0;
    uint8_t itemLevel = 0;
    uint8_t itemRank = 0; // a tenth of it raises the grade, the rest is shown as "+3"
    uint16_t itemNumber = 0;
    uint64_t itemGerID = 0; // the general that wears it, 0 = nobody
    uint8_t itemPos = 0;    // and where: 1 to 4 equipment, 5 to 8 treasures
    uint32_t itemRankOverTime = 0;
    uint16_t exp = 0;

    const ItemTemplete* templete() const;          // null for an id that the table lacks
    int grade() const;                             // of its frame and colour
    int redStars() const { return itemRank / 10; } // of them, those that it has gained
    float gradePercent() const;                    // of the way to the next
    std::string realName() const;                  // "青龙偃月刀 +9"
    bool isAtHighestRank() const;

    // What a treasure has learnt in its rank, and what takes it to the next one.
    struct Progress {
        int exp, needed; // needed 0: there is no next one
        float percent() const { return needed > 0 ? float(exp) * 100 / float(needed) : 100; }
        std::string text() const; // "620/1000"
    };
    Progress progress() const;
};
