/*
 * Plays recorded fights, on a bare node or in the battle scene, and checks how they end, what they
 * show and when they may be skipped or hurried. A record is a list of fighters and a list of
 * actions: a blow names its targets, and an action of the struck one then carries the loss. The
 * bare fights compare the final state of all fighters as one string. Those in the scene are moved
 * on frame by frame, because the buttons for speed and skipping come only after a while. The time
 * scale is shared by the whole game, so several tests check what a fight leaves of it.
 */
#include "Player.h"

#include "battle/ZR_SceneGame.h"
#include "core/net/SocketHeartBit.h"
#include "core/text/Tables.h"
#include "engine/Director.h"
#include "engine/Scheduler.h"
#include "engine/layout/Layout.h"
#include "player/data/ZR_RoleData.h"
#include "player/login/ZR_SceneStory.h"
#include "tests/RandomFight.h"

#include <fmt/format.h>

#include <set>

class Battles : public PlayerTest
{
protected:
    // Two against one, who falls at the second blow.
    static Battle shortOne(int starsBefore)
    {
        sc_fight fight{.isWon = true};
        // Positive positions are one side and negative ones the other.
        for (const int position : {1, 2, -1})
            fight.fighters.push_back({.gerTypeID = 4, .position = position, .hp = 900, .hpMax = 1000});
        // Blow and loss take turns: 900 - 400 - 500 = 0, and the last loss also carries the flag
        // of death.
        fight.actions = {{.actor = 1, .action = 1, .targets = {-1}},
                         {.actor = -1, .action = 2, .hpChange = -400},
                         {.actor = 2, .action = 1, .targets = {-1}},
                         {.actor = -1, .action = 2, .hpChange = -500, .flags = p_action::Dies}};
        // The stars he had before decide about skipping: with 2 it is refused, with 3 it is
        // granted.
        return {.fight = std::move(fight), .outcome = outcome::Pve{.reward = {}, .bestStars = starsBefore}};
    }
    // Fights aren't in a hurry.
    static void passAlone(float seconds)
    {
        // Goes in steps of a twentieth of a second and rounds up: 0.12 seconds take three frames.
        for (; seconds > 0; seconds -= 0.05f) director::frame(0.05f);
    }
    static void watchToTheEnd()
    {
        // Needs a fight that is already running. It gives up after 400 frames, that is 20 seconds,
        // without complaint, so what follows has to notice a fight that isn't over.
        const auto* fight = ZR_SceneGame::running();
        for (int i = 0; i < 400 && !fight->isOver(); ++i) director::frame(0.05f);
    }
};

// How all stand when it is over, whether it is watched or skipped after a while.
static std::string endOf(const sc_fight& fight, float watched)
{
    const auto ground = make<Node>();
    // It hangs in the running scene so that the frames below move the fighters' animations too.
    director::runningScene()->add(ground);
    game_action_manager fightShown(fight, {.stage = ground, .ground = ground});
    fightShown.each([](ZR_NodeShow& fighter) { fighter.enter(); });
    bool goesOn = true;
    // With 0 the fight is skipped before its first step. With 1000 it has up to ten thousand
    // steps, and ends when go_to_play says that nothing is left.
    for (; goesOn && watched > 0; watched -= 0.1f) {
        goesOn = fightShown.go_to_play(0.1f);
        director::frame(0.1f);
    }
    if (goesOn) fightShown.stop_all_action();
    const FightSummary summary = fightShown.summary();
    std::string end = fmt::format("{} {}", summary.damage, summary.isAlive.to_string());
    fightShown.each([&end](const ZR_NodeShow& shown) {
        const Fighter& fighter = shown.fighter();
        // A stunned fighter at position 2 with 300 life and 50 sp adds " 2:300/50*". Any
        // difference in these shows in the comparison.
        end += fmt::format(" {}:{}/{}{}", fighter.position, fighter.hp, fighter.sp,
                           fighter.isStunned ? "*" : "");
    });
    // The next fight is to find nothing of this one in the scene.
    ground->removeFromParent();
    return end;
}

TEST_F(Battles, EndTheSameWatchedOrSkippedWhateverTheirRecordSays)
{
    // The fixed seed draws the same numbers in every run, so a record that fails can be found
    // again by its round.
    std::mt19937 random(11);
    for (int round = 0; round < 100; ++round) {
        const sc_fight fight = randomFight(random);
        const std::string watched = endOf(fight, 1000);
        // Skips somewhere between 0 and 19.9 seconds: a remainder of 57 gives 5.7. Short records
        // may be over by then, which must make no difference either.
        EXPECT_EQ(endOf(fight, float(random() % 200) / 10), watched) << "record " << round;
    }
}

// The one on whom a number stands.
static int bearerOf(const ZR_NodeDamage& number)
{
    // The middle of the digits is brought into the coordinates of the number's parent. The
    // fighters are children of the same parent, so their positions can be compared with it
    // directly.
    const Point digits = number.parent()->ownPoint(middleOf(*number.children().front()->children().front()));
    const ZR_NodeShow* nearest = nullptr;
    const auto distance = [&](const Node& fighter) { return (fighter.position() - digits).length(); };
    for (const auto& child : number.parent()->children())
        if (const auto* fighter = dynamic_cast<ZR_NodeShow*>(child.get()))
            if (!nearest || distance(*fighter) < distance(*nearest)) nearest = fighter;
    // At least one fighter must stand beside the number. Of two at the same distance the earlier
    // child counts.
    return nearest->fighter().position;
}

static std::set<int> bearers(Node& node)
{
    // A number is a leaf of this search: what lies below it are its digits.
    if (const auto* number = dynamic_cast<ZR_NodeDamage*>(&node)) return {bearerOf(*number)};
    std::set<int> found;
    for (const auto& child : node.children()) found.merge(bearers(*child));
    return found;
}

TEST_F(Battles, HandToHandANumberStandsOnWhoHasLostIt)
{
    startAtHome();
    // Once from each side, since the one who strikes walks over to the other and both then stand
    // close together.
    for (const auto& [striker, struck] : {std::pair(1, -1), {-1, 1}}) {
        sc_fight fight;
        for (const int position : {1, -1})
            fight.fighters.push_back({.gerTypeID = 4, .position = position, .hp = 900, .hpMax = 1000});
        fight.actions = {{.actor = striker, .action = 1, .targets = {struck}},
                         {.actor = struck, .action = 2, .hpChange = -400}};
        playBattle({.fight = fight, .outcome = outcome::Replay{}});
        std::set<int> seen;
        // Looks at every frame, because a number is there only for a short while and might be on
        // the wrong one for less.
        for (director::frame(0.05f); !ZR_SceneGame::running()->isOver(); director::frame(0.05f))
            seen.merge(bearers(*director::runningScene()));
        // The equality says two things: a number did appear, and at no moment did one stand
        // nearest to the striker.
        EXPECT_EQ(seen, std::set{struck});
    }
}

TEST_F(Battles, LeaveNobodyWhoseLifeIsGone)
{
    // The loss of 10 takes all the life of the one at -1, but no flag says that he dies.
    const sc_fight fight{
        .fighters = {{.position = 1, .hp = 5, .hpMax = 10}, {.position = -1, .hp = 10, .hpMax = 10}},
        .actions = {{.actor = -1, .action = 2, .hpChange = -10}}};
    // The damage comes first, then a bit for each place, the lowest at the right: only the one at
    // 1 is alive.
    EXPECT_TRUE(endOf(fight, 1000).starts_with("10 000000000001")) << "though the record tells of no death";
}

TEST_F(Battles, AreSkippedOnceTheyAreWonEasily)
{
    startAtHome();
    playBattle(shortOne(2));
    passAlone(3);
    tap("跳过");
    see("当前战况不明");
    const auto* first = ZR_SceneGame::running();
    // While a fight runs, another one is not begun, so the pointer must stay the same.
    playBattle(shortOne(3)); // which comes too late
    passAlone(0.1f);
    EXPECT_EQ(ZR_SceneGame::running(), first);

    watchToTheEnd();
    playBattle(shortOne(3)); // in place of the other
    passAlone(3);
    tap("跳过");
    passAlone(2);
    // The haste of skipping must not outlast the fight.
    EXPECT_EQ(scheduler::timeScale(), 1);
}

TEST_F(Battles, AreSoonLeftByWhoSkipsThem)
{
    startAtHome();
    Battle battle = shortOne(3);
    // A battle from shortOne holds a Pve outcome; with another kind std::get would throw.
    std::get<outcome::Pve>(battle.outcome).reward.stars = 3;
    playBattle(std::move(battle));
    passAlone(3);
    tap("跳过");
    live(2.3f); // for three stars, and until he has seen the button
    const Label* label = findText(*director::runningScene(), "继 续");
    ASSERT_TRUE(label);
    tapOn(*label);
    live(0.5f);
    EXPECT_FALSE(ZR_SceneGame::running());
}

TEST_F(Battles, TheStoryLeadsThroughOneIntoTheGame)
{
    startAtHome();
    director::replaceScene(ZR_SceneStory::makeScene(ZR_SceneStory::Hulao));
    see("杀得天昏地暗");
    tap("▼");
    // Waits up to five seconds for the story to begin its fight, as passAlone alone doesn't look
    // for one.
    for (int i = 0; i < 50 && !ZR_SceneGame::running(); ++i) pass(0.1f);
    passAlone(3);
    tap("跳过");
    passAlone(2);
    tap("继续");
    see("由主公亲手拉开");
    tap("▼");
    see("公 告");
}

TEST_F(Battles, GoTwiceAsFastForWhoIsNoBeginnerAnyMore)
{
    startAtHome(); // at level 12
    // Without any VIP level, only his own level can give him the button.
    ZR_RoleData::getInstance()->vipLevel = 0;
    playBattle(shortOne(2));
    passAlone(2.2f);
    tap("×2");
    EXPECT_EQ(scheduler::timeScale(), 2);
}

TEST_F(Battles, KeepTheirPaceInTheNextOne)
{
    startAtHome();
    ZR_RoleData::getInstance()->level = 60;
    for (int fight = 0; fight < 2; ++fight) {
        playBattle(shortOne(3)); // the second in place of the first, as 再战 has it
        passAlone(2.2f);
        if (fight == 0) tap("×2");
        // In the second round nobody has tapped ×2: the pace comes from the first fight.
        EXPECT_EQ(scheduler::timeScale(), 2);
        // The first has to be over, or the second would be turned away as too late.
        watchToTheEnd();
    }
}

TEST_F(Battles, LeaveNoTraceWhenTheLordIsLoggedOut)
{
    startAtHome();
    ZR_RoleData::getInstance()->level = 60;
    playBattle(shortOne(3));
    passAlone(3);
    tap("×2");
    EXPECT_EQ(scheduler::timeScale(), 2);
    backToLogin();
    passAlone(0.1f);
    EXPECT_EQ(scheduler::timeScale(), 1);
    EXPECT_FALSE(ZR_SceneGame::running());
}

TEST_F(Battles, EveryActionHasItsMovementsAndEffects)
{
    const auto fighter = layout::read("ccbfiles/anm_general.ccbi");
    ASSERT_TRUE(fighter.root);
    eachRow("xml/action/action.xml", [&](Row action) {
        // A name may be absent, but one that is given must be a timeline of the general's layout.
        for (const char* name : {"actionName", "actionFlipName"})
            EXPECT_TRUE(!action.has(name) || fighter.timelines->has(action[name])) << action[name];
        for (Row effect : action) {
            const auto shown = layout::read("ccbfiles/" + std::string(effect["effectName"]));
            // Inside the lambda this leaves only the current action; the rows after it are still
            // checked.
            ASSERT_TRUE(shown.root) << effect["effectName"];
            EXPECT_TRUE(shown.timelines->has("Default Timeline")) << effect["effectName"];
        }
    });
}
