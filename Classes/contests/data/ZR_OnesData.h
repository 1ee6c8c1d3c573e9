#pragma once

#include "contests/data/ContestFights.h"
#include "core/Store.h"
#include "player/data/Lord.h"

struct ZR_OnesRole : Lord {
    int winCount = 0; // games of this duel
};

// Two lords who fight each other over several games. One whose rival has no number fights nobody.
struct ZR_OnesRec {
    struct Game {
        uint64_t replay = 0;
        bool isFirstWinner = false;
    };
    std::vector<Game> games;
    ZR_OnesRole first, second;
    int round = 0; // of the last 2^round lords: 1 is the final

    static ZR_OnesRec create(SerBuffer& reply);
    const ZR_OnesRole* getWinner() const; // null while both have won as often
    ZR_KingFightUnit asFight() const;     // its first game
};

struct ZR_OnesSupport : Lord {
    uint64_t price = 0; // what others have given for him
};

// The last eight of a list, and their duels, which may come in any order. Where nobody has come through, lord 0 sits.
struct OnesBracket {
    struct Head {
        const ZR_OnesRole* lord = nullptr;
        int wins = 0;
    };
    std::vector<Head> heads;
    std::array<const ZR_OnesRec*, 7> duels{};
    explicit OnesBracket(const std::vector<ZR_OnesRec>& fights);
};

// "[桃园结义]"; nothing when the server isn't in the login's list.
std::string serverMark(int server);

// The contest between the lords of several servers. Who comes through its first fights stands on the list of heaven or
// on that of earth, and each list finds a champion.
class ZR_OnesData : public Store<ZR_OnesData>
{
public:
    ZR_OnesData();

    enum Status {
        Closed,
        BeforeSignUp,
        SignUp,
        BeforeFirstFights,
        FirstFights, // and afterwards, until the contest of the lists
        FindsEight,
        BeforeEight,
        BeforeQuarterFinals,
        QuarterFinals,
        BeforeSemiFinals,
        SemiFinals,
        BeforeFinal,
        Final // any other: it is over
    };
    int status = Closed;
    bool isBeforeLists() const { return status >= BeforeSignUp && status <= FirstFights; }
    bool isOver() const { return status == Closed || status > Final; }
    uint32_t phaseEnd = 0; // 0: nobody knows
    int sessionID = 0;
    bool isSign = false, isPreOver = false;
    bool isAllServerOK = false; // otherwise the servers still tell each other

    enum List : uint8_t { Sky, Earth };
    uint8_t lastType = Sky; // the list that `fights` are of
    std::vector<ZR_OnesRec> fights;
    std::vector<Lord> sky, earth; // who has come onto them
    FightLines live;              // the first fights, while the player looks on

    // Whom the player stands by.
    std::string supportName;
    uint64_t supportPrice = 0;
    uint32_t supportServerID = 0;
    static uint64_t priceOf(uint8_t list); // for a lord of the player's level
    bool canSupport() const { return status == FindsEight && supportName.empty(); }

    // What was asked for last.
    enum Kind : uint8_t { Preliminary, SkyFights, EarthFights };
    struct History : PageOfLines {
        uint8_t kind = Preliminary;
        std::vector<ZR_OnesRec> fights;
    } history;
    FightLines historyLines() const; // below the headings of their rounds
    struct Names {
        bool isSky = true;
        std::vector<Lord> lords;
    } names;
    std::vector<ZR_OnesSupport> candidates;
    uint32_t supported = 0; // of them; 0: nobody yet

    void cs_cross_info(uint8_t list, float patience = 0);
    static void cs_cross_enter(uint8_t list);
    static void cs_cross_leave();
    void cs_cross_sign();
    enum NameList : uint8_t { LastSky, LastEarth, ThisSky, ThisEarth };
    void cs_cross_view_list(NameList list);
    void cs_cross_history(uint8_t kind, uint16_t start = 0);
    void cs_cross_replay(const ZR_KingFightUnit& fight, bool isPre);
    void cs_cross_price_list();
    void cs_cross_support(uint32_t uid);

private:
    void sc_cross_info(SerBuffer& reply);
    void sc_cross_new_fight(SerBuffer& reply);
    void sc_cross_fight_list(SerBuffer& reply);
};
