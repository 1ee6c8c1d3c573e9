/*
 * Starts a real server on scripts and files in a temporary folder and talks to it through its
 * game, login, version and download ports. Tests send frames or HTTP requests with a client, then
 * compare the bytes, the server's own records or the files it has saved. Time is moved by passing
 * seconds or by a clock the test holds, so nobody has to wait. Saving is tested by ending one
 * server and starting another on the same folder, often after damaging what the first left there.
 */
#include "core/MD5.h"
#include "localserver/Files.h"
#include "tests/server/Client.h"

#include <gtest/gtest.h>

#include <fstream>
#include <json/json.h>
#include <sys/stat.h>

using namespace localserver;
using namespace std::string_literals;
using Frames = std::vector<Client::Frame>;
using Lines = std::deque<std::string>;

namespace {

// Answers request 1 with eight bytes, and has one player to whom nothing else happens.
class ServerTest : public testing::Test
{
protected:
    // A script in players is named after the request it answers: 1.txt replies with message 2, and
    // 3.txt adds to gold and replies with message 4. The lord's own start.txt sets the server's
    // name again, over the common one. "secret" lies beside the served folder and not in it, so
    // that a test can try to reach it.
    ServerTest()
    {
        std::filesystem::create_directories(folder / "players/common");
        std::filesystem::create_directories(folder / "players/lord");
        std::filesystem::create_directories(folder / "files/pictures");
        write("players/common/start.txt",
              "set server_id = 1\nset server_name = \"\"\nset server_status = 2\nset gold = 0");
        write("players/common/1.txt", "reply 2: u64 1");
        write("players/common/3.txt", "ask u8 more\nset gold = gold + more\nreply 4: u8 gold");
        write("players/common/5.txt", "ask u16 server, u32 account\nenter server, account");
        write("players/lord/start.txt", "set server_name = \"桃园\"");
        write("files/NewVer.xml", "<Files><File Name=\"a.xml\"/><File Name=\"pictures/b.png\"/></Files>");
        write("files/a.xml", "first");
        write("files/pictures/b.png", "second");
        write("secret", "nobody's business");
    }
    // Every test of this process uses the same folder name, so files left behind would turn up in
    // the next one.
    ~ServerTest() override { std::filesystem::remove_all(folder); }

    void write(const std::string& name, const std::string& text) { std::ofstream(folder / name) << text; }

    // Returns the body if the code is 200, and otherwise the code itself. The code stands behind
    // the nine characters "HTTP/1.1 "; a shorter reply makes substr throw, which fails the test.
    static std::string get(Server& server, int port, const std::string& target)
    {
        Client client(server, port);
        client.send("GET " + target + " HTTP/1.1\r\nHost: 127.0.0.1\r\n\r\n");
        const std::string reply = client.read();
        const std::string code = reply.substr(9, 3);
        return code == "200" ? reply.substr(reply.find("\r\n\r\n") + 4) : code;
    }

    // Must stay above the options, which are built from it.
    const std::filesystem::path folder = testing::TempDir() + "server" + std::to_string(getpid());
    Options options{{}, folder / "players", folder / "files", {}, "lord"};
};

std::set<std::string> onDisk; // whatever would outlast a power cut

// The whole answer to request 1: two bytes of length, a zero, two bytes of message number and the
// u64 1. The length counts itself and the rest of the head, so it is 5 + 8 = 13, written as \r.
const std::string whole = "\0\r\0\0\2\0\0\0\0\0\0\0\1"s;

}

// The server calls this one in place of the system's.
extern "C" int fsync(int file)
{
    // Notes the path that the open file has at this moment, which for a save is still the one
    // ending in ".part". Nothing is flushed, and success is reported.
    onDisk.insert(std::filesystem::read_symlink("/proc/self/fd/" + std::to_string(file)));
    return 0;
}

TEST_F(ServerTest, TakesRequestsHoweverTheyArrive)
{
    Server server(options);
    Client client(server, server.ports().game);
    client.ask(1);
    client.ask(3, "\5");
    client.ask(99);
    // The poll after each byte makes the server see the frame in six pieces. It must answer only
    // after the last one, with gold 5 + 2 = 7.
    for (const char byte : "\0\6\0\0\3\2"s) {
        client.send({&byte, 1});
        server.poll(0);
    }
    EXPECT_EQ(client.frames(), (Frames{{2, "\0\0\0\0\0\0\0\1"s}, {4, "\5"}, {4, "\7"}}));
    EXPECT_EQ(server.requests(), (Lines{"1", "3 more 5", "99", "3 more 2"}));
    EXPECT_EQ(server.complaints(), (Lines{"99: no file answers this request"}));

    // A length of 4 ends before the message number does, as the head alone takes 5 bytes.
    client.send("\0\4\0\0"s);
    client.read();
    EXPECT_FALSE(client.isOpen()) << "after a frame without a message nothing can be trusted";
}

TEST_F(ServerTest, MisbehavesWhenTold)
{
    Server server(options);
    Client client(server, server.ports().game);
    const auto answer = [&](Misbehaviour how) {
        server.misbehave(how);
        client.ask(1);
        return client.read();
    };
    EXPECT_EQ(answer(Misbehaviour::Twice), whole + whole);
    // The length is 9 and fits what is sent, so the frame is well formed, but half of the u64 is
    // lacking.
    EXPECT_EQ(answer(Misbehaviour::Short), "\0\t\0\0\2\0\0\0\0"s);
    EXPECT_EQ(answer(Misbehaviour::Flood).size(), 1000 * whole.size());
    EXPECT_EQ(answer(Misbehaviour::Stall), whole.substr(0, whole.size() / 2));
    server.pass(3);
    EXPECT_EQ(client.read(), whole.substr(whole.size() / 2));
    EXPECT_EQ(answer(Misbehaviour::Late), "");
    server.pass(3);
    EXPECT_EQ(client.read(), whole);

    // Three requests are made here and one answer comes at once. Forty seconds later a single one
    // follows, the tardy one, since the silent one is gone for good.
    EXPECT_EQ(answer(Misbehaviour::Silent), "");
    EXPECT_EQ(answer(Misbehaviour::Tardy), "");
    client.ask(1);
    EXPECT_EQ(client.read(), whole) << "once is enough";
    server.pass(40);
    EXPECT_EQ(client.read(), whole) << "one was answered late, and one never";

    server.misbehave(Misbehaviour::Bytes);
    client.ask(1);
    for (const char byte : whole) EXPECT_EQ(client.step(), std::string(1, byte));

    // The number is that of the answer and not of the request: request 3 is answered by message 4,
    // request 1 by message 2.
    server.misbehave(Misbehaviour::Close, 4);
    client.ask(1);
    EXPECT_EQ(client.read(), whole) << "only message 4 is treated badly";
    client.ask(3, "\1");
    client.read();
    EXPECT_FALSE(client.isOpen());

    server.misbehave(Misbehaviour::Refuse);
    EXPECT_FALSE(Client(server, server.ports().game).isOpen());
    server.misbehave(Misbehaviour::None);
    EXPECT_TRUE(Client(server, server.ports().game).isOpen());
}

TEST_F(ServerTest, ObeysItsTest)
{
    Server server(options);
    server.run("set gold = 7");
    Client client(server, server.ports().game);
    server.run("push 9: u8 gold\nafter 60 push 10");
    EXPECT_EQ(client.frames(), (Frames{{9, "\7"}}));

    // Takes the place of 1.txt, which would have answered with the u64 1.
    server.answer(1, "reply 2: u8 3");
    server.pass(60);
    client.ask(1);
    EXPECT_EQ(client.frames(), (Frames{{10, ""}, {2, "\3"}})) << "what has been due comes first";
}

TEST_F(ServerTest, TellsInTimeThoughTheClockIsSetBack)
{
    double moment = 1e9;
    // The clock is held by reference, so changing the variable moves the server's time.
    options.time = [&moment] { return moment; };
    Server server(options);
    Client client(server, server.ports().game);
    server.run("after 60 push 9");
    // Lets the server deliver and note the time before the clock goes back. The wait must count on
    // from there: 60 seconds after the jump it is over, though the clock still shows nearly eight
    // hours less than at the start.
    client.frames();
    moment -= 8 * 3600;
    EXPECT_EQ(client.frames(), Frames());
    moment += 60;
    EXPECT_EQ(client.frames(), (Frames{{9, ""}}));
}

TEST_F(ServerTest, ServesOnAThreadOfItsOwn)
{
    Server server(options);
    server.start();
    Client client(server, server.ports().game);
    for (int i = 0; i < 100; ++i) {
        client.ask(1);
        server.run("push 9");
        // 13 bytes of answer and 5 of a push without payload. Either may come first as two threads
        // are at work, so only the sum is compared.
        EXPECT_EQ(client.wait(whole.size() + 5).size(), whole.size() + 5);
    }
    EXPECT_EQ(server.requests().size(), 100u);
}

TEST_F(ServerTest, KeepsWhatALordHas)
{
    options.save = folder / "save";
    // The second server finds 5 gold in the save and adds 5, hence \n, which is 10. The requests
    // enter server 1 with accounts 42 and 43 (0x2a, 0x2b).
    for (const char gold : {'\5', '\n'}) {
        Server server(options);
        Client client(server, server.ports().game);
        client.ask(5, "\0\1\0\0\0\x2a"s);
        client.ask(3, "\5");
        EXPECT_EQ(client.frames(), (Frames{{4, {gold}}}));
        client.ask(5, "\0\1\0\0\0\x2b"s);
        client.ask(3, "\0"s);
        EXPECT_EQ(client.frames(), (Frames{{4, "\0"s}})) << "another account has a lord of its own";
    }
}

// Letters and talk, and what opens an account.
TEST_F(ServerTest, KeepsItForThePlayerAlone)
{
    options.save = folder / "save";
    // With this mask a file made in the usual way could be read by everybody, so the server has to
    // narrow the rights itself. The old mask is set back before the checks, because a failing
    // ASSERT leaves the test at once.
    const mode_t usual = umask(022);
    Server server(options);
    Client client(server, server.ports().game);
    client.ask(3, "\7");
    client.frames();
    get(server, server.ports().login, "/guest?devid=1");
    umask(usual);
    for (const char* name : {"lord-0.txt", "accounts"}) {
        struct stat file {};
        ASSERT_EQ(stat((options.save / name).c_str(), &file), 0) << name;
        EXPECT_EQ(file.st_mode & 077, 0u) << name;
    }
}

TEST_F(ServerTest, KeepsWhatWasThereWhenTheDiskIsFull)
{
    options.save = folder / "save";
    Server server(options);
    Client client(server, server.ports().game);
    // Adds 5 gold to the lord of account 42 and opens an account, so both files have something new
    // to save, and returns what they hold afterwards.
    const auto play = [&](const std::string& account) {
        client.ask(5, "\0\1\0\0\0\x2a"s);
        client.ask(3, "\5");
        client.frames();
        get(server, server.ports().login, "/create/?account=" + account);
        return std::pair(readFile(options.save / "lord-42.txt"), readFile(options.save / "accounts"));
    };
    const auto before = play("a");
    // Every write to /dev/full fails for lack of room. A save goes to the ".part" file first, so
    // the links make it fail there while the old file stays whole.
    for (const char* name : {"lord-42.txt.part", "accounts.part"})
        std::filesystem::create_symlink("/dev/full", options.save / name);
    EXPECT_EQ(play("b"), before);
    // Request 1 changes nothing, yet the 5 + 5 gold must now reach the file. The test never
    // removes the links itself; the server must have done away with them after the failure.
    client.ask(1);
    client.frames();
    EXPECT_NE(readFile(options.save / "lord-42.txt").find("gold = 10"), std::string::npos)
        << "there is room again, and it is written though nothing has changed since";
    const auto after = play("c");
    EXPECT_NE(after.first.find("gold = 15"), after.first.npos);
    // Account "b" was opened while nothing could be written; it has been kept in memory and goes
    // out together with "c".
    EXPECT_NE(after.second.find("\"b\""), after.second.npos);
}

// The newest save may have the old one's name before anything of it is on the disk.
TEST_F(ServerTest, KeepsALordWhenThePowerFails)
{
    options.save = folder / "save";
    const auto save = options.save / "lord-0.txt", broken = options.save / "lord-0.txt.broken";
    // Each call is a new server on the same save, which adds 5 gold. The result tells which save
    // it has read, and the complaints whether it had to fall back.
    const auto play = [&](char gold, size_t complaints) {
        Server server(options);
        Client client(server, server.ports().game);
        client.ask(3, "\5");
        EXPECT_EQ(client.frames(), (Frames{{4, {gold}}}));
        EXPECT_EQ(server.complaints().size(), complaints);
    };
    play('\5', 0);
    EXPECT_TRUE(onDisk.contains(save.string() + ".part")) << "it had no other to fall back on";
    // An empty file under the right name is what a power cut can leave if the name reaches the
    // disk before the contents. The older save with 5 gold must step in, so the next answer is 10.
    std::filesystem::resize_file(save, 0);
    play('\n', 1);
    // Cut in the middle this time: the older save has 10, so the answer is 15 (\17), and the
    // damaged file is put aside with its 10 bytes. The run after that finds a good save and has
    // nothing to complain about.
    std::filesystem::resize_file(save, 10);
    play('\17', 1);
    EXPECT_EQ(std::filesystem::file_size(broken), 10u) << "it isn't written over";
    play('\24', 0);

    // With neither save usable the lord starts anew from 0 gold, and this is complained about too.
    std::filesystem::remove(save.string() + ".safe");
    std::filesystem::resize_file(save, 0);
    play('\5', 1);
}

TEST_F(ServerTest, DoesWhatWasToComeWhileHeWasAway)
{
    options.save = folder / "save";
    write("players/lord/start.txt", "at now + 60 present");
    write("players/common/present.txt", "set gold = gold + 1");
    write("players/common/7.txt", "at now + 60 wage(days 3)\nreply 8");
    write(
        "players/common/wage.txt",
        "takes days\nset gold = gold + days\nwhen days > 1 at now + 60 wage(days days - 1)\npush 8: u8 gold");
    // The present gives 1 once, and each request 7 brings 3 + 2 + 1 = 6 over three minutes. So the
    // second server must tell 0 + 1 + 6 = 7, and the third 7 + 6 = 13 (\15). Each wage is counted
    // from when the last was due; no message 8 may arrive, as those were due before he came.
    for (const auto& [seconds, gold] : {std::pair(0, '\0'), {600, '\7'}, {1200, '\15'}}) {
        Server server(options);
        server.pass(seconds);
        Client client(server, server.ports().game);
        client.ask(5, "\0\1\0\0\0\x2a"s);
        client.ask(3, "\0"s);
        EXPECT_EQ(client.frames(), (Frames{{4, {gold}}}))
            << "each once, at its time, and not told to who wasn't there";
        // Sets the next wages going; reading the frames makes sure the request has been dealt with
        // before this server ends.
        client.ask(7, "");
        client.frames();
    }
}

TEST_F(ServerTest, KeepsALordWhoseScriptsHaveChanged)
{
    options.save = folder / "save";
    std::filesystem::create_directories(options.save);
    // No start script knows price or wares any more. Gold is read all the same, giving 7 + 1 = 8
    // (\b), and the three unknown lines make one complaint together.
    write("save/lord-0.txt", "set price = 3\nset gold = 7\nclear wares\nadd wares(uid 1)\n");
    Server server(options);
    Client client(server, server.ports().game);
    client.ask(3, "\1");
    EXPECT_EQ(client.frames(), (Frames{{4, "\b"}}));
    EXPECT_EQ(server.complaints().size(), 1u);
}

// Who has been refused isn't heard any more, whatever he has sent behind his first question.
TEST_F(ServerTest, HangsUpOnStrangers)
{
    Server server(options);
    server.refuseStrangers();
    server.answer(10001, "enter 1, 1001");
    Client client(server, server.ports().game);
    // Three frames in one go: message 0x5020, which isn't the way in, then 10001, which would have
    // let him enter, and a request that would change gold. The first decides, so neither of the
    // others may have any effect.
    client.send("\0\5\0P "s + "\0\5\0\x27\x11"s + "\0\6\0\0\3\2"s);
    EXPECT_EQ(client.read(), "");
    EXPECT_FALSE(client.isOpen());
    EXPECT_TRUE(server.changes().empty());
}

// Other programs' lines must leave it enough files to save the lord, and enough memory.
TEST_F(ServerTest, HangsUpOnWhoIsSilentOrNeverReads)
{
    double now = 1e9;
    options.time = [&now] { return now; };
    Server server(options);
    server.refuseStrangers();
    server.answer(10001, "enter 1, 1001");
    server.answer(1, "reply 2: u16 [ for n in 1..30000 u16 n ]");
    Client lord(server, server.ports().game), stranger(server, server.ports().game);
    Client browser(server, server.ports().download);
    lord.ask(10001);
    lord.read();
    // All three lines have been silent for 90 seconds; only the lord has entered, and so only he
    // may stay.
    now += 90;
    for (Client* each : {&lord, &stranger, &browser}) each->read();
    EXPECT_TRUE(lord.isOpen()) << "he may think as long as he likes";
    EXPECT_FALSE(stranger.isOpen());
    EXPECT_FALSE(browser.isOpen());

    // One flooded answer is 1000 frames of 60007 bytes, about 60 MB, and he reads nothing while he
    // asks. The server must hang up instead of storing it all.
    server.misbehave(Misbehaviour::Flood);
    for (int i = 0; i < 100; ++i) lord.ask(1);
    lord.read();
    EXPECT_FALSE(lord.isOpen());
}

TEST_F(ServerTest, OpensAnAccountToWhoKnowsItsPassword)
{
    options.save = folder / "save";
    std::filesystem::create_directories(options.save);
    // These lines have no password at their end. Such an account opens to any password until it is
    // given one.
    write("save/accounts",
          "1001 0 \"1\" \"old\" \"\"\n1002 1 \"\" \"guest2\" \"1\"\n"); // from before there were any
    setenv("GAME_LOGIN_SALT", "salt", 1);
    setenv("GAME_PASSWORD_SALT", "pepper", 1);
    // Optional, so that the test can end it and start another on the same save. The salts must be
    // in the environment by the time they are used.
    std::optional<Server> server(options);
    const auto ask = [&](const std::string& question) {
        Json::Value reply;
        std::istringstream(get(*server, server->ports().login, question)) >> reply;
        return reply;
    };
    // The login key is the MD5 of name, password, curtime and salt in a row, so the "7" here must
    // match the curtime in the query.
    const auto key = [](const std::string& name, const std::string& password) {
        return "account=" + name + "&curtime=7&loginkey=" + GetMD5Code(name + password + "7salt");
    };
    // Puts both outcomes in one number: the account's number if the result is 0, and otherwise the
    // result made negative.
    const auto logIn = [&](const std::string& name, const std::string& password) {
        const Json::Value reply = ask("/baseinfo/?" + key(name, password));
        return reply["result"].asInt() ? -reply["result"].asInt() : reply["accid"].asInt();
    };
    constexpr int unknown = -1, wrong = -2;

    EXPECT_EQ(logIn("liu", "a"), unknown);
    EXPECT_EQ(ask("/create/?account=liu&password=a")["result"], 0);
    EXPECT_EQ(ask("/create/?account=liu&password=b")["result"], 1) << "it is taken";
    EXPECT_EQ(logIn("liu", "b"), wrong);
    EXPECT_EQ(ask("/change_password/?newpassword=c&" + key("liu", "b"))["result"], 2);
    // For a change of password 3 means done, unlike elsewhere, where 0 does. The new server must
    // then know "c" and refuse "a".
    EXPECT_EQ(ask("/change_password/?newpassword=c&" + key("liu", "a"))["result"], 3);
    server.reset();
    server.emplace(options);
    EXPECT_EQ(logIn("liu", "a"), wrong);
    EXPECT_EQ(logIn("liu", "c"), 1003);

    EXPECT_EQ(logIn("old", "any"), 1001);
    EXPECT_EQ(ask("/change_password/?newpassword=a&" + key("old", "any"))["result"], 3);
    EXPECT_EQ(logIn("old", "any"), wrong) << "it has got one";

    EXPECT_EQ(logIn("guest2", "as before"), 1002);
    const Json::Value guest = ask("/guest?devid=1");
    EXPECT_EQ(guest["account"], "guest2") << "he is known by his device";
    EXPECT_EQ(ask("/guest?devid=1"), guest);
    EXPECT_EQ(logIn("guest2", "as before"), wrong);
    // A guest gets his password in plain form, but logs in with the MD5 of it and the other salt.
    const std::string password = GetMD5Code(guest["password"].asString() + "pepper");
    EXPECT_EQ(logIn("guest2", password), 1002);
    const std::string binds = "/bind?newaccount=%E5%88%98&newpassword=d&";
    // The new name is percent-encoded UTF-8. Binding needs the guest's valid key, and afterwards
    // the old name with the old password no longer opens anything.
    EXPECT_NE(ask(binds + key("guest2", "guessed"))["result"], 0);
    EXPECT_EQ(ask(binds + key("guest2", password))["result"], 0);
    EXPECT_EQ(ask(binds + key("liu", "c"))["result"], 1) << "it is taken";
    EXPECT_EQ(logIn("guest2", password), wrong);
    EXPECT_EQ(ask("/create/?account=guest6&password=a")["result"], 0);
    EXPECT_EQ(ask("/guest?devid=1")["account"], "guest7") << "guest2 has registered, and guest6 is another";
    unsetenv("GAME_LOGIN_SALT");
    unsetenv("GAME_PASSWORD_SALT");
}

TEST_F(ServerTest, TellsWhoLogsInWhereHeCanPlay)
{
    options.loginRoot = "/word";
    Server server(options);
    const int port = server.ports().login;
    // Server 1 is chosen twice but may stand in the history only once.
    for (const char* id : {"1", "2", "1"}) {
        get(server, port, "/word/login_uc_ard?sessionID=a");
        get(server, port, "/word/select?accid=1001&serverID="s + id);
    }
    const std::string reply = get(server, port, "/word/login_uc_ard?sessionID=a");
    const std::string servers =
        R"("server_list":"2,桃园,1,127.0.0.1,)" + std::to_string(server.ports().game) + '"';
    // The ticket between the two halves isn't known beforehand, so only what surrounds it is
    // compared.
    EXPECT_TRUE(reply.starts_with(R"({"accid":1001,"is_guest":0,"login_history":"1,2","login_ticket":")"));
    EXPECT_TRUE(reply.ends_with(R"("result":0,)" + servers + R"(,"valid_time":"86400"})"));
    EXPECT_EQ(get(server, port, "/word/server_list"), R"({"result":0,)" + servers + '}') << "and no ticket";
    EXPECT_EQ(get(server, port, "/login_uc_ard?sessionID=a"), "404") << "who hasn't been told the word";
    EXPECT_EQ(get(server, port, "/word/elsewhere"), "404");
    EXPECT_EQ(get(server, port, "/word/pay?price=1)&server=1&player=1"), "400");
    EXPECT_EQ(get(server, port, "/word/pay?price=1&server=1&player=1"), "404") << "nobody plays him";

    // A prepared answer goes by the path without the root, while the request still needs it.
    server.answer("/baseinfo/", {500, ""});
    EXPECT_EQ(get(server, port, "/word/baseinfo/?account=a"), "500");
    EXPECT_EQ(get(server, server.ports().version, "/upchk?proj_id=1"),
              R"({"type":"0","version":"103","url":""})");
}

TEST_F(ServerTest, HandsOutFilesOfItsFolderOnly)
{
    Server server(options);
    const auto file = [&](const std::string& name) {
        return get(server, server.ports().download, "/hdv/chn/" + name);
    };
    EXPECT_EQ(file("pictures/b.png"), "second");
    // The second name is the first in percent-encoding, so it has to be judged after decoding. A
    // folder is no file either.
    for (const char* name : {"../secret", "%2e%2e/secret", "pictures", "none.xml"})
        EXPECT_EQ(file(name), "404") << name;
    // Joining a std::filesystem path with an absolute one drops the left side, so this name would
    // lead straight to the secret.
    EXPECT_EQ(file("/" + (folder / "secret").string()), "404");
    EXPECT_EQ(file(std::string(300, 'a')), "404") << "longer than any file's name";

    server.misbehave(Misbehaviour::FailingFile);
    EXPECT_EQ(file("pictures/b.png"), "404");
    EXPECT_EQ(file("a.xml"), "first");
    server.misbehave(Misbehaviour::WrongName);
    EXPECT_EQ(file("NewVer.xml"), "<Files><File Name=\"../a.xml\"/><File Name=\"pictures/b.png\"/></Files>");
    server.misbehave(Misbehaviour::BrokenList);
    // The list has 64 characters and is cut after 32, in the middle of its second entry.
    EXPECT_EQ(file("NewVer.xml"), "<Files><File Name=\"a.xml\"/><File");
}

TEST_F(ServerTest, RefusesWhatIsNoRequest)
{
    Server server(options);
    // Too large a body is refused by its announced length, before any of it comes, and too long a
    // head without waiting for its end. The header's name counts in lower case too.
    const std::pair<std::string, const char*> requests[] = {
        {"nonsense\r\n\r\n", "400"},
        {"GET http://else/where HTTP/1.1\r\n\r\n", "400"},
        {"DELETE /select HTTP/1.1\r\n\r\n", "405"},
        {"POST /create/ HTTP/1.1\r\ncontent-length: 99999999\r\n\r\n", "413"},
        {"POST /create/ HTTP/1.1\r\nTransfer-Encoding: chunked\r\n\r\n", "501"},
        {"GET /" + std::string(20000, 'a'), "431"},
        {"POST /create/ HTTP/1.1\r\nContent-Length: 9\r\n\r\naccount=a", "200"},
        {"GET /guest HTTP/1.1\r\nHost: localhost:12380\r\nSec-Fetch-Site: none\r\n\r\n", "200"},
        // A page that the player's browser shows has it ask, also under a name of its own for this machine.
        {"GET /guest HTTP/1.1\r\nHost: elsewhere.example\r\n\r\n", "403"},
        {"GET /guest HTTP/1.1\r\nHost: 127.0.0.1\r\nOrigin: https://elsewhere.example\r\n\r\n", "403"},
        {"GET /guest HTTP/1.1\r\nHost: 127.0.0.1\r\nSec-Fetch-Site: cross-site\r\n\r\n", "403"},
    };
    for (auto& [request, code] : requests) {
        Client client(server, server.ports().login);
        client.send(request);
        EXPECT_EQ(client.read().substr(9, 3), code) << request.substr(0, 60);
        EXPECT_FALSE(client.isOpen());
    }
}
