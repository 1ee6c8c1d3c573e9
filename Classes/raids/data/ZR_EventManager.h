#pragma once

#include "core/Store.h"
#include "raids/data/Changban.h"
#include "raids/data/ZR_EventData.h"
#include "raids/data/ZR_EventData2.h"

#include <set>

// The raids, each at its hour: against one foe, along a road, or through an army. What is called an event in Classes/events
// is something else.
class ZR_EventManager : public Store<ZR_EventManager>
{
public:
    ZR_EventManager();

    ZR_EventData hulao, nanman; // these ask by themselves
    ZR_EventData2 huarong;
    Changban changban;

    // Of Huarong.
    void cs_hron_open_time();
    void cs_hron_info();
    void cs_hron_info_on(); // to the road
    void cs_hron_fight(size_t way);
    void cs_hron_buy(uint8_t buff); // 1 to 3 for attack, 4 to 6 for life
    void cs_hron_succ_reward(std::function<void()> timedOut);
    void cs_hron_rank_list(bool ofYesterday, int star);

    bool huarongWaits() const; // he could ride through Huarong today
    // Fights there that are only told: for a lord of some level, with a month card.
    static bool canJumpFight();
    static bool isJumpFight();
    static void setJumpFight(bool on);

    // Of Changban.
    void cs_cbpo_info();
    void cs_cbpo_fight(const std::set<int>& resting); // places of the lineup, from 1
    void cs_cbpo_buybuff();
    void cs_get_pass_reward();

private:
    void hearOf(ZR_EventData& raid);
    void sc_online(SerBuffer& reply);

    void hearOfHuaRong();
    void sc_hron_open_time(SerBuffer& reply);
    void sc_hron_info_wait(SerBuffer& reply);
    void sc_hron_info_stop(SerBuffer& reply);
    void sc_hron_info_on(SerBuffer& reply);
    void sc_hron_refused(SerBuffer& reply);
    void sc_hron_fight(SerBuffer& reply);
    void sc_hron_rank(SerBuffer& reply);
    void sc_hron_buy(SerBuffer& reply);
    void sc_hron_succ_reward(SerBuffer& reply);
    void sc_hron_rank_list(SerBuffer& reply);

    void hearOfChangban();
    void sc_cbpo_info(SerBuffer& reply);
    void sc_cbpo_fight(SerBuffer& reply);
    void sc_cbpo_buybuff(SerBuffer& reply);
    void sc_get_pass_reward(SerBuffer& reply);

    LordBefore m_before;
    uint16_t m_way = 0; // where he fights
};
