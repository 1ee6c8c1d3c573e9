/*
 * Drives the game's own helpers against a running Java machine and judges them mainly by the text
 * that reaches the terminal. The fixture redirects both output streams once Java is up, terminal()
 * hands over what has been printed since it was last asked, and the destructor compares Java's
 * complaints with the number a test has announced. Answers that come a frame later need
 * scheduler::runPosted(). Reminders adds a fixed clock, so that waiting times can be checked to
 * the second.
 */
#include "Java.h"

#include "core/GameApplication.h"
#include "core/JavaCppHelper.h"
#include "core/OCandCppHelper.h"
#include "core/net/SocketClient.h"
#include "core/net/SocketHeartBit.h"
#include "engine/Director.h"
#include "engine/Scheduler.h"
#include "events/data/ZR_MoneyEevntManager.h"
#include "player/data/Accounts.h"
#include "player/data/LordSettings.h"
#include "player/data/ZR_NotificationManager.h"
#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_SDKManager.h"
#include "player/data/ZR_ServerList.h"
#include "sharing/data/WeiboManager.h"
#include "tests/TestFolder.h"

#include <gtest/gtest.h>
#include <pwd.h>
#include <unistd.h>

// The game with the application's real Java part around it.
class Host : public testing::Test
{
protected:
    // The capture begins last, so what Java prints while starting never mixes with a test's lines.
    Host()
    {
        EXPECT_TRUE(startJava());
        files::addSearchPath("Resources");
        settings::set("PACKEAGE", "com/dravolt/common/");
        testing::internal::CaptureStdout();
        testing::internal::CaptureStderr();
    }
    // Both captures must end here, because googletest aborts when a second one begins on the same
    // stream. The stores go while the folder still exists, since members are destroyed after this
    // body.
    ~Host() override
    {
        testing::internal::GetCapturedStdout();
        const std::string log = testing::internal::GetCapturedStderr();
        size_t complaints = 0;
        // Stepping one character on keeps the search from finding the same complaint for ever.
        for (size_t at = 0; (at = log.find("Java has no answer", at)) != log.npos; ++at) ++complaints;
        EXPECT_EQ(complaints, unanswered) << log;
        destroyStores();
        scheduler::reset();
        files::clearSearchPaths();
    }

    // What a developer has seen in the terminal.
    static std::string terminal()
    {
        // Reading ends the capture, so a new one starts at once. Each call therefore returns only
        // the lines since the last one, and an empty string proves that nothing was printed in
        // between.
        const std::string lines = testing::internal::GetCapturedStdout();
        testing::internal::CaptureStdout();
        return lines;
    }

    TestFolder folder;
    // How many complaints the test provokes. It is read in the destructor, so a test may set it at
    // any point.
    size_t unanswered = 0;
};

TEST_F(Host, KnowsTheDeviceAndDoesWhatItIsTold)
{
    EXPECT_EQ(OCandCppHelper::getVervion(), "1.0.0");
    EXPECT_NE(OCandCppHelper::getProjectID(), "");
    EXPECT_NE(OCandCppHelper::getProjectName(), "");
    // startJava() has put this text into the environment. Java keeps the last character as two
    // surrogates, so this also checks that it comes back as one.
    EXPECT_EQ(OCandCppHelper::getMacAddress(), "劉備的\U0001F4F1");
    EXPECT_TRUE(OCandCppHelper::isconnectWIFI());
    EXPECT_FALSE(OCandCppHelper::isconnect3G());
    EXPECT_GT(OCandCppHelper::getMem(), 0);
    OCandCppHelper::setLockSceen(true);
    OCandCppHelper::goUpdate("https://store.example/三國");
    EXPECT_EQ(terminal(), "Update: https://store.example/三國\n");

    OCandCppHelper::goUpUrl("https://forum.example");
    EXPECT_EQ(terminal(), "Page: https://forum.example\n");

    // An address that isn't a web page must be dropped without a word.
    OCandCppHelper::goUpdate("file:///etc/passwd");
    EXPECT_EQ(terminal(), "");

    WeiboManager::postSMS("桃园见！");
    EXPECT_EQ(terminal(), "Text message: 桃园见！\n");
}

TEST_F(Host, EachPlayersFolderHasAGuestOfItsOwn)
{
    // Asks for the guest's name as if the game had been started in that player's folder. The
    // package is set again because the settings change with the folder, and flush() writes them
    // before the next call moves on.
    const auto guestOf = [&](const char* player, bool hasPlayed = false) {
        files::setWritablePath(folder.path(player));
        settings::set("PACKEAGE", "com/dravolt/common/");
        if (hasPlayed) accounts::remember({"guest1", "digest"});
        const std::string name = OCandCppHelper::getUniString();
        settings::flush();
        return name;
    };
    const std::string first = guestOf("first");
    EXPECT_NE(guestOf("second"), first);
    EXPECT_EQ(guestOf("first", true), first);
    // This folder has an account but no guest's name yet, so the name of the desktop's user
    // counts. In "first" a name was already kept, and having played doesn't change it.
    EXPECT_EQ(guestOf("of old", true), std::string("desktop-") + getpwuid(getuid())->pw_name);
}

TEST_F(Host, WhatJavaLacksAnswersNothingAndSpoilsNothing)
{
    // The class is missing here, and in the next two calls the method. Each must give its type's
    // empty value and one complaint.
    EXPECT_EQ(java::callInt(inJava("Nobody", "ask", "()I")), 0);
    EXPECT_EQ(java::callText(inJava("JavaToCppHelper", "ask", "()Ljava/lang/String;")), "");
    EXPECT_FALSE(java::callBool(inJava("PushMessageManager", "ask", "()Z", "instance")));
    // A failed lookup leaves an exception pending in JNI, which would spoil the next call if
    // nobody cleared it.
    EXPECT_EQ(OCandCppHelper::getVervion(), "1.0.0");
    unanswered = 3;
}

TEST_F(Host, ThePlatformLogsInAndTakesPayments)
{
    struct Window : Object {};
    auto window = make<Window>();
    std::string session;
    auto* platform = ZR_SDKManager::getInstance();
    // The listener is tied to the window, whose end is used below to leave the login without one.
    platform->registDelegate(window, [&](const std::string& given) { session = given; });
    platform->goLogin();
    EXPECT_EQ(session, "") << "it answers in the next frame";
    scheduler::runPosted();
    EXPECT_EQ(session, "developer");
    EXPECT_TRUE(platform->hasLogin());

    auto* role = ZR_RoleData::getInstance();
    role->uid = 7;
    role->name = "劉備";
    role->level = 12;
    // The number matches nowServerID, which is how the line about the new role gets the server's
    // name.
    ZR_ServerList::getInstance()->servers = {{.status = 1, .name = "桃園", .id = 2, .address = ""}};
    ZR_ServerList::getInstance()->nowServerID = 2;
    platform->creatRole();
    platform->setPay(5);
    EXPECT_EQ(terminal(), "Player 7 is 劉備, level 12, on 桃園\nPayment of 5 by player 7 on server 2\n");

    // When nobody waits for it, somebody else has logged in.
    window = nullptr;
    platform->goLogin();
    scheduler::runPosted();
    // The instance is fetched anew instead of using role, which still points to what was there
    // before the login. A uid of 0 instead of 7 shows that the last player's data is gone.
    EXPECT_EQ(ZR_RoleData::getInstance()->uid, 0);
    EXPECT_TRUE(above<Scene>(director::runningScene()));
}

// It is 10:15 on the first of January 2024, and the server agrees.
class Reminders : public Host
{
protected:
    // Both clocks show the same second, so no difference between them shifts the expected times.
    Reminders()
    {
        scheduler::setNow(now);
        settings::set("isGameInitOver", true);
        settings::set("adventure", true);
        SocketClient::getInstance()->heartBit().serverTime = now;
    }
    // Midnight is 1704067200, and 36900 seconds later it is 10:15. startJava() sets the time zone
    // to UTC, so the hours are the same on every machine.
    static constexpr uint32_t now = 1704104100;
    ZR_RoleData* role = ZR_RoleData::getInstance();
};

TEST_F(Reminders, TellWhatIsFullOrOpenByThen)
{
    // Two points are missing: the first comes in 100 s, the second 1800 s later, which makes 1900.
    // For the discovery below it is 60 + 360 = 420.
    role->energy = {.left = 10, .max = 12, .nextTime = now + 100};
    role->discovery = {.left = 1, .max = 3, .nextTime = now + 60};
    role->level = 99;
    // Only the time of day counts, not the date ten days ago. 12:15 is still to come, in 7200 s;
    // 8:15 has passed today, so the next one is 22 hours away, in 79200 s.
    ZR_MoneyEevntManager::getInstance()->energyGifts[0].startTime = now - 10 * 86400 + 2 * 3600; // 12:15
    ZR_MoneyEevntManager::getInstance()->energyGifts[1].startTime = now - 10 * 86400 - 2 * 3600; // 8:15
    EnterBackGroud();
    const std::string lines = terminal();
    const auto has = [&](std::string_view line) { return lines.find(line) != lines.npos; };
    EXPECT_TRUE(has("role_energy_full in 1900 s")) << lines;
    EXPECT_TRUE(has("role_discovry_full in 420 s")) << lines;
    EXPECT_TRUE(has("role_hulao in 7200 s")) << lines;
    EXPECT_TRUE(has("role_get_energy_noon in 7200 s")) << lines;
    EXPECT_TRUE(has("role_get_energy_evening in 79200 s")) << lines;

    EnterFront();
    EXPECT_EQ(terminal(), "No reminders\n");
    // Until the game is set up, going to the background leaves no reminders and prints nothing.
    settings::set("isGameInitOver", false);
    EnterBackGroud();
    EXPECT_EQ(terminal(), "");
}

TEST_F(Reminders, LetAPlayerSleepWhoWantsTo)
{
    auto* reminders = ZR_NotificationManager::getInstance();
    // The hours count from today's midnight, and 900 s are the quarter past ten: "a" is due in
    // 42300 s, at 22:00, and "d" at 8:00 tomorrow. "b" at 23:00 and "c" at 7:00 fall into the
    // night.
    for (const auto& [name, hour] : {std::pair("a", 22), {"b", 23}, {"c", 31}, {"d", 32}})
        reminders->setLocalTips("", hour * 3600 - 10 * 3600 - 900, name);
    // A name that is already waiting is refused, and the first reminder stays.
    EXPECT_FALSE(reminders->setLocalTips("", 1, "a"));
    reminders->setLocalTips("", 60, "past");
    reminders->setLocalTips("", 90, "gone");
    reminders->removeTipsByName("gone");
    // "past" is due at this very second and must not appear any more. The others are now 60 s
    // closer, so "a" has 42240 s left.
    scheduler::setNow(now + 60);
    LordSettings::getInstance()->isPushNightMute = true;
    EnterBackGroud();
    EXPECT_EQ(terminal(), "No reminder role_energy_full\nReminder a in 42240 s: \nReminder d in 78240 s: \n");
}
