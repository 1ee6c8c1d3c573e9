#pragma once

#include "battle/data/FightRecord.h"
#include "player/data/LordBefore.h"

// Fights that the server has fought at a stroke.
struct Sweep {
    struct Round {
        p_reward reward;
        bool isWon = true;
    };
    std::string title;
    std::vector<Round> rounds = {};
    std::string end = {};   // the last words, such as why there were no more
    LordBefore before = {}; // taken when they were asked for
};

// Tells the lord of them one by one, then what they have brought together, and at last of the level that he has reached.
void showSweep(Sweep sweep);
