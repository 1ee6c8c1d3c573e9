#pragma once

#include "battle/data/FightRecord.h"

#include <functional>
#include <variant>

// What the end of a fight shows, by its mode. Who doesn't see it, since he has stopped waiting or has to leave, is
// told of its gains().
namespace outcome {
struct Pve { // campaign, encounters, Changban, the gods
    p_reward reward;
    int bestStars = 0;    // of this dungeon so far; below 0: the fight can't be skipped
    int dungeonLevel = 0; // 0: not shown
    bool countsStars = true;
    auto gains() const { return reward.gains(); }
};
struct HuaRong {
    p_reward reward;
    int morale = 0;
    auto gains() const { return reward.gains(); }
};
struct Ladder {
    int rankBefore = 0, rankNow = 0;
    uint32_t foe = 0; // whose lineup can be compared
};
struct Robbery {
    std::string foe;
    uint16_t piece = 0; // an item
    bool isTaken = false;
    uint32_t lord = 0; // whose lineup can be compared
    auto gains() const { return std::vector{RewardTempleteValue{RewardTempleteValue::Item, piece, isTaken}}; }
};
struct Raid { // HuLao, NanMan
    int coin = 0, reputation = 0;
    bool goesOn = false; // the lord has his army strike again and again: a defeat isn't looked at for long
    auto gains() const { return std::vector{packedReward(1, coin), packedReward(3, reputation)}; }
};
struct UnionWar {
    int stars = 0;
    uint32_t foe = 0; // whose lineup can be compared
    uint16_t server = 0;
};
struct Mining {
    int coin = 0;
    auto gains() const { return std::vector{packedReward(1, coin)}; }
};
struct Replay {
    bool isDefence = false; // the player's side is the second one: a defeat of the first is his victory
};
}

// A fight that is to be watched.
struct Battle {
    sc_fight fight;
    std::variant<outcome::Pve, outcome::HuaRong, outcome::Ladder, outcome::Robbery, outcome::Raid,
                 outcome::UnionWar, outcome::Mining, outcome::Replay>
        outcome;
    std::string ownName = {}, otherName = {}; // on the plates of the two sides; none when both are empty
    int ownLevel = 0, otherLevel = 0;         // 0: not shown
    int map = 0;                              // of maps.xml; 0: any
    std::function<void()> again = {}; // asks the server for the same once more: a replay, or another try

    // The player's own.
    bool isVictory() const
    {
        const auto* replay = std::get_if<outcome::Replay>(&outcome);
        return fight.isWon != (replay && replay->isDefence);
    }
};

// Shows it over the running scene; one that is asked for at the end of another takes its place. The end leads back. Of a
// fight for which the player has stopped waiting he only hears what it has brought, and of one that comes while he watches
// another nothing.
void playBattle(Battle battle);
