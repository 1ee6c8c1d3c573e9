#pragma once

#include "core/RewardTempleteValue.h"
#include "core/Store.h"

// Gold back: for a while the lord gets a part of what he has paid or spent.
class ZR_GiftMoneyManager : public Store<ZR_GiftMoneyManager>
{
public:
    ZR_GiftMoneyManager();

    struct Rebate {
        enum Status : uint8_t { Ready = 3, Taken = 4 };

        uint8_t id = 0;
        std::string name;
        uint8_t status = 0;
        std::vector<RewardTempleteValue> rewards;

        int statusText() const; // its number in the language file
    };
    std::string name, description, icon;
    uint32_t closeTime = 0;
    std::vector<Rebate> rebates;

    bool isOpen() const;

    void cs_activity_rebate_info();
    void cs_activity_rebate_get_reward(uint8_t id);

private:
    void sc_activity_rebate_info(SerBuffer& reply);

    bool m_isOpen = false;
};
