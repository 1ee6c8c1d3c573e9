#pragma once

#include "battle/data/Battle.h"
#include "core/Store.h"

#include <map>
#include <optional>

// One of those who bar the ways at Huarong.
struct HuaRongFoe {
    uint16_t drop = 0;        // an item
    uint16_t icon = 0;        // the general who leads there
    int addMorale = 0;        // for beating them
    std::string bossPosition; // as sc_fight::read takes it
};

// One of three cards on that road has been turned.
struct RoadCardTurned {
    std::vector<RewardTempleteValue> prizes;
    auto& gains() const { return prizes; }
};

struct ZR_EventRole {
    std::string name;
    int score = 0; // stages
};

// The daily run through the road of Huarong: at each stage three ways lie open, and the lord fights on one of them,
// until he is beaten. Who comes furthest is ranked among lords of as many stars.
class ZR_EventData2 : public Store<ZR_EventData2>
{
public:
    ZR_EventData2();

    uint32_t beginTime = 0;  // by the server's clock
    int challengeTimes = 0;  // left today
    int bestScore = 0;       // stages passed
    std::optional<int> rank; // of that; 0 or less: none; nothing while it is asked for
    int star = 0;            // the class that he is ranked in, 1 to 4

    // His run.
    int curDungeonNum = 0; // the stage that he has reached; 0: he isn't on the road
    int passed() const { return std::max(0, curDungeonNum - 1); }
    int attackAdd = 0, hpAdd = 0; // percent
    uint32_t morale = 0;          // buys more of them
    std::array<uint16_t, 3> ways{};
    bool isHaveSyccReward = false; // a card of three waits to be turned
    bool isLost = false;           // the last fight: the server goes on with the run only if he wishes

    struct PassReward {
        RewardTempleteValue prize;
        bool isChosen;
    };
    std::vector<PassReward> cards; // what they have held

    // What the lord hasn't been told yet.
    struct Quick {
        bool isWon;
        int stage;
        outcome::HuaRong outcome;
    };
    std::optional<Quick> quickFight;       // one that he didn't watch
    bool isBeaten = false, isOver = false; // his run has ended; that of all

    struct Ranking {
        int star = 0; // the class that was asked for last
        std::vector<ZR_EventRole> roles;
    };
    Ranking today, yesterday;

    const HuaRongFoe* getDungeonByID(uint16_t id) const; // null when the table lacks it
    std::string getReward(int star, size_t place) const; // places count from 0
    int nextPassReward() const;                          // the stage after which there is one; 0: none
    bool waits() const;                                  // he could ride out today

    // Fights that are only told: for a lord of some level, with a month card.
    static bool canJumpFight();
    static bool isJumpFight();
    static void setJumpFight(bool on);

    void cs_hron_open_time();
    void cs_hron_info(float patience = 0);
    void cs_hron_info_on(); // to the road
    void cs_hron_fight(size_t way);
    void cs_hron_buy(uint8_t buff);                         // 1 to 3 for attack, 4 to 6 for life
    void cs_hron_succ_reward(std::function<void()> failed); // refused or without an answer
    void cs_hron_rank_list(bool ofYesterday, int star);

private:
    void loadTables();
    void waitForOpening();
    void sc_hron_open_time(SerBuffer& reply);
    void sc_hron_info_wait(SerBuffer& reply);
    void sc_hron_info_stop(SerBuffer& reply);
    void sc_hron_info_on(SerBuffer& reply);
    void sc_hron_rank(SerBuffer& reply);
    void sc_hron_stop(SerBuffer& reply);
    void hearFight(SerBuffer& reply, uint16_t way);

    std::map<uint16_t, HuaRongFoe> m_dungeons;
    std::map<std::pair<int, size_t>, std::string> m_starRewards;
    std::vector<int> m_passRewards;
};
