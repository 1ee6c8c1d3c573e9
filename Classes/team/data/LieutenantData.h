#pragma once

#include "generals/data/GerData.h"

#include <array>

class SerBuffer;

// A bonus that drills can bring, as the table has it.
struct LiBoxTemlete {
    std::string name, icon;
    int star = 0;
    int value = 0; // a kind of general, or hundredths of a percent
};

// "+18.0%", of the hundredths of a percent in which all bonuses of aid are counted.
std::string percentText(int bonus);

// What a place of aid has been drilled for. The general, whom the first names, is active there; the others strengthen
// the lineup.
struct LiBox {
    enum Kind { Special, Attack, HP, Kinds };

    uint16_t id = 0;
    bool locked = false; // the next drill spares it

    const LiBoxTemlete* templete() const; // null when the table lacks it
    int value() const { return templete() ? templete()->value : 0; }
    int star() const { return templete() ? templete()->star : 0; }

    std::string ofWhom() const; // "关羽专属", of the special one; empty for a stranger
};
using LiBoxes = std::array<LiBox, LiBox::Kinds>;
LiBoxes readBoxes(SerBuffer& reply);

// One of the six places for those who help from behind the lineup. Its boxes stay when generals come and go.
struct LieutenantData {
    Ref<GerData> ger;
    LiBoxes boxes;
    bool isUnlocked = false; // with reputation
    int reputation = 0;      // what that costs
    int lockLevel = 0;       // from which level of the lord it can be

    bool isActive() const;
    int getFighterChange() const;      // what his fight power adds, in hundredths of a percent
    int bonus(LiBox::Kind kind) const; // that and the box together
    int locks() const;                 // 0 to 3
};

// One of the sets of boxes that a batch of drills has brought. One can be kept.
struct p_ger_lieu_info {
    int pos = 0; // the place that was drilled, 0 to 5
    LiBoxes boxes;
};

// What one drill takes: tokens, and gold for each that is missing.
struct LiLockCost {
    uint16_t item = 0;
    int number = 0, gold = 0;
};
