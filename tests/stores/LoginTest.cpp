/*
 * Runs the account requests against a login service inside the test itself, and checks what the
 * player is told, what is sent and what is kept on the device. A request starts with a window and
 * a callback. Since the service and the game share one thread, the tests have to poll the service
 * and draw frames in turn until an answer or a message arrives. The address and the salts come
 * from the environment, and the server list is a singleton, so the fixture sets the former before
 * each test and destroys the latter after it.
 */
#include "core/MD5.h"
#include "engine/Scheduler.h"
#include "engine/files/Files.h"
#include "engine/files/Http.h"
#include "engine/files/Json.h"
#include "engine/nodes/Node.h"
#include "localserver/Server.h"
#include "player/data/Accounts.h"
#include "player/data/ZR_ServerList.h"

#include "Upstairs.h"

#include <sys/socket.h>

using accounts::Account;

// A device with an account, and the login service on this machine.
class Login : public TablesTest
{
protected:
    Login()
    {
        setenv("GAME_LOGIN_SERVICE", ("127.0.0.1:" + std::to_string(server.ports().login)).c_str(), 1);
        // The salt has to be there before digest() is called below, because it goes into the
        // digest.
        setenv("GAME_PASSWORD_SALT", "pepper", 1);
        setenv("GAME_LOGIN_SALT", "salt", 1);
        guan.password = accounts::digest("green dragon");
        // The time goes into the login key, so it stands still to make the key predictable.
        scheduler::setNow(1700000000);
    }
    ~Login() override
    {
        // The list also holds the account and the password of the last login, which would reach
        // the next test.
        ZR_ServerList::destroyInstance();
        scheduler::setNow(0);
    }

    // What the player hears of it; "yes" when it has worked.
    std::string outcome(const std::function<void(Object* window, accounts::Then)>& ask)
    {
        // Held here so that the window outlives the request.
        const auto window = make<Node>();
        bool worked = false;
        // Emptied first, so that a message found below belongs to this request.
        upstairs::asked.clear();
        ask(window, [&] { worked = true; });
        // Real time, since the scheduler's own clock has been set by the fixture. It ends the wait
        // if no answer comes.
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (!worked && upstairs::asked.empty() && std::chrono::steady_clock::now() < end) {
            // The wheel has to turn during the whole wait and stop with the answer, whether that
            // is a yes or an excuse.
            EXPECT_TRUE(upstairs::isWheelTurning());
            server.poll(1);
            frame();
        }
        EXPECT_FALSE(upstairs::isWheelTurning());
        return worked ? "yes" : upstairs::asked.back();
    }

    localserver::Server server;
    // The digest is filled in by the constructor, once the salt is set.
    Account guan{"关羽", {}};
};

TEST_F(Login, TheNewestServerComesFirstUnlessThePlayerWasElsewhere)
{
    auto* list = ZR_ServerList::getInstance();
    // Gives the ids in the order of the list, then a bar and the id of the default server, or 0 if
    // there is none.
    const auto read = [&](const std::string& servers, const std::string& history) {
        Json::Value reply;
        reply["server_list"] = servers;
        reply["login_history"] = history;
        list->initList(reply);
        std::string ids;
        for (auto& server : list->servers) ids += std::to_string(server.id) + ' ';
        return ids + "| " + std::to_string(list->defaultServer() ? list->defaultServer()->id : 0);
    };
    const std::string three = "2,甲,5,10.0.0.1,80\n1,乙,9,game.example,81\n3,丙,7,h,82";
    // Sorted by id from high to low, whatever the order of the lines. Without a history the first
    // is the default.
    EXPECT_EQ(read(three, ""), "9 7 5 | 9");
    EXPECT_EQ(list->servers[0].address, "game.example:81");
    // The first id of the history that is still on the list wins: 4 is missing, so it is 7.
    EXPECT_EQ(read(three, "4,7,5"), "9 7 5 | 7"); // the fourth is no more
    // A line without address and port is dropped, and the line break at the end adds no empty
    // server.
    EXPECT_EQ(read("2,甲,5\n1,乙,9,h,81\n", ""), "9 | 9");
    EXPECT_EQ(read("", "5"), "| 0");
    EXPECT_EQ(list->getNowServerName(), " ");

    // The same data in one text, its parts divided by &: the history, the servers after a leading
    // "3,", and the ticket. Of the history only 7 is on the list.
    list->parseServerList("2,7,4&3," + three + "&a ticket");
    EXPECT_EQ(list->servers.size(), 3);
    EXPECT_EQ(list->defaultServer()->id, 7);
    EXPECT_EQ(list->loginTicket, "a ticket");
    // An empty text also clears the servers read before.
    list->parseServerList("");
    EXPECT_EQ(list->defaultServer(), nullptr);
}

TEST_F(Login, EachQuestionHasItsOwnYesAndItsOwnExcuses)
{
    const auto logIn = [&](auto* window, auto then) { accounts::logIn(guan, window, then); };
    const auto byPlatform = [](auto* window, auto then) { accounts::logInByPlatform("7", window, then); };
    const auto create = [&](auto* window, auto then) { accounts::create(guan, "", window, then); };
    const auto change = [&](auto* window, auto then) { accounts::changePassword(guan, "x", window, then); };
    const auto guest = [](auto* window, auto then) {
        // This callback gets two arguments, which are dropped so that the guest fits into the
        // table.
        accounts::makeGuest(window, [then](auto&, auto&) { then(); });
    };
    // The yes isn't the same number everywhere: 0 for most, 1 for a guest and 3 for a changed
    // password, where 0 is a failure. The other replies are broken in different ways: no JSON at
    // all, JSON that is no object, or nothing.
    const struct {
        std::function<void(Object*, accounts::Then)> ask;
        std::string path, reply, outcome;
    } cases[] = {
        {logIn, "/baseinfo/", R"({"result":0})", "yes"},
        {logIn, "/baseinfo/", R"({"result":1})", "toast 账号不存在。"},
        {logIn, "/baseinfo/", "<html>", "toast 登录服务暂时没有回应，请稍后再试。"},
        {byPlatform, "/login_uc_ard", R"({"result":0})", "yes"},
        {byPlatform, "/login_uc_ard", "[]", "toast 无法连接登录服务，请检查网络。"},
        {accounts::askServers, "/server_list", R"({"result":0})", "yes"},
        {accounts::askServers, "/server_list", "", "toast 登录失败，请检查网络后再试。"},
        {guest, "/guest", R"({"result":1})", "yes"},
        {guest, "/guest", R"({"result":0})", "toast 游客账号创建失败，请稍后再试。"},
        {create, "/create/", R"({"result":0})", "yes"},
        {create, "/create/", R"({"result":1})", "toast 该账号已被注册，请换一个。"},
        {create, "/create/", "", "box 温馨提示|登录服务暂时没有回应，请稍后再试。"},
        {change, "/change_password/", R"({"result":3})", "yes"},
        {change, "/change_password/", R"({"result":0})", "toast 登录服务暂时没有回应，请稍后再试。"},
    };
    for (auto& [ask, path, reply, expected] : cases) {
        server.answer(path, {200, reply});
        EXPECT_EQ(outcome(ask), expected) << path << ' ' << reply;
    }
    // The body says yes, but the status counts first.
    server.answer("/baseinfo/", {500, R"({"result":0})"});
    EXPECT_EQ(outcome(logIn), "toast 登录服务暂时没有回应，请稍后再试。");
}

TEST_F(Login, APasswordIsProvedNotSent)
{
    EXPECT_EQ(guan.password, GetMD5Code("green dragonpepper"));
    // Name, digest, time and login salt in this order. The service can build the same key from the
    // digest it got when the account was made.
    const std::string key = GetMD5Code("关羽" + guan.password + "1700000000" + "salt");
    EXPECT_EQ(outcome([&](auto* window, auto then) { accounts::create(guan, "", window, then); }), "yes");
    const Account guessed{guan.name, accounts::digest("red hare")};
    EXPECT_EQ(outcome([&](auto* window, auto then) { accounts::logIn(guessed, window, then); }),
              "toast 密码错误。");
    EXPECT_EQ(outcome([&](auto* window, auto then) { accounts::logIn(guan, window, then); }), "yes");
    // Neither the password nor its digest is among the parameters, just the key made from them.
    EXPECT_EQ(server.requests().back(),
              "GET /baseinfo/ account=关羽 curtime=1700000000 devid= loginkey=" + key + " version=");
    EXPECT_EQ(ZR_ServerList::getInstance()->password, guan.password);

    // The & would end the parameter if it weren't escaped on the way. The key is the same as
    // before because the time stands still.
    outcome([&](auto* window, auto then) { accounts::changePassword(guan, "new&", window, then); });
    EXPECT_EQ(server.requests().back(),
              "GET /change_password/ account=关羽 curtime=1700000000 loginkey=" + key + " newpassword=new&");
}

// By a service whose address begins with https://.
TEST_F(Login, CanBeInSecret)
{
    // Port 0 lets the system choose a free one, which is then asked for.
    localserver::Door door(0);
    setenv("GAME_LOGIN_SERVICE", ("https://127.0.0.1:" + std::to_string(door.port())).c_str(), 1);
    const auto window = make<Node>();
    accounts::logIn(guan, window, [] {});
    localserver::Socket visitor;
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    char first = 0;
    // No frame is drawn in this loop, so the connection has to come about without the game's main
    // loop.
    while (!first && std::chrono::steady_clock::now() < end) {
        if (!visitor) visitor = door.visitor();
        // The call doesn't wait: it gives -1 while nothing has come, and the loop tries again.
        if (visitor && recv(visitor.handle(), &first, 1, MSG_DONTWAIT) < 1) first = 0;
    }
    // A TLS handshake record begins with this byte, while a plain request would begin with the G
    // of GET.
    EXPECT_EQ(first, 0x16) << "the greeting of TLS";
    // The handshake is never answered, so the request is ended here, while its window still
    // exists.
    http::shutDown();
}

TEST_F(Login, ThePlatformsLateAnswerDoesntTakeThePlaceOfHisOwnAccount)
{
    const auto window = make<Node>();
    accounts::logInByPlatform("session", window, [] {});
    accounts::remember(guan); // who has logged in meanwhile
    while (upstairs::isWheelTurning()) server.poll(1), frame();
    // remember() doesn't fill this field, so anything in it would come from the late answer.
    EXPECT_EQ(ZR_ServerList::getInstance()->account, "");
}

TEST_F(Login, TheLastAccountIsRememberedWhateverItsName)
{
    EXPECT_EQ(accounts::remembered().name, "");
    // The second name is made of characters that have a meaning in XML and must come back
    // unchanged.
    for (const std::string name : {"张飞", R"(<"a" & 'b'>)"}) {
        accounts::remember({name, "digest"});
        EXPECT_EQ(accounts::remembered().name, name);
    }
    accounts::remember({"liu", "00ff"});
    // Compared to the byte, with both spaces before ServerID.
    EXPECT_EQ(files::read(folder.path("info.xml")),
              "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n"
              "<AccountInfo>\n"
              "\t<Info Account=\"liu\" Password=\"00ff\"  ServerID=\"-1\"/>\n"
              "</AccountInfo>\n");

    // The file is first written under this name, and a directory in its place makes the writing
    // fail.
    std::filesystem::create_directories(folder.path("info.xml.part")); // so that nothing can be written
    accounts::remember({"guest1", "ff"});
    EXPECT_EQ(accounts::remembered().name, "guest1") << "until the game ends";
    std::filesystem::remove(folder.path("info.xml.part"));
    accounts::remember({"guest2", "ff"});
    EXPECT_EQ(accounts::remembered().name, "guest2");
}
