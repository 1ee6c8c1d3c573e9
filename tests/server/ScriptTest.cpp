/*
 * Runs small scripts against one player in memory and compares what they send, as text, with what
 * is expected. The fixture writes a few script files to a folder of its own, loads them and lets
 * the start script fill the player. Each run then compiles one more script, executes it on that
 * same player and returns either what the listener heard or the text of the mistake. The player
 * outlives a run, so what one script sets the next one in the same test finds.
 */
#include "localserver/script/Scripts.h"

#include <gtest/gtest.h>

#include <fstream>

using namespace localserver;

namespace {

// Two lower-case digits a byte, the high half first. The loop takes bytes as unsigned, because a
// negative char would give a negative index.
std::string hex(std::string_view bytes)
{
    std::string digits;
    for (const unsigned char byte : bytes) {
        digits += "0123456789abcdef"[byte >> 4];
        digits += "0123456789abcdef"[byte & 15];
    }
    return digits;
}

// Writes down what a script sends, as "10612 0105".
struct Listener : Caller {
    int64_t clockTime() const override { return time; }
    void pass(int64_t seconds) override { time += seconds; }
    void send(uint16_t message, const std::string& payload) override
    {
        // A payload of no bytes still leaves the space behind its number, so an empty reply 4
        // reads "4 ".
        heard += (heard.empty() ? "" : " ") + std::to_string(message) + ' ' + hex(payload);
    }
    // Runs the action at once and notes the wait only, so "after 2 push 3: u8 gold" is heard as "
    // (2s) 3 64" while the clock stands still.
    void later(int64_t seconds, std::function<void()> action) override
    {
        heard += " (" + std::to_string(seconds) + "s)";
        action();
    }
    Player& enter(int64_t, int64_t) override { throw std::runtime_error("there is one player only"); }

    std::string heard;
    int64_t time = 1000;
};

class ScriptTest : public testing::Test
{
protected:
    ScriptTest()
    {
        std::filesystem::create_directories(folder);
        // These values are behind the numbers below: gold 100 is 0x64, and the bag has uid 7 with
        // the default number 1 and uid 8 with 3. As it keeps the newest 3, adding 9, 10 and 11
        // pushes both out.
        write("start.txt", "set gold = 100\nset lord = \"刘备\"\nlist bag(uid 0, number 1) newest 3\n"
                           "add bag(uid 7)\nadd bag(uid 8, number 3)\n");
        write("item.txt", "takes item, times 1\nwrite u8 item.uid, u8 item.number * times\n");
        write("circle.txt", "circle");
        write("10601.txt", "reply 10602: u8 [ for item in bag item(item) ]");
        scripts.emplace(folder, words);
        player.emplace(Player{"test", *scripts, {}});
        Turn turn{listener, &*player, {}, {}, {}};
        scripts->start(turn);
    }
    ~ScriptTest() { std::filesystem::remove_all(folder); }

    void write(const std::string& name, const std::string& text) { std::ofstream(folder / name) << text; }

    // Returns the mistake instead of the messages if the script throws, so anything sent before
    // that is lost from the result. What it changed in the player is not undone here.
    std::string run(const std::string& script, std::string_view request = {})
    {
        listener.heard.clear();
        Turn turn{listener, &*player, request, {}, {}};
        try {
            compile("10611.txt", script, words)(turn);
        } catch (const std::runtime_error& error) {
            return error.what();
        }
        return listener.heard;
    }

    const std::filesystem::path folder = testing::TempDir() + "scripts" + std::to_string(getpid());
    Words words;
    std::optional<Scripts> scripts;
    std::optional<Player> player;
    Listener listener;
};

}

TEST_F(ScriptTest, SaysWhatAnAnswerIs)
{
    // Numbers go out with the high byte first, and a str has two bytes of length before it, which
    // raw lacks. Values beyond a type's range stop at its limit: i8 -200 becomes 0x80, and u16 -1
    // becomes 0. Division drops the rest, so 2 + 3 * 4 - 20 / 6 % 2 is 14 - 1 = 13, or 0d.
    const std::pair<const char*, const char*> answers[] = {
        {"reply 10612: u8 1, u16 2, u32 3, u64 $gold, i8 -1, i32 -2, str \"ab\"",
         "10612 01000200000003000000000000006"
         "4fffffffffe00026162"},
        {"reply 10014: u32 now + 3600", "10014 000011f8"},
        {"pass 60\nreply 10014: u32 now", "10014 00000424"},
        {"reply 1: u8 2 + 3 * 4 - 20 / 6 % 2, u8 (2 + 3) * 4, u8 gold > 99 and not gold = 5", "1 0d1401"},
        {"reply 1: str lord + \" \" + 5", "1 0008e58898e5a4872035"},
        // Lists count themselves.
        {"reply 1: u16 [], u8 [ u8 5, u8 6 ], u8 [ { u8 1, u8 2 }, { u8 3, u8 4 }, ]",
         "1 00000205060201020304"},
        {"reply 1: u8 [ for n in 1..3 for m in n..3 { u8 n * 16 + m } ]", "1 06111213222333"},
        {"reply 1: u8 [ for item in bag where item.number > 1 u8 item.uid ], u8 count(bag)", "1 010802"},
        {"reply 1: u8 [ for item in bag item(item, times 2) ]", "1 0207020806"},
        {"when gold < 50 reply 1: u8 2\nelse when gold = 100 reply 1: u8 3\nelse reply 1: u8 1\nwhen 1 reply "
         "4",
         "1 03 4 "},
        {"when gold < 50\n    reply 1: u8 2\nelse\n    reply 1: u8 1\n    push 2", "1 01 2 "},
        {"for item in bag where item.uid = 9 reply 1: u8 1\nelse reply 1: u8 4", "1 04"},
        {"after 2 push 3: u8 gold", " (2s) 3 64"},
        {"reply 1: u8 1 + 1 when gold else 3, u8 4 when 0 else 5 when 0 else 6, u8 (7 when 0 else 8) * 2",
         "1 020610"},
        {"for item in bag when item.number > 1 reply 1: item(item, times 2 when gold else 1)", "1 0806"},
        {"reply 1: when gold u8 1, when not gold { u8 2, u8 3 }, u8 [ when gold u8 4, when 0 u8 5, u8 6 ]",
         "1 01020406"},
        {"for each in table \"xml/item/compose.xml\" where each.Composeid = 5 reply 1: u16 "
         "each.GenerateItemId",
         "1 01f9"},
        {"let more = gold + 1\nreply 1: u8 more, raw \"ab\"", "1 656162"},
        {"when dice 1 = 1 reply 1: u8 dice 6 < 7", "1 01"},
        {"reply 1: u8 300, i8 -200, u16 -1", "1 ff800000"},
        {"for uid in 9..11 add bag(uid)\nreply 1: u8 [ for item in bag u8 item.uid ]", "1 03090a0b"},
    };
    for (auto& [script, answer] : answers) EXPECT_EQ(run(script), answer) << script;
}

// A frame holds 64 KB.
TEST_F(ScriptTest, TellsTheNewestOfALongList)
{
    // The 40000 numbers need 80000 bytes, so the oldest are dropped until the frame fits. The end
    // must hold 39999 and 40000 (9c3f, 9c40), then the short list and the 9 untouched. Sizes are
    // doubled because each byte is two digits.
    const std::string few = run("reply 1: u8 7, u16 [ for n in 1..40000 u16 n ], u16 [ u8 8 ], u8 9");
    EXPECT_GT(few.size(), 2 * 65000u);
    EXPECT_LT(few.size(), 2 * 65535u);
    EXPECT_TRUE(few.starts_with("1 07")) << few.substr(0, 20);
    EXPECT_TRUE(few.ends_with("9c3f9c4000010809")) << few.substr(few.size() - 20);

    // Pages lose nothing. Each starts with the number of pages, its own number and a u16 count,
    // four bytes in all; the last 5 characters are "1 " and " 2 ". An empty list still makes one
    // page.
    const std::string all = run("pages 1, 2: u16 [ for n in 1..40000 u16 n ]");
    EXPECT_TRUE(all.starts_with("1 0201")) << all.substr(0, 20);
    EXPECT_NE(all.find(" 2 0202"), all.npos);
    EXPECT_EQ(all.size(), 2 * (80000 + 2 * 4u) + 5);
    EXPECT_EQ(run("pages 1: u16 []"), "1 01010000");
}

// A day's gifts come once, also when it has an hour more or less.
TEST_F(ScriptTest, KnowsMidnightWhenTheClocksChange)
{
    setenv("TZ", "Europe/Berlin", 1);
    tzset();
    // The clocks change between the second and the fourth hour on both days, so the hours tried
    // lie on either side. 22 hours after midnight is still the same day, even when it has only 23.
    for (const int64_t midnight : {1806188400, 1824933600}) { // in March and in October
        std::set<std::string> days;
        for (const int hour : {0, 1, 4, 22}) {
            listener.time = midnight + hour * 3600;
            days.insert(run("reply 1: u32 today"));
        }
        EXPECT_EQ(days.size(), 1u) << midnight;
    }
    unsetenv("TZ");
    tzset();
}

TEST_F(ScriptTest, ReadsTheRequest)
{
    // The length is given because the text contains zero bytes, at the first of which it would
    // otherwise end.
    const std::string_view request("\0\0\0\0\0\0\0\7\3\0\2ok\0\2\1\2", 17);
    EXPECT_EQ(run("ask u64 general, u8 place, str word, u16 foods [ i8 food ]\n"
                  "reply 10612: u8 general, u8 place, str word, u8 [ for each in foods u8 each.food ]",
                  request),
              "10612 07030002"
              "6f6b020102");
    EXPECT_EQ(run("ask u64 general\nreply 1", "short"), "10611.txt:1: the request is too short");
}

TEST_F(ScriptTest, RemembersWhatWasBought)
{
    run("set gold = gold - 40\nadd bag(uid 9, number 5)\nset lord = \"a \\\"b\\\"\"\n"
        "for item in bag where item.uid = 7 remove item\nfor item in bag where item.uid = 8 set item.number "
        "= 2");
    const std::string shown =
        run("reply 1: u8 gold, str lord, u8 [ for item in bag { u8 item.uid, u8 item.number } ]");
    EXPECT_EQ(shown, "1 3c000561202262220208020905");

    // What lasts is written as a script itself, so running it must bring back gold, text and rows
    // after all three were changed. The quotes in the lord's name test that they survive this.
    const std::string kept = written(player->lasting);
    run("set gold = 1\nclear bag\nset lord = \"\"");
    run(kept);
    EXPECT_EQ(run("reply 1: u8 gold, str lord, u8 [ for item in bag { u8 item.uid, u8 item.number } ]"),
              shown);
}

TEST_F(ScriptTest, NamesFileAndLineOfAMistake)
{
    // A script that has a reply but doesn't get to it is a mistake, whereas one without any, such
    // as "after 2 push 3", is not.
    const std::pair<const char*, std::string> mistakes[] = {
        {"# all well\n\nreply 1: u8 lord", "10611.txt:3: this isn't a number"},
        {"reply 1:\n    u8 1,\n    u8 silver", "10611.txt:3: there is no \"silver\""},
        {"set silver = 5", "10611.txt:1: there is no \"silver\""},
        {"add bag(uidd 5)", "10611.txt:1: its rows have no field \"uidd\""},
        {"reply 1: u8 gold / 0", "10611.txt:1: nothing can be divided by 0"},
        {"reply 1: u8 1 2", "10611.txt:1: \"2\" is too much"},
        {"let price = 5 when gold", "10611.txt:1: \"else\" is missing before \"\""},
        {"reply 1: u8 [ u8 1", "10611.txt:1: \"]\" is missing before \"\""},
        {"reply 1: str \"open", "10611.txt:1: a text ends with its line; close it with \""},
        {"when gold\nreply 1", "10611.txt:2: something indented is missing below this line"},
        {"reply 1\n  reply 2",
         "10611.txt:2: this line is indented too far, or the one above lacks a comma at its end"},
        {"rply 10612: u8 1", "10611.txt:1: \"rply\" is neither a statement nor a piece"},
        {"when gold > 500 reply 1\npush 2",
         "10611.txt:2: it has ended without a reply, and the player waits"},
        {"circle", (folder / "circle.txt").string() + ":1: \"circle\" calls itself without end"},
        {"reply 1: item(times 2)", (folder / "item.txt").string() + ":1: this piece needs its \"item\""},
        {"buy(item 5)", "10611.txt:1: there is neither a statement nor a piece \"buy\""},
    };
    for (auto& [script, message] : mistakes) EXPECT_EQ(run(script), message) << script;

    // Loads the whole folder anew with words of its own, and runs no script, so what it returns
    // was found by reading and checking alone.
    const auto mistakeOfAll = [this]() -> std::string {
        try {
            Words words;
            Scripts broken(folder, words);
            words.check();
            return "";
        } catch (const std::runtime_error& error) {
            return error.what();
        }
    };
    write("10611.txt", "ask u8 place\nreply 10612: u8 plase");
    EXPECT_EQ(mistakeOfAll(), (folder / "10611.txt").string() + ":2: there is no \"plase\"")
        << "a misspelt name is found before anybody asks";
    write("10611.txt", "reply 10612: u8 [ for item in bag item(item, tims 2) ]");
    EXPECT_EQ(mistakeOfAll(), (folder / "10611.txt").string() + ":1: there is no \"item(tims)\"");

    // The misspelt "tims" is still in 10611.txt, so this also shows that a list declared twice is
    // reported before it.
    std::filesystem::create_directory(folder / "towns");
    write("towns/start.txt", "set silver = 1\nlist bag(price 0)");
    EXPECT_EQ(mistakeOfAll(), (folder / "towns/start.txt").string() + ":2: there is another list \"bag\"");
}
