#include "contests/data/ZR_EmperorDataManager.h"

#include "core/net/SocketClient.h"
#include "player/data/Pages.h"

ZR_EmperorDataManager::ZR_EmperorDataManager()
{
    on(12802, [this](SerBuffer& reply) { firstStartTime = reply.u64(); });
}

bool ZR_EmperorDataManager::hasBegun() const
{
    return firstStartTime != 0 && firstStartTime < SocketClient::getInstance()->getServerTime();
}

void ZR_EmperorDataManager::goToContest()
{
    once(12804, [](SerBuffer& reply) {
        static constexpr Refusal why[] = {{2, "活动尚未开启"}, {3, "未知错误"}};
        if (accepted(reply, why)) goTo(page::emperor);
    });
    Request(12803).sendAndWait(30);
}

void ZR_EmperorDataManager::cs_emperor_get_open_time() { Request(12801).send(); }
