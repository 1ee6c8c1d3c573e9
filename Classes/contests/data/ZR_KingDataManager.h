#pragma once

#include "contests/data/ContestFights.h"
#include "core/Store.h"

// A lord's place in a contest. A round that he hasn't fought, or not yet, has no score.
struct ZR_KingRankUnit {
    std::string name;
    uint32_t totalScore = 0;
    std::array<int, 3> scores{-1, -1, -1};
};

// The contest for the king's crown, which all lords of a server fight, in editions of three rounds.
class ZR_KingDataManager : public Store<ZR_KingDataManager>
{
public:
    ZR_KingDataManager();

    uint32_t firstSignTime = 0; // when lords can first sign up; 0 once they could
    bool hasBegun() const;
    enum State { SignUp = 1, Fighting = 3 }; // any other: between the two
    int state = 255;
    uint32_t beginTime = 0; // of the next fights
    int round = 0;          // those before it are over
    int lastPeriodId = 0;   // the edition before this one; 0: this is the first
    std::string lastChampion;
    int myLastRank = 0; // 0: none
    bool isJoin = false;
    int score = 0, myCurRank = 0;
    int bufferLevel = 0; // of courage, each a tenth of his power more
    static constexpr int vipLimit = 2;
    FightLines fights;        // as they are fought, while the player looks on
    bool isRoundOver() const; // by them

    static std::string standing(int rank); // "冠军", "16强"
    std::string courage() const;           // what his level of it is called

    // Pages of this edition and of the last one. They stay what they are when the next one begins.
    int thisPeriod() const { return lastPeriodId + 1; }
    int newestReports() const { return round > 1 ? thisPeriod() : lastPeriodId; }
    struct Report : PageOfLines {
        int period = 0;
        uint8_t round = 1;
        int count = 0;    // of fights
        FightLines lines; // the last stage first, each below its heading when they are shown from the bottom
    } report;
    struct Ranking : PageOfLines {
        int period = 0;
        std::vector<ZR_KingRankUnit> lords;
    } ranking;

    void goToContest(); // as soon as the server says that it is open
    void cs_king_enter();
    static void cs_king_quit();
    void cs_king_sign();
    enum Price : uint8_t { ForReputation = 1, ForGold = 2 };
    void cs_king_buff(Price price);
    void cs_king_replay(const ZR_KingFightUnit& fight);
    void cs_king_history(int period, uint8_t round, uint16_t start = 0);
    void cs_king_rank(int period, uint16_t start = 0);

private:
    uint8_t editionOf(int period) const;
    void sc_king_enter(SerBuffer& reply);
    void sc_king_new_fight(SerBuffer& reply);
};
