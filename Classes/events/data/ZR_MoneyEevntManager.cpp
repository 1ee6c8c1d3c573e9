#include "events/data/ZR_MoneyEevntManager.h"

ZR_MoneyEevntManager::ZR_MoneyEevntManager()
{
    on(11944, &ZR_MoneyEevntManager::sc_activity_energy);
    on(11946, [this](SerBuffer& reply) {
        reply.u8(), reply.u8(), reply.u8(), reply.u8(); // how he has greeted so far
        if (const std::string name = reply.text(); !name.empty()) emperorName = name;
    });
}

void ZR_MoneyEevntManager::cs_activity_energy() { Request(11943).send(); }

void ZR_MoneyEevntManager::sc_activity_energy(SerBuffer& reply)
{
    const size_t count = reply.u16();
    for (size_t i = 0; i < std::min(count, energyGifts.size()); ++i) {
        const ZR_MoneyEventEnergy gift{reply.u32(), reply.u32(), reply.u8(), reply.u8(), reply.u8()};
        if (reply.ok()) energyGifts[i] = gift;
    }
}
