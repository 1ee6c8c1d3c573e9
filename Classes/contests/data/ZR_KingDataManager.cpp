#include "contests/data/ZR_KingDataManager.h"

ZR_KingDataManager::ZR_KingDataManager()
{
    on(12102, [this](SerBuffer&) { firstSignTime = 0; });
    on(12103, [this](SerBuffer& reply) { firstSignTime = reply.u32(); });
}

void ZR_KingDataManager::cs_king_enter() { Request(12101).send(); }
void ZR_KingDataManager::cs_king_quit() { Request(12106).send(); }
