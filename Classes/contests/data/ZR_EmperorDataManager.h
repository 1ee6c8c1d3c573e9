#pragma once

#include "contests/data/ContestFights.h"
#include "core/Store.h"
#include "player/data/Lord.h"

struct ZR_EmperorData : Lord {
    int roundNum = 0; // the stage that he has reached
};

// One of the player's bets.
struct ZR_EmperorBetInfoData {
    std::string first, second, chosen;
    uint32_t betMoney = 0;
    enum { Right = 1, Wrong, Undecided };
    int isRight = Undecided;
};

// The contest of eight, week by week, for the emperor's throne. Its seven duels have places: 1 to 4 the quarter-finals,
// 5 and 6 the semi-finals, 7 the final. Each is decided over several games.
class ZR_EmperorDataManager : public Store<ZR_EmperorDataManager>
{
public:
    ZR_EmperorDataManager();

    uint64_t firstStartTime = 0; // by the server's clock; 0 while there is no date
    bool hasBegun() const;
    bool isClosed = false; // the server has just said so

    enum Stage { QuarterFinals = 1, SemiFinals, Final, Over };
    int session = 0, stage = 0;
    int game = 0;               // of this stage: the one that goes on, or comes next
    uint64_t nextFightTime = 0; // when it begins; a past moment: it goes on
    std::vector<ZR_EmperorData> lords;
    uint32_t emperorID = 0;
    const ZR_EmperorData* lord(uint32_t uid) const; // null when he isn't among the eight
    int lastReplay() const; // the last place with fights to be seen again; 0: none has

    // The games as they are fought, while the player looks on.
    FightLines live;
    bool isLiveOver = false;
    void closeLive(); // and on to the next game

    // Bets.
    uint16_t isBet = 0; // 0: it is too late, 1: he has bet, 2 (in its lower byte): he may
    bool canBet() const { return (isBet & 0xff) == 2; }
    uint32_t betMoney = 0, betRoleID = 0;
    struct Places {
        int first = 1, last = 0; // none
    };
    static Places openForBets(uint32_t now); // Thursday to Saturday, until eight in the evening
    struct Offer {
        int place = 0; // 0: there is none
        struct Stake {
            uint8_t id = 0;
            uint32_t money = 0;
        };
        std::array<Stake, 3> stakes;
        struct Side {
            uint32_t uid = 0, money = 0; // what others have bet on him
        };
        std::array<Side, 2> sides;
    } offer;

    // What was asked for last.
    FightLines replays;
    std::vector<ZR_EmperorBetInfoData> bets;

    void cs_emperor_get_open_time();
    void goToContest(); // as soon as the server says that it is open
    void cs_emperor_enter();
    static void cs_emperor_quit();
    void cs_emperor_replay(int place);
    void cs_emperor_get_replay(const ZR_KingFightUnit& fight);
    void cs_emperor_get_bet_info();
    void cs_emperor_bet_info(int place);
    void cs_emperor_role_bet(int place, Offer::Side side, Offer::Stake stake);

private:
    enum Entrance { Open = 1, Closed };
    void sc_emperor_enter(SerBuffer& reply);
    void sc_emperor_broadcast_fightinfo(SerBuffer& reply);

    int m_liveGame = 0;
};
