#include "raids/data/ZR_EventManager.h"

#include "core/net/SocketClient.h"
#include "engine/Scheduler.h"
#include "player/data/ZR_RoleData.h"

static constexpr RaidKind raidOnHulao{.id = 1,
                                      .messages = 0,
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
                                       .messages = 1200,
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
    for (ZR_EventData* raid : {&hulao, &nanman})
        hearOf(*raid,
               {{11202, &ZR_EventData::sc_open},
                {11203, &ZR_EventData::sc_init_state},
                {11206, &ZR_EventData::sc_buff},
                {11212, &ZR_EventData::sc_last_info_ignore},
                {11213, &ZR_EventData::sc_last_info_win},
                {11214, &ZR_EventData::sc_last_info_fail},
                {11217, &ZR_EventData::sc_cur_info_ignore},
                {11218, &ZR_EventData::sc_cur_info},
                {11220, &ZR_EventData::sc_hp_sync},
                {11224, &ZR_EventData::sc_buff_sync},
                {11225, &ZR_EventData::sc_end},
                {11227, &ZR_EventData::sc_rank_sync},
                {11232, &ZR_EventData::sc_fight},
                {11242, &ZR_EventData::sc_reborn},
                {11244, &ZR_EventData::sc_offline_play},
                {11251, &ZR_EventData::sc_open_time}},
               raid->kind.messages);
    on(12501, &ZR_EventManager::sc_online);

    hearOf(huarong, {{11302, &ZR_EventData2::sc_hron_info_wait},
                     {11303, &ZR_EventData2::sc_hron_info_stop},
                     {11305, &ZR_EventData2::sc_hron_info_on},
                     {11306, &ZR_EventData2::sc_hron_refused},
                     {11312, &ZR_EventData2::sc_hron_rank_list},
                     {11314, &ZR_EventData2::sc_hron_rank_list},
                     {11322, &ZR_EventData2::sc_hron_buy},
                     {11332, &ZR_EventData2::sc_hron_fight},
                     {11341, &ZR_EventData2::sc_hron_stop},
                     {11352, &ZR_EventData2::sc_hron_rank},
                     {11361, &ZR_EventData2::sc_hron_open_time},
                     {11371, &ZR_EventData2::sc_hron_succ_reward}});
    on({11303, 11361}, &ZR_EventManager::waitForHuaRong);
    on(newDay, [this](SerBuffer&) {
        if (!ZR_RoleData::getInstance()->isOpen(Feature::HuaRong)) return;
        huarong.cs_hron_open_time();
        huarong.cs_hron_info(); // how often he may ride out today
    });

    hearOf(changban, {{13404, &Changban::sc_cbpo_info},
                      {13406, &Changban::sc_cbpo_fight},
                      {13408, &Changban::sc_cbpo_buybuff},
                      {13410, &Changban::sc_get_pass_reward}});
}

template <class Raid>
void ZR_EventManager::hearOf(Raid& raid, Messages<Raid> messages, int offset)
{
    for (const auto& [message, heard] : messages)
        on(message + offset, [&raid, heard = heard](SerBuffer& reply) { (raid.*heard)(reply); });
}

void ZR_EventManager::sc_online(SerBuffer& reply)
{
    const int raid = reply.u8();
    const bool isOnline = reply.u8() == 1;
    if (!reply.ok()) return;
    if (raid == 1) hulao.setOnline(isOnline);
    if (raid == 2) nanman.setOnline(isOnline);
}

// It opens without a word from the server.
void ZR_EventManager::waitForHuaRong()
{
    const int64_t left = int64_t(huarong.beginTime) - SocketClient::getInstance()->getServerTime();
    if (left > 0)
        scheduler::once(this, "huarong", float(left + 1), [this](float) { huarong.cs_hron_info(); });
}
