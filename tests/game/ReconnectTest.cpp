#include "Player.h"

#include "campaign/data/ZR_ChapterManager.h"
#include "core/GameApplication.h"
#include "core/net/Request.h"
#include "core/net/SocketClient.h"
#include "core/net/SocketHeartBit.h"
#include "player/data/ZR_SDKManager.h"

#include <malloc.h>

using localserver::Misbehaviour;

// A lord at home, whose server may go.
class Reconnecting : public PlayerTest
{
protected:
    Reconnecting()
    {
        showLogin();
        logIn();
    }

    void logIn()
    {
        PlayerTest::logIn("官渡之战");
        comeHome();
    }

    void loseServer()
    {
        server.misbehave(Misbehaviour::Close);
        SocketClient::getInstance()->heartBit().cs_account_heart();
        see("服务器断开");
        server.misbehave(Misbehaviour::None);
    }

    // The messages that somebody listens for. None of them is handled, since the connection goes with it.
    static std::vector<int> heard()
    {
        auto* client = SocketClient::getInstance();
        std::vector<int> ids;
        for (int id = 10000; id < 15000; ++id)
            if (client->receive(Request(uint16_t(id)).frame())) ids.push_back(id);
        client->disconnect();
        return ids;
    }
};

TEST_F(Reconnecting, LeadsHomeAgain)
{
    loseServer();
    tap("确定");
    comeHome();
}

// Though a wheel turns when the line is lost, and a window's clock asks the server for news.
TEST_F(Reconnecting, IsOfferedOverEverything)
{
    constexpr int ignored = 19999;
    server.answer(ignored, "");
    const auto clock = make<Node>();
    ask(clock, Request(ignored), 60);
    loseServer();
    ask(clock, Request(ignored), 60);
    tap("确定");
    comeHome();
}

// The line isn't good yet: it breaks once more, or the server is silent.
TEST_F(Reconnecting, IsOfferedAgainAsLongAsItFails)
{
    loseServer();
    for (const auto& [how, message] :
         {std::pair(Misbehaviour::Close, 12302), {Misbehaviour::Silent, 12301}}) {
        server.misbehave(how, uint16_t(message));
        tap("确定");
        pass(1);
        see("服务器断开");
        server.misbehave(Misbehaviour::None);
    }
    tap("确定");
    comeHome();
}

TEST_F(Reconnecting, StillTellsOfHisPayment)
{
    server.run("charge(price 10)");
    see("充值成功！");
    SocketClient::getInstance()->heartBit().cs_autoconnect(); // as after a long absence
    see("公 告");
    see("充值成功！");
    tap("确定");
    comeHome();
    EXPECT_FALSE(isShown("充值成功！"));
}

TEST_F(Reconnecting, TellsFirstWhatTheFightHasBroughtThatHeWasWatching)
{
    ZR_ChapterManager::getInstance()->cs_battle_challenge(1);
    see("列陣");
    loseServer();
    tap("确定");
    see("获得奖励");
    pass(5);
    tap("确定");
    comeHome();
}

TEST_F(Reconnecting, TellsWhoIsRefusedWhy)
{
    loseServer();
    server.answer(10001, "reply 10002: u16 4");
    tap("确定");
    see("帐号被封禁。");
    see("进入游戏");
}

TEST_F(Reconnecting, IsNoMatterAnyMoreAfterALogout)
{
    loseServer();
    ZR_SDKManager::getInstance()->logout(); // on the platform's own page
    see("进入游戏");
    pass(1);
    EXPECT_FALSE(isShown("服务器断开"));
}

TEST_F(Reconnecting, LeavesNothingBehindHoweverOftenOneLogsOutAndIn)
{
    const auto bytesAfter = [this](int logouts) {
        for (; logouts > 0; --logouts) {
            backToLogin();
            logIn();
        }
        return mallinfo2().uordblks;
    };
    const auto before = bytesAfter(2);
    EXPECT_LT(bytesAfter(8), before + 80000); // most of it is the server's diary
}

TEST_F(Reconnecting, AndLoggingOutLeavesNoStoreDeaf)
{
    const auto all = heard(); // and the connection is lost
    ASSERT_GT(all.size(), 50u);
    for (int round = 0; round < 10; ++round) {
        const bool reconnects = round % 4 < 2, logsOut = round % 4 > 0;
        if (reconnects) tap("确定");
        if (logsOut) backToLogin(); // from anywhere: the box, the way back, the home screen
        logsOut ? logIn() : comeHome();
        EXPECT_EQ(heard(), all) << "round " << round;
    }
}
