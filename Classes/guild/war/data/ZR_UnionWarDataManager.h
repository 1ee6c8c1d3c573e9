#pragma once

#include "core/Store.h"

#include <string>

// A member of a guild in the war.
struct ZR_UnionFighter {
    uint32_t RoleId = 0;
    std::string name;
    int FamilyTitle = 0;                  // 1 the leader, 2 a deputy
    int AttackTimes = 0, DefineTimes = 0; // attacks he has left, and stars that can still be won from him
    int RoleStar = 0;                     // stars that he has won
};

// A guild in the war. The leader stands first, then his deputies.
struct ZR_FightUnionData {
    std::string name;
    uint32_t FamilyId = 0, ServerId = 0;
    uint32_t Star = 0;
    std::vector<ZR_UnionFighter> fighters;

    const ZR_UnionFighter* find(uint32_t lord) const;
};

// One fight of the war.
struct ZR_UnionFighteRecord {
    int WinStar = 0;
    bool isWon = false;
    std::string Name1, Name2, Name3; // who attacked, whom, and for which guild
    uint64_t RecordUID = 0;
};

// The war between guilds of different servers: they sign up, are paired, attack each other's members for stars, and see
// who has won.
class ZR_UnionWarDataManager : public Store<ZR_UnionWarDataManager>
{
public:
    ZR_UnionWarDataManager();

    // How far the war is, by the server's clock.
    enum class Phase { Before, SignUp, Pairing, Battle, Result, Over };
    Phase phase() const;
    uint32_t PreBeginTime = 0, PreEndTime = 0, RandomEndTime = 0, BattleTime = 0, ResultTime = 0;

    bool IsSign = false; // the lord's guild takes part
    int SignNeedNum = 0; // members that a guild needs for it
    int WinScore = 0, EqScore = 0, LoseScore = 0;
    uint32_t ScoreCount = 0; // of all wars

    ZR_FightUnionData UinionLeft, UinionRight;      // the lord's own guild, and the other
    const ZR_UnionFighter* IFighter() const;        // the lord among them; null when he doesn't fight
    const ZR_UnionFighter* NowCheckFighter() const; // whose fights are looked at
    bool CheckIsOur = false;                        // whether he is one of ours
    std::vector<ZR_UnionFighteRecord> history;      // attacks on him
    std::vector<ZR_UnionFighteRecord> reports;      // all fights of the guild

    // The last war's end.
    enum Outcome { Won = 1, Lost, Drawn };
    int FightResult = 0, Win_Star = 0, Em_Star = 0;
    uint32_t OldRank = 0, Now_Rank = 0; // in the world; 0: none
    uint32_t EnemySeverID = 0;
    std::string EnemyUnionName;

    void cs_family_fight_info();
    void cs_family_fight_sign();
    void cs_family_fighter_info();
    void cs_familyfighte_get_fighter_history(uint32_t lord, bool isOur);
    void cs_family_fight_attack(); // on the fighter who is looked at
    void cs_family_fight_result();
    void cs_family_get_fight_record_list();
    void cs_family_fight_replay(const ZR_UnionFighteRecord& record);

private:
    void sc_family_fight_info(SerBuffer& reply);
    void sc_family_fight_sign(SerBuffer& reply);
    void sc_family_fighter_info(SerBuffer& reply);
    void sc_family_fight_attack(SerBuffer& reply, const ZR_UnionFighter& foe);
    void sc_family_fight_result(SerBuffer& reply);
    void sc_familyfight_update_star_info(SerBuffer& reply);

    uint32_t m_checked = 0;
};
