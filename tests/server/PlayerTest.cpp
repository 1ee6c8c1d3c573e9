/*
 * Plays through what happens to a lord, from login and creation to rewards, contests, clocks set
 * back and the talk of the world. Most tests start a Server, connect a Client, change the lord's
 * state with a short script, let time pass and compare the bytes that arrive. Time moves by
 * `server.pass` or by a clock of the test's own, and the server works while `frames` reads, so
 * earlier news must be drained before the part that counts. Tables of `Telling` do the same for
 * rules that can be summed up in one number.
 */
#include "localserver/script/Tables.h"
#include "tests/server/Client.h"

#include <gtest/gtest.h>

#include <span>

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

// Builds the payload of a login: two numbers of four bytes, 1001 and 1, then texts that each
// follow their length in two bytes, with the server's number before the last. The zero ahead of
// the ticket's length is the end of "name\0", so a ticket must be shorter than 256 bytes. The `s`
// suffix keeps the zeros, at which a plain literal would end.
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
        // The literal is split because \5 followed by the digit 1 would be read as the single
        // octal escape \51.
        client.ask(12301, "\0\5"
                          "1.0.3"s);
        client.ask(10001, account(id));
        const auto entered = client.frames();
        // The indexes below need all three replies, so the test stops here if one is lacking. They
        // come in the order of the questions.
        ASSERT_EQ(entered.size(), 3u);
        EXPECT_EQ(entered[1], (Client::Frame{12302, "\1"}));
        const bool isNew = id == '\3';
        EXPECT_EQ(entered[2], (Client::Frame{10002, isNew ? "\0\1\0\0\0"s : "\0\1\1\1\0"s}));
        if (isNew) {
            // The lengths are octal and count bytes: \11 is 9, for three characters of three bytes
            // each, and \6 is two characters. The first name is refused with 3, the second
            // accepted with 1.
            client.ask(10003, "\0\11云中鹤\1\0\4"s); // who is on the ladder
            client.ask(10003, "\0\6阿斗\1\0\4"s);
            client.ask(10182, "\0\1"s);
            EXPECT_EQ(client.frames(),
                      (std::vector<Client::Frame>{{10004, "\3"}, {10004, "\1"}, {10183, "\1"}}));
        }

        // The requests are sent in one go and answered during the single `frames` below, as
        // happens when a client loads without waiting for each reply.
        for (const uint16_t message : loading) client.ask(message);
        client.ask(10302, "\0\0\0\0"s);
        client.ask(12920, "\0"s);
        for (const char kind : {'\1', '\2'}) client.ask(11601, {&kind, 1});
        for (const char channel : {'\2', '\1', '\0'}) client.ask(10153, {&channel, 1});
        int count = 0;
        // Replies are counted as they come, so a message that arrives twice counts twice.
        for (auto& [message, payload] : client.frames()) count += counted.contains(message);
        EXPECT_GE(count, 18);
        EXPECT_EQ(server.complaints(), std::deque<std::string>());

        // The same connection logs in again. For the newcomer the reply has changed from the one
        // above, because his lord exists by now.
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
    // The text searched for has 15 characters, after which the 32 of the ticket begin.
    const std::string ticket = login.substr(login.find("login_ticket\":\"") + 15, 32);
    Client client(server, server.ports().game);
    // The wrong ticket goes first and has the right length, so its refusal is about what it says.
    // The right one is then accepted on the same connection.
    for (const auto& [shown, result] : {std::pair(std::string(32, '0'), '\2'), {ticket, '\1'}}) {
        client.ask(10001, account('\1', shown));
        EXPECT_EQ(client.frames().at(0).payload.substr(0, 2), (std::string{'\0', result})) << login;
    }
}

// Each file of each lord can be carried out for an empty-handed client: what it names exists, and what it sends fits.
TEST(Players, HaveAnAnswerInEveryFile)
{
    // Takes the server's place as Caller: the clock moves at once, messages are dropped, and
    // whoever enters is the player under test. The scripts thus run without a socket.
    struct Listener : Caller {
        int64_t clockTime() const override { return int64_t(clock.now()); }
        void pass(int64_t seconds) override { clock.pass(double(seconds)); }
        void send(uint16_t, const std::string&) override {}
        void later(int64_t, std::function<void()> action) override
        {
            // Planned actions run at once, without waiting. One planned from within another still
            // runs, at depth 2; a third inside that is dropped, which ends chains that plan
            // themselves anew.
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
    // Long enough that a request can read its fields, which all come out as zeros.
    const std::string nothing(1000, '\0');
    for (const char* folder : {"newcomer", "lord12", "lord60"}) {
        // Set before anything runs, since `enter` hands out this pointer.
        listener.player = &game.player(folder, 0);
        Words words;
        game.run(*listener.player, compile("known", known, words));
        for (const uint16_t message : listener.player->scripts.requests()) {
            // Each request has a Turn of its own, but the player is shared, so later requests meet
            // what earlier ones have done to him.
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
    // Level 4 brings no title at either rank tried here with it; level 12 brings the second at
    // rank 2277 and also the third at 1803. The title is set back to 1 each time, so the last case
    // must tell both steps, one after the other.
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

TEST(Players, HearAtOnceWhatComesBackToThem)
{
    Server server;
    Client client(server, server.ports().game);
    server.run("set explores = 0\nset next_supply = now + 60");
    client.ask(10101);
    client.frames();
    // The waits add up to 50, 70 and 360 seconds. The first supply is due at 60, so the first wait
    // brings nothing and the second brings one; by 360 the next has come too.
    for (const auto& [seconds, explores] : {std::pair(50, ""s), {20, "\1"s}, {290, "\2"s}}) {
        server.pass(seconds);
        std::string told;
        for (const auto& [message, payload] : client.frames())
            if (message == 10115) told += payload[0];
        EXPECT_EQ(told, explores);
    }
}

// Before the login his line is somebody else's, who has been answered a beat.
TEST(Players, HearOfTheirOwnStrengthAlone)
{
    Server server;
    Client client(server, server.ports().game);
    // Gives the lord of the line before the login a strength that stands out, and makes his supply
    // due, so that news of it would be heard if it still went to this connection.
    server.run("set energy = 77\nset next_supply = now");
    client.ask(10013);
    client.ask(10001, account('\3'));
    client.ask(10101);
    client.frames();
    server.pass(400);
    for (const auto& [message, payload] : client.frames())
        EXPECT_TRUE(message != 10114 || payload.starts_with("\0\24"s));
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
    // Two meals a day make 4 in 48 hours. There is a fifth if he came in the middle of one, which
    // then comes round again at the end. In the other hours the answer is 3.
    EXPECT_GE(meals, 4);
    EXPECT_LE(meals, 5) << "he came while one went on";
}

// Contests wait for a lord who has left without a word, and don't stay for ever where they stood when he was saved.
TEST(Players, FindTheContestsWhereTheyCanTakePart)
{
    Server server;
    // Asks a question and returns one byte of the first reply, so that the state of a contest can
    // be compared as a number.
    const auto state = [&](Client& client, uint16_t question, size_t place) {
        client.ask(question, question == 12920 ? "\0"s : ""s);
        return int(client.frames().at(0).payload.at(place));
    };
    {
        // This client lives until the end of the block. The day that passes afterwards finds the
        // lord gone, with a contest standing at state 3.
        Client client(server, server.ports().game);
        client.ask(10001, account('\2'));
        for (const uint16_t message : {12920, 12922}) client.ask(message, "\0"s);
        client.ask(12101);
        client.frames();
        server.run("set king_state = 3\nset king_end = now");
        client.ask(12120, "\2");
        EXPECT_EQ(client.frames().back().payload, "\5") << "courage comes too late";
    }
    server.pass(86400);
    Client client(server, server.ports().game);
    client.ask(10001, account('\2'));
    client.frames();
    const int waits = state(client, 12920, 0);
    server.pass(600);
    // Ten minutes after his return the contest must still stand where he found it, since he hasn't
    // taken part yet.
    EXPECT_EQ(state(client, 12920, 0), waits);
    EXPECT_NE(state(client, 12101, 4), 3) << "nobody fights any more";
}

TEST(Players, HaveTheTasksThatTheirLevelAllows)
{
    // The first two bytes of the reply are the number of tasks, high byte first: 6 at level 10 and
    // 12 at level 60.
    for (const auto& [level, tasks] : {std::pair(10, 6), {60, 12}}) {
        Server server;
        Client client(server, server.ports().game);
        server.run("set level = " + std::to_string(level));
        client.ask(13601);
        EXPECT_EQ(client.frames().at(0).payload.substr(0, 2), "\0"s + char(tasks)) << level;
    }
}

// The device's clock was ahead, as after a start without a network, and is right when the server starts again.
TEST(Players, GoOnWhenTheirClockIsSetBack)
{
    for (const int hoursAhead : {8, 365 * 24}) {
        double moment = 1799236800;
        Options options;
        // Captured by reference, so that moving `moment` moves the time of both servers below.
        // They share the save folder, through which the second learns what the first has left.
        options.time = [&] { return moment; };
        options.save = testing::TempDir() + "clock" + std::to_string(getpid());
        {
            Server server(options);
            Client client(server, server.ports().game);
            // Set while the clock is still right. What follows the jump ahead is written with
            // times that lie in the future once the clock is back.
            server.run("clear energy_gifts\nset card_until = today + 20 * 86400");
            moment += hoursAhead * 3600;
            client.ask(10101);
            client.frames();
            server.run("set energy = 0\nset visited_at = now\nat now + 600 send_word(uid 2001, kind 5)");
            // Set back before the block ends, so that the first server also closes with the right
            // time.
            moment -= hoursAhead * 3600;
        }
        Server server(options);
        Client client(server, server.ports().game);
        client.ask(10101);
        client.frames();
        moment += 86400;
        client.ask(10101);
        client.frames();
        // One day after the restart: \x14 is 20 energy, filled up from 0; then one energy gift;
        // then a 1 because the last visit is before today; and \x13 is 19, the card's 20 days less
        // the one that passed. A time left in the future would hold one of these back.
        server.run("push 1: u8 energy, u8 count(energy_gifts), u8 visited_at < today, u8 (card_until - "
                   "today) / 86400");
        EXPECT_EQ(client.frames().back().payload, "\x14\1\1\x13") << hoursAhead;
        // Both rounds use the same folder, so the second must not find the first one's save.
        std::filesystem::remove_all(options.save);
    }
}

// In the end each script tells a number.
struct Telling {
    const char *what, *script;
    uint32_t told;
};

// Runs each script on a fresh server, so that no case sees another's changes. The script's `push
// 1: u32` arrives as message 1, and if several come, the last one counts. The four bytes are
// compared high byte first. A script that pushes nothing leaves `told` empty, which differs even
// from an expected 0.
static void expectTold(std::span<const Telling> cases)
{
    for (const auto& [what, script, number] : cases) {
        Server server;
        Client client(server, server.ports().game);
        server.run(script);
        std::string told;
        for (const auto& [message, payload] : client.frames())
            if (message == 1) told = payload;
        EXPECT_EQ(told,
                  (std::string{char(number >> 24), char(number >> 16), char(number >> 8), char(number)}))
            << what;
        EXPECT_EQ(server.complaints(), std::deque<std::string>()) << what;
    }
}

// What a lord has paid, won or left lying reaches him once, whenever he looks.
TEST(Players, GetWhatTheyAreOwed)
{
    // Several scripts call the same step twice, such as `begin_anew` or `open_house`, so that a
    // reward paid twice would change the sum. Two facts can share a number: at court, 10 * letters
    // + visits is 10 with one letter and no visits left. For the small purchases, 1000 less four
    // times 15 is 940, and the 2 given back make 942. A payment with price 30 counts as 3000 in
    // `charged`.
    constexpr Telling cases[] = {
        {"Changban was won before midnight", R"(
set changban_fight = 0
pass 86400
new_day
push 1: u32 changban_fight)",
         0},
        {"the race for levels ended while he was away", R"(
clear gifts
set exp = 99000000
pass 9 * 86400
begin_anew
begin_anew
push 1: u32 count(gifts))",
         2},
        {"he led in the race for levels for a month", R"(
clear gifts
set exp = 99000000
for day in 1..30
    pass 86400
    begin_anew
    rank_racers
let won = 0
for gift in gifts where gift.value = 21101 set won = won + gift.number
push 1: u32 won)",
         3000},
        {"few firecrackers were his", R"(
set bonus_gold = 0
set fires = 5
set fires_return = 10
pass 180000
begin_anew
begin_anew
push 1: u32 bonus_gold)",
         10},
        {"he left the treasure house before he had opened his chests", R"(
set bonus_gold = 0
set search_score = 30
pass 2000
open_house
open_house
push 1: u32 bonus_gold)",
         70},
        {"he took a part of his gold back, and paid again", R"(
clear friends
set spent_before = gold_used
set paid_before = charged
charge(price 30)
measure_rebates
for rebate in rebates where rebate.id = 1 earn_rebate(rebate)
charge(price 30)
set bonus_gold = 0
pass 300000
begin_anew
push 1: u32 bonus_gold)",
         600},
        {"he left the chest at court", R"(
clear letters
set visits = 5
set visited_at = today - 1
court_begins_anew
court_begins_anew
push 1: u32 10 * count(letters) + visits)",
         10},
        {"he hadn't fetched what his payment had reached when the week was over", R"(
charge(price 30)
set bonus_gold = 0
pass 8 * 86400
measure_activities
measure_activities
push 1: u32 bonus_gold)",
         350},
        {"he had come back, and fetched the first of three gifts", R"(
welcome_back
set return_days = 3
add return_taken(day 1)
set bonus_gold = 0
for day in 1..9
    pass 86400
    when day > 7 new_day
push 1: u32 bonus_gold)",
         100},
        {"his payment was the first of a new week", R"(
pass 8 * 86400
charge(price 30)
for each in activities where each.type = 2 push 1: u32 each.value)",
         3000},
        {"he paid a moment after midnight, for the month card", R"(
pass 86400
charge(price 30)
new_day
push 1: u32 charged - charged_before)",
         3000},
        {"he used his points", R"(
for ware in table "xml/shop/goods.xml" where ware.GoodsID = 102 buy(shop 2, ware, number 1)
measure_activities
for each in activities where each.type = 6 push 1: u32 each.value)",
         820},
        {"he asked for his part of the gold after each small purchase", R"(
set bonus_gold = 1000
set spent_before = gold_used
for once in 1..4
    spend_gold(price 15)
    measure_rebates
    for rebate in rebates where rebate.id = 2 and rebate.amount > 0 earn_rebate(rebate)
push 1: u32 bonus_gold)",
         942},
        {"a ware was sold out", R"(
add purchases(shop 1, goods 6, times 5)
pass 86400
new_day
push 1: u32 count(purchases))",
         0},
        {"the miners' treat ended before their dig", R"(
set buff_until = now + 100
set dig_until = now + 300
set silver = 0
pass 300
mine_dug
push 1: u32 silver)",
         14400},
        {"a login brought a token for recruiting", R"(
set recruit_tokens = 0
for each in table "xml/item/reward_daily.xml" where each.id = 9 pay(reward each)
push 1: u32 recruit_tokens)",
         1},
        {"he had everything explored at once", R"(
set level = 6
clear fresh
for step in 1..35 explore(at_once 1)
push 1: u32 count(fresh) > 9)",
         1},
        {"he had found all hidden shops and all levies", R"(
for place in table "xml/chapter/adventurelist.xml" where place.type = 2 add hidden_shops(id place.id, closes now + 900)
for place in table "xml/chapter/adventurelist.xml" where place.type = 4 add encounters(id place.id)
for step in 1..35 explore(at_once 0)
push 1: u32 count(encounters) > 9)",
         1},
    };
    // Where a script pushes a comparison, such as `count(fresh) > 9`, the expected 1 says that it
    // holds.
    expectTold(cases);
}

TEST(Players, LiveInAWorldThatGoesOn)
{
    // Some numbers again join two facts: 111 is one leader times 100 and eleven members; 10 for
    // the wish is one friend and no words left over. In the first case, the comparison is
    // multiplied by the count, so 10 needs both a newer fight and ten fights kept. For the guild
    // that is looked at, the first 300 calls use up what the members give, and after the clearing
    // 300 more must bring nothing.
    constexpr Telling cases[] = {
        {"the best have fought while he was away", R"(
top_goes_on
let last = last_best
pass 90 * 86400
top_goes_on
push 1: u32 (last_best > last) * count(best_fights))",
         10},
        {"lords have talked for months; what they have said lately is remembered", R"(
for n in 1..500 talk_about(sent now - 1000 + n)
push 1: u32 count(talk) + count(talked))",
         150},
        {"his guild was the second of all, and has won once more", R"(
fill_guild(number 2)
begin_war
set war_from = now - 720
set war_signed = 1
set war_rank = 2
for one in war_own set one.stars = 3
settle_war
push 1: u32 war_rank)",
         1},
        {"he has said yes to somebody whom he had asked himself, and who would rather not have", R"(
clear friends
clear friend_words
add wishes(uid 2025)
befriend(other 2025)
answers_wish(other 2025)
push 1: u32 10 * count(friends) + count(friend_words))",
         10},
        {"his guild is small, and its leader belongs to it", R"(
fill_guild(number 21)
let leaders = 0
for member in members where member.office = 1 set leaders = leaders + 1
push 1: u32 100 * leaders + count(members))",
         111},
        {"he had asked three guilds, and one has taken him in", R"(
for each in guilds where each.uid < 4 set each.asked = 1
taken_in(number 3)
let waits = 0
for each in guilds set waits = waits + each.asked
push 1: u32 waits)",
         0},
        {"all day he has looked at his guild, whose members give once", R"(
fill_guild(number 1)
for look in 1..300 somebody_gives
clear guild_food
for look in 1..300 somebody_gives
push 1: u32 count(guild_food) + count(mine_calls))",
         0},
        {"of six wares that a hidden shop shows two may stay", R"(
add hidden_shops(id 8888)
stock(id 8888)
let most = 0
for batch in 1..40
    clear fresh
    for ware in hidden_wares where count(fresh) < 6 add fresh(id ware.goods)
    stock(id 8888)
    let shown = 0
    let same = 0
    for ware in hidden_wares
        set shown = shown + 1
        for old in fresh where old.id = ware.goods and shown < 7 set same = same + 1
    when same > most set most = same
push 1: u32 most)",
         2},
    };
    // The last case takes the largest overlap of 40 batches, so 2 means that no batch kept more
    // than two wares and that at least one kept two.
    expectTold(cases);
}

TEST(Players, HearTheWorldTalkAllEvening)
{
    constexpr int line = 12603;
    Server server;
    Client client(server, server.ports().game);
    client.ask(12606);
    client.frames();
    for (int hour = 1; hour <= 3; ++hour) {
        // Counted anew for each hour, so that lively talk at the start can't make up for silence
        // later.
        int lines = 0;
        for (int minute = 0; minute < 60; ++minute) {
            // An hour passes minute by minute, and what has come is read each time.
            server.pass(60);
            for (const auto& frame : client.frames()) lines += frame.message == line;
        }
        EXPECT_GT(lines, 20) << "in hour " << hour;
    }
}

TEST(Players, HearWhoIsFirstOnTheLadder)
{
    Server server;
    Client client(server, server.ports().game);
    server.run("take_place(rank 1)");
    client.ask(14507);
    // Drops what was said up to now. The name must come in the 100 seconds that follow.
    client.frames();
    server.pass(100);
    std::string news;
    for (const auto& [message, payload] : client.frames()) news += payload;
    // The name may stand in whichever message brings it, so its bytes are looked for in all
    // payloads together.
    EXPECT_NE(news.find("刘玄德"), std::string::npos);
    EXPECT_EQ(server.complaints(), std::deque<std::string>());
}

// What lords talk about has another name each time; what they lack pieces of comes in pieces.
TEST(Players, HearOfPiecesThatThereAre)
{
    std::set<std::string> names;
    for (const auto& item : table("xml/item/item.xml")->rows) names.insert(text(item->fields["Name"]));
    Server server;
    Client client(server, server.ports().game);
    size_t heard = 0;
    for (int evening = 0; evening < 100; ++evening) {
        // The topics are made anew each evening and sent as one list of texts, which is searched
        // as plain bytes.
        server.run("world_topics\npush 1: u16 [ for each in topics { str each.text } ]");
        for (const auto& [message, said] : client.frames())
            for (size_t at = 0; (at = said.find("碎片", at)) != said.npos; ++at, ++heard) {
                // What is named runs from behind the nearest 的 before it to the end of 碎片, and
                // must be an item's full name. `strlen` gives bytes, as `find` and `substr` count
                // them: 3 for 的 and 6 for 碎片.
                const size_t name = said.rfind("的", at) + strlen("的");
                const std::string pieces = said.substr(name, at + strlen("碎片") - name);
                EXPECT_TRUE(names.contains(pieces)) << pieces;
            }
    }
    // Without this the test would also pass if no pieces were ever mentioned.
    EXPECT_GT(heard, 100u);
}

// Clocks were put back by an hour meanwhile.
TEST(Players, KeepTheirMonthCardForThirtyDays)
{
    Server server;
    Client client(server, server.ports().game);
    // 82800 seconds from `today`, which is less than a whole day. Division that drops the
    // remainder would give 0 days, yet the last day must still be shown as 1 and its gold still be
    // paid.
    server.run("set card_until = today + 86400 - 3600");
    client.ask(13301);
    client.ask(13305);
    const auto answers = client.frames();
    // Bytes 4 and 5 of the first reply hold the days left, high byte first.
    EXPECT_EQ(answers.at(0).payload.substr(4, 2), "\0\1"s) << "days left";
    EXPECT_EQ(answers.back().payload, "\1") << "the gold of the last one";
}
