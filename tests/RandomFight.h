/*
 * Builds a fight record from random numbers alone, to try code with input beyond the rules of a
 * fight. All chance comes from the caller's generator, so in the same build the same state gives
 * the same record again.
 */
#pragma once

#include "battle/data/FightRecord.h"

#include <random>

// A record such as no server sends: fighters stand on each other, and lines speak of nobody, of unknown actions and of
// the dead.
inline sc_fight randomFight(std::mt19937& random)
{
    const auto any = [&](int from, int to) { return std::uniform_int_distribution(from, to)(random); };
    sc_fight fight;
    for (int count = any(0, 14); count > 0; --count) {
        // From -6 to 6 without 0, and the same place may come twice.
        const int position = any(1, 6) * (any(0, 1) ? 1 : -1);
        fight.fighters.push_back({.gerTypeID = uint16_t(any(0, 120)),
                                  .position = position,
                                  .hp = any(-5, 1000),
                                  .hpMax = any(0, 1000),
                                  .sp = any(-5, 120),
                                  .isBoss = any(0, 5) == 0});
    }
    for (int count = any(0, 60); count > 0; --count) {
        // An actor at 0, 7 or -7 is nobody, for no fighter stands there. Three actions in four
        // stay within 0 to 45, the rest take any byte.
        p_action line{.actor = any(-7, 7),
                      .action = uint8_t(any(0, 3) ? any(0, 45) : any(0, 255)),
                      .spChange = any(0, 5) ? any(-20, 50) : p_action::skill,
                      .hpChange = any(-600, 300),
                      .flags = uint8_t(any(0, 255))};
        for (int targets = any(0, 7); targets > 0; --targets) line.targets.push_back(any(-6, 6));
        fight.actions.push_back(line);
    }
    return fight;
}
