/*
 * Moves the clock frame by frame and checks when timers, actions and timelines call back. pass()
 * runs frames of a sixtieth of a second, and frame() takes one step of a given length. The first
 * tests use timers and actions on the scene; TimelineTest reads a small layout and plays its
 * timelines, looking at the box and the log.
 */
#include "StageTest.h"

#include "engine/layout/Layout.h"
#include "engine/nodes/Particles.h"

using TimeTest = StageTest;

TEST_F(TimeTest, IntervalsShorterThanAFrameCatchUp)
{
    int ticks = 0;
    scene->every("turn", 0.01f, [&](float) {
        // At 100 calls a second several fall into one frame. The 0.25 s would bring 25, but a stop
        // from inside the call also ends what that frame still owed.
        if (++ticks == 20) scene->stop("turn");
    });
    pass(0.15f);
    EXPECT_NEAR(ticks, 15, 1);
    pass(0.1f);
    EXPECT_EQ(ticks, 20); // the stop ended the catching up
}

TEST_F(TimeTest, ATimerThatIsSetAgainBeginsAnew)
{
    for (int i = 0; i < 10; ++i) {
        scene->every("clock", 1, logs(std::to_string(i)));
        pass(0.11f);
    }
    EXPECT_EQ(heard(), "");
    // Each setting came about 0.12 s after the last, too soon for the second to run out. Now the
    // tenth one completes it, and the nine before have left nothing.
    pass(0.95f);
    EXPECT_EQ(heard(), "9 ");
    scene->stop("clock");
    scene->after(0.1f, logs("one"));
    scene->after(0.1f, logs("two"));
    scene->after(0, [&] { scene->after(0, logs("later")); });
    pass(0.2f);
    EXPECT_EQ(heard(), "later one two ");
}

TEST_F(TimeTest, GameTimeRunsFasterInBattles)
{
    scheduler::setTimeScale(2.6f);
    int seconds = 0;
    float moved = 0;
    scene->every("second", 1, [&](float) { ++seconds; });
    scene->run(tween(26, 0, 26, [&](Node&, float at) { moved = at; }));
    const double start = scheduler::realTime();
    pass(10);
    EXPECT_EQ(seconds, 26);
    EXPECT_NEAR(moved, 26, 0.1f);
    EXPECT_NEAR(scheduler::realTime() - start, 10, 0.1) << "the server goes on as before";
    // 10 s at 2.6 made 26 game seconds. The long frame adds just a tenth, so the 27th isn't
    // reached.
    scheduler::setTimeScale(1);
    director::frame(60); // a long stop counts as a tenth of a second
    EXPECT_EQ(seconds, 26);
}

TEST_F(TimeTest, CallsToTheDeadDoNothing)
{
    struct Store : Object {};
    auto store = make<Store>();
    auto window = make<Node>();
    // bound() doesn't keep its object alive. Once the last reference is gone the call does
    // nothing, and where a result is due it gives the empty value, here 0 instead of 7.
    auto answer = bound(store.get(), logs("answer"));
    auto ask = bound(store.get(), [] { return 7; });
    scheduler::post(bound(store.get(), logs("posted")));
    scheduler::every(store, "tick", 0, logs("timer"));
    scheduler::after(0, bound(window.get(), logs("delayed")));
    window->run(call(logs("action")));
    EXPECT_EQ(ask(), 7);
    store = nullptr;
    window = nullptr;
    answer();
    EXPECT_EQ(ask(), 0);
    pass(0.1f);
    EXPECT_EQ(heard(), "");
}

TEST_F(TimeTest, ASequenceLastsTheSumOfItsParts)
{
    // In frames of 0.02 s the wait of 0.105 s ends in the sixth and the move, at 0.21 s, in the
    // eleventh. If the rest of the sixth frame were lost, the move would need a twelfth. The
    // sequence stops itself by its tag 5, so its last call is never reached.
    scene->run(wait(0.105f) + call(logs("first")) + moveTo(0.105f, {10, 0}) + call(logs("then")) +
                   call([this] { scene->stopActions(5); }) + call(logs("never")),
               5);
    scene->run(call([this] { scene->run(call(logs("next"))); }));
    EXPECT_EQ(heard(), "");
    director::frame(0.02f);
    EXPECT_EQ(heard(), "");
    director::frame(0.02f);
    EXPECT_EQ(heard(), "next ");
    for (int i = 0; i < 8; ++i) director::frame(0.02f);
    EXPECT_EQ(heard(), "first ");
    director::frame(0.02f);
    EXPECT_EQ(heard(), "then ");
    EXPECT_EQ(scene->position(), (Point{10, 0}));
    EXPECT_FALSE(scene->isRunningActions());
}

struct TimelineTest : StageTest {
    layout::Reading reading = layout::readText(R"(
        <Canvas width="100" height="100">
            <Canvas name="it" x="50" y="50" width="10" height="10"/>
            <Particles name="sparks" duration="0.1" life="0.5"/>
            <Timeline name="open"><Move node="it" from="0 -20" to="0 0" seconds="0.5"/></Timeline>
            <Timeline name="turn" loop="yes"><Rotate node="it" from="0" to="360" seconds="0.35"/></Timeline>
            <Timeline name="fall"><Move node="it" from="0 0" to="0 -80" seconds="1" ease="in"/></Timeline>
            <Timeline name="burst"><Show node="sparks" start="0.1"/></Timeline>
        </Canvas>)");
    // The tests rely on the order in the layout: this box is the first child and the particles are
    // the last, as timelines aren't children. reading must be declared before it.
    Node& it = *reading.root->children().front();
    TimelineTest() { scene->add(reading.root); }
};

TEST_F(TimelineTest, KnownAndUnknownOnesCompleteInALaterFrame)
{
    for (const std::string name : {"open", "unknown"}) {
        int runs = 0;
        // Starts the same timeline again from its own completion, three runs in all. For "open"
        // they take 1.5 s of the 2 s that pass.
        const std::function<void(bool)> again = [&](bool finished) {
            log += finished ? "done " : "left ";
            if (++runs < 3) reading.timelines->play(name, again);
        };
        reading.timelines->play(name, again);
        EXPECT_EQ(heard(), "") << name;
        pass(2);
        EXPECT_EQ(heard(), "done done done ") << name;
    }
}

TEST_F(TimelineTest, TheFirstPoseShowsAtOnceAndTimeRunsOnStageOnly)
{
    reading.root->removeFromParent(false);
    const float rest = it.box().y;
    reading.timelines->play("open", [this](bool finished) { log += finished ? "done " : "left "; });
    EXPECT_FLOAT_EQ(it.box().y, rest - 20);
    pass(1);
    EXPECT_FLOAT_EQ(it.box().y, rest - 20);
    scene->add(reading.root);
    pass(0.25f);
    // Half of the 0.5 s has gone by on stage, so half of the 20 is left. The second spent off
    // stage moved nothing.
    EXPECT_NEAR(it.box().y, rest - 10, 0.1f);
    reading.arrange(0);
    EXPECT_NEAR(it.box().y, rest - 10, 0.1f) << "the layout doesn't stop it on its way";
    reading.timelines->dismiss();
    pass(0.3f);
    EXPECT_FLOAT_EQ(it.box().y, rest);
    EXPECT_EQ(heard(), "left ");
}

TEST_F(TimelineTest, AnOpeningEndsAlsoWhileAnotherOnePlays)
{
    const float rest = it.box().y;
    reading.timelines->playBeside("open");
    EXPECT_FLOAT_EQ(it.box().y, rest - 20);
    reading.timelines->play("turn", logs("completed"));
    pass(1);
    EXPECT_FLOAT_EQ(it.box().y, rest);
    EXPECT_EQ(heard(), "") << "the other one goes on";
}

TEST_F(TimelineTest, WhateverCutsItOffTheLastPoseIsShown)
{
    const float rest = it.box().y;
    const std::function<void()> cuts[] = {[&] { reading.timelines->play("turn"); },
                                          [&] { reading.root->stopActions(); },
                                          [&] { reading.root->removeFromParent(); }};
    // After 0.1 s the box is still about 16 below its place, and each cut must bring it home
    // without another frame. The removal comes last, because off the stage later rounds would get
    // no time.
    for (const auto& cut : cuts) {
        reading.timelines->play("open");
        pass(0.1f);
        EXPECT_LT(it.box().y, rest - 10);
        cut();
        EXPECT_FLOAT_EQ(it.box().y, rest);
    }
}

TEST_F(TimelineTest, WhatFallsGoesEverFaster)
{
    const float rest = it.box().y;
    reading.timelines->play("fall");
    pass(0.5f);
    // Half the time cubed is an eighth, and an eighth of 80 is 10.
    EXPECT_NEAR(it.box().y, rest - 10, 1);
    pass(0.6f);
    EXPECT_FLOAT_EQ(it.box().y, rest - 80);
}

TEST_F(TimelineTest, SparksFlyAnewWhenTheyAreShownAgain)
{
    auto& sparks = dynamic_cast<Particles&>(*reading.root->children().back());
    for (int round = 0; round < 2; ++round) {
        reading.timelines->play("burst");
        // The sparks start at 0.1 s, are sent out for 0.1 s and live for 0.5 s, so they still fly
        // at 0.3 s and are gone well before 1.3 s.
        pass(0.3f);
        EXPECT_TRUE(sparks.isActive());
        pass(1);
        EXPECT_FALSE(sparks.isActive());
    }
}

TEST_F(TimelineTest, ALoopLosesNoTimeBetweenItsRounds)
{
    reading.timelines->play("turn", logs("completed"));
    pass(35); // a hundred rounds
    // A frame turns the box by about 17 degrees, so even one lost in the hundred rounds would
    // show. remainder() makes 359 count as -1.
    EXPECT_LT(std::abs(std::remainder(it.rotation(), 360.f)), 5);
    reading.timelines->play("open");
    EXPECT_EQ(heard(), "completed "); // "left": another one has come
}
