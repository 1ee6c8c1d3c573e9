#pragma once

#include "core/Store.h"

#include <string>
#include <vector>

// An offer to buy gold for real money.
struct ZR_PayTemplete {
    std::string id, icon;
    int gold = 0, bonus = 0, price = 0, extreward = 0;
};

// The lord himself: who he is, what he has, and what he may do. Everything here is the server's word.
class ZR_RoleData : public Store<ZR_RoleData>
{
public:
    ZR_RoleData();

    int uid = 0;
    std::string name;
    uint16_t level = 0;

    uint16_t energy = 200, energyMax = 0;
    uint32_t nextEnergyTime = 0; // when the next point comes, by the server's clock
    uint8_t discoveryTimes = 0, discoveryTimesMax = 0;
    uint32_t nextDscvTime = 0;

    bool isPushNightMute = false; // no reminders at night
    uint16_t roleHulaoLimit = 0;  // the level from which he may fight at the HuLao pass

    const std::vector<ZR_PayTemplete>& payOffers() const { return m_payOffers; }

private:
    std::vector<ZR_PayTemplete> m_payOffers;
};
