/*
 * Plays the login window through what can be read on it: the fixture opens it, a test scripts the
 * server's answers, lets the platform answer by answerOfPlatform(), taps, and waits with see(). An
 * answer has to be scripted before the tap or login that leads to its request. What the server has
 * been asked is counted with asked(), which shows logins that the screen wouldn't betray. The last
 * two tests need neither server nor window and call the comparison of versions and the check of
 * phone numbers directly.
 */
#include "Player.h"

#include "core/GameApplication.h"
#include "core/net/SocketClient.h"
#include "engine/Director.h"
#include "player/data/ZR_SDKManager.h"
#include "player/data/ZR_ServerList.h"
#include "player/login/AccountForm.h"
#include "player/login/ZR_SceneLoginBackground.h"

#include <algorithm>

class LoginWindows : public PlayerTest
{
protected:
    LoginWindows()
    {
        showLogin();
        see("进入游戏", Match::Whole);
    }

    static void answerOfPlatform() { ZR_SDKManager::getInstance()->login("session"); }

    // Counts over the whole test, not since the last call, so a test either expects the total or
    // compares with a count taken before.
    auto asked(const std::string& beginning)
    {
        return std::ranges::count_if(server.requests(),
                                     [&](auto& line) { return line.starts_with(beginning); });
    }
};

TEST_F(LoginWindows, AfterARefusalThePlayerCanTryAgainAndChooseAnotherAccount)
{
    server.answer("/login_uc_ard", {200, R"({"result":2})"});
    answerOfPlatform();
    see("密码错误");
    EXPECT_FALSE(isShown("区"));
    tap("进入游戏"); // asks the platform once more
    server.answer("/login_uc_ard", {200, R"({"result":0,"accid":7,"server_list":"2,赤壁,3,h,1"})"});
    answerOfPlatform();
    see("赤壁");

    tap("更换");
    tap("游客登录");
    see("密码：");
    tap("确定");
    see("guest1");

    server.answer(10001, "reply 10002: u16 3");
    tap("进入游戏");
    see("登录已过期");
    // The account may have been asked for already when it was chosen, hence the difference and not
    // a fixed number.
    const auto before = asked("GET /baseinfo/ account=guest1");
    tap("进入游戏");
    see("区");
    EXPECT_EQ(asked("GET /baseinfo/ account=guest1"), before + 1);
}

// The platform logs in by itself each time.
TEST_F(LoginWindows, WhoComesBackFindsTheAccountThatHeUsedLast)
{
    tap("更换");
    tap("游客登录");
    tap("确定");
    ZR_SDKManager::getInstance()->goLogout();
    see("guest1");
    answerOfPlatform();
    see("区");
    EXPECT_EQ(asked("GET /baseinfo/ account=guest1"), 2);

    tap("更换");
    tap("平台账号");
    EXPECT_FALSE(isShown("区"));
    answerOfPlatform();
    see("区");
    EXPECT_TRUE(isShown("平台账号"));
    ZR_SDKManager::getInstance()->goLogout();
    see("平台账号");
}

// The platform has two accounts for him, and takes its time. He doesn't wait for it.
TEST_F(LoginWindows, WhoPlaysWithHisOwnAccountStaysWhenThePlatformLetsHimIn)
{
    accounts::create({"guanyu", accounts::digest("abc123")}, "", director::runningScene(), [] {});
    pass(1);
    // The form now holds liubei's name and stored password. type() replaces just the name, and the
    // login succeeds because both accounts have the same password.
    accounts::remember({"liubei", accounts::digest("abc123")});
    server.refuseStrangers();
    tap("更换");
    type(0, "guanyu"); // the dots of the stored password stand for his, too
    tapIn("guanyu", "登录");
    tap("区");
    // The stored digest must go out as it is. If the form took its dots for a typed password,
    // another digest would stand here.
    EXPECT_EQ(ZR_ServerList::getInstance()->password, accounts::digest("abc123"));
    tap("官渡之战");
    tap("进入游戏");
    comeHome();
    // The platform's answer comes when he is already in the hall, and must not take him out of it.
    answerOfPlatform();
    pass(1);
    EXPECT_TRUE(isShown("麾 下 六 将"));
}

// His account is made, but the login after it fails.
TEST_F(LoginWindows, WhoHasJustRegisteredPlaysAsNobodyElse)
{
    // Logs the platform's account in first, so that there is somebody else as whom the failed
    // login could wrongly go on.
    answerOfPlatform();
    see("区");
    tap("更换");
    tap("注册");
    type(0, "liu bei");
    type(1, "abc123");
    type(2, "abc123");
    tapIn("手机号码（可不填）", "注册");
    see("账号中不能有空格"); // with which no login would accept it
    tap("确定");
    type(0, "liubei");
    server.answer("/baseinfo/", {200, R"({"result":3})"});
    tapIn("手机号码（可不填）", "注册");
    see("服务器繁忙");
    see("liubei");
    server.answer("/baseinfo/", {200, R"({"result":2})"});
    tap("进入游戏");
    see("密码错误");
    // One request follows the registration and one the tap. No 10001 means that the game server
    // was never entered, not even with the platform's account.
    EXPECT_EQ(asked("GET /baseinfo/ account=liubei"), 2);
    EXPECT_EQ(asked("10001"), 0);
}

TEST_F(LoginWindows, AServerStaysChosenAndAnEmptyListIsAskedForAgain)
{
    server.answer("/login_uc_ard", {200, R"({"result":0,"accid":7,"server_list":""})"});
    // The loop below runs until the request has reached the server, so that the list scripted
    // after it is meant for the next request.
    answerOfPlatform();
    while (asked("GET /login_uc_ard") == 0) pass(0.1f);
    server.answer("/login_uc_ard",
                  {200, R"({"result":0,"accid":7,"server_list":"2,赤壁,3,h,1\n2,官渡,4,h,1"})"});
    tap("进入游戏"); // asks the platform
    answerOfPlatform();
    tap("官渡");
    tap("赤壁");
    // Brings the list a second time, after the choice. The half second lets it arrive before the
    // screen is read.
    answerOfPlatform();
    pass(0.5f);
    see("赤壁");
    EXPECT_FALSE(isShown("官渡"));
}

TEST_F(LoginWindows, NothingCanBePressedUntilHeIsInTheGame)
{
    moveAway();
    server.refuseStrangers();
    answerOfPlatform();
    tap("区");
    tap("官渡之战");
    tap("进入游戏");
    // At most 3600 frames of 1/60 s, one minute. The button is tried after every single frame,
    // since a gap of one frame between two steps of the login would be enough for a tap.
    for (int frames = 0; frames < 3600 && !isShown("公 告"); ++frames) {
        live(1 / 60.f);
        const Label* button = findText(*director::runningScene(), "进入游戏");
        const bool isReached = button && touches::enabled() && touches::reach(*button, middleOf(*button));
        // The notices are looked for again, because the frame just lived may have brought them.
        ASSERT_TRUE(!isReached || isShown("公 告")) << frames;
    }
}

TEST_F(LoginWindows, AnAnswerAfterTheWaitLetsNobodyInAnyMore)
{
    server.answer(12301, "after 30 reply 12302: u8 1");
    logIn("官渡之战");
    // 27 and 10 make 37, so the answer due after 30 falls into the second wait, when another
    // server has been chosen. It must not start a login there.
    live(27);
    tap("2区");
    tap("赤壁之战");
    live(10);
    EXPECT_EQ(asked("10001"), 0);
    server.answer(12301, "reply 12302: u8 1");
    tap("进入游戏");
    see("公 告");
}

TEST_F(LoginWindows, AServerThatTakesItsTimeStillLetsHimIn)
{
    server.answer(10001, "ask u32 account, u32 valid_time, str name, str ticket, str mac, u16 server\n"
                         "enter server, account\nafter 12 reply 10002: u16 1, u8 1, u8 1, u8 0");
    logIn("官渡之战");
    // One less than the 12 after which the server answers: the game must still be waiting, without
    // a message of failure.
    live(11);
    EXPECT_FALSE(isShown("连接服务器失败"));
    see("公 告");
}

TEST_F(LoginWindows, AServerThatIsDownIsToldAtOnce)
{
    server.answer("/login_uc_ard", {200, R"({"result":0,"accid":7,"server_list":"2,赤壁,3,127.0.0.1,1"})"});
    answerOfPlatform();
    see("赤壁");
    tap("进入游戏");
    while (SocketClient::getInstance()->isConnecting()) server.poll(1);
    pass(0.3f);
    EXPECT_TRUE(isShown("连接服务器失败"));
    // Takes the one expected error out of the log's complaints; the fixture's destructor accepts
    // none.
    EXPECT_EQ(std::exchange(complaints, {}).size(), 1u);
}

TEST_F(LoginWindows, AClientThatIsTooOldComesToTheVersionCheckAgain)
{
    server.answer(12301, "reply 12302: u8 2");
    logIn("官渡之战");
    EXPECT_EQ(asked("GET /upchk"), 1);
    tap("去更新");
    see("进入游戏");
    EXPECT_EQ(asked("GET /upchk"), 2);
    EXPECT_EQ(asked("10001"), 0);
}

TEST_F(LoginWindows, ANewLordGetsANameAndTheGeneralInView)
{
    logIn("桃园结义");
    see("就此出山");
    // Blanks alone, the wide one included, count as no name. Each message has to be closed before
    // the next name can be typed.
    for (const auto& [name, answer] : {std::pair(" \u3000", "请输入主公的名字"), {"😀", "无法显示的字符"}}) {
        type(0, name);
        tap("就此出山");
        see(answer);
        tap("确定");
    }
    tap("返回");
    tap("进入游戏");
    see("就此出山");
    // The blanks before and within the name are dropped: the server gets 赵云.
    type(0, " 赵 云");
    tap("男");
    tap("就此出山");
    see("请选择追随您的义军主将~~");
    tap("▼");
    EXPECT_EQ(asked("10003 name 赵云, figure 1, platform 4"), 1);

    tap("选为首将");
    see("孙 权");
    tap("是 的");
    see("公 告");
    EXPECT_EQ(asked("10182 type 3"), 1);
}

TEST_F(LoginWindows, WhatTheLordHasChosenBeforeIsNotAskedAgain)
{
    logIn("桃园结义");
    server.answer(10003, "reply 10004: u8 6");
    tap("就此出山");
    see("您在这个服务器上已经有主公了。");
    hearOut("请选择追随您的义军主将");
    server.answer(10182, "reply 10183: u8 2");
    tap("选为首将");
    tap("是 的");
    see("公 告");
}

TEST_F(LoginWindows, NoticesThatComeLateAreStillRead)
{
    server.answer(10302,
                  "after 3 reply 10303: u16 [], u16 [ { u32 1, u16 [ { str \"开服大吉\", str \"notice_1\", "
                  "str \"\" } ] } ]");
    logIn("官渡之战");
    // Has to be seen before the delayed answer replaces it, so the order of these two lines
    // matters.
    see("今日无事");
    see("开服大吉");
}

TEST(Login, VersionsAreComparedNumberByNumber)
{
    // A version without dots is read digit by digit, so 103 equals 1.0.3 and isn't newer. 1.10.0
    // against 1.9.0 tells numbers from text, where "1" would come before "9".
    for (auto& [version, than, newer] : {std::tuple("104", "1.0.3", true),
                                         {"1.0.4", "1.0.3", true},
                                         {"103", "1.0.3", false},
                                         {"1.0.2", "1.0.3", false},
                                         {"1.1", "1.0.3", true},
                                         {"1.9.0", "1.10.0", false},
                                         {"1.10.0", "1.9.0", true},
                                         {"", "1.0.3", false}})
        EXPECT_EQ(isNewer(version, than), newer) << version;
}

TEST(Login, APhoneNumberMayBeMissingButNotWrong)
{
    // The field is optional, so an empty number passes. A plus may stand at the beginning but not
    // inside; 5 digits are too few and 16 too many.
    for (auto& [number, fits] : {std::pair("", true),
                                 {"13800138000", true},
                                 {"+8613800138000", true},
                                 {"12345", false},
                                 {"1234567890123456", false},
                                 {"138+0013800", false},
                                 {"1380013800a", false}})
        EXPECT_EQ(accountform::isPhone(number), fits) << number;
}
