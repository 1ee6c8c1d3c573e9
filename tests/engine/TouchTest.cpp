/*
 * Taps made-up fingers on nodes of a small scene and checks who was asked, in which order, and who
 * was passed over. Listeners and buttons write into one shared log, and heard() hands out what was
 * added since it was last called, so an expectation covers just the steps before it. Some tests
 * use tap(), others send began, moved and ended one by one to act while a finger is down.
 */
#include "StageTest.h"

#include "engine/nodes/EditBox.h"

struct TouchTest : StageTest {
    // Claims every touch it is offered, since say() returns true, and notes each call as
    // name:event, so the log shows both who heard and in which order.
    struct Listener : Layer {
        Listener(std::string& log, std::string name) : log(log), name(std::move(name))
        {
            setTouchEnabled(true);
        }
        bool touchBegan(const Touch&) override { return say("began"); }
        void touchMoved(const Touch&) override { say("moved"); }
        void touchEnded(const Touch&) override { say("ended"); }
        void touchCancelled(const Touch&) override { say("cancelled"); }
        bool say(std::string_view what)
        {
            log += name + ':' + std::string(what) + ' ';
            return true;
        }
        std::string& log;
        std::string name;
    };
    Ref<Listener> listen(const char* name, int priority = 0, bool swallows = false)
    {
        auto listener = make<Listener>(log, name);
        listener->setTouchEnabled(true, priority, swallows);
        scene->add(listener);
        return listener;
    }
};

TEST_F(TouchTest, LowerPrioritiesAreAskedFirstThenWhatIsInFront)
{
    listen("back");
    listen("front");
    listen("box", -128);
    tap({10, 10});
    // -128 comes before 0, and of the two zeros the one added later is in front. Nobody swallows,
    // so all three hear both the beginning and the end.
    EXPECT_EQ(heard(), "box:began front:began back:began box:ended front:ended back:ended ");

    listen("swallows", 0, true);
    tap({10, 10});
    EXPECT_EQ(heard(), "box:began swallows:began box:ended swallows:ended ");
}

TEST_F(TouchTest, WhatIsHiddenCutOffOrAwayIsNeverAsked)
{
    auto holder = make<Node>();
    holder->setSize({100, 100});
    scene->add(holder);
    // Reaches from 50 to 150, past its holder's 100, so a tap at 120 is on the button yet outside
    // the holder. Without that overhang clipping would change nothing here.
    auto button = addButton(*holder, {50, 50, 100, 100}, "button");
    struct {
        const char* how;
        std::function<void()> doIt, undo;
    } const cases[] = {
        {"hidden above", [&] { holder->setVisible(false); }, [&] { holder->setVisible(true); }},
        {"cut off", [&] { holder->setClips(true); }, [&] { holder->setClips(false); }},
        {"flat", [&] { holder->setScale(0); }, [&] { holder->setScale(1); }},
        {"disabled", [&] { button->setEnabled(false); }, [&] { button->setEnabled(true); }},
        {"removed", [&] { button->removeFromParent(); }, [&] { holder->add(button); }},
    };
    for (const auto& each : cases) {
        each.doIt();
        tap({120, 120});
        EXPECT_EQ(heard(), "") << each.how;
        each.undo();
        pass(1);
        tap({120, 120});
        EXPECT_EQ(heard(), "button ") << "no longer " << each.how;
    }
}

TEST_F(TouchTest, UnderAPopUpNothingReacts)
{
    const auto behind = addButton(*scene, {0, 0, 320, 568}, "behind");
    // Would be asked before everything in the pop-up if priority alone decided; the block has to
    // win.
    behind->touch.priority = -200;
    auto popUp = make<Node>();
    popUp->setSize({320, 568});
    popUp->touch.blocks = true;
    scene->add(popUp);
    const auto own = addButton(*popUp, {0, 0, 100, 50}, "own");
    EXPECT_TRUE(touches::isInSight(*own, {50, 25}));
    EXPECT_FALSE(touches::isInSight(*behind, {50, 25}));
    auto list = make<List>();
    list->setSize({100, 100});
    list->setPosition(0, 100);
    list->onTouched = logs("row");
    list->show(std::vector{1}, [&](int, int) {
        auto row = make<Node>();
        row->setSize({100, 50});
        return row;
    });
    popUp->add(list);
    auto field = make<EditBox>();
    field->setSize({100, 30});
    field->setPosition(50, 300);
    popUp->add(field);

    // Four taps: on the button, the row, the field and an empty place. The last one ends the
    // editing that the third began, so the word is missing from the result.
    const auto touchAll = [&] {
        for (const Point where : {Point{50, 25}, {50, 180}, {50, 300}, {300, 500}}) tap(where);
        log += field->isEditing() ? "editing" : "";
        return heard();
    };
    EXPECT_EQ(touchAll(), "own row ");
    tap({50, 300});
    EXPECT_TRUE(field->isEditing());
    tap({300, 500});
    EXPECT_FALSE(field->isEditing());

    auto box = make<Node>();
    box->setSize({320, 568});
    box->touch.blocks = true;
    scene->add(box);
    addButton(*box, {0, 0, 320, 568}, "box");
    EXPECT_EQ(touchAll(), "box box box box ");
}

// <Screen blocks="yes"> is a part of the window that listens itself.
TEST_F(TouchTest, AWindowHearsWhatItsOwnLayoutLeaves)
{
    struct Window : Layer {
        Window(std::function<void()> heard) : heard(std::move(heard)) { touch.enabled = true; }
        void touchEnded(const Touch&) override { heard(); }
        std::function<void()> heard;
    };
    // The block lies inside window, which lies inside below. It silences below, though that is an
    // ancestor, but not the window that holds it.
    const auto below = make<Window>(logs("below")), window = make<Window>(logs("window"));
    const auto screen = make<Layer>();
    screen->touch.blocks = true;
    scene->add(below);
    below->add(window);
    window->add(screen);
    tap({50, 25});
    EXPECT_EQ(heard(), "window ");
}

TEST_F(TouchTest, TheGateClosesUnderAPressedButton)
{
    auto button = addButton(*scene, {0, 0, 100, 50}, "button");
    look();
    touches::began(0, {50, 25});
    pass(0.1f);
    EXPECT_FLOAT_EQ(button->scale(), 0.9f);
    // Two holds on the same gate. Closing it cancels the press, so the button grows back from 0.9
    // to 1 and doesn't fire.
    auto pause = touches::pause(), other = touches::pause();
    tap({50, 25});
    pass(0.1f);
    EXPECT_FLOAT_EQ(button->scale(), 1);

    other = nullptr;
    EXPECT_FALSE(touches::enabled()) << "one still holds it";
    touches::began(0, {50, 25});
    pause = nullptr; // that finger stays ignored until it is lifted
    touches::moved(0, {51, 25});
    touches::ended(0, {51, 25});
    EXPECT_EQ(heard(), "");
    pass(1);
    tap({50, 25});
    EXPECT_EQ(heard(), "button ");
}

TEST_F(TouchTest, WhoHasMissedAButtonMayAimBetterAtOnce)
{
    addButton(*scene, {0, 0, 28, 28}, "button");
    for (const bool isInRow : {false, true}) {
        if (isInRow) {
            const auto list = make<List>();
            list->setSize({320, 100});
            scene->add(list, -1);
            list->showRows(1, [](int) {
                auto row = make<Node>();
                row->setSize({320, 100});
                return row;
            });
        }
        // Misses the button's right edge at 28 by 7. The next touch follows without any pass(), so
        // a delay after a miss would show here.
        tap({35, 14});
        EXPECT_EQ(heard(), "");
        touches::began(0, {20, 14});
        touches::ended(0, {20, 14});
        EXPECT_EQ(heard(), "button ") << isInRow;
    }
}

TEST_F(TouchTest, OneFingerPressesAtATime)
{
    const auto one = addButton(*scene, {0, 0, 100, 50}, "one"),
               other = addButton(*scene, {200, 0, 100, 50}, "other");
    look();
    touches::began(1, {50, 25});
    // The second finger gets nothing while the first press is fresh; a second later the resting
    // finger has lost its claim and the other button works.
    tap({250, 25});
    EXPECT_EQ(heard(), "");
    pass(1);
    tap({250, 25});
    EXPECT_EQ(heard(), "other ") << "the first one is the ball of his hand";
    touches::ended(1, {50, 25});
    EXPECT_EQ(heard(), "") << "and presses nothing when he lifts it";

    touches::began(1, {50, 25});
    // Ten points of movement make it a drag, which keeps its claim through the same second, so
    // both buttons fire.
    touches::moved(1, {60, 25});
    pass(1);
    tap({250, 25});
    touches::ended(1, {60, 25});
    EXPECT_EQ(heard(), "other one ") << "what he drags doesn't fall";
}

TEST_F(TouchTest, EveryClaimEndsExactlyOnce)
{
    // After a cancel neither the move nor the lift may follow, although the test sends both in
    // every case.
    const std::string lifted = "it:began it:moved it:ended ", taken = "it:began it:cancelled ";
    struct {
        const char* how;
        std::function<void(Listener&)> doIt;
        std::string expected;
    } const cases[] = {
        {"lifted", [](Listener&) {}, lifted},
        {"removed", [](Listener& it) { it.removeFromParent(false); }, taken},
        {"stopped listening", [](Listener& it) { it.setTouchEnabled(false); }, taken},
        {"gate closed", [](Listener&) { auto pause = touches::pause(); }, taken},
        {"scene left", [](Listener&) { director::runScene(make<Scene>()); }, taken},
    };
    for (const auto& each : cases) {
        director::runScene(scene);
        auto listener = listen("it");
        look();
        touches::began(0, {10, 10});
        // The pause is let go as its lambda returns, so the gate is open again for the move and
        // the lift, and still the lost touch isn't revived.
        each.doIt(*listener);
        touches::moved(0, {20, 20});
        touches::ended(0, {20, 20});
        EXPECT_EQ(heard(), each.expected) << each.how;
        // Otherwise the next round would have two listeners of the same name. In the removed case
        // this is a second removal and must do no harm.
        listener->removeFromParent();
    }
}

// Whoever swallows touches may hand them to his buttons by hand, whole or only their beginning.
TEST_F(TouchTest, AButtonThatIsFedByHandFiresOnce)
{
    auto button = addButton(*scene, {0, 0, 100, 50}, "button");
    const Touch inside{0, {50, 25}, {50, 25}, {50, 25}}, outside{0, {150, 25}, {150, 25}, {150, 25}};
    // Keeps the dispatcher away, so only the calls made here by hand reach the button. It still
    // refuses a touch at 150, beyond its width of 100.
    button->touch.enabled = false;
    EXPECT_FALSE(button->touchBegan(outside));
    EXPECT_TRUE(button->touchBegan(inside));
    button->touchEnded(inside);
    EXPECT_EQ(heard(), "button ");

    button->touch.enabled = true;
    look();
    touches::began(0, {50, 25});
    EXPECT_TRUE(button->touchBegan(inside));
    touches::ended(0, {50, 25});
    EXPECT_EQ(heard(), "button ");

    button->touchBegan(inside);
    button->removeFromParent(); // and nobody says more
    scene->add(button);
    // Taking the button away dropped the press, so putting it back before the end doesn't bring it
    // to life.
    button->touchEnded(inside);
    EXPECT_EQ(heard(), "");
    tap({50, 25});
    EXPECT_EQ(heard(), "button ");
}

TEST_F(TouchTest, AButtonPutAwayWhilePressedComesBackAtItsSize)
{
    auto window = make<Node>();
    scene->add(window);
    auto button = addButton(*window, {0, 0, 100, 50}, "button");
    // A scale other than 1 shows that the button returns to the size it was given, not to a fixed
    // one.
    button->setScale(0.5f);
    for (const bool cleanup : {false, true}) {
        touches::began(0, {50, 25});
        pass(0.1f);
        window->removeFromParent(cleanup);
        touches::ended(0, {50, 25});
        scene->add(window);
        pass(0.1f);
        EXPECT_FLOAT_EQ(button->scale(), 0.5f);
    }
    EXPECT_EQ(heard(), "");
}
