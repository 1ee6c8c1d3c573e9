#include "contests/data/ZR_EmperorDataManager.h"

ZR_EmperorDataManager::ZR_EmperorDataManager()
{
    on(12802, [this](SerBuffer& reply) { firstStartTime = reply.u64(); });
}

bool ZR_EmperorDataManager::hasBegun() const
{
    return firstStartTime != 0 && firstStartTime < SocketClient::getInstance()->getServerTime();
}

void ZR_EmperorDataManager::cs_emperor_get_open_time() { Request(12801).send(); }
