#include "localserver/Game.h"
#include "localserver/script/Armies.h"
#include "localserver/script/Tables.h"
#include "localserver/script/Wire.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace localserver;

namespace {

class Fights : public testing::Test
{
protected:
    std::shared_ptr<Row> fight(const std::string& folder, const Names& given)
    {
        Value battle;
        game.run(game.player(folder, 0), [&](Turn& turn) { battle = localserver::fight(turn, given); });
        return row(battle);
    }
    std::shared_ptr<Row> lord(size_t place)
    {
        return list(game.player("lord60", 0).lasting["lords"])->rows.at(place);
    }
    // How many of twenty fights are won.
    int wins(const std::string& folder, Names given)
    {
        int wins = 0;
        for (int64_t seed = 1; seed <= 20; ++seed) {
            given["seed"] = seed;
            wins += int(of(fight(folder, given), "won"));
        }
        return wins;
    }

    static int64_t of(const std::shared_ptr<Row>& battle, const char* field)
    {
        return number(battle->fields[field]);
    }

    // Watches a record as the client does: everybody's life follows from it, and so does who has won.
    static void watch(const std::shared_ptr<Row>& battle)
    {
        std::string_view record = std::get<std::string>(battle->fields["record"]);
        const auto next = [&record](std::string_view type) {
            return number(readValue(*findType(type), record));
        };
        std::map<int64_t, std::pair<int64_t, int64_t>> lives; // now, at most
        for (int64_t left = next("u16"); left > 0; --left) {
            next("u64"), next("u16");
            const int64_t place = next("i8"), life = next("u32");
            lives[place] = {life, next("u32")};
            EXPECT_LE(next("u32"), 100);
            next("u8");
        }
        struct Step {
            int64_t actor, act, life, flags;
            std::vector<int64_t> targets;
        };
        std::vector<Step> steps;
        for (int64_t left = next("u16"); left > 0; --left) {
            Step step{next("i8"), next("u8"), 0, 0, {}};
            for (int64_t more = next("u16"); more > 0; --more) step.targets.push_back(next("i8"));
            EXPECT_LE(std::abs(next("i8")), 100);
            step.life = next("i32");
            step.flags = next("u8");
            steps.insert(steps.begin(), step);
        }
        size_t awaited = 0; // struck ones follow at once
        for (const Step& step : steps) {
            auto& [life, most] = lives.at(step.actor);
            EXPECT_EQ(life == 0, step.act == 9) << "only who is revived acts without life";
            life += step.life;
            EXPECT_TRUE(life >= 0 && life <= most);
            EXPECT_EQ(life == 0, (step.flags & 0x10) != 0);
            awaited = awaited ? awaited - 1 : step.act == 5 || step.act == 9 ? 0 : step.targets.size();
        }
        EXPECT_EQ(awaited, 0u);
        const bool isWon = next("u8");
        EXPECT_TRUE(record.empty());
        EXPECT_EQ(isWon, of(battle, "won") == 1);
        for (auto& [place, life] : lives) EXPECT_FALSE(isWon && place < 0 && life.first) << place;
    }

    Clock clock;
    Diary diary;
    Game game{"localserver/players", {}, clock, diary};
};

}

TEST_F(Fights, GoAsTheirRecordTells)
{
    std::set<int64_t> lengths;
    for (int64_t seed = 0; seed < 300; ++seed) {
        const auto battle = fight("lord60", {{"lord", lord(size_t(seed % 30))}, {"seed", seed}});
        watch(battle);
        lengths.insert(of(battle, "rounds"));
    }
    EXPECT_GE(*lengths.begin(), 2);
    EXPECT_LE(*lengths.rbegin(), 12);

    const Names same{{"lord", lord(5)}, {"seed", 3}};
    EXPECT_EQ(fight("lord60", same)->fields, fight("lord60", same)->fields);
}

TEST_F(Fights, AreWonByTheStronger)
{
    const auto strength = [this](size_t place) { return std::to_string(of(lord(place), "power")); };
    for (const size_t place : {0, 10, 20})
        EXPECT_GE(wins("lord60", {{"attacker", lord(place)}, {"lord", lord(place + 3)}}), 17)
            << strength(place);
    for (const size_t place : {3, 13, 23})
        EXPECT_LE(wins("lord60", {{"attacker", lord(place)}, {"lord", lord(place - 3)}}), 3)
            << strength(place);
    EXPECT_GE(wins("lord60", {{"attacker", lord(13)}, {"lord", lord(10)}, {"courage", 100}}), 17);

    const auto dungeon = [](const char* chapter, size_t place) { return table(chapter)->rows.at(place); };
    EXPECT_EQ(wins("newcomer", {{"dungeon", dungeon("xml/chapter/chapter_1.xml", 0)}}), 0)
        << "nobody has gone";
    EXPECT_EQ(wins("lord12", {{"dungeon", dungeon("xml/chapter/chapter_1.xml", 7)}}), 20);
    EXPECT_EQ(wins("lord12", {{"dungeon", dungeon("xml/chapter/chapter_3.xml", 7)}, {"level", 90}}), 0);

    // A great foe keeps his wounds from one fight to the next.
    const auto boss = std::make_shared<List>();
    boss->rows.push_back(std::make_shared<Row>(
        Row{{{"type", 87}, {"level", 60}, {"life", 900'000}, {"life_max", 20'000'000}}}));
    const auto battle = fight("lord60", {{"foes", boss}});
    watch(battle);
    EXPECT_EQ(of(battle, "won"), of(battle, "damage") == 900'000);
    EXPECT_GT(of(battle, "damage"), 100'000);
}
