#pragma once

#include "core/RewardTempleteValue.h"

#include <array>
#include <map>
#include <string>

// One of the fights at Changban.
struct ZR_CBDungeonData {
    std::string name;
    std::array<uint16_t, 2> drops{}; // items
    int canUpNum = 0;                // so many generals may fight, the others rest
    int level = 0;
    std::string bossPosition; // as sc_fight::read takes it
};

// The way through Cao Cao's army at Changban, one fight after the other.
struct Changban {
    Changban(); // reads the table

    int times = 0; // that he may still be beaten today
    bool isBuffed = false;
    bool isPassed = false; // all of it: the reward waits
    uint16_t dungeonID = 0;
    int buffGold = 0; // what help costs
    int rank = 0;
    std::vector<RewardTempleteValue> passRewards; // until he has seen them

    const ZR_CBDungeonData* dungeon() const; // the next; null when the table lacks it

private:
    std::map<uint16_t, ZR_CBDungeonData> m_dungeons;
};
