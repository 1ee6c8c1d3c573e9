#pragma once

#include "battle/data/FightRecord.h"

// Fights that the server has fought at a stroke.
struct Sweep {
    struct Round {
        p_reward reward;
        bool isWon = true;
    };
    std::string title;
    std::vector<Round> rounds = {};
    std::string end = {}; // the last words, such as why there were no more
};

// Tells the lord of them one by one, wherever he is by then, and what they have brought together.
void showSweep(Sweep sweep);
