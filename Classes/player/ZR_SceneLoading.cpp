#include "player/ZR_SceneLoading.h"

#include "player/ZR_SceneLoginBackground.h"
#include "player/ZR_SceneNotice.h"

#include "generals/data/ZR_GerManager.h"
#include "items/data/ItemManager.h"
#include "player/data/ZR_NotificationManager.h"
#include "player/data/ZR_PublicNoticeData.h"
#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_ServerList.h"
#include "player/data/ZR_TutorialManager.h"
#include "team/data/ZR_TeamData.h"

#include "core/Refusal.h"
#include "core/SocketHeartBit.h"
#include "ui/message/ZR_Message.h"

#include "engine/Director.h"
#include "engine/Notifications.h"
#include "engine/Settings.h"

namespace {

constexpr int repliesToEnter = 18;
constexpr float secondsToGiveUp = 45;

}

// All that the game wants to know at the start, in the order that the server expects. Where a part of the game has no
// store yet, its question goes out all the same.
void askForEverything()
{
    ZR_RoleData::getInstance()->cs_role_info();
    ZR_RoleData::getInstance()->cs_invite_info();
    ZR_RoleData::getInstance()->cs_monthVIP_info();
    ZR_GerManager::getInstance()->cs_ger_info();
    ItemManager::getInstance()->cs_item_bag();
    ItemManager::getInstance()->cs_item_equip();
    ItemManager::getInstance()->cs_item_limit();
    ZR_TeamData::getInstance()->cs_ger_pos_list();
    Request(10201).send(); // progress of the campaign
    Request(10512).send(); // encounters
    Request(10710).send(); // their shops
    Request(10701).send(); // purchases in the shop
    Request(12007).send(); // boxes
    Request(12101).send(); // King contest
    Request(10901).send(); // robbing of treasures
    Request(11101).send(); // recruiting
    ItemManager::getInstance()->cs_daily_get_list();
    ZR_PublicNoticeData::getInstance()->cs_message_notice();
    Request(11420).send(); // unread mail
    Request(11901).send(); // events
    Request(11943).send(); // free energy
    Request(11360).send(); // HuaRong: when
    Request(11301).send(); // and how far
    Request(11250).send(); // HuLao
    Request(12450).send(); // NanMan
    ZR_RoleData::getInstance()->cs_currency_info();
    Request(11601).u8(1).send(); // handbook: generals
    Request(11601).u8(2).send(); // items
    ZR_TutorialManager::getInstance()->cs_role_get_all_guide_state();
    ZR_RoleData::getInstance()->cs_role_setting();
    Request(10518).send(); // exploring by itself
    Request(12606).send(); // muted players
    Request(12801).send(); // Emperor contest
    Request(11945).send(); // its sign-up
    ZR_RoleData::getInstance()->cs_role_buy_coin_value();
    ZR_RoleData::getInstance()->cs_role_challengegod_info();
    Request(12920).u8(0).send(); // Ones contest
    Request(13101).send();       // firecrackers
    Request(11951).send();       // rebates
    Request(11959).send();       // race of levels
    Request(14401).send();       // reward for being online
    Request(14501).send();       // achievements
}

void startLoading()
{
    if (Scene* scene = director::runningScene()) scene->add(make<ZR_SceneLoading>());
}

ZR_SceneLoading::ZR_SceneLoading()
{
    notifications::clear();
    destroyStores();

    on(12302, &ZR_SceneLoading::sc_version);
    on(10002, &ZR_SceneLoading::sc_account_login);
    every("loading", 0.5f, [this](float) { tick(); });

    if (SocketClient::getInstance()->stage == SocketClient::Stage::Playing) {
        ZR_Message::wait(secondsToGiveUp);
        ZR_ServerList::getInstance()->cs_version();
    } else {
        initData();
    }
}

void ZR_SceneLoading::initData()
{
    ZR_Message::wait(secondsToGiveUp);

    // Each of these counts whenever it comes; the lists that come in pages count once.
    on({10202, 10513, 10711, 10702, 10802, 10902, 11102, 10303, 11602, 10154, 12008, 10519,
        12103, 10451, 10460, 10470, 11002, 14507, 14402, 10605, 10412},
       &ZR_SceneLoading::count);
    once({14027, 14028}, &ZR_SceneLoading::count);
    on(10102, [this](SerBuffer&) {
        Request(10801).send(); // the ladder wants to know the lord's level first
        count();
    });
    on(12102, [this](SerBuffer&) {
        Request(12106).send(); // only wanted to look
        count();
    });
    ZR_NotificationManager::getInstance()->removeTips();
    askForEverything();
}

void ZR_SceneLoading::tick()
{
    m_waited += 0.5f;
    if (m_replies >= repliesToEnter) return enterGame();
    if (m_waited < secondsToGiveUp) return;
    stop("loading");
    ZR_Message::box("", "获取数据超时，请重新登录", backToLogin);
}

void ZR_SceneLoading::enterGame()
{
    stop("loading");
    ZR_Message::removeALLMessage();
    settings::set("isGameInitOver", true);
    SocketClient::getInstance()->stage = SocketClient::Stage::Playing;

    director::replaceScene(ZR_SceneNotice::scene());
    director::dropUnusedPictures();
}

void ZR_SceneLoading::sc_version(SerBuffer& reply)
{
    const int result = reply.u8();
    if (result == 1) ZR_ServerList::getInstance()->cs_account_login();
    if (result != 2) return;
    stop("loading");
    ZR_Message::box({.title = "系统提示",
                     .text = "客户端版本需要更新后才可以继续游戏！",
                     .yes = "更新",
                     .then = goUpdate});
}

void ZR_SceneLoading::sc_account_login(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{2, "key错误请重试."},
                                      {3, "key超时请重试."},
                                      {4, "帐号被封禁."},
                                      {5, "服务器人数已满,请稍后重试"},
                                      {Refusal::Other, "服务器验证失败,请重试."}};
    const int result = reply.u16();
    const bool hasRole = reply.u8() == 1;
    if (result == 1 && hasRole) return initData();
    stop("loading");
    ZR_Message::removeWait();
    tell(result, why);
    backToLogin();
}
