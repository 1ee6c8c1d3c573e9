#pragma once

#include "team/data/LieutenantData.h"

#include "core/Store.h"

#include <map>

struct LineupDetail;
struct ZR_DestinyData;

// One of the six places of the lineup. What its general wears is in the bag, under his uid.
struct TeamDataStruct {
    Ref<GerData> ger; // null while the place is empty
};

// The player's lineup as the server keeps it: six generals who fight, in their order, and six who help.
class ZR_TeamData : public Store<ZR_TeamData>
{
public:
    ZR_TeamData();

    std::array<TeamDataStruct, 6> slots;
    std::array<LieutenantData, 6> aides;

    uint64_t nowGer = 0; // whose equipment is to be opened next; who has just taken a place, for one

    bool checkInTeam(const GerData* general) const; // fights or helps
    int getGerPosByGerID(uint64_t uid) const;       // where he fights, from 0; -1: he doesn't
    int getLiPosByGerID(uint64_t uid) const;        // and where he helps
    bool isTeamNone() const;                        // nobody fights, which the lord is told
    uint64_t getFightPower() const;
    static constexpr std::array morePlacesFrom{5, 15, 25}; // levels that open the fourth to the sixth place
    static int getLimitGerByLevel(int level);              // how many may fight for a lord of that level
    int getLimitGer() const;                               // and for the player
    int placesLeft() const;                                // how many more may fight
    bool isPlaceFree(int place) const;                     // nobody fights there, and one more may
    int nextPlaceFrom() const; // the level that opens the next place; 0 when all are open

    // Whether a destiny holds for a general: never outside the lineup.
    enum class DestinyState { Inactive, Active, ByAides };
    DestinyState IsUnLockDestiny(const ZR_DestinyData& destiny, const GerData* general) const;

    void cs_ger_pos_list();
    // Places count from 1.
    void cs_ger_standup(int place, uint64_t uid);
    void cs_ger_move_pos(int from, int to, std::function<void()> over = {}); // `over`: whatever came of it
    // Shows another lord's lineup beside the player's own. server: 0 for where the player is.
    void cs_ger_view_other(uint32_t roleId, uint16_t server = 0);
    // All about a lineup, if the player still waits for it.
    void cs_ger_view_other_dtl(uint32_t roleId, uint16_t server, std::function<void(LineupDetail)> then);

    // Those who help: see LieutenantData.h. What follows is in ZR_TeamDataAides.cpp.
    const LiBoxTemlete* getLiBoxTemleteByID(uint16_t id) const;
    int getFightPowerToAddByFightPower(uint64_t power) const; // of an aide, in hundredths of a percent
    struct AidBonus {
        int attack = 0, hp = 0; // hundredths of a percent
    };
    AidBonus getAidBonus() const; // what all aides together bring to the lineup

    // Drills roll a place's boxes anew. A batch brings sets to choose from; until one is kept, it waits.
    int freeTimes = 0;                  // drills that cost nothing
    std::vector<p_ger_lieu_info> batch; // the sets that wait
    bool checkBatDataRefresh() const { return !batch.empty(); }
    bool checkBatDataRefresh(int place) const { return !batch.empty() && batch.front().pos == place; }
    int getRefreshGerIndex() const { return batch.empty() ? -1 : batch.front().pos; } // -1: nothing waits
    bool getUp4StarIsLocked(int place) const; // a drill would throw away something precious
    LiLockCost getCostByLockNum(int locks) const;

    // Places count from 1.
    enum class Drill : uint8_t { Single = 1, Batch };
    void cs_ger_lieu_standup(int place, uint64_t uid);
    void cs_ger_lieu_move_pos(int from, int to, std::function<void()> over = {});
    void cs_ger_lieu_untie(int place); // opens it for reputation
    void cs_ger_lieu_lock_clo(int place, LiBox::Kind kind);
    void cs_ger_lieu_unlock_clo(int place, LiBox::Kind kind);
    void cs_ger_lieu_refresh_clo(int place, Drill drill);
    void cs_ger_select_refresh_info(int set); // keeps one of the batch, counted from 0
    void cs_ger_lieu_refresh_freetimes();
    // The server tells these at the start, unasked.
    void cs_ger_lieu_pos_list();
    void cs_ger_lieu_info_list();
    void cs_ger_lieu_tie_info();

private:
    static constexpr float patience = 15;

    void meetGeneralsAgain();
    void sc_ger_pos_list(SerBuffer& reply);
    void sc_ger_refresh_fight_power(SerBuffer& reply);
    void sc_ger_lieu_pos_list(SerBuffer& reply);
    template <class Places>
    void standUp(const Question& question, Places& places, int place, uint64_t uid);
    template <class Places>
    void exchange(const Question& question, Places& places, int from, int to,
                  const std::function<void()>& over);

    void hearOfAides(); // reads their tables, too
    LieutenantData* aideAt(int place);
    void sc_ger_lieu_info_list(SerBuffer& reply);
    void sc_ger_lieu_tie_info(SerBuffer& reply);
    void setLock(const Question& question, int place, LiBox::Kind kind, bool locked);

    std::map<uint16_t, LiBoxTemlete> m_boxes;
    std::map<int, int> m_bonusFrom;               // by fight power
    std::array<LiLockCost, LiBox::Kinds> m_costs; // by how many boxes are locked
};

// A drill has rolled a place's boxes anew, or has brought sets to choose from.
struct Drilled {
    ZR_TeamData::Drill drill;
};
