#include "Player.h"

#include "core/GameApplication.h"
#include "core/Request.h"
#include "core/SocketHeartBit.h"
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
        enter();
    }

    void enter()
    {
        logIn("官渡之战");
        comeHome();
    }

    void loseServer()
    {
        server.misbehave(Misbehaviour::Close);
        SocketClient::getInstance()->heartBit().cs_account_heart();
        see("服务器断开");
        server.misbehave(Misbehaviour::None);
    }
};

TEST_F(Reconnecting, LeadsHomeAgain)
{
    loseServer();
    tap("确定");
    comeHome();
}

TEST_F(Reconnecting, TellsWhoIsRefusedWhy)
{
    loseServer();
    server.answer(10001, "reply 10002: u16 4");
    tap("确定");
    see("帐号被封禁.");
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

TEST_F(Reconnecting, LeavesNoStoreDeaf)
{
    const auto heard = [this] {
        pass(1);
        std::vector<int> heard;
        for (uint16_t id = 10000; id < 15000; ++id)
            if (SocketClient::getInstance()->receive(Request(id).frame())) heard.push_back(id);
        return heard;
    };
    const auto before = heard();
    backToLogin();
    enter();
    EXPECT_EQ(heard(), before);
}

TEST_F(Reconnecting, LeavesNothingBehindHoweverOftenOneLogsOutAndIn)
{
    const auto bytesAfter = [this](int logouts) {
        for (; logouts > 0; --logouts) {
            backToLogin();
            enter();
        }
        return mallinfo2().uordblks;
    };
    const auto before = bytesAfter(2);
    EXPECT_LT(bytesAfter(8), before + 60000); // half of it is the server's diary
}
