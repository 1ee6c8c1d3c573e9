#pragma once

#include "battle/data/Battle.h"

// What was known of a dungeon when the lord asked for the fight.
struct Challenge {
    int stars = 0; // won there so far
    int level = 0;
    std::string bosses; // as sc_fight::read takes them
    int map = 0;        // of its chapter
};

struct Fought {
    bool isWon;
    int stars;
};

// The answer to it: shows the fight and says how it went, or tells the lord why he can't go there.
std::optional<Fought> sc_battle_challenge(SerBuffer& reply, const Challenge& challenge);
