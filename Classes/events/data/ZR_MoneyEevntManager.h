#pragma once

#include "core/Store.h"

#include <array>

// The timed activities.
class ZR_MoneyEevntManager : public Store<ZR_MoneyEevntManager>
{
public:
    ZR_MoneyEevntManager();

    // Free energy, at noon and in the evening.
    struct ZR_MoneyEventEnergy {
        uint32_t startTime = 0, enTime = 0; // by the server's clock
        uint8_t energy = 0, isGet = 0, multiple = 0;
    };
    std::array<ZR_MoneyEventEnergy, 2> energyGifts;

    std::string emperorName; // whom lords greet each day

    void cs_activity_energy();

private:
    void sc_activity_energy(SerBuffer& reply);
};
