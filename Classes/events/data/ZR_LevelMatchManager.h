#pragma once

#include "core/RewardTempleteValue.h"
#include "core/Store.h"

// The race for levels: who has the most experience when it stops is rewarded.
class ZR_LevelMatchManager : public Store<ZR_LevelMatchManager>
{
public:
    ZR_LevelMatchManager();

    struct Racer {
        uint64_t exp = 0;
        std::string name; // empty: nobody has come so far
        std::vector<RewardTempleteValue> rewards;
    };
    uint32_t stopTime = 0, endTime = 0; // the race stops, and its page goes
    std::vector<Racer> racers;          // the first one first

    bool isOn() const;

    void cs_activity_levelRank_open();
    void cs_activity_levelRank_refresh();

private:
    void readRacers(SerBuffer& reply);
};
