#pragma once

#include "battle/data/FightRecord.h"

// Places on the field: 0 to 5 are the player's own, 6 to 11 the other side's.
constexpr int slotCount = 12;
constexpr int slotOf(int position) { return position > 0 ? position - 1 : 5 - position; }
constexpr bool isOwnSlot(int slot) { return slot < 6; }

// How a fighter stands while the fight goes on.
struct Fighter : p_fighter {
    bool isDead = false, isStunned = false;

    bool isEnraged() const { return sp >= 100 && !isDead; }
    float life() const { return hpMax > 0 ? 100.f * float(hp) / float(hpMax) : 0; }
    void suffer(const p_action& action); // his own line of the record
};

bool dies(const p_action& action); // its actor
