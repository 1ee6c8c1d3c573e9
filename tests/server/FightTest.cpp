/*
 * Holds fights to three things: their own record, the text on the skill cards, and the strength of
 * both sides. The fixture runs battles directly in a Game, without a server or a socket. `fight`
 * returns the row of one battle; `watch` reads its binary record as a client would, checks it on
 * the way and hands back the steps in the order they were fought. `cardOf` and `cardOfAwakened`
 * write the Chinese text that a skill's numbers call for, to be compared with the tables. Seeds
 * are fixed, so that a count of wins can be repeated.
 */
#include "localserver/Game.h"
#include "localserver/script/Armies.h"
#include "localserver/script/Tables.h"
#include "localserver/script/Wire.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>

using namespace localserver;

namespace {

class Fights : public testing::Test
{
protected:
    std::shared_ptr<Row> fight(const std::string& folder, const Names& given)
    {
        Value battle;
        // A fight needs a Turn, so it runs inside `game.run` and its result comes out through the
        // captured `battle`. The qualified name is needed, as plain `fight` would mean this
        // method.
        game.run(game.player(folder, 0), [&](Turn& turn) { battle = localserver::fight(turn, given); });
        return row(battle);
    }
    // Takes the lords in the order in which lord60 has them; `at` throws beyond the end. The tests
    // below count on a lower place being the stronger lord.
    std::shared_ptr<Row> lord(size_t place)
    {
        return list(game.player("lord60", 0).lasting["lords"])->rows.at(place);
    }
    // How many of twenty fights are won.
    int wins(const std::string& folder, Names given)
    {
        // `given` is a copy, so setting the seed leaves the caller's names alone. `won` is 1 for a
        // victory, which makes the sum a count from 0 to 20.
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

    // One entry of the record. `rage` and `life` are changes to the actor, not totals, and 0x10 in
    // `flags` says that he is left without life. The attackers' side has places above 0, their
    // foes have places below 0.
    struct Step {
        int64_t actor, act, rage, life, flags;
        std::vector<int64_t> targets;
    };

    // Watches a record as the client does: everybody's life follows from it, and so does who has won.
    static std::vector<Step> watch(const std::shared_ptr<Row>& battle)
    {
        // A view into the string that `battle` holds, which each `next` shortens from the front.
        // The order of the calls is therefore the layout of the record: leaving one out would
        // shift all that follows.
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
        std::vector<Step> steps;
        for (int64_t left = next("u16"); left > 0; --left) {
            // Braces evaluate their parts from left to right, so the actor is read before the act.
            // The arguments of a call would have no such order.
            Step step{next("i8"), next("u8"), 0, 0, 0, {}};
            for (int64_t more = next("u16"); more > 0; --more) step.targets.push_back(next("i8"));
            step.rage = next("i8");
            EXPECT_LE(std::abs(step.rage), 100);
            step.life = next("i32");
            step.flags = next("u8");
            // The record has its last step first. Putting each one in front restores the order of
            // the fight, on which the running sums of life below depend.
            steps.insert(steps.begin(), step);
        }
        size_t awaited = 0; // struck ones follow at once
        for (const Step& step : steps) {
            auto& [life, most] = lives.at(step.actor);
            EXPECT_EQ(life == 0, step.act == 9) << "only who is revived acts without life";
            life += step.life;
            EXPECT_TRUE(life >= 0 && life <= most);
            EXPECT_EQ(life == 0, (step.flags & 0x10) != 0);
            // A deed with three targets awaits three: the next three steps belong to the struck
            // and count down to 0, and targets named in them are ignored. The step after those is
            // a new deed. Acts 5 and 9 await nobody, whatever targets they carry.
            awaited = awaited ? awaited - 1 : step.act == 5 || step.act == 9 ? 0 : step.targets.size();
        }
        EXPECT_EQ(awaited, 0u);
        const bool isWon = next("u8");
        EXPECT_TRUE(record.empty());
        EXPECT_EQ(isWon, of(battle, "won") == 1);
        // A victory needs all foes at life 0. After a fight that isn't won, the lives that remain
        // aren't compared with the result.
        for (auto& [place, life] : lives) EXPECT_FALSE(isWon && place < 0 && life.first) << place;
        return steps;
    }

    // Members are made in the order of their declaration, so the clock and the diary must stand
    // before the game that is given them.
    Clock clock;
    Diary diary;
    Game game{"localserver/players", {}, clock, diary};
};

struct Reach {
    const char* words;
    int64_t first, last; // the places of those whom it may reach, when six stand against six
    size_t count;
};
// Keyed by a skill's `reach`. Places 1 to 3 are the front and 4 to 6 the back; a foe's place is
// compared without its sign. A reach that isn't listed makes `at` throw and so fails the test.
const std::map<std::string, Reach> reaches = {
    {"one", {"单体", 1, 3, 1}},           {"any", {"任意一人", 1, 6, 1}},
    {"two", {"两人", 1, 6, 2}},           {"three", {"三人", 1, 6, 3}},
    {"weakest", {"生命最低者", 1, 6, 1}}, {"two weakest", {"生命最低的两人", 1, 6, 2}},
    {"column", {"一列", 1, 6, 2}},        {"front", {"前排", 1, 3, 3}},
    {"back", {"后排", 4, 6, 3}},          {"all", {"全体", 1, 6, 6}},
};

// What a card has to say of a skill, by what the skill does in a fight.
std::string cardOf(Names& skill, bool isMagic)
{
    const auto value = [&skill](const char* name) { return number(skill[name]); };
    const auto tenths = [&value](const char* name) {
        // 20 gives 两成 and 30 gives 三成. The digits end at five, so a chance must stay below 60.
        constexpr const char* digits[] = {"", "一", "两", "三", "四", "五"};
        return digits[value(name) / 10] + std::string("成");
    };
    const std::string whom =
        (value("harm") ? "敌方" : "我方") + std::string(reaches.at(text(skill["reach"])).words);
    std::string card;
    if (value("harm"))
        card = "对" + whom + "造成" + text(skill["harm"]) + "%" + (isMagic ? "法术" : "物理") + "伤害";
    // Healing replaces the sentence about harm instead of adding to it. From 150 on it is called
    // 大量.
    if (value("heal")) card = "为" + whom + "恢复" + (value("heal") < 150 ? "" : "大量") + "生命";
    if (value("stuns")) card += "，有" + tenths("stuns") + "机会击晕";
    if (value("drains")) card += "，自身恢复伤害的" + tenths("drains");
    for (const auto& [name, word, unit] :
         {std::array{"attack", "攻击", "%"}, {"guard", "防御", "%"}, {"rage", "士气", "点"}}) {
        if (!value(name)) continue;
        const bool isMore = value(name) > 0;
        // Three openings: a card still empty names whom it reaches; a gain beside harm goes to the
        // fighter himself; the rest goes to those already named. So harm with attack -20 adds
        // ，并使其攻击降低20%, and harm with guard 10 adds ，自身防御提升10%.
        card += card.empty() ? "使" + whom : value("harm") && isMore ? "，自身" : "，并使其";
        card += word + std::string(isMore ? "提升" : "降低") + std::to_string(std::abs(value(name))) + unit;
    }
    return card;
}

// The same for one that his rank awakens.
std::string cardOfAwakened(Names& skill)
{
    // The words around a number, and what the stored value is divided by: 150 of type 3 reads
    // 物理伤害提升15%, while 600 of type 13 is divided by 20 and reads 有30%机会吸取生命.
    struct Gift {
        const char *before, *after;
        int64_t unit = 10;
    };
    const std::map<int64_t, Gift> gifts = {
        {3, {"物理伤害提升", "%"}},        {4, {"物理防御提升", "%"}},
        {5, {"法术伤害提升", "%"}},        {6, {"法术防御提升", "%"}},
        {7, {"暴击率提升", "%"}},          {9, {"命中提升", "%"}},
        {10, {"闪避提升", "%"}},           {11, {"登场时士气增加", "点", 1}},
        {13, {"有", "%机会吸取生命", 20}}, {14, {"有", "%机会反弹伤害", 20}},
        {15, {"击晕的机会提升", "%"}},     {16, {"被击晕的机会降低", "%"}},
    };
    std::string card = number(skill["revives"]) ? "每场战斗一次，救回首名倒下的同伴" : "";
    for (auto& talent : list(skill["parts"])->rows) {
        const Gift& gift = gifts.at(number(talent->fields["Type"]));
        card += (card.empty() ? "" : "，") + std::string(gift.before) +
                std::to_string(number(talent->fields["Value"]) / gift.unit) + gift.after;
    }
    return card;
}

}

TEST_F(Fights, GoAsTheirRecordTells)
{
    std::set<int64_t> lengths;
    for (int64_t seed = 0; seed < 300; ++seed) {
        const auto battle = fight("lord60", {{"lord", lord(size_t(seed % 30))}, {"seed", seed}});
        watch(battle);
        lengths.insert(of(battle, "rounds"));
    }
    // The set is sorted, so its ends are the shortest and the longest of the 300 fights.
    EXPECT_GE(*lengths.begin(), 2);
    EXPECT_LE(*lengths.rbegin(), 12);

    const Names same{{"lord", lord(5)}, {"seed", 3}};
    EXPECT_EQ(fight("lord60", same)->fields, fight("lord60", same)->fields);
}

TEST_F(Fights, GoAsTheGeneralsCardsSay)
{
    std::map<int64_t, std::shared_ptr<Row>> skills;
    for (auto& skill : table("xml/skill/skill.xml")->rows) skills[of(skill, "skillID")] = skill;
    // Enough life that all six still stand when the special skill comes; with fewer, the count of
    // targets could fall short of its reach.
    const auto six = [](int64_t type) { // who lives long enough
        auto army = std::make_shared<List>();
        for (int64_t place = 1; place <= 6; ++place)
            army->rows.push_back(
                std::make_shared<Row>(Row{{{"type", type}, {"place", place}, {"life_max", 90'000'000}}}));
        return army;
    };
    for (auto& general : table("xml/general.xml")->rows) {
        std::map<std::string, int64_t> known;
        int64_t reserve = 0; // of his morale
        // Skills and talents lie two levels down. A part with a `skillID` is filed under its
        // element, such as skill2; a talent of type 12 tells how much morale is kept.
        for (auto& part : list(general->fields["parts"])->rows)
            for (auto& each : list(part->fields["parts"])->rows)
                if (each->fields.contains("skillID"))
                    known[text(each->fields["element"])] = of(each, "skillID");
                else if (each->fields.contains("Type") && of(each, "Type") == 12)
                    reserve = of(each, "Value");
        Names& special = skills.at(known["skill2"])->fields;
        const std::string name = text(general->fields["gername"]);
        // An ordinary attack, skill1, with a number above 4 marks a general who fights by magic.
        EXPECT_EQ(text(special["skillDescription"]), cardOf(special, known["skill1"] > 4)) << name;
        for (const char* awakened : {"skill3", "skill4", "skill5", "skill6", "skill7"}) {
            if (!known.contains(awakened)) continue;
            Names& skill = skills.at(known[awakened])->fields;
            EXPECT_EQ(text(skill["skillDescription"]), cardOfAwakened(skill)) << name;
        }

        const auto steps = watch(
            fight("lord60", {{"attackers", six(of(general, "gertypeid"))}, {"foes", six(4)}, {"seed", 1}}));
        // The special skill is known by its price: it takes 100 morale and leaves the reserve, so
        // with a reserve of 30 the change is -70. The first such step of the attackers' side is
        // examined.
        const auto done = std::ranges::find_if(
            steps, [&](auto& each) { return each.actor > 0 && each.rage == reserve - 100; });
        ASSERT_NE(done, steps.end()) << name;
        for (const auto& [word, wound] : {std::pair("火", 22), {"雷", 23}, {"石", 26}, {"毒", 28}})
            EXPECT_TRUE(text(special["skillName"]).find(word) == std::string::npos ||
                        std::next(done)->act == wound)
                << name << " calls for " << word;
        const Reach& reach = reaches.at(text(special["reach"]));
        EXPECT_EQ(done->targets.size(), reach.count) << name;
        for (const int64_t each : done->targets) {
            // Harm must go to places below 0, and a skill without harm to places above 0.
            EXPECT_EQ(each<0, of(skills.at(known["skill2"]), "harm")> 0) << name;
            EXPECT_TRUE(std::abs(each) >= reach.first && std::abs(each) <= reach.last) << name;
        }
    }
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
    // The same kind of pairing as above, three places against the attacker, is turned round by
    // courage.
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
    // Damage ends at the life he came with, not at his `life_max`, so exactly 900000 means that he
    // fell.
    EXPECT_EQ(of(battle, "won"), of(battle, "damage") == 900'000);
    EXPECT_GT(of(battle, "damage"), 100'000);
}
