#include "Upstairs.h"
#include "contests/data/ZR_EmperorDataManager.h"
#include "contests/data/ZR_KingDataManager.h"
#include "engine/files/Files.h"
#include "events/data/AchieveManager.h"
#include "events/data/DailyRewards.h"
#include "events/data/ZR_MoneyEevntManager.h"
#include "events/data/ZR_OnlineRewardData.h"
#include "generals/data/ZR_CallGeneralData.h"
#include "generals/data/ZR_DataShowPic.h"
#include "generals/data/ZR_GerManager.h"
#include "generals/data/ZR_StarGerManager.h"
#include "guild/data/ZR_GuildDataManager.h"
#include "items/data/ItemManager.h"
#include "player/data/ZR_PublicNoticeData.h"
#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_TutorialManager.h"
#include "raids/data/ZR_EventManager.h"
#include "sharing/data/WeiboManager.h"
#include "social/mail/data/ZR_MailData.h"
#include "team/data/ZR_TeamData.h"

// Every store, with the game's own tables.
class Nonsense : public StoreTest
{
protected:
    Nonsense()
    {
        files::addSearchPath("Resources");
        ZR_RoleData::getInstance();
        ZR_GerManager::getInstance();
        ZR_CallGeneralData::getInstance();
        ZR_StarGerManager::getInstance();
        ZR_DataShowPic::getInstance();
        ItemManager::getInstance();
        DailyRewards::getInstance();
        ZR_TeamData::getInstance();
        ZR_PublicNoticeData::getInstance();
        ZR_TutorialManager::getInstance();
        WeiboManager::getInstance();
        ZR_MoneyEevntManager::getInstance();
        ZR_OnlineRewardData::getInstance();
        AchieveManager::getInstance();
        ZR_EventManager::getInstance();
        ZR_KingDataManager::getInstance();
        ZR_EmperorDataManager::getInstance();
        ZR_GuildDataManager::getInstance();
        ZR_MailData::getInstance();
    }
    ~Nonsense() override { files::clearSearchPaths(); }
};

TEST_F(Nonsense, harmsNoStore)
{
    MessageIds heard{};
    for (int id = 10000; id < 15000; ++id)
        if (SocketClient::getInstance()->receive(Request(static_cast<uint16_t>(id)).frame()))
            heard.push_back(id);
    ASSERT_GT(heard.size(), 50u);
    hearNonsense(heard);

    hear(Request(10014).u32(1700000000));
    EXPECT_EQ(SocketClient::getInstance()->getServerTime(), 1700000000u);
}
