/*
 * Steps the director by hand through scene switches, pauses and changes to the tree, and compares
 * the words that nodes and handlers leave in one shared log with those expected. Watched nodes
 * write their enter, exiting and exit there, and handlers made by logs() add their own words.
 * heard() hands the log over and empties it, so an expectation covers just what came since the
 * last call. A scene switch takes effect in a frame, which is why frame() or pass() stands between
 * the director's call and the check.
 */
#include "StageTest.h"

struct SceneTest : StageTest {
    template <class Base>
    struct Watched : Base {
        Watched(std::string& log, std::string name) : log(log), name(std::move(name)) {}
        void onEnter() override { say("enter"); }
        void onExiting() override { say("exiting"); }
        void onExit() override { say("exit"); }
        void say(std::string_view what) { log += name + ':' + std::string(what) + ' '; }
        std::string& log;
        std::string name;
    };
    template <class Base = Node>
    auto watched(std::string name)
    {
        return make<Watched<Base>>(log, std::move(name));
    }
};

TEST_F(SceneTest, SeveralSwitchesInOneHandlerMakeOne)
{
    const auto root = watched<Scene>("root"), between = watched<Scene>("between"),
               next = watched<Scene>("next");
    director::runScene(root);
    director::pushScene(between);
    director::frame(0);
    EXPECT_EQ(heard(), "between:enter ");

    scene->after(0, [&] { log += "never "; });
    // popToRootScene() leaves root, and replaceScene() puts next in its place. runningScene()
    // answers next at once, but entering waits: box is added before that and still enters after
    // next, while root isn't heard at all.
    between->after(0, [&] {
        director::popToRootScene();
        director::replaceScene(next);
        EXPECT_EQ(director::runningScene(), next.get());
        director::runningScene()->add(watched("box"));
    });
    between->every("paused", 0, logs("tick"));
    pass(0.1f);
    EXPECT_EQ(heard(), "between:exiting between:exit next:enter box:enter ");
    director::popScene(); // the only one stays
    pass(0.1f);
    EXPECT_EQ(director::runningScene(), next.get());
    EXPECT_EQ(heard(), "");
}

TEST_F(SceneTest, APushedSceneSlidesInOverTheOldOneThatWaits)
{
    int ticks = 0;
    scene->everyFrame("tick", [&](float) { ++ticks; });
    addButton(*scene, {0, 0, 320, 568}, "old");
    const auto next = watched<Scene>("next");
    addButton(*next, {0, 0, 320, 568}, "new");
    director::pushScene(next, true);
    // Three frames leave the slide unfinished. The press that follows hits the place of both
    // buttons and must reach neither, so the log holds just the enter.
    pass(0.05f);
    touches::began(0, {10, 10});
    touches::ended(0, {10, 10});
    EXPECT_EQ(heard(), "next:enter ");
    pass(1);
    tap({10, 10});
    EXPECT_EQ(heard(), "new ");

    EXPECT_EQ(ticks, 0);
    director::popScene();
    pass(0.1f);
    EXPECT_GT(ticks, 0);
}

TEST_F(SceneTest, InTheBackgroundOnlyCallsFromOutsideRun)
{
    director::events() = {logs("background"), logs("foreground"), {}, {}};
    addButton(*scene, {0, 0, 320, 568}, "button");
    scene->everyFrame("tick", logs("tick"));
    touches::began(0, {10, 10});
    director::stopAnimation();
    // A posted call still runs in the frames of a stopped director, while the scene's own timer
    // doesn't. The finger came down before the stop, and lifting it now clicks nothing.
    scheduler::post(logs("reply"));
    pass(0.1f);
    touches::ended(0, {10, 10});
    EXPECT_EQ(heard(), "background reply ");
    director::startAnimation();
    director::frame(0);
    EXPECT_EQ(heard(), "foreground tick ");
    // The handlers from logs() hold this fixture's address, so they are dropped before it goes.
    director::events() = {};
}

TEST_F(SceneTest, EachNodeIsEnteredOnceWhoeverAddsIt)
{
    struct Window : Watched<Node> {
        using Watched::Watched;
        void onEnter() override
        {
            Watched::onEnter();
            // This add() comes while the window itself is being entered, yet inner may be entered
            // just once. When the window enters again, inner is already there and the check keeps
            // a second one from being made.
            if (children().empty()) add(make<Watched<Node>>(log, "inner"));
        }
    };
    const auto window = make<Window>(log, "window");
    scene->add(window);
    EXPECT_EQ(heard(), "window:enter inner:enter ");
    window->removeFromParent(false);
    const auto next = make<Scene>();
    next->add(window);
    heard();
    director::replaceScene(next);
    director::frame(0);
    EXPECT_EQ(heard(), "window:enter inner:enter ");
}

// A window gives its place to another, waits off stage, and comes back to where it was drawn.
TEST_F(SceneTest, AWindowPutAsideWaitsAndReturnsToItsPlace)
{
    const auto below = make<Node>(), window = make<Node>(), above = make<Node>(), other = make<Node>();
    scene->add(below);
    scene->add(window, 3, 77);
    scene->add(above, 3);
    float waited = 0;
    window->every("second", 1, logs("tick"));
    window->run(tween(2, 0, 2, [&](Node&, float at) { waited = at; }));
    pass(0.5f);

    // The newcomer trades places with the leaving one and so gets its z of 3 and its spot before
    // above, but tags stay with their nodes. removeFromParent(false) keeps the timers and actions
    // of the leaving one for its return.
    const auto replace = [&](const Ref<Node>& leaving, const Ref<Node>& coming) {
        scene->add(coming);
        scene->exchangeChildren(coming, leaving);
        leaving->removeFromParent(false);
        const std::vector<Ref<Node>> order{below, coming, above};
        EXPECT_EQ(scene->children(), order);
    };
    replace(window, other);
    EXPECT_EQ(other->z(), 3);
    EXPECT_EQ(other->tag, -1);
    pass(5);
    EXPECT_EQ(heard(), "");
    EXPECT_NEAR(waited, 0.5f, 0.02f);
    replace(other, window);
    EXPECT_EQ(window->tag, 77);
    // 0.5 s before and 0.6 s after the absence make 1.1 s on stage: the one-second timer ticks
    // once, and the tween from 0 to 2 in 2 s stands at 1.1.
    pass(0.6f);
    EXPECT_EQ(heard(), "tick ");
    EXPECT_NEAR(waited, 1.1f, 0.02f);
}

// Whoever calls, what it calls may take its own window away.
TEST_F(SceneTest, AWindowMayGoInsideItsOwnCalls)
{
    struct Window : Node {
        explicit Window(int& living) : living(living) { ++living; }
        ~Window() override { --living; }
        void close()
        {
            removeFromParent();
            name += " closed"; // still here
        }
        int& living;
        std::string name = "a window with a name that lies on the heap";
    };
    int living = 0;
    using Start = std::function<void(Window&)>;
    const std::pair<const char*, Start> callers[] = {
        {"button",
         [&](Window& window) {
             addButton(window, {0, 0, 100, 100}, "")->onClick = [&](Button&) { window.close(); };
             tap({50, 50});
         }},
        {"timer", [](Window& window) { window.every("close", 0.01f, [&](float) { window.close(); }); }},
        {"once", [](Window& window) { window.after(0.01f, [&] { window.close(); }); }},
        {"action",
         [](Window& window) { window.run(wait(0.01f) + call([&] { window.close(); }) + moveBy(1, {})); }},
        {"before drawing", [](Window& window) { window.beforeDraw([&] { window.close(); }); }},
        {"posted", [](Window& window) { scheduler::post(bound(&window, [&] { window.close(); })); }},
    };
    for (const auto& [caller, start] : callers) {
        // The scene holds the one lasting reference to the window and start() gets a plain one, so
        // closing lets the window die as soon as its caller has let go.
        scene->add(make<Window>(living));
        start(dynamic_cast<Window&>(*scene->children().front()));
        pass(0.1f);
        EXPECT_EQ(living, 0) << caller;
        EXPECT_TRUE(scene->children().empty()) << caller;
    }
}

TEST_F(SceneTest, ChildrenAreDrawnInOrderOfZAndAdding)
{
    const auto parent = make<Node>(), other = make<Node>();
    const auto node = [](int tag) {
        auto made = make<Node>();
        made->tag = tag;
        return made;
    };
    const auto order = [&] {
        std::string tags;
        for (const auto& child : parent->children()) tags += std::to_string(child->tag) + ' ';
        return tags;
    };
    parent->add(node(1), 5);
    parent->add(node(2));
    parent->add(node(3), -1);
    parent->add(node(4));
    EXPECT_EQ(order(), "3 2 4 1 ");
    // child() looks by tag. Node 1 drops from z 5 to 0 and lands before 2 and 4, because among
    // equals the order of adding counts. Going to other and back makes it the latest, so it then
    // stands last.
    parent->child(1)->setZ(0);
    EXPECT_EQ(order(), "3 1 2 4 ");
    other->add(parent->child(1)); // moves over
    parent->add(other->children().front());
    EXPECT_EQ(order(), "3 2 4 1 ");
    EXPECT_TRUE(other->children().empty());
}

// What enters may at once send away itself, the next one or all of its family.
TEST_F(SceneTest, NodesMayGoWhileTheyAreEntering)
{
    struct Restless : Node {
        explicit Restless(std::function<void(Restless&)> act) : act(std::move(act)) {}
        void onEnter() override { act(*this); }
        std::function<void(Restless&)> act;
    };
    // Restless enters before next. In the first case it goes alone and next still enters; in the
    // other three next, or the family around it, is gone by then and must not enter.
    const std::pair<std::function<void(Restless&)>, const char*> cases[] = {
        {[](Restless& it) { it.removeFromParent(); }, "next:enter "},
        {[](Restless& it) { it.parent()->children().back()->removeFromParent(); }, ""},
        {[](Restless& it) { it.parent()->removeFromParent(); }, ""},
        {[](Restless& it) { it.parent()->removeAllChildren(); }, ""},
    };
    for (const auto& [act, expected] : cases) {
        const auto family = make<Node>();
        family->add(make<Restless>(act));
        family->add(watched("next"));
        scene->add(family);
        EXPECT_EQ(heard(), expected);
        pass(0.1f);
        family->removeFromParent();
        heard();
    }
}
