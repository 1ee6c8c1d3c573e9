/*
 * Looks at the windows about the lord himself: his energy, his name, the settings, and what a new
 * level brings. The fixture logs him in and brings him home, so each test begins there. Some then
 * tap through the windows, others let the server push messages, and a few make a layer on its own
 * to read its texts. Stores such as ZR_RoleData are read directly where no window shows the value.
 */
#include "Player.h"

#include "core/GameApplication.h"
#include "engine/Director.h"
#include "engine/files/Settings.h"
#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_ServerList.h"
#include "player/home/ZR_LayerRoleInfoHeader.h"
#include "player/settings/ZR_LayerSettingMain.h"
#include "player/widgets/ZR_LayerNewFuncTip.h"
#include "player/widgets/ZR_LayerRoleLevelUp.h"
#include "social/friends/data/ZR_FriendManager.h"

// Liu Xuande, level 12, stands in his home.
class RoleWindows : public PlayerTest
{
protected:
    RoleWindows()
    {
        showLogin();
        logIn("官渡之战");
        comeHome();
    }
};

TEST_F(RoleWindows, ALordReadsAboutHimselfAndBuysEnergy)
{
    tap("刘玄德");
    see("官爵：校尉");
    see("下一点恢复：0");
    tap("购买体力");
    tap("确定");
    see("体力已恢复。");
    // Bought energy may exceed the limit of 20. While it does, a further purchase is refused,
    // which the second visit checks.
    see("38/20");

    tap("刘玄德");
    see("消费积分：840"); // 20 more for the gold
    tap("购买体力");
    see("体力充足");
}

TEST_F(RoleWindows, WhatIsCountedByTheDayBeginsAnewAtMidnight)
{
    const auto* energy = &ZR_RoleData::getInstance()->energy;
    const auto* friends = ZR_FriendManager::getInstance();
    // Uses up the day first, so that midnight has something to change: nine purchases must fall to
    // 0, and no draws must become ten. The push tells of the draws, and the request below fetches
    // the purchases.
    server.run("set energy_bought = 9\nset energy_draws = 0\npush 11756: u8 0");
    ZR_RoleData::getInstance()->cs_role_info();
    pass(0.5f);
    EXPECT_EQ(energy->buyTimes, 9);
    EXPECT_EQ(friends->drawsLeft, 0);
    // Marks the end of the requests made so far, since only questions asked after midnight count.
    const auto before = server.requests().size();
    server.pass(24 * 3600);
    pass(1);
    EXPECT_EQ(energy->buyTimes, 0);
    EXPECT_EQ(friends->drawsLeft, 10);
    const auto asked = server.requests();
    for (const char* question : {"11001", "13601"}) // rewards and tasks
        EXPECT_TRUE(std::find(asked.begin() + long(before), asked.end(), question) != asked.end())
            << question;
}

TEST_F(RoleWindows, DotsTellOfTheRestOfALongName)
{
    const auto header = make<ZR_LayerRoleInfoHeader>();
    // Nine letters still fit. The ten of Alexandria don't, and are cut to the first seven and
    // three dots.
    for (const auto& [name, shown] : {std::pair("Alexander", "Alexander"), {"Alexandria", "Alexand..."}}) {
        ZR_RoleData::getInstance()->name = name;
        header->onResetWnd();
        EXPECT_NE(texts(*header).find(shown), std::string::npos) << texts(*header);
    }
}

TEST_F(RoleWindows, SettingsTakeEffectAtOnce)
{
    tap("设置");
    // Stops the test if the switch is off already, as the tap below looks for one that is on.
    ASSERT_TRUE(settings::getBool("LockScreen"));
    tap("开"); // the lowest switch that is on
    EXPECT_FALSE(settings::getBool("LockScreen"));
    tap("输入");
    type(0, "used");
    tap("确定");
    see("此礼物码已经被使用！");
    tap("输入");
    type(0, "taoyuan");
    tap("确定");
    see("关平");
    tap("确定");
    // The list now names only row 7, so the row for entering a code has to vanish from the open
    // page.
    server.run("push 10125: u16 [ u8 7 ]"); // its rows are the server's, however late they come
    pass(0.5f);
    EXPECT_FALSE(isShown("输入"));

    const auto settings = make<ZR_LayerSettingMain>();
    for (const auto& [word, answer] : {std::pair("", "输入为空"), {"你好", "成功"}, {"再见", "何方神圣？"}}) {
        // Called directly on a layer that is in no scene; its input window opens all the same. The
        // words stand for an empty input, one that is known and one that isn't.
        settings->onSecretClick();
        type(0, word);
        tap("确定");
        see(answer);
    }
}

TEST_F(RoleWindows, NewLevelsAreToldOnceWithAllThatTheyOpen)
{
    // Two levels arrive at once. They must become a single window that leads from 12 to 20,
    // followed by one tip for each part opened on the way, and nothing may be told again after
    // that.
    server.run("set level = 20\npush 10107: u16 15\npush 10107: u16 20");
    see("上阵武将");
    EXPECT_TRUE(isShown("12", Match::Whole)) << "as he stood before the first of them";
    tap("确定");
    for (const char* opened : {"虎牢关", "夺宝"}) {
        see(opened);
        see("新功能开启");
        tap("稍后");
    }
    pass(2);
    for (const char* told : {"上阵武将", "新功能开启"}) EXPECT_FALSE(isShown(told)) << told;
}

TEST_F(RoleWindows, AGuestIsOfferedAnAccountBeforeAnythingElseComes)
{
    // Must be set before the level comes. The offer of an account then stands between the window
    // of the new level and the tip, and holds the tip back until he has declined.
    ZR_ServerList::getInstance()->isGuest = true;
    server.run("set level = 15\npush 10107: u16 15");
    see("上阵武将");
    tap("确定");
    tap("注册", Match::Whole);
    pass(1);
    EXPECT_FALSE(isShown("新功能开启"));
    tap("以后再说");
    see("新功能开启");
}

TEST_F(RoleWindows, ALevelThatIsJumpedOverOpensItsPartToo)
{
    constexpr auto theMines = "13701";
    // Counts the requests that consist of this number alone.
    const auto timesAsked = [&] { return std::ranges::count(server.requests(), theMines); };
    const auto before = timesAsked();
    // From 12 he jumps straight to 59, which must ask for the mines once although he never stood
    // at the level that opens them. Level 60 must not ask again, so the count stays at one more
    // than before.
    for (const int level : {59, 60}) {
        server.run("set level = " + std::to_string(level) + "\npush 10107: u16 level");
        pass(0.1f);
        EXPECT_EQ(timesAsked(), before + 1) << level;
    }
}

// The tip has a layout for each level that opens something.
TEST_F(RoleWindows, EveryNewPartOfTheGameIsTold)
{
    // A part that is to be announced in future belongs in this list too, with its layout.
    for (const Page& part :
         {page::adventure, page::ladder, page::huLao, page::robbery, page::huaRong, page::king, page::nanMan,
          page::challengeGod, page::changBan, page::emperor, page::guild, page::mining})
        EXPECT_TRUE(make<ZR_LayerNewFuncTip>(part)) << part.main << ' ' << part.sub;
}
