#include "tests/server/Client.h"

#include <gtest/gtest.h>

using namespace localserver;
using namespace std::string_literals;

namespace {

// What the client asks for while it loads, and the replies that it counts until there are 18.
constexpr uint16_t loading[] = {10101, 11801, 13301, 10401, 10601, 10604, 14301, 10411, 10201, 10512,
                                10710, 10701, 12007, 12101, 10901, 11101, 11001, 11420, 11901, 11943,
                                11360, 11301, 11250, 12450, 14201, 10124, 10518, 12606, 12801, 11945,
                                10128, 12701, 13101, 11951, 11959, 14401, 14501, 10801, 14507, 11701};
const std::set<uint16_t> counted = {10102, 10154, 10202, 10303, 10412, 10451, 10460, 10470,
                                    10513, 10519, 10605, 10702, 10711, 10802, 10902, 11002,
                                    11102, 11602, 12008, 12102, 12103, 14027, 14402, 14507};

std::string account(char server, const std::string& ticket = "ticket")
{
    return "\0\0\3\xe9\0\0\0\1\0\4name\0"s.append(1, char(ticket.size())) + ticket +
           "\0\3mac\0"s.append(1, server) + "\0\6device"s;
}

}

// A newcomer creates his lord; the others come straight home. No request goes unanswered or misunderstood.
TEST(Players, ComeHome)
{
    for (const char id : {'\1', '\2', '\3'}) {
        Server server;
        Client client(server, server.ports().game);
        client.ask(10013);
        client.ask(12301, "\0\5"
                          "1.0.3"s);
        client.ask(10001, account(id));
        const auto entered = client.frames();
        ASSERT_EQ(entered.size(), 3u);
        EXPECT_EQ(entered[1], (Client::Frame{12302, "\1"}));
        const bool isNew = id == '\3';
        EXPECT_EQ(entered[2], (Client::Frame{10002, isNew ? "\0\1\0\0\0"s : "\0\1\1\1\0"s}));
        if (isNew) {
            client.ask(10003, "\0\6阿斗\1\0\4"s);
            client.ask(10182, "\0\1"s);
            EXPECT_EQ(client.frames(), (std::vector<Client::Frame>{{10004, "\1"}, {10183, "\1"}}));
        }

        for (const uint16_t message : loading) client.ask(message);
        client.ask(10302, "\0\0\0\0"s);
        client.ask(12920, "\0"s);
        for (const char kind : {'\1', '\2'}) client.ask(11601, {&kind, 1});
        for (const char channel : {'\2', '\1', '\0'}) client.ask(10153, {&channel, 1});
        int count = 0;
        for (auto& [message, payload] : client.frames()) count += counted.contains(message);
        EXPECT_GE(count, 18);
        EXPECT_EQ(server.complaints(), std::deque<std::string>());

        client.ask(10001, account(id));
        EXPECT_EQ(client.frames().at(0).payload, "\0\1\1\1\0"s) << "the lord is there at the next login";
    }
}

// Accounts are numbered, so that anybody can name one. What its login has been given proves who he is.
TEST(Players, AreLetInWithTheirTicket)
{
    Server server;
    server.refuseStrangers();
    Client browser(server, server.ports().login);
    browser.send("GET /login_uc_ard HTTP/1.1\r\n\r\n");
    const std::string login = browser.read();
    const std::string ticket = login.substr(login.find("login_ticket\":\"") + 15, 32);
    Client client(server, server.ports().game);
    for (const auto& [shown, result] : {std::pair(std::string(32, '0'), '\2'), {ticket, '\1'}}) {
        client.ask(10001, account('\1', shown));
        EXPECT_EQ(client.frames().at(0).payload.substr(0, 2), (std::string{'\0', result})) << login;
    }
}

// Each file of each lord can be carried out for an empty-handed client: what it names exists, and what it sends fits.
TEST(Players, HaveAnAnswerInEveryFile)
{
    struct Listener : Caller {
        int64_t clockTime() const override { return int64_t(clock.now()); }
        void pass(int64_t seconds) override { clock.pass(double(seconds)); }
        void send(uint16_t, const std::string&) override {}
        void later(int64_t, std::function<void()> action) override
        {
            if (++depth < 3) action(); // some go on for ever
            --depth;
        }
        Player& enter(int64_t, int64_t) override { return *player; }
        Clock clock;
        Player* player;
        int depth = 0;
    } listener;
    Diary diary;
    Game game("localserver/players", {}, listener.clock, diary);
    const std::string nothing(1000, '\0');
    for (const char* folder : {"newcomer", "lord12", "lord60"}) {
        listener.player = &game.player(folder, 0);
        for (const uint16_t message : listener.player->scripts.requests()) {
            Turn turn{listener, listener.player, nothing, {}, {}};
            EXPECT_NO_THROW((*listener.player->scripts.request(message))(turn)) << folder << ' ' << message;
        }
    }
}

TEST(Players, RiseInRankByTheirLevelAndTheirPlaceOnTheLadder)
{
    Server server;
    Client client(server, server.ports().game);
    client.ask(10801);
    client.frames();
    for (const auto& [deed, titles] : {std::pair("set level = 4\ntake_place(rank 2277)", ""s),
                                       {"set level = 12\ntake_place(rank 2277)", "\2"s},
                                       {"set level = 12\ntake_place(rank 1803)", "\2\3"s}}) {
        server.run("set title = 1\n"s + deed);
        std::string told;
        for (const auto& [message, payload] : client.frames())
            if (message == 10121) told += payload;
        EXPECT_EQ(told, titles) << deed;
    }
}

// There is lunch or dinner at every hour, and each of them once.
TEST(Players, FindATableLaidWheneverTheyCome)
{
    Server server;
    Client client(server, server.ports().game);
    int meals = 0;
    for (int hour = 0; hour < 48; ++hour) {
        client.ask(10126);
        const auto answer = client.frames().back();
        ASSERT_TRUE(answer.payload == "\1" || answer.payload == "\3") << hour;
        meals += answer.payload == "\1";
        server.pass(3600);
    }
    EXPECT_GE(meals, 4);
    EXPECT_LE(meals, 5) << "he came while one went on";
}

// Contests wait for a lord who has left without a word, and don't stay for ever where they stood when he was saved.
TEST(Players, FindTheContestsWhereTheyCanTakePart)
{
    Server server;
    const auto state = [&](Client& client, uint16_t question, size_t place) {
        client.ask(question, question == 12920 ? "\0"s : ""s);
        return int(client.frames().at(0).payload.at(place));
    };
    {
        Client client(server, server.ports().game);
        client.ask(10001, account('\2'));
        for (const uint16_t message : {12920, 12922}) client.ask(message, "\0"s);
        client.ask(12101);
        client.frames();
        server.run("set king_state = 3\nset king_end = now");
    }
    server.pass(86400);
    Client client(server, server.ports().game);
    client.ask(10001, account('\2'));
    client.frames();
    const int waits = state(client, 12920, 0);
    server.pass(600);
    EXPECT_EQ(state(client, 12920, 0), waits);
    EXPECT_NE(state(client, 12101, 4), 3) << "nobody fights any more";
}

TEST(Players, HaveTheTasksThatTheirLevelAllows)
{
    for (const auto& [level, tasks] : {std::pair(10, 6), {60, 12}}) {
        Server server;
        Client client(server, server.ports().game);
        server.run("set level = " + std::to_string(level));
        client.ask(13601);
        EXPECT_EQ(client.frames().at(0).payload.substr(0, 2), "\0"s + char(tasks)) << level;
    }
}

// What a lord has paid, won or left lying reaches him once, whenever he looks. In the end each script tells what he has.
TEST(Players, GetWhatTheyAreOwed)
{
    struct Case {
        const char *what, *script;
        uint32_t has;
    };
    constexpr Case cases[] = {
        {"Changban was won before midnight",
         "set changban_fight = 0\npass 86400\nnew_day\npush 1: u32 changban_fight", 0},
        {"the race for levels ended while he was away",
         "clear letters\nset exp = 99000000\npass 180000\nbegin_anew\nbegin_anew\npush 1: u32 count(letters)",
         1},
        {"few firecrackers were his",
         "set bonus_gold = 0\nset fires = 5\nset fires_return = 10\npass 180000\nbegin_anew\nbegin_anew\n"
         "push 1: u32 bonus_gold",
         10},
        {"he left the treasure house before he had opened his chests",
         "set bonus_gold = 0\nset search_score = 30\npass 2000\nopen_house\nopen_house\n"
         "push 1: u32 bonus_gold",
         70},
        {"he took a part of his gold back, and paid again",
         "set spent_before = gold_used\nset paid_before = charged\ncharge(price 30)\nmeasure_rebates\n"
         "for rebate in rebates where rebate.id = 1 earn_rebate(rebate)\ncharge(price 30)\n"
         "set bonus_gold = 0\npass 300000\nbegin_anew\npush 1: u32 bonus_gold",
         600},
        {"his payment was the first of a new week",
         "pass 8 * 86400\ncharge(price 30)\nfor each in activities where each.type = 2 push 1: u32 "
         "each.value",
         3000},
        {"he used his points",
         "for ware in table \"xml/shop/goods.xml\" where ware.GoodsID = 102 buy(shop 2, ware, number 1)\n"
         "measure_activities\nfor each in activities where each.type = 6 push 1: u32 each.value",
         820},
        {"a ware was sold out",
         "add purchases(shop 1, goods 6, times 5)\npass 86400\nnew_day\npush 1: u32 count(purchases)", 0},
        {"the miners' treat ended before their dig",
         "set buff_until = now + 100\nset dig_until = now + 300\nset silver = 0\npass 300\nmine_dug\n"
         "push 1: u32 silver",
         14400},
        {"he had everything explored at once",
         "set level = 6\nclear fresh\nfor step in 1..35 explore(at_once 1)\npush 1: u32 count(fresh) > 9", 1},
    };
    for (const auto& [what, script, has] : cases) {
        Server server;
        Client client(server, server.ports().game);
        server.run(script);
        std::string told;
        for (const auto& [message, payload] : client.frames())
            if (message == 1) told = payload;
        EXPECT_EQ(told, (std::string{char(has >> 24), char(has >> 16), char(has >> 8), char(has)})) << what;
        EXPECT_EQ(server.complaints(), std::deque<std::string>()) << what;
    }
}
