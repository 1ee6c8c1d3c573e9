/*
 * Holds the racers for levels and the race's two times. Opening brings times and racers, a refresh
 * just the racers, so both end in readRacers(), which replaces the list.
 */
#include "events/data/ZR_LevelMatchManager.h"

#include "events/data/Messages.h"

#include "core/net/SocketClient.h"

ZR_LevelMatchManager::ZR_LevelMatchManager()
{
    on(message::levelRace, [this](SerBuffer& reply) {
        stopTime = reply.u32();
        endTime = reply.u32();
        readRacers(reply);
    });
    on(message::levelRaceRanking, &ZR_LevelMatchManager::readRacers);
}

// Measured by endTime, not by stopTime, which is when the race itself stops.
bool ZR_LevelMatchManager::isOn() const { return endTime > SocketClient::getInstance()->getServerTime(); }

void ZR_LevelMatchManager::cs_activity_levelRank_open() { Request(message::levelRace).send(); }
void ZR_LevelMatchManager::cs_activity_levelRank_refresh() { Request(message::levelRaceRanking).send(); }

void ZR_LevelMatchManager::readRacers(SerBuffer& reply)
{
    constexpr size_t shown = 2; // rewards of a place
    racers = reply.list(reply.u16(), [](SerBuffer& reply) {
        Racer racer;
        racer.exp = reply.u64();
        reply.u8(); // his place, which is that in the list
        racer.name = reply.text();
        racer.rewards = readRewards(reply);
        // Further rewards are read before they are cut, so the next racer starts in the right
        // place.
        if (racer.rewards.size() > shown) racer.rewards.resize(shown);
        return racer;
    });
}
