#pragma once

#include "generals/data/GerData.h"

#include "core/Store.h"

#include <array>
#include <map>

struct ZR_DestinyData;

// One of the six places of the lineup. What its general wears is in the bag, under his uid.
struct TeamDataStruct {
    Ref<GerData> ger; // null while the place is empty
};

// One of the six places for those who help from behind the lineup. Three boxes with rolled bonuses belong to the
// place; a general whom its first box names is active there.
struct LieutenantData {
    struct Box {
        uint16_t id = 0;
        bool locked = false;
    };
    Ref<GerData> ger;
    std::array<Box, 3> boxes; // the general, attack, HP
    bool isUnlocked = false;  // with reputation
    int reputation = 0;       // what that costs
    int lockLevel = 0;        // from which level of the lord it can be

    bool isActive() const;
};

// The player's lineup as the server keeps it: six generals who fight, in their order, and six who help.
class ZR_TeamData : public Store<ZR_TeamData>
{
public:
    ZR_TeamData();

    std::array<TeamDataStruct, 6> slots;
    std::array<LieutenantData, 6> aides;

    int curIndex = -1;   // the place that the formation window has marked
    uint64_t nowGer = 0; // whose equipment is to be opened next

    bool checkInTeam(const GerData* general) const; // fights or helps
    uint64_t getFightPower() const;
    static constexpr std::array morePlacesFrom{5, 15, 25}; // levels that open the fourth to the sixth place
    static int getLimitGerByLevel(int level);              // how many may fight for a lord of that level
    int getLimitGer() const;                               // and for the player

    // Whether a destiny holds for a general: never outside the lineup.
    enum class DestinyState { Inactive, Active, ByAides };
    DestinyState IsUnLockDestiny(const ZR_DestinyData& destiny, const GerData* general) const;

    void cs_ger_pos_list();
    // Places count from 1.
    void cs_ger_standup(int place, uint64_t uid);
    void cs_ger_move_pos(int from, int to, std::function<void()> timedOut = {});
    void cs_ger_lieu_standup(int place, uint64_t uid);
    // Shows another lord's lineup beside the player's own. server: 0 for where the player is.
    void cs_ger_view_other(uint32_t roleId, uint16_t server = 0);

    struct BoxTemplete {
        uint16_t value; // a kind of general, or hundredths of a percent
    };
    const BoxTemplete* getLiBoxTemleteByID(uint16_t id) const;

private:
    void sc_ger_pos_list(SerBuffer& reply);
    void sc_ger_standup(SerBuffer& reply);
    void sc_ger_move_pos(SerBuffer& reply);
    void sc_ger_refresh_fight_power(SerBuffer& reply);
    void sc_ger_lieu_pos_list(SerBuffer& reply);
    void sc_ger_lieu_standup(SerBuffer& reply);
    void sc_ger_lieu_info_list(SerBuffer& reply);
    void sc_ger_lieu_tie_info(SerBuffer& reply);

    std::map<uint16_t, BoxTemplete> m_boxes;
};
