/*
 * Leads the update from a server that fails, past a player who puts it off, to the new file on the
 * disk and the button into the game.
 */
#include "Player.h"

#include "core/GameApplication.h"

TEST_F(PlayerTest, TheUpdateIsOfferedUntilThePlayerTakesIt)
{
    server.answer("/hdv/chn/MiniVer.xml", {503, ""});
    showLogin();
    see("请检查您的网络");

    const std::string version = R"(<Files><Signature Version="1.00.001"/>)";
    server.answer("/hdv/chn/MiniVer.xml", {200, version + "</Files>"});
    // 2097152 bytes are 2 × 1024 × 1024, hence the 2.0MB below.
    server.answer("/hdv/chn/NewVer.xml",
                  {200, version + R"(<File Name="Res/new.txt" Size="2097152"/></Files>)"});
    server.answer("/hdv/chn/Res/new.txt", {200, std::string(2097152, 'x')});
    tap("请检查您的网络");
    see("大小为2.0MB");
    tap("稍后更新");
    tap("更新暂未进行");
    tap("继续更新");
    see("进入游戏", Match::Whole);
    EXPECT_TRUE(files::read(folder.path("Res/new.txt")));
}
