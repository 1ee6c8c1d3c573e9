#include "Player.h"

#include "core/GameApplication.h"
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
            logIn("官渡之战");
            comeHome();
        }
        return mallinfo2().uordblks;
    };
    const auto before = bytesAfter(2);
    EXPECT_LT(bytesAfter(8), before + 60000); // half of it is the server's diary
}
