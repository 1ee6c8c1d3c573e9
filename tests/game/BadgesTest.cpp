/*
 * Taps its way through the game against a scripted server and compares the mark on a named button
 * with the one that is due. Each test sets what the lord has already taken, starts at home and
 * then walks: taps, half a second, a look at one button. The look searches the node tree of the
 * running scene, first for the title and then for digits or particles on the button that bears it.
 * What time alone changes is tested by moving the server's clock and letting the client follow.
 */
#include "Player.h"

#include "engine/Director.h"
#include "engine/nodes/Button.h"
#include "engine/nodes/Particles.h"

#include <ranges>

// What the red dots on the buttons say: each comes with something to take, and goes with the last of it.
class Badges : public PlayerTest
{
protected:
    // An empty list of taps only looks at another button of the same view.
    struct Step {
        std::vector<std::string> taps; // "row/button" where there are many such buttons
        std::string button, badge;     // afterwards
    };

    void walk(std::initializer_list<Step> road)
    {
        for (const auto& [taps, button, badge] : road) {
            for (const auto& text : taps) {
                // "卧龙先生/申请" taps 申请 in the row of 卧龙先生. The first slash divides, so a row's text
                // can't hold one itself.
                const size_t row = text.find('/');
                if (row == std::string::npos)
                    tap(text);
                else
                    tapIn(text.substr(0, row), text.substr(row + 1));
            }
            pass(0.5f);
            EXPECT_EQ(badgeOf(button), badge) << button;
        }
    }

    // Its number, "*" where it only shines, or nothing. The button may lie beyond the end of its row.
    static std::string badgeOf(const std::string& title)
    {
        // "no button" is kept apart from "", which means a button that is there without a mark.
        const Button* button = buttonOf(*director::runningScene(), title);
        return button ? markOn(*button) : "no button";
    }

private:
    static Button* buttonOf(Node& node, const std::string& title)
    {
        // A hidden node hides all below it, so titles in hidden windows aren't found.
        if (!node.visible()) return nullptr;
        // Later children come first, and children before the node itself: of two buttons with one
        // title, the one further back in the list is found.
        for (const auto& child : node.children() | std::views::reverse)
            if (Button* found = buttonOf(*child, title)) return found;
        const auto* label = dynamic_cast<Label*>(&node);
        return label && label->text() == title ? above<Button>(&node) : nullptr;
    }

    static std::string markOn(const Node& node)
    {
        if (!node.visible()) return "";
        if (dynamic_cast<const Particles*>(&node)) return "*";
        const auto* label = dynamic_cast<const Label*>(&node);
        // An empty text passes as well and gives "", after which the search goes on among the
        // siblings. A title such as 招财 has other characters and is passed over.
        if (label && label->text().find_first_not_of("0123456789") == std::string::npos) return label->text();
        for (const auto& child : node.children())
            if (auto mark = markOn(*child); !mark.empty()) return mark;
        return "";
    }
};

TEST_F(Badges, OfTheRewardsThatComeAgainAndAgain)
{
    server.run("set silver_bought = 12");
    startAtHome();
    // Five takings follow though 奖励 says 4: 升级礼 gives twice, and still shows 1 after the first.
    walk({{{}, "招财", ""},
          {{}, "奖励", "4"},
          {{"奖励"}, "每日登录", "1"},
          {{"领取", "确定"}, "每日登录", ""},
          {{"官阶俸禄", "领取", "确定"}, "官阶俸禄", ""},
          {{"新手礼", "领取", "确定"}, "新手礼", ""},
          {{"升级礼", "领取", "确定"}, "升级礼", "1"},
          {{"领取", "确定"}, "升级礼", ""},
          {{"首页"}, "奖励", ""}});
    server.pass(24 * 3600);
    pass(1);
    EXPECT_EQ(badgeOf("奖励"), "3") << "a new day";
    EXPECT_EQ(badgeOf("招财"), "12");
}

TEST_F(Badges, OfTheGiftThatHisNewGuildHasForHim)
{
    // All else is paid beforehand, so the 1 at the end can only be the guild's gift.
    server.run("set title_paid = 1\nset day_paid = 1\nset newcomer_pay = 2\nset level_paid = 12");
    startAtHome();
    walk({{{}, "奖励", ""}, {{"联盟", "卧龙先生/申请"}, "奖励", "no button"}, {{"首页"}, "奖励", ""}});
    server.pass(7); // they take him in
    pass(1);
    EXPECT_EQ(badgeOf("奖励"), "1");
}

TEST_F(Badges, OfAchievements)
{
    startAtHome();
    walk({{{}, "成就", "8"},
          {{"成就"}, "器物", "1"},
          {{"器物", "领取", "确定"}, "器物", ""},
          {{"首页"}, "成就", "7"}});
    // He stays at home and taps nothing: the number must rise from 7 to 8 by itself.
    server.run("set login_day = 30\nlook_through(tells 1)");
    pass(0.5f);
    EXPECT_EQ(badgeOf("成就"), "8");
}

TEST_F(Badges, OfTheDaysTasks)
{
    startAtHome();
    // One of the two rewards is left lying, and the next day must not count it any more.
    walk({{{"军务", "首页"}, "军务", "2"}, {{"军务", "征讨四方/领取", "确定", "首页"}, "军务", "1"}});
    server.pass(24 * 3600);
    pass(1);
    EXPECT_EQ(badgeOf("军务"), "");
}

TEST_F(Badges, OfTheEvents)
{
    // 90000 seconds are 25 hours, well beyond the ten minutes that pass here.
    server.run("set level = 60\nset free_searches = 2\nset returned = 1\nset return_days = 1\n"
               "set return_until = now + 90000\nset card_until = now + 90000");
    startAtHome();
    walk({{{}, "招财", "12"},
          {{}, "活动", "*"},
          {{"回归"}, "玩家回归", "*"},
          {{"回归第1天/领取", "确定"}, "玩家回归", ""},
          {{}, "汉帝宝库", "2"},
          {{"汉帝宝库", "免费探宝"}, "汉帝宝库", "1"},
          {{"冲级大赛", "神兵天将"}, "补充体力", "*"},
          {{"补充体力"}, "补充体力", ""},
          {{}, "活动", ""},
          {{"兑换银两", "招 财"}, "兑换银两", "11"},
          {{"返利大典"}, "月卡", "*"},
          {{"月卡", "领 取", "确定"}, "月卡", ""},
          {{"首页"}, "招财", "11"}});
    server.pass(600);
    walk({{{"活动"}, "汉帝宝库", ""}}); // searching is over
}
