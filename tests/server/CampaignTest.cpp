/*
 * Plays the campaign by handing requests straight to the server's scripts, with the fixture
 * standing in for the connection and the clock. begin() must come first, as it creates the lord
 * whom the other helpers use. ask() then runs one request and returns the reply that send() has
 * picked out, while tests reach into the lord's stored values to set up a situation. The last test
 * runs a script of its own to fight whole chapters many times.
 */
#include "localserver/Game.h"
#include "localserver/script/Compiler.h"

#include <gtest/gtest.h>

#include <algorithm>

using namespace localserver;

namespace {

// A newcomer, by the server's words alone. His first general is the weakest lineup there is.
class Campaigns : public testing::Test, public Caller
{
protected:
    // Time stands still unless a script or a test moves it, so energy can't come back by chance.
    int64_t clockTime() const override { return time; }
    void pass(int64_t seconds) override { time += seconds; }
    void send(uint16_t message, const std::string& payload) override
    {
        // One request may send several messages. Only the awaited one is kept.
        if (message == m_awaited) m_reply = payload;
    }
    // Delayed work is dropped, so nothing happens after a request has returned.
    void later(int64_t, std::function<void()>) override {}
    Player& enter(int64_t, int64_t) override { return *lord; }

    void begin(uint16_t general, int64_t account)
    {
        lord = &game.player("newcomer", account);
        ask(10182, general);
    }
    // The reply, without what else it brings.
    std::string ask(uint16_t message, uint16_t id)
    {
        // A reply has the number after its request: 10206 is answered by 10207.
        m_awaited = message + 1;
        // The id travels as two bytes, the high one first: 300 becomes 1 and 44.
        const std::string request{char(id >> 8), char(id)};
        Turn turn{*this, lord, request, {}, {}};
        (*lord->scripts.request(message))(turn);
        return m_reply;
    }
    int fight(uint16_t battle) { return ask(10206, battle).back(); } // its stars
    // A reference, so tests can assign through it. std::get throws if the value isn't a whole
    // number.
    int64_t& has(const char* name) { return std::get<int64_t>(lord->lasting[name]); }
    void train()
    {
        for (auto& general : std::get<std::shared_ptr<List>>(lord->lasting["generals"])->rows)
            general->fields["level"] = int64_t(60);
    }

    Clock clock;
    int64_t time = clock.now();
    Diary diary;
    Game game{"localserver/players", {}, clock, diary};
    Player* lord = nullptr;

private:
    int m_awaited = 0;
    std::string m_reply;
};

constexpr char yes = 1, tired = 3, closed = 4;

}

TEST_F(Campaigns, NobodyLosesHisFirstBattle)
{
    for (int64_t account = 0; account < 90; ++account) {
        // The remainder gives each of the generals 1 to 3 thirty of the ninety accounts.
        begin(uint16_t(1 + account % 3), account);
        EXPECT_GT(fight(1), 0);
    }
}

TEST_F(Campaigns, VictoriesCostEnergyAndOpenWhatComesNext)
{
    begin(1, 0);
    train();
    has("level") = 60; // he doesn't rise, which would give him new energy
    EXPECT_EQ(ask(10206, 2), std::string{closed});
    EXPECT_EQ(ask(10208, 1)[0], 2) << "stars are missing";
    // The order matters, because a battle is closed until the one before it has been won.
    for (uint16_t battle = 1; battle <= 8; ++battle) EXPECT_EQ(fight(battle), 3);
    // The first seven battles cost 1 each and the eighth costs 2.
    EXPECT_EQ(has("energy"), 20 - 9);
    EXPECT_EQ(ask(10208, 1)[0], yes);
    EXPECT_EQ(ask(10208, 1)[0], 3) << "it has been taken";
    // The length is given because the text begins with a zero byte, which would otherwise end it.
    EXPECT_EQ(ask(10201, 0).substr(0, 4), std::string("\0\x9\0\2", 4));

    // A sweep ends with the energy or with the day.
    EXPECT_EQ(ask(10214, 8).substr(0, 4), std::string("\1\0\0\4", 4));
    EXPECT_EQ(has("energy"), 3);
    EXPECT_EQ(ask(10214, 8)[0], 3) << "not today any more";
    // Here the energy is the limit: 3 points pay for three rounds at 1 each.
    EXPECT_EQ(ask(10214, 1).substr(0, 4), std::string("\1\0\0\3", 4));
    EXPECT_EQ(ask(10206, 1), std::string{tired});
    time += 24 * 3600;
    ask(10013, 0);
    EXPECT_EQ(has("energy"), 20) << "it has come back overnight";
    // A new day allows five rounds again, and 20 energy would pay for more.
    EXPECT_EQ(ask(10214, 8).substr(0, 4), std::string("\1\0\0\5", 4));

    has("level") = 12;
    has("exp") = 16870;
    has("energy") = 3;
    // The three rounds use up the energy and bring a new level. What that level gives isn't spent
    // on further rounds, though the day would allow two more.
    EXPECT_EQ(ask(10214, 1).substr(0, 4), std::string("\1\0\0\3", 4));
    EXPECT_EQ(has("energy"), 5) << "what his new level has given him";
}

TEST_F(Campaigns, GeneralsRiseWithALordWhoHasExplored)
{
    begin(1, 0);
    has("level") = 5;
    has("exp") = 1429; // one short of the next
    const auto& generals = std::get<std::shared_ptr<List>>(lord->lasting["generals"])->rows;
    // The generals have experience to spare but stand at the lord's level, so they can rise only
    // when he does, and then no further than he.
    for (auto& general : generals)
        general->fields["level"] = int64_t(5), general->fields["exp"] = int64_t(5000);
    ask(10501, 0);
    EXPECT_EQ(has("level"), 6);
    for (auto& general : generals) EXPECT_EQ(number(general->fields["level"]), 6);
}

// When a chapter opens, its first battles are won and the last one isn't, so that there is something new to fight until the
// next one opens; and by then he gets through, with such generals and arms as a patient lord has who never pays.
TEST_F(Campaigns, AChapterLastsUntilTheNextOneOpens)
{
    begin(1, 0);
    // Gives the lord the equipment of that level, fights each battle of the chapter 50 times and
    // returns the victories in the chapter's order. The script leaves its counts in "finds", from
    // where they are read back.
    const auto victories = [this](int chapter, int64_t level) {
        has("level") = level;
        Words words;
        // The lineup is built anew each time, so nothing carries over between levels. Gear
        // improves only above level 18: the first piece is type 106 at 18 and 108 at 24.
        game.run(*lord, compile("test", "let chapter = " + std::to_string(chapter) + R"(
clear generals
clear lineup
clear items
clear finds
for type in 1..74 where type = 1 or type = 4 or type = 9 or type = 33 and level > 14 or type = 37 or type = 68 and level > 24
    add generals(uid type, type, level, rank level / 20)
    add lineup(place count(lineup) + 1, general type)
    for gear in 1..4
        add items(type gear * 100 + 6 + 2 * (level > 18), general type, place gear, level, rank level / 10 - 1)
for dungeon in table("xml/chapter/chapter_" + chapter + ".xml")
    set explores = 0
    for attack in 1..50
        let battle = fight(dungeon)
        set explores = explores + battle.won
    add finds(number explores)
)",
                                words));
        std::vector<int64_t> victories;
        for (auto& battle : std::get<std::shared_ptr<List>>(lord->lasting["finds"])->rows)
            victories.push_back(number(battle->fields["number"]));
        return victories;
    };
    // Each chapter's next is the level at which the following row opens.
    const struct {
        int id;
        int64_t opens, next;
    } chapters[] = {{3, 12, 18},   {101, 18, 24}, {102, 24, 30}, {103, 30, 38},
                    {201, 38, 44}, {202, 44, 50}, {203, 50, 60}};
    for (const auto& [id, opens, next] : chapters) {
        const auto early = victories(id, opens), late = victories(id, next);
        // Out of 50 fights, the first two battles must be won more than 45 times at the opening
        // level and the last fewer than 25. By the next opening even the hardest must be won more
        // than 10 times.
        EXPECT_GT(std::min(early[0], early[1]), 45) << "he can't begin chapter " << id;
        EXPECT_LT(early.back(), 25) << "nothing in chapter " << id << " is left for the days to come";
        EXPECT_GT(std::ranges::min(late), 10) << "he is stuck in chapter " << id;
    }
}
