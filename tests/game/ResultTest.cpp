/*
 * Shows the windows that follow a fight or a sweep, fed with outcomes made by hand, so that no
 * fight has to be played. end() puts a scene over the hall and hands showResult a Battle; the
 * tests then read the window and tap their way out. Where a new level is to be told, rise() must
 * come first, since it notes how the lord stood before.
 */
#include "Player.h"

#include "battle/Results.h"
#include "campaign/data/Sweep.h"
#include "engine/Director.h"
#include "player/data/Rise.h"
#include "player/data/ZR_RoleData.h"

namespace {

class Results : public PlayerTest
{
protected:
    Results() { startAtHome(); }

    // A fight that came out of the lord's hall is over.
    void end(bool isWon, decltype(Battle::outcome) outcome)
    {
        // Leaving the result returns to the scene below, so there has to be one of the fight's own
        // above the hall.
        director::pushScene(make<Scene>().get());
        Battle battle;
        battle.fight.isWon = isWon;
        battle.outcome = std::move(outcome);
        // Trying again only counts here, which lets a test see the button work without a new
        // fight.
        battle.again = [this] { ++tries; };
        showResult(battle, {});
        pass(0.1f);
    }

    static void rise()
    {
        // Notes one level and one discovery less than he has now, but the same energy. So the
        // window has the level and the discoveries to tell, and must be silent about energy.
        const auto* role = ZR_RoleData::getInstance();
        Rise::getInstance()->add({role->level - 1, role->energy.left, role->discovery.left - 1});
    }

    int tries = 0;
};

}

TEST_F(Results, AVictoryHailsLordAndGeneralsBeforeItsBooty)
{
    outcome::Pve pve;
    rise();
    // Only generals marked true belong among those who have risen, hence 关羽 is named and 张飞 isn't.
    pve.reward = {
        260, 30, {{1, 500, true}, {2, 500, false}, {9, 500, true}}, {{RewardTempleteValue::Item, 703, 3}}, 3};
    end(true, pve);
    EXPECT_FALSE(isShown("升級"));
    see("探索次数");
    EXPECT_FALSE(isShown("体力")) << "it hasn't grown";
    EXPECT_FALSE(isShown("继 续")) << "it can't be left before all is told";
    tap("确定");
    see("武將升級");
    EXPECT_TRUE(isShown("关羽"));
    EXPECT_FALSE(isShown("张飞"));
    tap("确定");
    see("行军丹");
    pass(1);
    EXPECT_TRUE(isShown("+260"));
    tap("继 续");
    see("商店");
}

TEST_F(Results, ADefeatLeadsToWhatWouldHelp)
{
    end(false, outcome::Pve{});
    see("胜败乃兵家常事");
    pass(1);
    tap("装备");
    pass(1);
    EXPECT_FALSE(isShown("胜败乃兵家常事"));
    EXPECT_TRUE(isShown("背 包"));

    end(false, outcome::Pve{{}, -1});
    pass(1);
    EXPECT_FALSE(isShown("胜败乃兵家常事")) << "the first fight of all is meant to be lost";

    // A lost fight can have drops too, and they must be shown.
    outcome::Pve dearlyBought;
    dearlyBought.reward.drops = {{RewardTempleteValue::Item, 703, 3}};
    end(false, dearlyBought);
    see("行军丹");
}

TEST_F(Results, ALadderTellsPlacesAndOffersRevenge)
{
    // The second number is the new place: 96 is shown as it is, while 0 in the next fight reads as
    // unchanged. The same third number gives +20 to the winner and +16 to the loser, and only the
    // loser is offered another try.
    end(true, outcome::Ladder{128, 96, 2016});
    pass(1.5f);
    EXPECT_TRUE(isShown("96") && isShown("+20") && !isShown("再战"));
    tap("继续");

    end(false, outcome::Ladder{128, 0, 2016});
    pass(1.5f);
    EXPECT_TRUE(isShown("不变") && isShown("+16"));
    tap("再战");
    EXPECT_EQ(tries, 1);
}

// However many of a side still stand: the one that has run out of time has lost.
TEST_F(Results, AFightSeenAgainEndsForHimAsItDidThen)
{
    // Searches the tree depth first for the first picture whose name begins with result_. A hidden
    // node ends the search in its whole branch. The lambda is handed to itself as self because it
    // can't call itself by name, and needs its return type written out for that.
    const auto sign = [](Node& node, auto& self) -> std::string {
        if (!node.visible()) return "";
        if (const auto name = pictureOf(&node); name.starts_with("result_")) return name;
        for (const auto& child : node.children())
            if (const auto name = self(*child, self); !name.empty()) return name;
        return "";
    };
    for (const bool isWon : {false, true})
        for (const bool isDefence : {false, true}) {
            end(isWon, outcome::Replay{isDefence});
            see("重看");
            // isWon is the attacker's view. A defender sees the opposite: an attack that was won
            // (true, true) shows the lose picture, one that failed (false, true) the win picture.
            EXPECT_EQ(sign(*director::runningScene(), sign),
                      isWon != isDefence ? "result_win.png" : "result_lose.png");
            tap("继续");
            pass(0.5f);
        }
}

TEST_F(Results, ALostRaidGoesOnByItself)
{
    // Nothing is tapped here: within two seconds the lost raid has to lead back to the hall, while
    // a won one stays to tell its damage.
    end(false, outcome::Raid{500, 20, true});
    pass(2);
    see("商店");
    end(true, outcome::Raid{500, 20, true});
    pass(3);
    see("造成伤害");
}

TEST_F(Results, ASweepIsToldToItsEnd)
{
    p_reward won;
    won.roleExp = 40;
    // The second round is lost and teaches nothing, so the sum is 40 + 0 + 40 = 80. The rounds
    // come one after another: the second is there after 2.1 seconds, the closing words after 4.1.
    showSweep({.title = "扫 荡", .rounds = {{won}, {{}, false}, {won}}, .end = "您的体力不足了"});
    see("第1次挑战");
    EXPECT_FALSE(isShown("第2次挑战") || isShown("确 定"));
    pass(2.1f);
    EXPECT_TRUE(isShown("第2次挑战") && isShown("战败"));
    pass(2);
    EXPECT_TRUE(isShown("您的体力不足了"));
    EXPECT_TRUE(isShown("80", Match::Whole)) << "the sum of what both have taught";
    tap("确 定");
    EXPECT_FALSE(isShown("第1次挑战"));
}

TEST_F(Results, WhoCantWaitHearsTheRestOfASweepAtOnceAndOfHisNewLevel)
{
    p_reward won;
    won.roleExp = 40;
    rise();
    showSweep({.title = "扫 荡", .rounds = std::vector(10, Sweep::Round{won})});
    see("第1次挑战");
    // A tap on the list brings all ten rounds at once. The new level noted by rise() is told only
    // when the sweep has been closed.
    tap("第1次挑战");
    see("确 定");
    EXPECT_TRUE(isShown("第10次挑战"));
    tap("确 定");
    see("升級");
}
