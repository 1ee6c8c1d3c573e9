/*
 * Presses buttons at set times after something on the stage has changed, and checks whether the
 * click is heard. What is new under the finger stays deaf for a moment, and what counts as the
 * same goes on answering. Most tests therefore call look() to let the picture settle, change one
 * thing, and press again sooner than a new thing would answer.
 */
#include "StageTest.h"

// Whoever taps twice where once was enough presses nothing in what the first tap has brought, and whoever presses quickly
// what he sees is heard each time.
struct SightTest : StageTest {
    // A press that comes down this long after the last one.
    std::string press(float later, Point where = {50, 25})
    {
        pass(later);
        touches::began(0, where);
        touches::ended(0, where);
        return heard();
    }
    Ref<Button> addButton(Node& parent, Rect where, const std::string& title)
    {
        const auto button = StageTest::addButton(parent, where, title);
        // The title is what a button is recognised by; the inherited method uses the word for the
        // log alone.
        button->setTitle(title);
        return button;
    }
    Ref<Node> addPane(bool isGlass)
    {
        const auto pane = make<Node>();
        pane->setSize({320, 568});
        pane->touch.blocks = true;
        pane->touch.glass = isGlass;
        scene->add(pane);
        return pane;
    }
};

TEST_F(SightTest, WhatHasJustComeHearsNothingYet)
{
    const auto old = addButton(*scene, {0, 0, 100, 50}, "eats");
    EXPECT_EQ(press(0), "");
    EXPECT_EQ(press(0.4f), "eats ");
    EXPECT_EQ(press(0), "eats ") << "as fast as he likes";

    const auto box = addButton(*scene, {0, 0, 100, 50}, "pays"),
               beside = addButton(*scene, {200, 0, 100, 50}, "sells");
    EXPECT_EQ(press(0.1f), "");
    EXPECT_EQ(press(0.1f, {250, 25}), "") << "wherever he presses";
    EXPECT_FALSE(touches::reach(*box, {50, 25}));
    EXPECT_TRUE(touches::isInSight(*box, {50, 25}));
    // Together the three waits make 0.4 s. Had a press in vain begun the wait anew, just 0.2 s
    // would count, and reach() above has shown that this is too short.
    EXPECT_EQ(press(0.2f), "pays ") << "a press in vain isn't held against him";
}

TEST_F(SightTest, AThingIsTheSameAsLongAsItSaysTheSame)
{
    const auto button = addButton(*scene, {0, 0, 100, 50}, "buys");
    struct {
        const char* what;
        std::function<void()> happens;
        bool isSame;
    } const cases[] = {
        {"a count goes down", [&] { button->setTitle("buys 2"); }, true},
        {"it moves a little", [&] { button->setPosition(60, 25); }, true},
        {"another one of its kind takes its place",
         [&] {
             button->removeFromParent();
             addButton(*scene, {0, 0, 100, 50}, "buys");
         },
         true},
        {"it says something else", [&] { button->setTitle("sells"); }, false},
        {"the wheel has turned", [&] { addPane(true)->run(wait(0.5f) + removeSelf()), pass(0.6f); }, true},
        {"a window has lain over it", [&] { addPane(false)->run(wait(0.5f) + removeSelf()), pass(0.6f); },
         false},
    };
    for (const auto& each : cases) {
        scene->removeAllChildren();
        button->setTitle("buys");
        scene->add(button);
        // The old state is seen for 0.4 s before the change. The press then comes 0.05 s after it,
        // too soon for anything new, so a click proves that the button passed for the same. The
        // two panes are gone after 0.5 of their 0.6 s.
        look();
        each.happens();
        EXPECT_EQ(press(0.05f) != "", each.isSame) << each.what;
    }
}

TEST_F(SightTest, APlaceThatWasCoveredIsNew)
{
    addButton(*scene, {0, 0, 100, 50}, "buys");
    const auto news = addPane(false);
    // The pane covers the button from x 80 on. Once it has gone, a press at 90 is in vain while
    // one at 20, which stayed in sight, is heard at once.
    news->setPosition(80, 0);
    look();
    news->removeFromParent();
    EXPECT_EQ(press(0.1f, {90, 25}), "") << "he taps the news away";
    EXPECT_EQ(press(0, {20, 25}), "buys ");
    EXPECT_EQ(press(0.25f, {90, 25}), "buys ");

    const auto strip = addButton(*scene, {0, 40, 100, 10}, "news");
    look();
    strip->removeFromParent();
    EXPECT_EQ(press(0.1f, {20, 35}), "") << "a finger hits a thin one from its edge, too";
}

TEST_F(SightTest, RowsAreKnownByWhatTheySay)
{
    const auto list = make<List>();
    list->setSize({320, 100});
    scene->add(list);
    // Builds new rows at each call, with the same title on every button, so the label beside it is
    // all that tells one row from another. Two of the rows fit into the list's height of 100.
    const auto show = [&](std::vector<std::string> names) {
        list->show(names, [this](auto& name, int) {
            const auto row = make<Node>();
            row->setSize({320, 50});
            const auto label = make<Label>(name, 12);
            label->setPosition(200, 25);
            row->add(label);
            addButton(*row, {0, 0, 100, 50}, "unmutes");
            return row;
        });
    };
    show({"Dong Zhuo", "Li Jue", "Lu Bu"});
    look();
    show({"Dong Zhuo", "Li Jue", "Lu Bu"});
    EXPECT_EQ(press(0), "unmutes ") << "made anew";
    show({"Dong Zhuo", "Lu Bu"});
    EXPECT_EQ(press(0), "") << "another one has moved up";
    EXPECT_EQ(press(0.05f, {50, 75}), "unmutes ");

    show({"Guest 7788", "Guest 7789"});
    look();
    show({"Guest 7788 (2)", "Guest 7789"});
    EXPECT_EQ(press(0, {50, 75}), "unmutes ") << "a count";
    show({"Guest 7789"});
    EXPECT_EQ(press(0, {50, 75}), "") << "another one, though only a number says so";

    show({"Dong Zhuo", "Li Jue", "Lu Bu"});
    look();
    drag({200, 25}, {0, 50});
    EXPECT_EQ(press(0.05f, {50, 75}), "unmutes ") << "he has scrolled there himself";
    // Here code moves the list, not the finger. The way takes 0.1 s and the press comes after 0.15
    // s, when the row that has arrived is still new.
    list->setOffset(list->lowestOffset(), 0.1f);
    EXPECT_EQ(press(0.15f), "") << "it has gone there by itself";
}

TEST_F(SightTest, APageMayGoOnTellingSomethingButThePriceBesideAButtonCounts)
{
    const auto list = make<List>();
    list->setSize({320, 100});
    scene->add(list);
    const auto told = make<Label>("they set out", 12), price = make<Label>("free", 12);
    // told lies on the page outside the counter, while price shares the counter with both buttons.
    // So a change of told leaves them alone, and a change of price silences the first. The second
    // has a Selected look, which makes it a tab, and answers all the same.
    list->show(std::vector{1}, [&](int, int) {
        const auto page = make<Node>(), counter = make<Node>();
        page->setSize({320, 100});
        page->add(told);
        page->add(counter);
        counter->add(price);
        addButton(*counter, {0, 50, 100, 50}, "draws");
        addButton(*counter, {100, 50, 100, 50}, "turns")->setLook(Button::Selected, make<Node>());
        return page;
    });
    const Point button{50, 75};
    look();
    told->setText("they fight");
    EXPECT_EQ(press(0, button), "draws ");
    price->setText("gold");
    EXPECT_EQ(press(0, button), "");
    EXPECT_EQ(press(0, {150, 75}), "turns ") << "a tab does the same, whatever lies beside it";

    look();
    price->setText("gold 2");
    EXPECT_EQ(press(0, button), "draws ") << "a count goes down";
    // A changed number is otherwise taken for a count, as with "gold 2" above. In a price it makes
    // the button new.
    price->isPrice = true;
    look();
    price->setText("gold 325");
    EXPECT_EQ(press(0, button), "");
    EXPECT_EQ(press(0.4f, button), "draws ");
}
