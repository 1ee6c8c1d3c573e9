#include "player/login/ZR_SceneLoading.h"

#include "player/login/ZR_SceneNotice.h"

#include "adventure/data/Messages.h"
#include "adventure/data/ZR_ExplorerManager.h"
#include "campaign/data/Messages.h"
#include "campaign/data/ZR_ChapterManager.h"
#include "contests/data/Messages.h"
#include "contests/data/ZR_DataPVPManager.h"
#include "contests/data/ZR_EmperorDataManager.h"
#include "contests/data/ZR_KingDataManager.h"
#include "contests/data/ZR_OnesData.h"
#include "contests/data/ZR_TreasureScrambleManager.h"
#include "events/data/AchieveManager.h"
#include "events/data/DailyRewards.h"
#include "events/data/Messages.h"
#include "events/data/ZR_FireCrackerManager.h"
#include "events/data/ZR_GiftMoneyManager.h"
#include "events/data/ZR_KingTreasuresEventManager.h"
#include "events/data/ZR_LevelMatchManager.h"
#include "events/data/ZR_MoneyEevntManager.h"
#include "events/data/ZR_OldUserReturnData.h"
#include "events/data/ZR_OnlineRewardData.h"
#include "events/data/ZR_TaskManager.h"
#include "events/shop/data/ZR_ShopManager.h"
#include "generals/data/Messages.h"
#include "generals/data/ZR_CallGeneralData.h"
#include "generals/data/ZR_DataShowPic.h"
#include "generals/data/ZR_GerManager.h"
#include "guild/data/Messages.h"
#include "guild/data/ZR_GuildDataManager.h"
#include "guild/mining/data/ZR_MiningDataManager.h"
#include "items/data/ItemManager.h"
#include "items/data/Messages.h"
#include "player/data/LordSettings.h"
#include "player/data/Messages.h"
#include "player/data/MonthCard.h"
#include "player/data/Purchases.h"
#include "player/data/ZR_PublicNoticeData.h"
#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_ServerList.h"
#include "player/data/ZR_TutorialManager.h"
#include "raids/data/ZR_EventData2.h"
#include "raids/data/ZR_EventManager.h"
#include "raids/data/ZR_GodDataManager.h"
#include "social/chat/data/ZR_ChatDataManager.h"
#include "social/data/Invitation.h"
#include "social/friends/data/ZR_FriendManager.h"
#include "social/mail/data/ZR_MailData.h"
#include "team/data/Messages.h"
#include "team/data/ZR_TeamData.h"

#include "core/Store.h"
#include "core/net/SocketClient.h"
#include "core/net/SocketHeartBit.h"
#include "ui/Hail.h"
#include "ui/message/ZR_Message.h"

#include "engine/Director.h"
#include "engine/Notifications.h"
#include "engine/files/Settings.h"

namespace {

constexpr int repliesToEnter = 18;
constexpr float secondsToGiveUp = 45;

}

// All that the game wants to know at the start, in the order that the server expects.
void askForEverything()
{
    ZR_RoleData::getInstance()->cs_role_info();
    Invitation::getInstance()->cs_invite_info();
    MonthCard::getInstance()->cs_monthVIP_info();
    ZR_GerManager::getInstance()->cs_ger_info();
    ItemManager::getInstance()->cs_item_bag();
    ItemManager::getInstance()->cs_item_equip();
    ItemManager::getInstance()->cs_item_limit();
    ZR_TeamData::getInstance()->cs_ger_pos_list();
    ZR_ChapterManager::getInstance()->cs_battle_progress();
    ZR_ExplorerManager::getInstance()->cs_explore_list();
    ZR_ExplorerManager::getInstance()->cs_shop_encounter();
    ZR_ShopManager::getInstance()->cs_shop_buy_num();
    ZR_ShopManager::getInstance()->cs_box_shop_info();
    ZR_ShopManager::getInstance()->cs_exger_info();
    ZR_OldUserReturnData::getInstance()->cs_iback_info();
    ZR_KingDataManager::getInstance()->cs_king_enter();
    ZR_TreasureScrambleManager::getInstance()->cs_plunder_info();
    ZR_CallGeneralData::getInstance()->cs_card_get_list();
    DailyRewards::getInstance()->cs_daily_get_list();
    ZR_PublicNoticeData::getInstance()->cs_message_notice();
    ZR_MailData::getInstance()->cs_mail_unread_num();
    ZR_MoneyEevntManager::getInstance()->cs_activity_get_list();
    ZR_MoneyEevntManager::getInstance()->cs_activity_energy();
    ZR_EventData2::getInstance()->cs_hron_open_time();
    ZR_EventData2::getInstance()->cs_hron_info();
    ZR_EventManager::getInstance()->hulao.cs_open_time();
    ZR_EventManager::getInstance()->nanman.cs_open_time();
    ZR_RoleData::getInstance()->cs_currency_info();
    ZR_DataShowPic::getInstance()->cs_gather_get_list(ZR_DataShowPic::Generals);
    ZR_DataShowPic::getInstance()->cs_gather_get_list(ZR_DataShowPic::Items);
    ZR_TutorialManager::getInstance()->cs_role_get_all_guide_state();
    LordSettings::getInstance()->cs_role_setting();
    ZR_ExplorerManager::getInstance()->cs_explore_auto_explore_check();
    ZR_ChatDataManager::getInstance()->cs_get_gag_list();
    ZR_EmperorDataManager::getInstance()->cs_emperor_get_open_time();
    ZR_MoneyEevntManager::getInstance()->cs_activity_sign_emperor_info();
    Purchases::getInstance()->cs_role_buy_coin_value();
    ZR_GodDataManager::getInstance()->cs_role_challengegod_info();
    ZR_OnesData::getInstance()->cs_cross_info(ZR_OnesData::Sky);
    ZR_KingTreasuresEventManager::getInstance()->cs_treaHouse_is_open();
    ZR_FireCrackerManager::getInstance()->cs_firecracker_open();
    ZR_GiftMoneyManager::getInstance()->cs_activity_rebate_info();
    ZR_LevelMatchManager::getInstance()->cs_activity_levelRank_open();
    ZR_OnlineRewardData::getInstance()->cs_onlineRwd_info();
    AchieveManager::getInstance()->getAchieveListsFromServer();
    ZR_FriendManager::getInstance()->cs_friend_info();
}

void startLoading()
{
    if (Scene* scene = director::runningScene()) scene->add(make<ZR_SceneLoading>());
}

ZR_SceneLoading::ZR_SceneLoading()
{
    notifications::clear();
    destroyStores();
    buildStores();
    every("loading", 0.5f, [this](float) { tick(); });
    if (SocketClient::getInstance()->stage == SocketClient::Stage::Playing)
        logInAgain();
    else
        initData();
}

void ZR_SceneLoading::logInAgain()
{
    static constexpr Refusal why[] = {{2, "key错误请重试。"},
                                      {3, "key超时请重试。"},
                                      {4, "帐号被封禁。"},
                                      {5, "服务器人数已满，请稍后重试"},
                                      {Refusal::Other, "服务器验证失败，请重试。"}};
    enterServer(
        this, why,
        [this](Welcome welcome) {
            if (!welcome.hasLord) return backToLogin();
            m_waited = 0;
            initData();
        },
        backToLogin);
}

void ZR_SceneLoading::initData()
{
    // Each of these counts whenever it comes; the lists that come in pages count once.
    using namespace message;
    on({campaignProgress, finds, autoExploreLevel, hiddenShops,
        goodsBought,      boxes, ladder,           treasurePieces,
        kingContestWaits, cards, notice,           gathered,
        guideState,       aides, aideBoxes,        aideTies,
        lineup,           worn,  dailyRewards,     achievementsDone,
        onlineReward},
       &ZR_SceneLoading::count);
    once({generalsPage, bagPage}, &ZR_SceneLoading::count);
    on(message::lord, [this] {
        ZR_DataPVPManager::getInstance()->cs_pvp_get_list(); // it wants to know the lord's level first
        if (ZR_RoleData::getInstance()->isOpen(Feature::Tasks)) ZR_TaskManager::getInstance()->cs_task_info();
        if (ZR_RoleData::getInstance()->clan > 0) {
            refresh({message::guild}); // which knows his office
            ZR_GuildDataManager::getInstance()->cs_family_get_errands();
        }
        if (ZR_RoleData::getInstance()->isOpen(Feature::Mining))
            ZR_MiningDataManager::getInstance()->cs_mine_count_invitations();
        count();
    });
    on(message::kingContest, [this] {
        ZR_KingDataManager::getInstance()->cs_king_quit(); // only wanted to look
        count();
    });
    askForEverything();
}

void ZR_SceneLoading::tick()
{
    if (isHailing()) return; // he reads first what he has won
    m_waited += 0.5f;
    if (m_replies >= repliesToEnter) return enterGame();
    const bool isLost = SocketClient::getInstance()->isLost(); // he is offered the way back then
    if (!isLost && m_waited < secondsToGiveUp) return;
    stop("loading");
    m_wheel = nullptr;
    if (!isLost) ZR_Message::box("", "获取数据超时，请重新登录", backToLogin);
}

void ZR_SceneLoading::enterGame()
{
    stop("loading");
    ZR_Message::removeALLMessage();
    settings::set("isGameInitOver", true);
    SocketClient::getInstance()->stage = SocketClient::Stage::Playing;

    director::replaceScene(ZR_SceneNotice::makeScene());
    director::dropUnusedPictures();
}
