#include "localserver/Files.h"
#include "tests/server/Client.h"

#include <gtest/gtest.h>

#include <fstream>

using namespace localserver;
using namespace std::string_literals;
using Frames = std::vector<Client::Frame>;
using Lines = std::deque<std::string>;

namespace {

// Answers request 1 with eight bytes, and has one player to whom nothing else happens.
class ServerTest : public testing::Test
{
protected:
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
    ~ServerTest() override { std::filesystem::remove_all(folder); }

    void write(const std::string& name, const std::string& text) { std::ofstream(folder / name) << text; }

    static std::string get(Server& server, int port, const std::string& target)
    {
        Client client(server, port);
        client.send("GET " + target + " HTTP/1.1\r\nHost: here\r\n\r\n");
        const std::string reply = client.read();
        const std::string code = reply.substr(9, 3);
        return code == "200" ? reply.substr(reply.find("\r\n\r\n") + 4) : code;
    }

    const std::filesystem::path folder = testing::TempDir() + "server" + std::to_string(getpid());
    Options options{{}, folder / "players", folder / "files", {}, "lord"};
};

const std::string whole = "\0\r\0\0\2\0\0\0\0\0\0\0\1"s;

}

TEST_F(ServerTest, TakesRequestsHoweverTheyArrive)
{
    Server server(options);
    Client client(server, server.ports().game);
    client.ask(1);
    client.ask(3, "\5");
    client.ask(99);
    for (const char byte : "\0\6\0\0\3\2"s) {
        client.send({&byte, 1});
        server.poll(0);
    }
    EXPECT_EQ(client.frames(), (Frames{{2, "\0\0\0\0\0\0\0\1"s}, {4, "\5"}, {4, "\7"}}));
    EXPECT_EQ(server.requests(), (Lines{"1", "3 more 5", "99", "3 more 2"}));
    EXPECT_EQ(server.complaints(), (Lines{"99: no file answers this request"}));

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
    EXPECT_EQ(answer(Misbehaviour::Short), "\0\t\0\0\2\0\0\0\0"s);
    EXPECT_EQ(answer(Misbehaviour::Flood).size(), 1000 * whole.size());
    EXPECT_EQ(answer(Misbehaviour::Stall), whole.substr(0, whole.size() / 2));
    server.pass(3);
    EXPECT_EQ(client.read(), whole.substr(whole.size() / 2));
    EXPECT_EQ(answer(Misbehaviour::Late), "");
    server.pass(3);
    EXPECT_EQ(client.read(), whole);

    EXPECT_EQ(answer(Misbehaviour::Silent), "");
    EXPECT_EQ(answer(Misbehaviour::Tardy), "");
    client.ask(1);
    EXPECT_EQ(client.read(), whole) << "once is enough";
    server.pass(40);
    EXPECT_EQ(client.read(), whole) << "one was answered late, and one never";

    server.misbehave(Misbehaviour::Bytes);
    client.ask(1);
    for (const char byte : whole) EXPECT_EQ(client.step(), std::string(1, byte));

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

    server.answer(1, "reply 2: u8 3");
    server.pass(60);
    client.ask(1);
    EXPECT_EQ(client.frames(), (Frames{{10, ""}, {2, "\3"}})) << "what has been due comes first";
}

TEST_F(ServerTest, TellsInTimeThoughTheClockIsSetBack)
{
    double moment = 1e9;
    options.time = [&moment] { return moment; };
    Server server(options);
    Client client(server, server.ports().game);
    server.run("after 60 push 9");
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
        EXPECT_EQ(client.wait(whole.size() + 5).size(), whole.size() + 5);
    }
    EXPECT_EQ(server.requests().size(), 100u);
}

TEST_F(ServerTest, KeepsWhatALordHas)
{
    options.save = folder / "save";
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

TEST_F(ServerTest, KeepsWhatWasThereWhenTheDiskIsFull)
{
    options.save = folder / "save";
    Server server(options);
    Client client(server, server.ports().game);
    const auto play = [&](const std::string& account) {
        client.ask(5, "\0\1\0\0\0\x2a"s);
        client.ask(3, "\5");
        client.frames();
        get(server, server.ports().login, "/baseinfo/?account=" + account);
        return std::pair(readFile(options.save / "lord-42.txt"), readFile(options.save / "accounts"));
    };
    const auto before = play("a");
    for (const char* name : {"lord-42.txt.new", "accounts.new"})
        std::filesystem::create_symlink("/dev/full", options.save / name);
    EXPECT_EQ(play("b"), before);
    const auto after = play("c");
    EXPECT_NE(after.first.find("gold = 15"), after.first.npos) << "there is room again";
    EXPECT_NE(after.second.find("\"b\""), after.second.npos);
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
    for (const auto& [seconds, gold] : {std::pair(0, '\0'), {600, '\7'}, {1200, '\15'}}) {
        Server server(options);
        server.pass(seconds);
        Client client(server, server.ports().game);
        client.ask(5, "\0\1\0\0\0\x2a"s);
        client.ask(3, "\0"s);
        EXPECT_EQ(client.frames(), (Frames{{4, {gold}}}))
            << "each once, at its time, and not told to who wasn't there";
        client.ask(7, "");
        client.frames();
    }
}

TEST_F(ServerTest, KeepsALordWhoseScriptsHaveChanged)
{
    options.save = folder / "save";
    std::filesystem::create_directories(options.save);
    write("save/lord-0.txt", "set price = 3\nset gold = 7\nclear wares\nadd wares(uid 1)\n");
    Server server(options);
    Client client(server, server.ports().game);
    client.ask(3, "\1");
    EXPECT_EQ(client.frames(), (Frames{{4, "\b"}}));
    EXPECT_EQ(server.complaints().size(), 1u);
}

TEST_F(ServerTest, LetsEverybodyLogIn)
{
    Server server(options);
    const int port = server.ports().login;
    const auto reply = [&](int id, bool isGuest, const std::string& history) {
        return R"({"accid":)" + std::to_string(id) + R"(,"is_guest":)" + (isGuest ? "1" : "0") +
               R"(,"login_history":")" + history + R"(","login_ticket":"ticket)" + std::to_string(id) +
               R"(","result":0,"server_list":"2,桃园,1,127.0.0.1,)" + std::to_string(server.ports().game) +
               R"(","valid_time":"86400"})";
    };
    EXPECT_EQ(get(server, port, "/login_uc_ard?sessionID=a"), reply(1001, false, ""));
    const auto guest = [](int number) {
        return R"({"account":"guest)" + std::to_string(number) + R"(","password":"guest","result":1})";
    };
    EXPECT_EQ(get(server, port, "/guest?devid=1"), guest(2));
    EXPECT_EQ(get(server, port, "/guest?devid=1"), guest(2)) << "he is known by his device";
    EXPECT_EQ(get(server, port, "/baseinfo/?account=guest2&loginkey=1"), reply(1002, true, ""));
    EXPECT_EQ(get(server, port, "/bind?account=guest2&newaccount=%E5%88%98"), R"({"result":0})");
    EXPECT_EQ(get(server, port, "/bind?account=a&newaccount=%E5%88%98"), R"({"result":1})") << "it is taken";
    EXPECT_EQ(get(server, port, "/create/?account=%E5%88%98"), R"({"result":1})");
    for (const char* id : {"1", "2", "1"}) get(server, port, "/select?accid=1002&serverID="s + id);
    EXPECT_EQ(get(server, port, "/baseinfo/?account=%e5%88%98"), reply(1002, false, "1,2"));
    EXPECT_EQ(get(server, port, "/create/?account=guest5"), R"({"result":0})");
    EXPECT_EQ(get(server, port, "/guest?devid=1"), guest(6))
        << "guest2 has registered, and guest5 is another";
    EXPECT_EQ(get(server, port, "/elsewhere"), "404");
    EXPECT_EQ(get(server, port, "/pay?price=1)&server=1&player=1"), "400");
    EXPECT_EQ(get(server, port, "/pay?price=1&server=1&player=1"), "404") << "nobody plays him";

    server.answer("/baseinfo/", {500, ""});
    EXPECT_EQ(get(server, port, "/baseinfo/?account=a"), "500");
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
    for (const char* name : {"../secret", "%2e%2e/secret", "pictures", "none.xml"})
        EXPECT_EQ(file(name), "404") << name;
    EXPECT_EQ(file("/" + (folder / "secret").string()), "404");

    server.misbehave(Misbehaviour::FailingFile);
    EXPECT_EQ(file("pictures/b.png"), "404");
    EXPECT_EQ(file("a.xml"), "first");
    server.misbehave(Misbehaviour::WrongName);
    EXPECT_EQ(file("NewVer.xml"), "<Files><File Name=\"../a.xml\"/><File Name=\"pictures/b.png\"/></Files>");
    server.misbehave(Misbehaviour::BrokenList);
    EXPECT_EQ(file("NewVer.xml"), "<Files><File Name=\"a.xml\"/><File");
}

TEST_F(ServerTest, RefusesWhatIsNoRequest)
{
    Server server(options);
    const std::pair<std::string, const char*> requests[] = {
        {"nonsense\r\n\r\n", "400"},
        {"GET http://else/where HTTP/1.1\r\n\r\n", "400"},
        {"DELETE /select HTTP/1.1\r\n\r\n", "405"},
        {"POST /create/ HTTP/1.1\r\ncontent-length: 99999999\r\n\r\n", "413"},
        {"POST /create/ HTTP/1.1\r\nTransfer-Encoding: chunked\r\n\r\n", "501"},
        {"GET /" + std::string(20000, 'a'), "431"},
        {"POST /create/ HTTP/1.1\r\nContent-Length: 9\r\n\r\naccount=a", "200"},
    };
    for (auto& [request, code] : requests) {
        Client client(server, server.ports().login);
        client.send(request);
        EXPECT_EQ(client.read().substr(9, 3), code) << request.substr(0, 60);
        EXPECT_FALSE(client.isOpen());
    }
}
