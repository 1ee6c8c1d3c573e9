#pragma once

#include "battle/data/Battle.h"

#include <bitset>

// What those who watched a fight know at its end.
struct FightSummary {
    int64_t damage = 0;      // dealt to the other side
    std::bitset<12> isAlive; // own places 0 to 5, then the other side's
};

// The fight's outcome, over the running scene: a window, or straight back where there is nothing to tell.
void showResult(const Battle& battle, const FightSummary& summary);
