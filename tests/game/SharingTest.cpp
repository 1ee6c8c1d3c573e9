/*
 * Checks the binding of a blog account and the reward for sharing. The tests call the callbacks of
 * WeiboManager themselves, then look at what the player is told, what the server was asked and
 * what was saved.
 */
#include "Player.h"

#include "core/net/SocketClient.h"
#include "engine/Director.h"
#include "player/data/ZR_ServerList.h"
#include "sharing/ZR_LayerWeiboShare.h"
#include "sharing/data/WeiboManager.h"

// The application's Java part is played by the tests.
class Sharing : public PlayerTest
{
protected:
    Sharing() { connect(); }
    WeiboManager* blogs = WeiboManager::getInstance();
};

TEST_F(Sharing, TheFirstBindingIsRewardedAndAnotherPlayerHasNone)
{
    blogs->tcLogin();
    blogs->onLoginSuccess();
    see("奖品已经发放到邮箱");
    EXPECT_EQ(blogs->getWeiboType(), WeiboManager::Tencent);

    // Acts out a new start: another session, the given account, and a manager that has to find the
    // binding again by itself. From here on blogs no longer points to the instance in use, so
    // getInstance is called anew.
    const auto comesBackAs = [](const char* account) {
        ZR_ServerList::getInstance()->account = "a new session";
        ZR_ServerList::getInstance()->accountID = account;
        WeiboManager::destroyInstance();
        return WeiboManager::getInstance()->getWeiboType();
    };
    EXPECT_EQ(comesBackAs(""), WeiboManager::Tencent);
    EXPECT_EQ(comesBackAs("another"), WeiboManager::None);
    // The session changes with each login and must not get into the saved settings.
    EXPECT_EQ(files::read(folder.path("settings.json"))->find("session"), std::string::npos);
}

TEST_F(Sharing, WhatIsToldIsRewardedOnce)
{
    const std::pair<const char*, const char*> replies[] = {
        {"u8 1, u16 1, u32 0, u32 500, u32 0, u32 0, u32 0, u16 0, u16 0", "×500"},
        {"u8 1, u16 0", "分享成功"},
        {"u8 2", "不能重复分享"},
        {"u8 9", "分享失败"}};
    for (const auto& [reply, seen] : replies) {
        director::runScene(make<Scene>());
        // Each reply gets a fresh window, which must close whatever the server says. Its 7 is sent
        // as the type, hence four equal requests in the end.
        director::runningScene()->add(make<ZR_LayerWeiboShare>("又得一员猛将！", 7));
        server.answer(11812, std::string("ask u16 type\nreply 11813: ") + reply);
        blogs->onShareSuccess();
        see(seen);
        EXPECT_FALSE(isShown("又得一员猛将")) << reply;
    }
    EXPECT_EQ(std::ranges::count(server.requests(), "11812 type 7"), 4);
    blogs->onShareFail("重复分享"); // nobody waits for it any more
    see("重复分享");
}
