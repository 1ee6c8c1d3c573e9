/*
 * Checks the numbers that the home screen shows on its buttons: letters, challenges, guild errands
 * and rewards. Each test plays server messages into the stores and then reads the count made from
 * them. The stores are fetched before their messages are played, since they only hear what comes
 * after. The clock is set by hand, because several counts depend on it.
 */
#include "contests/data/ZR_EmperorDataManager.h"
#include "contests/data/ZR_KingDataManager.h"
#include "core/net/Connection.h"
#include "core/net/SocketHeartBit.h"
#include "events/data/AchieveManager.h"
#include "events/data/ZR_OnlineRewardData.h"
#include "guild/data/GuildGifts.h"
#include "guild/data/ZR_GuildDataManager.h"
#include "localserver/Server.h"
#include "player/data/Badges.h"
#include "player/data/ZR_RoleData.h"
#include "raids/data/ZR_EventData2.h"
#include "raids/data/ZR_EventManager.h"
#include "social/mail/data/ZR_MailData.h"

#include "Upstairs.h"

// What the home screen counts on its buttons.
class Home : public TablesTest
{
protected:
    // The division drops the time of day, and 43200 seconds lead to noon: 19675 * 86400 + 43200.
    static constexpr uint32_t noon = 1700000000 / 86400 * 86400 + 43200;

    Home()
    {
        Connection::quietAtFirst = std::chrono::milliseconds(0);
        // The C library takes up the new zone at tzset(), so noon is noon on whichever machine
        // this runs.
        setenv("TZ", "UTC", 1);
        tzset();
        role().level = 99;
        // Without fights left the arena adds nothing until a test gives him some.
        role().pvp.left = 0;
        hear(Request(12103).u32(noon));
        setTime(noon);
    }

    static ZR_RoleData& role() { return *ZR_RoleData::getInstance(); }
    static void setTime(uint32_t time) { SocketClient::getInstance()->heartBit().serverTime = time; }
};

TEST_F(Home, UnreadLettersLeaveOutTheReportsOfBattles)
{
    const auto* mail = ZR_MailData::getInstance();
    hear(Request(11421).u16(5).u8(1).u8(2).u8(3).u8(40).u8(50));
    // The first three counts are letters, 1 + 2 + 3; the 40 and 50 are reports.
    EXPECT_EQ(mail->unreadLetters(), 6);
    hear(Request(11421).u16(1).u8(0));
    hear(Request(11531).u8(2).u16(300));
    hear(Request(11531).u8(6).u16(7));
    // Now 0 + 300 + 3: a shorter list changes only the first count, and kind 6 doesn't exist. 300
    // also shows that a count may outgrow the byte it first came in.
    EXPECT_EQ(mail->unreadLetters(), 303);
    EXPECT_EQ(mail->queryMailUnRead(kmMailsRob), 50);
}

TEST_F(Home, EveryOpenContestCountsAsAChallenge)
{
    ZR_EventManager::getInstance(), ZR_EventData2::getInstance();
    ZR_KingDataManager::getInstance(), ZR_EmperorDataManager::getInstance();
    hear(Request(12103).u32(noon + 60));
    EXPECT_EQ(openChallenges(), 0);
    hear(Request(12501).u8(1).u8(1));                  // Hulao
    hear(Request(12501).u8(2).u8(1));                  // Nanman
    hear(Request(12802).u64(noon - 1));                // the emperor's
    hear(Request(11302).u8(2).u16(9).u8(3));           // Huarong, twice
    hear(Request(12102).u32(noon).u8(1).u8(1).u16(0)); // the king's
    role().pvp.left = 3;
    // Six contests, one each: the two tries at Huarong and the three fights in the arena don't
    // count singly.
    EXPECT_EQ(openChallenges(), 6);
    hear(Request(12501).u8(1).u8(0));
    EXPECT_EQ(openChallenges(), 5);
    role().level = 0;
    EXPECT_EQ(openChallenges(), 0);
}

TEST_F(Home, TheGuildCallsItsOfficers)
{
    auto* guild = ZR_GuildDataManager::getInstance();
    GuildGifts::getInstance(); // hears from now on
    role().uid = 7;
    role().clan = 1;
    hear(Request(13233).u8(0).u32(noon / 86400 - 1)); // gave something yesterday
    hear(Request(13253).u16(2).text("关羽").text("张飞"));
    Request requests(13228);
    requests.u8(0).u16(3);
    for (uint32_t lord = 1; lord <= 3; ++lord) requests.u32(lord).text("n").u16(1).u64(1).u32(1).u32(1);
    hear(requests);
    // One for the contribution he may make today and two for the gifts. The three requests don't
    // count, as he is not yet known to be an officer.
    EXPECT_EQ(guildErrands(), 3);

    Request told(13218);
    told.u8(0).u32(1).text("桃园").u16(1).u32(1).text("a").u32(1).text("b").u16(1).u32(1).text("");
    told.u16(1).u32(7).text("刘备").u32(0).u32(0).u32(0).u8(1).u8(1).u8(1).u16(9).u64(5).u8(1).u32(0).u32(0);
    hear(told.u32(1).u32(0).u32(0).u32(0));
    EXPECT_EQ(guild->GuildOfficalPosition, 3);
    // He is one now, so the three requests join the contribution, while both gifts are gone.
    EXPECT_EQ(guildErrands(), 4) << "neither giver is a member any more";
    hear(Request(13229).u32(2));
    hear(Request(13233).u8(0).u32(noon / 86400));
    // One request was withdrawn, and today's contribution has been made.
    EXPECT_EQ(guildErrands(), 2);
    role().clan = 0;
    EXPECT_EQ(guildErrands(), 0);
}

TEST_F(Home, RewardsThatWaitAreCounted)
{
    const auto* achieves = AchieveManager::getInstance();
    hear(Request(14502).u16(0).u16(3).u16(1).u32(5).u8(1).u16(2).u32(5).u8(3).u16(3).u32(1).u8(0));
    // State 1 is a reward that waits; 0 and 3 are not counted.
    EXPECT_EQ(achieves->getTotolAchieveNumber(), 1);
    hear(Request(14504).u16(0).u8(2).u16(3).u32(9).u8(1));
    // The second byte tells what happens: 2 changes an entry, here the third to state 1, and 3
    // below takes the first away.
    EXPECT_EQ(achieves->getTotolAchieveNumber(), 2);
    hear(Request(14504).u16(0).u8(3).u16(1).u32(0).u8(0));
    EXPECT_EQ(achieves->getTotolAchieveNumber(), 1);

    const auto* online = ZR_OnlineRewardData::getInstance();
    hear(Request(14402).u8(1).u32(60).u16(4));
    EXPECT_FALSE(online->isReady());
    setTime(noon + 60);
    // The 60 seconds run from the moment of the message, and the reward is ready in the last of
    // them, not one later.
    EXPECT_TRUE(online->isReady());
    hear(Request(14402).u8(0));
    EXPECT_FALSE(online->isReady());
}
