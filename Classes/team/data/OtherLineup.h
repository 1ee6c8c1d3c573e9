#pragma once

#include "generals/data/GerLook.h"
#include "items/data/ItemData.h"
#include "team/data/ZR_TeamData.h"

#include <array>
#include <string>
#include <vector>

// Another lord and his six, to be compared with the player's own.
struct ZR_DataTeamCompare {
    uint32_t roleID = 0;
    std::string name;
    int level = 0;
    uint64_t fightPower = 0;
    std::vector<GerLook> generals = {};
    uint16_t server = 0; // 0: where the player is

    static ZR_DataTeamCompare read(SerBuffer& reply);
};

// Shows both lineups side by side, over whatever runs.
void showTeamCompare(ZR_DataTeamCompare other);

// A lineup with all that belongs to it: somebody else's, or the player's own as others see it.
struct LineupDetail {
    struct Place {
        Ref<GerData> ger;
        std::array<Ref<ItemData>, 8> items; // four arms, four treasures; null where he wears nothing

        bool wears(int itemID) const;
    };
    uint32_t roleID = 0;
    std::string name;
    int level = 0;
    std::vector<Place> places;    // in their order, without the empty ones
    int aidAttack = 0, aidHp = 0; // hundredths of a percent
    std::vector<uint16_t> aides;  // kinds of generals

    static LineupDetail read(SerBuffer& reply);
    ZR_TeamData::DestinyState stateOf(const ZR_DestinyData& destiny, const Place& place) const;
};
