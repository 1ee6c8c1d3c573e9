/*
 * Turns fight records into playbacks and checks the order in which things are seen. A record is a
 * list of lines, each with an actor, an action and its effects;
 * change_fight_data_to_quillmore_data() spreads them over timed steps such as walks, changes,
 * deaths and revivals. A change keeps the index of its line, and the tests follow the lines by it.
 * The order may differ from that of the record, but not between the lines of one fighter.
 */
#include "Upstairs.h"

#include "battle/data/game_action_manager_quillmore.h"
#include "tests/RandomFight.h"

#include <fmt/format.h>

class Playbacks : public TablesTest
{
protected:
    // Positions above zero are one side and those below zero the other. With 900 of 1000 life, a
    // blow of 900 is just enough to kill.
    static sc_fight threeAgainstThree()
    {
        sc_fight fight;
        for (const int position : {1, 2, 3, -1, -2, -3})
            fight.fighters.push_back(
                {.uid = 4, .gerTypeID = 4, .position = position, .hp = 900, .hpMax = 1000});
        return fight;
    }
    // What is seen, in its order: "walk 0" and so on.
    static std::string storyOf(const sc_fight& fight)
    {
        // A bare number is the index of a line in the record. A walk names the slot: positions 1
        // to 3 are slots 0 to 2, and -1 to -3 are slots 6 to 8.
        std::string story;
        for (const auto& step : change_fight_data_to_quillmore_data(fight).steps) {
            if (const auto* walk = std::get_if<step::Walk>(&step.what))
                story += walk->to.where == Spot::Home ? "home " : fmt::format("to{} ", walk->to.slot);
            if (const auto* change = std::get_if<step::Change>(&step.what))
                story += fmt::format("{} ", change->action);
            if (std::holds_alternative<step::Death>(step.what)) story += "falls ";
            if (std::holds_alternative<step::Revival>(step.what)) story += "rises ";
        }
        return story;
    }
};

TEST_F(Playbacks, AStrikerGoesFromOneToTheNext)
{
    sc_fight fight = threeAgainstThree();
    fight.actions = {{.actor = 1, .action = 1, .targets = {-1, -2, -3}},
                     {.actor = -1, .action = 2, .hpChange = -50},
                     {.actor = -2, .action = 2, .hpChange = -900, .flags = p_action::Dies},
                     {.actor = -2, .action = 9, .hpChange = 300},
                     {.actor = -3, .action = 2, .hpChange = -50},
                     {.actor = -3, .action = 1, .targets = {3}}}; // his own turn, whom nobody answers
    EXPECT_EQ(storyOf(fight), "to6 0 1 to7 2 falls to8 4 home rises 3 to2 5 home ");
}

TEST_F(Playbacks, AShotReachesAllAtOnceAndTheFallenFallTogether)
{
    sc_fight fight = threeAgainstThree();
    fight.actions = {{.actor = 1, .action = 42, .targets = {-1, -2, -3}},
                     {.actor = -1, .action = 21, .hpChange = -900, .flags = p_action::Dies},
                     {.actor = -2, .action = 21, .hpChange = -50},
                     {.actor = -3, .action = 21, .hpChange = -900, .flags = p_action::Dies}};
    // Nobody walks, and both deaths wait until the last of the targets has been hit.
    EXPECT_EQ(storyOf(fight), "0 1 2 3 falls falls ");
}

// His own life changes when it is seen why.
TEST_F(Playbacks, WhoDrinksHisFoesLifeGainsItAfterTheBlow)
{
    sc_fight fight = threeAgainstThree();
    fight.actions = {{.actor = 1, .action = 1, .targets = {-1}, .hpChange = 80},
                     {.actor = -1, .action = 2, .hpChange = -300, .flags = p_action::Absorbs}};
    EXPECT_EQ(storyOf(fight), "to6 1 0 home ");
}

TEST_F(Playbacks, WhoDiesOfHisOwnDeedHasDoneItFirst)
{
    for (const uint8_t attack : {1, 42}) {
        sc_fight fight = threeAgainstThree();
        fight.actions = {
            {.actor = 1, .action = attack, .targets = {-1, -2}, .hpChange = -900, .flags = p_action::Dies},
            {.actor = -1, .action = 2, .hpChange = -50, .flags = p_action::BeatsBack},
            {.actor = -2, .action = 2, .hpChange = -50}};
        EXPECT_EQ(storyOf(fight), attack == 1 ? "to6 1 to7 2 0 falls " : "1 2 0 falls ");
    }
}

TEST_F(Playbacks, LifeRageAndMarksStayWithinTheirBounds)
{
    // The calls below build on each other, each starting from what the one before has left.
    Fighter fighter{p_fighter{.position = 1, .hp = 300, .hpMax = 1000, .sp = 90}};
    const auto suffer = [&](p_action line) {
        fighter.suffer(line);
        return fmt::format("{} {}{}{}{}", fighter.hp, fighter.sp, fighter.isEnraged() ? " enraged" : "",
                           fighter.isStunned ? " stunned" : "", fighter.isDead ? " dead" : "");
    };
    // 90 + 25 stops at 100, which is enough to be enraged.
    EXPECT_EQ(suffer({.action = 2, .spChange = 25, .hpChange = -100, .flags = p_action::IsStunned}),
              "200 100 enraged stunned");
    // A line without the flag ends the stun.
    EXPECT_EQ(suffer({.action = 5}), "200 100 enraged");
    // The value is a sign and no amount: it empties the rage.
    EXPECT_EQ(suffer({.action = 41, .spChange = p_action::skill}), "200 0");
    // 200 plus this number doesn't fit into 32 bits, so the sum has to be made without overflow
    // before it is cut to 1000.
    EXPECT_EQ(suffer({.action = 102, .hpChange = INT32_MAX}), "1000 0");
    // The flag decides and not the sum: 1000 - 20 would leave 980. Death also takes the rage, with
    // the 10 just gained.
    EXPECT_EQ(suffer({.action = 2, .spChange = 10, .hpChange = -20, .flags = p_action::Dies}), "0 0 dead");
    // The dead gain nothing, neither life nor rage, until action 9 brings them back.
    EXPECT_EQ(suffer({.action = 102, .spChange = 10, .hpChange = 500}), "0 0 dead");
    EXPECT_EQ(suffer({.action = 9, .spChange = 50, .hpChange = 400}), "400 50");
}

// Also records that make no sense are shown to their end, and every line of somebody who is there counts once.
TEST_F(Playbacks, WhateverARecordSaysEachLineCountsOnce)
{
    // A fixed seed, so that a failing round is the same in the next run.
    std::mt19937 random(5);
    for (int round = 0; round < 300; ++round) {
        const sc_fight fight = randomFight(random);
        const Playback playback = change_fight_data_to_quillmore_data(fight);
        std::vector<int> shown(fight.actions.size());
        std::map<int, size_t> last; // of each fighter
        float before = 0;
        for (const auto& step : playback.steps) {
            EXPECT_GE(step.at, before);
            before = step.at;
            const auto* change = std::get_if<step::Change>(&step.what);
            if (!change) continue;
            ++shown[change->action];
            // A fighter seen for the first time starts at 0, which no index is below.
            size_t& earlier = last[fight.actions[change->action].actor];
            EXPECT_GE(change->action, earlier) << "in the order of the record";
            earlier = change->action;
        }
        EXPECT_LE(playback.seconds, 300);
        for (size_t i = 0; i < shown.size(); ++i) {
            // A line whose actor isn't among the fighters must not be shown at all.
            const bool isThere =
                std::ranges::count(fight.fighters, fight.actions[i].actor, &p_fighter::position) > 0;
            EXPECT_EQ(shown[i], isThere ? 1 : 0) << "line " << i << " of record " << round;
        }
    }
}
