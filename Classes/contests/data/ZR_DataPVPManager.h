#pragma once

#include "core/Store.h"
#include "player/data/Lord.h"

// A place on the ladder, and who holds it.
struct ZR_DataPVPRank {
    Lord lord;
    uint16_t rank = 0;
    bool canFight = false;
};

// A fight between the best of the ladder, which can be watched again.
struct p_pvp_replay_info {
    std::string winner, loser;
    uint16_t rank = 0; // that the winner has reached
    uint64_t replay = 0;
    uint32_t time = 0;
};

// The ladder of all lords of a server: who beats somebody above him takes his place.
class ZR_DataPVPManager : public Store<ZR_DataPVPManager>
{
public:
    ZR_DataPVPManager();

    uint16_t rank = 0;                 // the player's own
    std::vector<ZR_DataPVPRank> ranks; // those around his
    std::vector<p_pvp_replay_info> bestFights;
    static bool canFight(int own, int rank);

    static constexpr uint16_t unknownRank = 65535; // of a lord who is beaten back
    void cs_pvp_get_list();
    void cs_pvp_fight(const Lord& rival, uint16_t rank = unknownRank);
    void cs_pvp_get_first_eight_replays();
    void cs_pvp_eight_replay(const p_pvp_replay_info& fight);

private:
    void sc_pvp_get_list(SerBuffer& reply);
    void hearFight(SerBuffer& reply, const Lord& rival, uint16_t rivalRank);
};
