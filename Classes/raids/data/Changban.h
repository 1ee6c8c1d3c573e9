#pragma once

#include "core/RewardTempleteValue.h"
#include "core/Store.h"

#include <array>
#include <map>
#include <set>
#include <string>

// One of the fights at Changban.
struct ZR_CBDungeonData {
    std::string name;
    uint16_t icon = 0;               // the general who leads there
    std::array<uint16_t, 2> drops{}; // items
    int canUpNum = 0;                // so many generals may fight, the others rest
    int level = 0;
    std::string bossPosition; // as sc_fight::read takes it
};

// The way through Cao Cao's army at Changban, one fight after the other.
class Changban : public Store<Changban>
{
public:
    Changban();

    int times = 0; // that he may still be beaten today
    bool isBuffed = false;
    bool isPassed = false; // all of it: the reward waits
    uint16_t dungeonID = 0;
    int buffGold = 0; // what help costs
    int rank = 0;
    std::vector<RewardTempleteValue> passRewards; // until he has seen them

    const ZR_CBDungeonData* dungeon() const; // the next; null when the table lacks it

    void cs_cbpo_info();
    void cs_cbpo_fight(const std::set<int>& resting); // places of the lineup, from 1
    void cs_cbpo_buybuff();
    void cs_get_pass_reward();

private:
    void sc_cbpo_info(SerBuffer& reply);

    std::map<uint16_t, ZR_CBDungeonData> m_dungeons;
};
