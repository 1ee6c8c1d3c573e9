/*
 * Holds the two raids and passes on to each what the server says of it. Both run the same code;
 * the RaidKind that each gets here tells them apart. At construction the messages of a raid are
 * bound to the matching handlers of its own object, while the one message that both share carries
 * a number to choose by.
 */
#include "raids/data/ZR_EventManager.h"

// ZR_EventData keeps only a reference to its kind, so both of these need static storage to outlive
// the raids.
static constexpr RaidKind raidOnHulao{.id = 1,
                                      .messages = message::hulao,
                                      .task = kTaskHuLao,
                                      .map = 2,
                                      .layouts = "hulao",
                                      .name = 10000284,
                                      .noHelp = 10000288,
                                      .foe = "吕布",
                                      .place = "虎牢关",
                                      .nobody = "**",
                                      .patience = 15};
static constexpr RaidKind raidOnNanman{.id = 2,
                                       .messages = message::nanman,
                                       .task = kTaskNanMan,
                                       .map = 8,
                                       .layouts = "nanman",
                                       .name = 10000286,
                                       .noHelp = 10000278,
                                       .foe = "祝融",
                                       .place = "南蛮",
                                       .nobody = "未知",
                                       .patience = 30};

ZR_EventManager::ZR_EventManager() : hulao(raidOnHulao), nanman(raidOnNanman)
{
    for (ZR_EventData* raid : {&hulao, &nanman}) {
        const auto& messages = raid->kind.messages;
        const std::pair<MessageIds, void (ZR_EventData::*)(SerBuffer&)> news[] = {
            {messages.openTime, &ZR_EventData::sc_open_time},  {messages.come, &ZR_EventData::sc_open},
            {messages.state, &ZR_EventData::sc_init_state},    {messages.life, &ZR_EventData::sc_hp_sync},
            {messages.hits, &ZR_EventData::sc_harm_broadcast}, {messages.drums, &ZR_EventData::sc_buff_sync},
            {messages.ranking, &ZR_EventData::sc_rank_sync},   {messages.over, &ZR_EventData::sc_end}};
        // raid is captured by value, as the loop's variable is gone when the messages come; it
        // points at a member of this object.
        for (const auto& [message, heard] : news)
            on(message, [raid, heard](SerBuffer& reply) { (raid->*heard)(reply); });
    }
    on(message::raidBegins, &ZR_EventManager::sc_online);
}

void ZR_EventManager::sc_online(SerBuffer& reply)
{
    const int raid = reply.u8();
    const bool isOnline = reply.u8() == 1;
    if (!reply.ok()) return;
    // These numbers are the id of raidOnHulao and of raidOnNanman; any other changes nothing.
    if (raid == 1) hulao.setOnline(isOnline);
    if (raid == 2) nanman.setOnline(isOnline);
}
