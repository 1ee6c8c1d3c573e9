#include "guild/data/ZR_GuildDataManager.h"

#include "core/net/SocketClient.h"
#include "core/text/Tables.h"

#include "player/data/ZR_RoleData.h"

ZR_GuildDataManager::ZR_GuildDataManager()
{
    eachRow("xml/coalition_position.xml",
            [this](Row row) { m_offices.emplace(int(row.number("id")), std::string(row["name"])); });

    on(13218, [this](SerBuffer& reply) {
        if (reply.u8() == 0) readGuild(reply);
    });
    on(13228, &ZR_GuildDataManager::sc_family_request_list);
    on(13229,
       [this](SerBuffer& reply) { std::erase(GuildRequestArray, reply.u32()); }); // thought better of it
    on(13233, &ZR_GuildDataManager::sc_family_get_contribute_info);
    on(13243, &ZR_GuildDataManager::readGuild);
    on(13253, &ZR_GuildDataManager::sc_family_get_send_role_energy_list);
}

const std::string* ZR_GuildDataManager::getOfficalPositionNameByID(int office) const
{
    const auto found = m_offices.find(office == 3 ? 1 : office); // the leader goes by two numbers
    return found == m_offices.end() ? nullptr : &found->second;
}

// Of all that is told about the guild, only his own office counts so far.
void ZR_GuildDataManager::readGuild(SerBuffer& reply)
{
    reply.u32(), reply.text(), reply.u16();               // the guild, its level
    reply.u32(), reply.text(), reply.u32(), reply.text(); // who founded it, who leads it
    reply.u16(), reply.u32(), reply.text();               // members, points, notice
    reply.each(reply.u16(), [this](SerBuffer& reply) {
        const bool isLord = reply.u32() == ZR_RoleData::getInstance()->uid;
        reply.text(), reply.u32(), reply.u32(), reply.u32(), reply.u8(), reply.u8(), reply.u8(), reply.u16(),
            reply.u64();
        const int office = reply.u8();
        reply.u32(), reply.u32();
        if (isLord && reply.ok()) GuildOfficalPosition = office == 1 ? 3 : office; // so that higher is more
    });
}

void ZR_GuildDataManager::sc_family_get_contribute_info(SerBuffer& reply)
{
    constexpr uint32_t secondsOfDay = 86400;
    if (reply.u8() != 0) return;
    const uint32_t lastDay = reply.u32();
    if (reply.ok()) GuildCanContribution = !SocketClient::getInstance()->isToday(lastDay * secondsOfDay);
}

void ZR_GuildDataManager::sc_family_request_list(SerBuffer& reply)
{
    if (reply.u8() != 0) return;
    GuildRequestArray = reply.list(reply.u16(), [](SerBuffer& reply) {
        const uint32_t lord = reply.u32();
        reply.text(), reply.u16(), reply.u64(), reply.u32(), reply.u32(); // name, level, power, when, number
        return lord;
    });
}

void ZR_GuildDataManager::sc_family_get_send_role_energy_list(SerBuffer& reply)
{
    GetActivityArray = reply.list(reply.u16(), [](SerBuffer& reply) { return reply.text(); });
    std::erase(GetActivityArray, "");
}
