/*
 * Tests the hall with its cards of generals and what lies over it: dragging, tapping, windows,
 * rewards and news. Touches are sent by hand where a test needs a finger that stays down, or a
 * second one beside it. Each drag is checked twice, by where the cards lie on the screen and by
 * the 10409 requests that the server has received. A card may move on the screen only for good if
 * the server agrees.
 */
#include "Player.h"

#include "core/net/Request.h"
#include "core/net/SocketClient.h"
#include "engine/Director.h"
#include "items/widgets/ZR_LayerItemDetail.h"
#include "player/data/Pages.h"
#include "player/home/ZR_LayerMainUnit.h"

#include <algorithm>

// A lord of level 12 in his hall: Guan Yu, Zhang Fei and Lü Bu, one free place and two that are locked.
class HomeScreen : public PlayerTest
{
protected:
    HomeScreen()
    {
        startAtHome();
        // The text of the running clock shows that the hall is up. Half a second more lets it come
        // to rest before positions are measured.
        see("在线\n00:1");
        pass(0.5f);
    }

    void drag(const std::string& from, const std::string& to)
    {
        // The target is measured while nothing moves yet. The finger then goes there in one step
        // and lets go.
        const Point end = middleOf(*see(to));
        lift(from);
        touches::moved(0, end);
        touches::ended(0, end);
    }

    // Puts finger 0 on a card and moves it by 20, which makes it a drag and no tap. The finger
    // stays down: the caller has to end the touch.
    void lift(const std::string& card)
    {
        const Point where = middleOf(*see(card));
        touches::began(0, where);
        touches::moved(0, {where.x, where.y + 20});
    }

    // The cards from the first place to the last.
    std::string order()
    {
        std::vector<std::pair<float, std::string>> cards;
        for (const std::string name : {"关羽", "张飞", "吕布"}) {
            const Point where = middleOf(*see(name));
            // Makes one number of row and column. As y grows upwards, a higher row comes first,
            // and x decides within it: (60, 300) gives -2940, (260, 300) gives -2740 and (60, 200)
            // gives -1940.
            cards.emplace_back(where.x - 10 * where.y, name);
        }
        std::ranges::sort(cards);
        return cards[0].second + cards[1].second + cards[2].second;
    }

    // Counts the moves asked for since the server started, not since the last call.
    auto moves()
    {
        const auto asked = server.requests();
        return std::ranges::count_if(asked, [](auto& line) { return line.starts_with("10409"); });
    }
};

TEST_F(HomeScreen, DraggedCardsChangePlaces)
{
    drag("关羽", "吕布");
    pass(0.5f);
    EXPECT_EQ(moves(), 1);
    EXPECT_EQ(order(), "吕布张飞关羽");
    // Places are counted from 1 in the request.
    EXPECT_EQ(server.requests().back(), "10409 from 1, to 3");

    drag("吕布", "添加武将");
    pass(0.5f);
    // Lü Bu went from the first place to the fourth. Nobody moves up, so the free place is now the
    // first.
    EXPECT_EQ(order(), "张飞关羽吕布");
    see("添加武将");
}

TEST_F(HomeScreen, ACardGoesBackFromWhereItCantLie)
{
    for (const char* place : {"装备", "刘玄德"}) {
        drag("关羽", place);
        pass(0.3f);
        EXPECT_EQ(order(), "关羽张飞吕布") << place;
    }
    // This time the place is a good one, but the server refuses, and the card has to go back all
    // the same.
    server.answer(10409, "reply 10410: u8 2");
    drag("关羽", "吕布");
    pass(0.5f);
    // Only this last drag was sent. The two before it ended where no card can lie and never
    // reached the server.
    EXPECT_EQ(moves(), 1);
    EXPECT_EQ(order(), "关羽张飞吕布");
}

TEST_F(HomeScreen, NewsLeaveACardInTheHandThatDragsIt)
{
    lift("关羽");
    const Point held = middleOf(*see("关羽"));
    // The news change a number in the hall while the card is held. The card must not fall back to
    // its place when that is shown.
    server.run("push 11421: u16 [ u8 77, u8 0, u8 0 ]");
    see("77");
    EXPECT_EQ(middleOf(*see("关羽")).y, held.y);
    touches::ended(0, middleOf(*see("吕布")));
    pass(0.5f);
    EXPECT_EQ(order(), "吕布张飞关羽");

    pass(0.3f);
    lift("关羽");
    // The touch is taken away without an end. The card returns, and the one move counted below is
    // still the earlier one.
    std::ignore = touches::pause(); // something else takes the screen
    pass(0.3f);
    EXPECT_EQ(order(), "吕布张飞关羽");
    EXPECT_EQ(moves(), 1);
}

TEST_F(HomeScreen, ACardInTheHandGoesWithItsScreen)
{
    lift("关羽");
    const Point settings = middleOf(*see("设置"));
    // A second finger, with a number of its own, while finger 0 still holds the card.
    touches::began(1, settings);
    touches::ended(1, settings);
    pass(0.5f);
    EXPECT_FALSE(isShown("设 置")) << "his other thumb presses nothing meanwhile";
    goTo(page::mail);
    see("邮 件");
    // The finger leaves after the page that owned the card has gone. This must neither fail nor
    // leave the card behind.
    touches::ended(0, settings);
    EXPECT_FALSE(isShown("关羽"));
}

TEST_F(HomeScreen, ATapLeadsToTheGeneral)
{
    tap("张飞");
    see("张飞(1阶)"); // his page
    EXPECT_EQ(moves(), 0);
}

TEST_F(HomeScreen, ATabForgivesASecondTapAndAWrongDoor)
{
    for (int i = 0; i < 2; ++i) tapOn(*see("阵容", Match::Whole));
    pass(1);
    tap("更换", Match::Whole);
    see("上阵"); // the page still knows whose it is

    tap("首页", Match::Whole);
    tap("装备", Match::Whole);
    tap("首页", Match::Whole);
    see("麾 下 六 将");
}

TEST_F(HomeScreen, ThePanelOfWaysIsPutAwayWhenOneIsChosen)
{
    director::runningScene()->add(make<ZR_LayerMainUnit>(), 3);
    tap("奇遇");
    pass(0.5f);
    EXPECT_FALSE(isShown("成就"));
    see("一键探索"); // on the adventure
}

TEST_F(HomeScreen, AFreePlaceTakesOneMoreGeneral)
{
    tap("添加武将");
    tapIn("孙权", "上阵");
    see("军务");
    EXPECT_TRUE(isShown("孙权"));
    EXPECT_TRUE(isShown("15级开启"));
    EXPECT_FALSE(isShown("添加武将"));

    pass(0.5f);
    // The label of a locked place is the target here: it is the sixth, as the request shows.
    drag("关羽", "25级开启"); // his level says how many fight, not where
    pass(0.5f);
    EXPECT_EQ(moves(), 1);
    EXPECT_EQ(server.requests().back(), "10409 from 1, to 6");
}

TEST_F(HomeScreen, ANewLevelLeavesHimTheButtonInHisHandAndThePageThatHeGoesToSee)
{
    const Point button = middleOf(*see("设置"));
    pass(0.5f);
    touches::began(0, button);
    server.run("set level = 22\npush 10107: u16 level");
    pass(0.8f);
    EXPECT_FALSE(isShown("升級"));
    // Cancelled and not ended, so that the button isn't pressed. Only when no finger is down may
    // the window of the new level open.
    touches::cancelled(0);
    see("升級");
    tap("确定");
    tap("前往");
    see("击鼓助威");
    pass(2);
    EXPECT_FALSE(isShown("新功能开启")) << "of the next";
    tap("首页");
    see("新功能开启");
}

TEST_F(HomeScreen, WhoStaysIsRewarded)
{
    server.run("set online_from = now\npush 14402: u8 1, u32 0, u16 online_reward, online_gift");
    tap("在线有礼");
    pass(0.5f);
    tap("领取");
    see("银两 ×2000");
    pass(1);
    tap("确定");
    // The clock runs again for the next reward.
    see("在线\n00:");
}

TEST_F(HomeScreen, SmallWindowsLieOverItUntilAnotherPageOpens)
{
    tap("在线\n0");
    see("在线奖励");
    showItemKind(121);
    see("青龙偃月刀");
    // Two windows lie over each other by now, and the change of page has to close both.
    goTo(page::mail);
    pass(0.1f);
    EXPECT_TRUE(isShown("邮 件"));
    EXPECT_FALSE(isShown("青龙偃月刀"));
    EXPECT_FALSE(isShown("在线奖励"));
}

TEST_F(HomeScreen, NewsPassBelowTheHeaderOrWhereAPageHasNoneAboveTheCommandBar)
{
    // Hands the client a finished message as if it had come from the server. The line break in it
    // is shown as a space, which the search below relies on.
    SocketClient::getInstance()->receive(Request(10301).text("天下\n太平").frame());
    const auto place = [this] { return see("天下 太平")->worldBox().y; };
    EXPECT_GT(place(), 490);
    goTo(page::boxes);
    EXPECT_LT(place(), 75) << "its tabs are up there";
    goTo(page::home);
    EXPECT_GT(place(), 490);
}
