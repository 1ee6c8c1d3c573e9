#include "raids/data/ZR_EventManager.h"

#include "core/net/SocketClient.h"
#include "player/data/ZR_RoleData.h"
#include "ui/message/ZR_Message.h"

static constexpr RaidKind raidOnHulao{.id = 1,
                                      .messages = 0,
                                      .task = kTaskHuLao,
                                      .map = 2,
                                      .layouts = "hulao",
                                      .name = 10000284,
                                      .noHelp = 10000288,
                                      .foe = "吕布",
                                      .place = "虎牢关",
                                      .nobody = "**"};
static constexpr RaidKind raidOnNanman{.id = 2,
                                       .messages = 1200,
                                       .task = kTaskNanMan,
                                       .map = 8,
                                       .layouts = "nanman",
                                       .name = 10000286,
                                       .noHelp = 10000278,
                                       .foe = "祝融",
                                       .place = "南蛮",
                                       .nobody = "未知"};

ZR_EventManager::ZR_EventManager() : hulao(raidOnHulao), nanman(raidOnNanman)
{
    hearOf(hulao);
    hearOf(nanman);
    on(12501, &ZR_EventManager::sc_online);
    hearOfHuaRong();
    hearOfChangban();
}

void ZR_EventManager::hearOf(ZR_EventData& raid)
{
    static constexpr std::pair<int, void (ZR_EventData::*)(SerBuffer&)> messages[] = {
        {11202, &ZR_EventData::sc_open},
        {11203, &ZR_EventData::sc_init_state},
        {11206, &ZR_EventData::sc_buff},
        {11213, &ZR_EventData::sc_last_info_win},
        {11214, &ZR_EventData::sc_last_info_fail},
        {11218, &ZR_EventData::sc_cur_info},
        {11220, &ZR_EventData::sc_hp_sync},
        {11224, &ZR_EventData::sc_buff_sync},
        {11225, &ZR_EventData::sc_end},
        {11227, &ZR_EventData::sc_rank_sync},
        {11232, &ZR_EventData::sc_fight},
        {11242, &ZR_EventData::sc_reborn},
        {11244, &ZR_EventData::sc_offline_play},
        {11251, &ZR_EventData::sc_open_time},
    };
    for (const auto& [message, heard] : messages)
        on(message + raid.kind.messages, [&raid, heard](SerBuffer& reply) { (raid.*heard)(reply); });
    // These say that there is nothing new.
    on({11212 + raid.kind.messages, 11217 + raid.kind.messages},
       [](SerBuffer&) { ZR_Message::removeWait(); });
}

void ZR_EventManager::sc_online(SerBuffer& reply)
{
    const int raid = reply.u8();
    const bool isOnline = reply.u8() == 1;
    if (!reply.ok()) return;
    if (raid == 1) hulao.isOnline = isOnline;
    if (raid == 2) nanman.isOnline = isOnline;
}
