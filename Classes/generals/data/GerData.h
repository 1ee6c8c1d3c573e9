#pragma once

#include "generals/data/GerTemplete.h"

#include "engine/Object.h"

class SerBuffer;

// One general that the player owns; the server keeps him, we mirror what it says. Lineup, windows and lists hold
// him by reference, since he may be sold or devoured meanwhile.
class GerData : public Object
{
public:
    uint64_t gerID = 0;
    uint16_t gerTypeID = 0;
    int gerQuality = 0; // his rank, 0 to 20: "12阶"
    int gerLevel = 0;
    uint32_t gerAttack = 0, gerHpMax = 0;
    uint64_t gerFightPower = 0;
    uint64_t gerExp = 0;                            // in all, since level 1
    std::vector<ZR_DestinyAttribute> attributeList; // asked for with his information; empty = not known

    const GerTemplete* templete() const; // null for a kind that the table lacks

    // What his kind, level and quality alone give him; 0 for a kind that the table lacks.
    struct Strength {
        uint32_t attack = 0, hpMax = 0;
    };
    Strength strengthAt(int level, int quality) const;
    void reckon(); // sets his attack and HP to that

    // A whole record of 38 bytes, the lord's own or another's.
    static Ref<GerData> read(SerBuffer& reply);
    // What comes after his id and type.
    void readState(SerBuffer& reply);
};
