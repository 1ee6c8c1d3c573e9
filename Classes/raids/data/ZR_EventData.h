#pragma once

#include "events/data/ZR_TaskManager.h"
#include "raids/data/Messages.h"

#include <optional>

// What a lord has done to the foe.
struct ZR_EventHarm {
    std::string name;
    uint32_t harm = 0;

    static ZR_EventHarm read(SerBuffer& reply);
};

// How the raid before has ended.
struct ZR_EventLastReport {
    int bossLevel = 0;    // 0: there is none
    uint32_t seconds = 0; // that it lasted
    uint32_t bossMaxHp = 0;
    std::vector<ZR_EventHarm> harms; // nobody: the foe has held out
    std::vector<std::string> luckyRoles;
};

// The others have just struck. It isn't kept: who doesn't look on has missed it.
struct RaidHits {
    const class ZR_EventData* raid;
    std::vector<ZR_EventHarm> hits;
};

// All that sets one of the two raids apart from the other.
struct RaidKind {
    int id; // in the name of the report's file
    message::Raid messages;
    TaskType task;
    int map;                  // of maps.xml
    std::string_view layouts; // "hulao" in their names, and in the setting
    int name, noHelp;         // texts: of the raid; why a lord can't call others
    const char *foe, *place;
    const char* nobody; // a lucky one whose name the server doesn't tell
    float patience;     // seconds that a fight which the army begins by itself waits for its answer
};

// A raid in which all lords fight one foe together: when it begins, how it stands, and what the lord has done there.
class ZR_EventData
{
public:
    explicit ZR_EventData(const RaidKind& kind);

    const RaidKind& kind;
    uint32_t beginTime = 0; // by the server's clock
    bool isOnline = false;  // it is being fought now
    void setOnline(bool now);
    bool isOpen = false;           // and the lord is there
    uint32_t maxHp = 0, curHp = 0; // of the foe
    int bossLevel = 0;
    bool isBuffed = false;      // the drum has been beaten
    int buffNum = 0;            // what the lord's army has gained by it, in percent
    bool isOfflinePlay = false; // others fight for him while he is away
    uint32_t curHarm = 0;       // the lord's
    int curRank = 0;
    uint32_t rebornTime = 0;         // when his army has rested
    std::vector<ZR_EventHarm> harms; // who has done most so far
    ZR_EventLastReport lastReport;

    struct Ending {
        bool isKilled = false;
        uint64_t harm = 0;
        uint32_t coin = 0, reputation = 0;
    };
    std::optional<Ending> ending; // until the lord has read it

    // His army strikes again as soon as it has rested.
    bool isRested() const;
    bool canAutoFight() const;
    bool isAutoFight() const;
    void setAutoFight(bool on) const;

    void cs_open_time() const;
    void cs_open(float patience = 0); // the lord comes, or looks again
    void cs_close() const;
    void cs_buff(uint8_t drum); // 1 to 3, ever harder
    void cs_last_info();
    void cs_cur_info();
    void cs_fight(float patience = 30);
    void cs_reborn();
    void cs_offline_play(); // calls the others, or sends them home

    void sc_open_time(SerBuffer& reply);
    void sc_open(SerBuffer& reply);
    void sc_init_state(SerBuffer& reply);
    void sc_hp_sync(SerBuffer& reply);
    void sc_harm_broadcast(SerBuffer& reply);
    void sc_buff_sync(SerBuffer& reply);
    void sc_rank_sync(SerBuffer& reply);
    void sc_end(SerBuffer& reply);

private:
    std::string reportFile() const;
    void loadRank();
    void saveRank() const;
    void hearFight(SerBuffer& reply);

    int m_curSaveInfoID = 0; // the server's number for the report
};

constexpr float percentOf(uint32_t part, uint32_t whole) { return whole ? float(100.0 * part / whole) : 0; }
