#pragma once

#include "core/Store.h"

#include <map>
#include <string>

// A kind of mine.
struct ZR_MineTemplete {
    int ID = 0;
    std::string Name, Icon;
    int Star = 1, Cost = 0;
};

// A mine on the mountain. What its guard holds, or its owner where it has none, can be attacked.
struct ZR_MineDataUnit {
    uint32_t OwnerID = 0;
    std::string OwnerName, GuardName;
    int GuardLevel = 1;
    uint32_t GuardPower = 0;
    int MineTypeID = 0;
    int AttackedTimes = 0, AttackedTimesLimit = 0; // attacks that it can still suffer, and in all
    uint32_t RobGainCoin = 0;
    uint32_t MineFinishTime = 0;

    const std::string& defender() const { return GuardName.empty() ? OwnerName : GuardName; }
    bool isWorkedOut() const;
};

// The lord's own.
struct ZR_SelfMineData {
    int MineTypeID = 0;
    uint32_t MineLifetime = 0; // seconds
    uint32_t BaseRewardCoin = 0;
    int PromiseGain = 0;              // what is left for him at least, in percent
    int32_t GuardID = 0;              // a lord; 0 nobody, below 0 one who hasn't answered yet
    uint32_t RefreshCost = 0;         // once the free ones are used up
    int FreeRefTimes = 0;             // left
    std::vector<uint32_t> minePrices; // in the order of the kinds
};

// Somebody who could guard the lord's mine, or who asks him to guard his.
struct ZR_MineFriendData {
    enum Relation : uint8_t { Stranger, Friend, Member };
    uint32_t roleId = 0;
    std::string name;
    uint8_t relation = Friend;
    int level = 0;
    uint32_t power = 0;
    bool isBusy = false; // with as many mines as he can guard
};

struct ZR_MineReportData {
    uint64_t reportId = 0;
    bool isDefence = false, isRobbed = false; // the lord's side was attacked; the attacker has won
    std::string ownerName, guardName, attackerName;
    uint32_t robCoin = 0, time = 0;

    const std::string& defender() const { return guardName.empty() ? ownerName : guardName; }
};

// What makes the mines yield more for a while.
struct ZR_MineBuffInfo {
    int useLimit = 0, useCount = 0;
    uint32_t goldCost = 0, durationSec = 0;
    uint32_t value1 = 0, value2 = 0; // guards' strength and the yield, in percent
    int value3 = 0;                  // miners who are treated
};

// The mountain of the mines: others' to rob, and one of his own that a friend can guard.
class ZR_MiningDataManager : public Store<ZR_MiningDataManager>
{
public:
    ZR_MiningDataManager();

    int AttackTimes = 0, DigTimes = 0; // left today
    uint32_t DigFinishTime = 0, BufFinishTime = 0;
    uint32_t ExplodeFinishTime = 0; // when he can ask for other mines
    int NewHistNum = 0;             // reports that he hasn't seen
    int openInvitations() const { return int(invitations.size()); }

    std::vector<ZR_MineDataUnit> mines;
    ZR_SelfMineData self;
    ZR_MineBuffInfo buff;
    std::vector<ZR_MineFriendData> partners, invitations;
    std::vector<ZR_MineReportData> reports; // the newest first

    const std::map<int, ZR_MineTemplete>& GetMineTempleteMap() const { return m_kinds; }
    const ZR_MineTemplete* GetMineTemplete(int id) const;     // null when there is none
    const ZR_MineDataUnit* GetMineData(uint32_t owner) const; // null once it is worked out

    void cs_mine_info();
    void cs_mine_explore();     // what he sees, if he doesn't see any mines
    void cs_mine_refresh_map(); // others
    void cs_mine_detail(uint32_t owner);
    void cs_mine_attack(uint32_t owner);

    void cs_mine_self();
    void cs_mine_look(); // what has happened there meanwhile, without a wait
    void cs_mine_refresh();
    void cs_mine_buy(int kind);
    void cs_mine_dig();
    void cs_mine_buff_info();
    void cs_mine_buff();

    void cs_mine_partners();
    void cs_mine_invite_guard(const ZR_MineFriendData& guard);
    void cs_mine_cancel_invite();
    void cs_mine_partner_invite_list();
    void cs_mine_count_invitations(); // the same, without a wait
    void cs_mine_partner_invite(bool agree, const ZR_MineFriendData& owner);

    void cs_mine_hist();
    void cs_mine_unread_hist_num();
    void cs_mine_replay(const ZR_MineReportData& report);

private:
    ZR_MineDataUnit* find(uint32_t owner);

    void changeMine(const Request& request, int yes,
                    int no); // the lord's own; the texts for what comes of it
    void sc_mine_info(SerBuffer& reply);
    void sc_mine_detail(SerBuffer& reply);
    void sc_mine_attack(SerBuffer& reply, uint32_t owner);
    void sc_mine_self(SerBuffer& reply);
    void sc_mine_buff_info(SerBuffer& reply);
    void sc_mine_hist(SerBuffer& reply);

    std::map<int, ZR_MineTemplete> m_kinds;
};
