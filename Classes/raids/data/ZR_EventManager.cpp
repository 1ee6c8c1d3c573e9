#include "raids/data/ZR_EventManager.h"

#include "core/net/SocketClient.h"
#include "player/data/ZR_RoleData.h"

ZR_EventManager::ZR_EventManager()
{
    const auto follow = [this](int message, uint32_t& beginTime) {
        on(message, [&beginTime](SerBuffer& reply) {
            const auto told = reply.u32();
            if (reply.ok()) beginTime = told;
        });
    };
    follow(11251, hulao.beginTime);
    follow(11303, huarong.beginTime);
    on(11302, &ZR_EventManager::sc_hron_info_wait);
    on(11361, &ZR_EventManager::sc_hron_open_time);
    follow(12451, nanman.beginTime);
    on(12501, &ZR_EventManager::sc_online);
}

bool ZR_EventManager::huarongWaits() const
{
    const auto* client = SocketClient::getInstance();
    return huarong.beginTime < client->getServerTime() && client->isToday(huarong.beginTime) &&
           huarong.challengeTimes > 0;
}

void ZR_EventManager::askForToday()
{
    const auto* client = SocketClient::getInstance();
    const uint32_t now = client->getServerTime();
    const bool isOld = huarong.beginTime < now && !client->isToday(huarong.beginTime);
    if (!isOld || now < m_askAgain || !ZR_RoleData::getInstance()->isOpen(Feature::HuaRong)) return;
    m_askAgain = now + 60;
    cs_hron_open_time();
}

void ZR_EventManager::cs_hula_open_time() { Request(11250).send(); }
void ZR_EventManager::cs_nanm_open_time() { Request(12450).send(); }
void ZR_EventManager::cs_hron_open_time() { Request(11360).send(); }
void ZR_EventManager::cs_hron_info() { Request(11301).send(); }

void ZR_EventManager::sc_online(SerBuffer& reply)
{
    const int raid = reply.u8();
    const bool isOnline = reply.u8() == 1;
    if (!reply.ok()) return;
    if (raid == 1) hulao.isOnline = isOnline;
    if (raid == 2) nanman.isOnline = isOnline;
}

void ZR_EventManager::sc_hron_info_wait(SerBuffer& reply)
{
    const ZR_EventData2 told{0, reply.u8(), static_cast<int16_t>(reply.u16()), reply.u8()};
    if (reply.ok()) huarong = told;
}

void ZR_EventManager::sc_hron_open_time(SerBuffer& reply)
{
    const auto beginTime = reply.u32();
    const int star = reply.u8();
    if (!reply.ok()) return;
    huarong.beginTime = beginTime;
    huarong.star = star;
}
