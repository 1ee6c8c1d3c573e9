/*
 * Lets handlers of many kinds call act(), which picks a random deed for random nodes, and such a
 * deed may set off more handlers. Each seed builds a fresh set of nodes and then mixes finger
 * events, typing, deeds and frames for 300 frames. Listeners keep two balances in the fixture,
 * claims and onStage, and both must be back at 0 once the touches are cancelled and the scene is
 * replaced. The rest of the test is that nothing crashes on the way.
 */
#include "StageTest.h"

#include "engine/Notifications.h"
#include "engine/layout/Layout.h"
#include "engine/nodes/EditBox.h"

#include <random>

// Every handler may do anything: close windows, empty lists, change scenes, shut the touch gate. Here each does, at
// random, while two fingers press and drag wherever they like.
struct StormTest : StageTest {
    std::minstd_rand dice;
    // Gives 0 to end - 1, so below(3) - 1 is -1, 0 or 1. end must not be 0, which would divide by
    // zero.
    int below(int end) { return int(dice() % unsigned(end)); }

    // Claims every other touch and counts what it hears.
    struct Listener : Layer {
        explicit Listener(StormTest& storm) : storm(storm)
        {
            setTouchEnabled(true, storm.below(3) - 1, storm.below(2));
        }
        bool touchBegan(const Touch&) override
        {
            const bool claims = storm.below(2);
            // Counted before act(), because a deed may end this very touch before touchBegan() has
            // returned, and the count down must find its claim.
            storm.claims += claims;
            storm.act();
            return claims;
        }
        void touchMoved(const Touch&) override { storm.act(); }
        void touchEnded(const Touch&) override { --storm.claims, storm.act(); }
        void touchCancelled(const Touch&) override { --storm.claims, storm.act(); }
        void onEnter() override { ++storm.onStage, storm.act(); }
        void onExit() override { --storm.onStage, storm.act(); }
        StormTest& storm;
    };
    int claims = 0, onStage = 0;

    std::vector<Ref<Node>> nodes; // some on the stage, some put away
    Ref<Node> anyNode() { return nodes[size_t(below(int(nodes.size())))]; }
    Ref<List> anyList = make<List>();
    touches::Pause pause;
    Point anywhere() { return {float(below(320)), float(below(568))}; }
    struct Act { // a handler of any kind
        StormTest* storm;
        void operator()(auto&&...) const { storm->act(); }
    };
    Act acts() { return {this}; }

    Ref<Node> anything()
    {
        switch (below(6)) {
        case 0: return make<Listener>(*this);
        case 1: {
            auto button = make<Button>();
            button->setSize({100, 60});
            button->onClick = acts();
            return button;
        }
        case 2: {
            anyList = make<List>();
            anyList->setSize({100, 200});
            anyList->onTouched = acts();
            return anyList;
        }
        case 3: {
            auto box = make<EditBox>();
            box->setSize({100, 30});
            box->onBegan = box->onChanged = box->onEnded = acts();
            return box;
        }
        case 4: {
            const auto reading = layout::readText(R"(
                <Column width="100" height="100">
                    <Canvas name="it" width="10" height="10"/><Label text="关羽"/>
                    <Timeline name="move"><Move node="it" from="0 0" to="9 0" seconds="0.1"/></Timeline>
                </Column>)");
            reading.timelines->play("move", acts());
            reading.arrange(0);
            return reading.root;
        }
        default: {
            auto node = make<Node>();
            node->setSize({320, 300});
            node->setClips(below(2));
            node->touch.blocks = below(4) == 0;
            return node;
        }
        }
    }

    // How often each comes, and what it does to a node, and maybe another.
    struct Deed {
        int share;
        std::function<void(const Ref<Node>&, const Ref<Node>&)> done;
    };
    const std::vector<Deed> deeds{
        {30, [this](auto& node, auto&) { director::runningScene()->add(node, below(3)); }},
        {20,
         [this](auto& node, auto& other) {
             other->removeFromParent(false);
             // Climbs from node to the top to see whether other is node itself or stands above it.
             // Adding it then would close a circle in the tree, so other just stays off its
             // parent.
             const Node* above = node;
             while (above && above != other) above = above->parent();
             if (!above) node->add(other, below(3) - 1);
         }},
        {5, [this](auto& node, auto&) { node->removeFromParent(below(2)); }},
        {2, [this](auto& node, auto&) { node->removeAllChildren(below(2)); }},
        {5, [this](auto& node, auto&) { std::ranges::replace(nodes, node, anything()); }},
        {5, [this](auto& node, auto&) { node->setVisible(below(4)); }},
        {5, [this](auto& node, auto&) { node->setPosition(anywhere()); }},
        {5, [this](auto& node, auto&) { node->every(below(2) ? "a" : "b", float(below(3)) / 40, acts()); }},
        {5, [this](auto& node, auto&) { node->after(float(below(3)) / 40, acts()); }},
        {5, [](auto& node, auto&) { node->stop("a"); }},
        {5,
         [this](auto& node, auto&) { node->run(wait(0.1f) + call(acts()) + removeSelf() + call(acts())); }},
        {5, [](auto& node, auto&) { node->stopActions(); }},
        {1, [this](auto& node, auto&) { node->beforeDraw(acts()); }},
        {3, [this](auto& node, auto&) { notifications::observe(node, "news", acts()); }},
        {3, [](auto& node, auto&) { notifications::post("news", node); }},
        {3, [](auto& node, auto&) { notifications::stopAll(node); }},
        {10, [this](auto&, auto&) { fill(*anyList); }},
        {5, [this](auto&, auto&) { anyList->scrollTo(below(50)); }},
        {5, [this](auto&, auto&) { anyList->refresh(below(10)); }},
        {1, [this](auto&, auto&) { pause = touches::pause(); }},
        {5, [this](auto&, auto&) { pause = nullptr; }},
        {1, [this](auto&, auto&) { director::pushScene(make<Scene>(), below(2)); }},
        {1, [this](auto&, auto&) { director::replaceScene(make<Scene>()); }},
        {1, [](auto&, auto&) { director::popScene(); }},
        {1, [](auto&, auto&) { director::popToRootScene(); }},
    };

    void fill(List& list)
    {
        list.showRows(below(50), [this](int) {
            auto row = make<Node>();
            row->setSize({100, 40});
            addButton(*row, {0, 0, 50, 40}, "")->onClick = acts();
            return row;
        });
    }

    int depth = 0;
    void act()
    {
        // Deeds call handlers and handlers call deeds; this ends the chain after four of them, at
        // depths 0 to 3.
        if (depth > 3) return;
        ++depth;
        // 137 is the sum of all shares in deeds and must change with them: with a larger number
        // the loop could run past the end, with a smaller one the last deeds would never come.
        // Chosen 52, for example, goes to 22, 2 and then -3, which picks the third deed.
        int chosen = below(137);
        auto deed = deeds.begin();
        while ((chosen -= deed->share) >= 0) ++deed;
        // anyNode() returns references of its own, which keep both nodes alive until the deed is
        // done, even when it throws them out of nodes.
        deed->done(anyNode(), anyNode());
        --depth;
    }
};

TEST_F(StormTest, NothingBreaksWhateverHandlersDo)
{
    for (unsigned seed = 1; seed <= 50; ++seed) {
        dice.seed(seed);
        // One plain node is there from the start, since anyNode() can't choose from an empty list.
        nodes.assign(1, make<Node>());
        for (int i = 0; i < 30; ++i) nodes.push_back(anything());
        for (int frame = 0; frame < 300; ++frame) {
            // The two fingers follow no order: one may be lifted without having come down, or come
            // down twice.
            const int finger = below(2);
            switch (below(5)) {
            case 0: touches::began(finger, anywhere()); break;
            case 1:
            case 2: touches::moved(finger, anywhere()); break;
            case 3: touches::ended(finger, anywhere()); break;
            case 4: keyboard::type("关"); break;
            }
            act();
            director::frame(1 / 60.f);
        }
        // Above 3, act() returns at once. The listeners still count, because their counting stands
        // before the call, so the balances can settle without new deeds.
        depth = 9; // calm
        touches::cancelAll();
        EXPECT_EQ(claims, 0) << "every claim ends once; seed " << seed;
        director::runScene(make<Scene>());
        director::frame(0);
        director::frame(1);
        EXPECT_EQ(onStage, 0) << "who enters leaves; seed " << seed;
        // Nodes and waiting calls of this seed go first, and depth falls to 0 last, so nothing
        // left over can act in the next round.
        nodes.clear();
        scheduler::reset();
        depth = claims = onStage = 0;
    }
}
