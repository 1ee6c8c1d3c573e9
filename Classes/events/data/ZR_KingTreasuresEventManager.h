#pragma once

#include "core/Store.h"
#include "events/data/EventRanker.h"

#include <array>
#include <deque>

// A place of the treasure house's ring, and what lies there.
struct p_treaHouse_card {
    enum State : uint8_t {
        Prize = 1,
        GreatTreasure, // brings several others
        Double         // doubles what comes next
    };

    uint8_t pos = 0; // 1 to 16
    uint8_t state = 0;
    RewardTempleteValue reward;

    static p_treaHouse_card read(SerBuffer& reply);
    size_t place() const { return size_t(pos) - 1; } // counted from 0
};

// A search of the emperor's treasure house: what the light stops at, and what lies there afterwards.
struct p_treaHouse_card_oneTime {
    std::vector<p_treaHouse_card> gained, laid;
};

// The emperor's treasure house. Until one moment lords search it, until another the best of them are rewarded.
class ZR_KingTreasuresEventManager : public Store<ZR_KingTreasuresEventManager>
{
public:
    ZR_KingTreasuresEventManager();

    uint32_t stopTime = 0, endTime = 0; // of searching, of the whole; by the server's clock
    bool getIsOpen() const;
    bool getRewardStage() const; // searching is over

    int freeTimes = 0;
    int oneTimeNeedGold = 0, refreshNeedCoin = 0;
    std::array<p_treaHouse_card, 16> board;

    // Searches that nobody has shown yet, the oldest first. Taking one lays out what it leaves behind.
    std::deque<p_treaHouse_card_oneTime> searches;
    std::vector<p_treaHouse_card> takeSearch();
    uint32_t nextTimes = 1; // 2: what he is told of next counts double

    // Chests for searching on and on.
    struct Chest {
        uint32_t score = 0; // that it takes; 0: not told yet
        std::vector<RewardTempleteValue> prize;
        bool isOpened = false;
    };
    std::array<Chest, 5> chests;
    size_t boxProgress = 0; // how many have been reached
    float progress() const; // of the way to the last one, in percent

    EventRanker self;
    std::vector<EventRanker> leaders;
    bool isPrizeTaken = false;

    void cs_treaHouse_is_open();
    void cs_treaHouse_explore_one();
    void cs_treaHouse_explore_ten();
    void cs_treaHouse_refresh();
    void cs_treaHouse_open_base_box(size_t chest); // counted from 0
    void cs_treaHouse_get_rankInfo();
    void cs_treaHouse_get_rank_Reward();

private:
    void readOpened(SerBuffer& reply);
    void readSearches(SerBuffer& reply);
    void lay(const p_treaHouse_card& card);

    void sc_treaHouse_get_list(SerBuffer& reply);
    void sc_treaHouse_is_open(SerBuffer& reply);
    void sc_treaHouse_get_rankInfo(SerBuffer& reply);
    void sc_treaHouse_get_baseBoxRewardInfo(SerBuffer& reply);

    bool m_isOpen = false;
};
