/*
 * Asks a running server the questions that the client knows, over a real socket, and checks that
 * answers come, that mere looking changes nothing and that overlong lists are still told. The
 * first two tests run once for each saved lord and take their questions from `clientsQuestions`;
 * the third fills its own lists by script. The server moves when the client steps it, so a
 * question has its effect during the `frames` call that follows.
 */
#include "tests/Questions.h"
#include "tests/server/Client.h"

#include <gtest/gtest.h>

#include <regex>
#include <set>

// A question that nothing answers keeps the player waiting. Whatever it asks for, there is an answer, be it a no.
class Messages : public testing::TestWithParam<const char*>
{};

// The lord's name becomes the end of the test's name, so that a failure shows whose save it was.
INSTANTIATE_TEST_SUITE_P(Of, Messages, testing::Values("newcomer", "lord12", "lord60"),
                         [](auto& lord) { return std::string(lord.param); });

TEST_P(Messages, AreAnsweredAsTheClientExpects)
{
    localserver::Options options;
    options.player = GetParam();
    localserver::Server server(options);
    server.run(known);
    Client client(server, server.ports().game);
    const auto all = clientsQuestions();
    EXPECT_GT(all.size(), 200u);
    for (const auto& [id, question] : all) {
        client.ask(uint16_t(id), std::string(64, '\0'));
        std::string heard;
        bool isAnswered = false;
        for (const auto& frame : client.frames()) {
            // One expected answer among the frames is enough, as other news may come with it. All
            // that was heard is kept for the failure's text.
            isAnswered |= question.answers.contains(frame.message);
            heard += " " + std::to_string(frame.message);
        }
        EXPECT_TRUE(isAnswered) << question.name << ", " << id << ", hears" << heard << "; "
                                << (server.complaints().empty() ? "" : server.complaints().back());
    }
}

// What only looks is asked at any time, between two deeds and after a late one. Once it has brought up to date what time has
// changed, it leaves all as it is.
TEST_P(Messages, LeaveAllAsItIsWhereTheClientOnlyLooks)
{
    localserver::Options options;
    options.player = GetParam();
    options.save = testing::TempDir() + "looking" + std::to_string(getpid());
    // Time stands still, so a difference between two saves comes from the question and not from
    // the clock.
    options.time = [] { return 1799236800; };
    localserver::Server server(options);
    server.run(known);
    Client client(server, server.ports().game);
    // Sends the question, lets the server work through it, and returns the save without the traces
    // of his presence, which change with each look.
    const auto ask = [&](int id) {
        client.ask(uint16_t(id), std::string(64, '\0'));
        client.frames();
        static const std::regex presence(
            R"((visit|asked)( =)? \d+|at \d+ somebody_gives\(\)\n)"); // he is looking on
        return std::regex_replace(contentOf(options.save / (options.player + "-0.txt")), presence, "");
    };
    for (const auto& [id, question] : clientsQuestions()) {
        if (!question.onlyLooks) continue;
        const std::string before = ask(id);
        // The first asking may settle what was due; the second must add nothing. Comparing inside
        // EXPECT_TRUE keeps two whole saves out of the failure's text.
        EXPECT_TRUE(ask(id) == before) << question.name << ", " << id;
    }
    std::filesystem::remove_all(options.save);
}

// Months of play: what has outgrown its message is still told, the newest of it at least.
TEST(LongLists, AreTold)
{
    // The smallest and the largest signed number of eight bytes, high byte first.
    const std::string first(8, '\0'), last = "\x7f" + std::string(7, '\xff');
    // All rows share one server, so their order matters: an empty `meanwhile` asks about what the
    // row before it has added. A frame's length has two bytes and ends at 65535, while 40000
    // entries of even two bytes would need 80000.
    const struct {
        const char* meanwhile;
        uint16_t question;
        std::string asks;
    } lists[] = {
        {"for n in 1..3400 add items(uid 700000 + n, type 101)", 10601, ""},
        {"for n in 1..1800 add generals(uid 1000 + n, type 60)", 10401, ""},
        {"for type in 1..40000 add seen(kind 2, type)", 11601, "\2"},
        {"for n in 1..2000 write_letter(text \"久等了\")", 11401, "\1" + first},
        {"", 11430, "\1" + last},
        {"for n in 1..2000 write_report(box 4, flags 16, foe 2020, value n)", 11501, "\4" + first},
        {"", 11510, last + "\4"},
        {"for n in 1..1200 mine_fought(owner lord_name, guard \"\", attacker lord_name, won 1, coin n, "
         "record \"\")",
         13732, ""},
        {"for n in 1..2000 write_word(uid 2020, text \"久等了\")", 11701, ""},
        {"for n in 1..8000 add muted(name lord_name)", 12606, ""},
        {"for n in 1..3000 guild_news(text \"刘备加入了联盟\")", 13230, ""},
        {"for n in 1..6000 add donations(name lord_name, type 1001)", 13232, ""},
        {"for n in 1..2000 add emperor_bets(first lord_name, second lord_name, chosen lord_name)", 12810, ""},
    };
    localserver::Options options;
    options.player = "lord60";
    localserver::Server server(options);
    for (const auto& [meanwhile, question, asks] : lists) {
        server.run(meanwhile);
        Client client(server, server.ports().game);
        client.ask(question, asks);
        size_t told = 0;
        for (const auto& frame : client.frames()) told += frame.payload.size();
        // A bare refusal or an empty list would stay far below this.
        EXPECT_GT(told, 5000u) << question;
    }
    EXPECT_EQ(server.complaints(), std::deque<std::string>());
}
