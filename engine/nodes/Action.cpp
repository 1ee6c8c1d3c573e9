/*
 * Runs the actions of nodes and makes the usual ones. Node::run enters an action in the node's own
 * list and in `started`; Stage::stepActions moves it on to `running` and gives it time until its
 * steps are used up. Stopping only sets its ended flag and takes it off the node's list, and the
 * next stepActions sweeps it out, so actions can be started and stopped from within a step.
 */
#include "engine/nodes/Action.h"

#include "engine/nodes/Node.h"
#include "engine/nodes/Sprite.h"
#include "engine/nodes/Stage.h"

#include <iterator>
#include <memory>

struct RunningAction {
    // Weak, so a waiting action doesn't keep its node alive; stepActions ends it once the node is
    // gone.
    Weak<Node> node;
    Action steps;
    int tag;
    size_t at = 0;
    // Seconds spent in the current step only, not in the whole action.
    float spent = 0;
    bool begun = false, ended = false;

    void cutOff(Node& node)
    {
        // The flag is set before the step is called, so a step that stops actions again can't land
        // twice. Later steps, calls included, are skipped.
        if (std::exchange(ended, true) || at >= steps.size() || !steps[at].lands) return;
        steps[at].at(node, 1);
    }

    // Gives the steps their time; what one leaves over belongs to the next.
    void advance(Node& node, float seconds)
    {
        // Asked anew before each step, because the step before may have stopped the action or put
        // the node to sleep.
        while (!ended && !node.asleep && at < steps.size()) {
            const ActionStep& step = steps[at];
            if (!std::exchange(begun, true) && step.begin) step.begin(node);
            // With steps of 0.5 and 0.2 seconds and a frame of 0.6, the first gets 1 and leaves
            // 0.1, so the second gets 0.5 in the same frame. A step of 0 seconds is done at once
            // and never divides by zero.
            spent += seconds;
            const bool done = spent >= step.seconds;
            if (step.at) step.at(node, done ? 1 : spent / step.seconds);
            if (!done) return;
            seconds = spent - step.seconds;
            spent = 0;
            begun = false;
            ++at;
        }
    }
};

namespace {
// New actions wait in `started`, since adding to `running` would upset the loop that walks it.
std::vector<std::shared_ptr<RunningAction>> running, started;
}

void Stage::stepActions(float seconds)
{
    running.insert(running.end(), started.begin(), started.end());
    started.clear();
    for (const auto& action : running) {
        // Holds the node while its action runs, as removeSelf may let go of the last other
        // reference.
        const Ref<Node> node(action->node.get());
        if (!node) action->ended = true;
        if (action->ended || node->asleep) continue;
        action->advance(*node, seconds);
        if (action->at < action->steps.size() || action->ended) continue;
        action->ended = true;
        std::erase(node->m_actions, action);
    }
    std::erase_if(running, [](auto& action) { return action->ended; });
}

void Node::run(Action steps, int tag)
{
    auto action = std::make_shared<RunningAction>(RunningAction{this, std::move(steps), tag});
    m_actions.push_back(action);
    started.push_back(std::move(action));
}

void Node::stopActions()
{
    // The list is emptied first, so an action that a landing step starts is kept and doesn't
    // disturb the loop.
    for (const auto& action : std::exchange(m_actions, {})) action->cutOff(*this);
}

void Node::stopActions(int tag)
{
    // A copy, because a landing step may itself run or stop actions.
    const auto actions = m_actions;
    std::erase_if(m_actions, [tag](auto& action) { return action->tag == tag; });
    for (const auto& action : actions)
        if (action->tag == tag) action->cutOff(*this);
}

bool Node::isRunningActions(int tag) const
{
    return std::ranges::any_of(m_actions, [tag](auto& action) { return action->tag == tag; });
}

Action operator+(Action first, Action then)
{
    first.insert(first.end(), std::make_move_iterator(then.begin()), std::make_move_iterator(then.end()));
    return first;
}

namespace {

// Goes from where the node stands when the step begins to where `goal` says.
template <class Value, class Read, class Goal, class Set>
Action change(float seconds, Read read, Goal goal, Set set)
{
    struct Way {
        Value from{}, to{};
    };
    // Shared by the two functions of the step: begin fills it in, at reads it.
    auto way = std::make_shared<Way>();
    return {{seconds, [way, set](Node& node, float at) { set(node, way->from + (way->to - way->from) * at); },
             [way, read, goal](Node& node) {
                 way->from = read(node);
                 // The goal sees the start: moveBy 10 from 40 ends at 50, and passes 45 halfway.
                 way->to = goal(way->from);
             }}};
}

}

Action wait(float seconds) { return {{seconds}}; }

Action moveTo(float seconds, Point where)
{
    return change<Point>(
        seconds, [](Node& node) { return node.position(); }, [where](Point) { return where; },
        [](Node& node, Point at) { node.setPosition(at); });
}

Action moveBy(float seconds, Point distance)
{
    return change<Point>(
        seconds, [](Node& node) { return node.position(); },
        [distance](Point from) { return from + distance; },
        [](Node& node, Point at) { node.setPosition(at); });
}

Action scaleTo(float seconds, float scaleX, float scaleY)
{
    return change<Point>(
        seconds,
        [](Node& node) {
            return Point{node.scaleX(), node.scaleY()};
        },
        [=](Point) {
            return Point{scaleX, scaleY};
        },
        [](Node& node, Point scale) { node.setScale(scale.x, scale.y); });
}

Action fadeTo(float seconds, int opacity)
{
    // Counts in fractions and rounds only when setting: halfway from 255 to 0 is 127.5, shown as
    // 128.
    return change<float>(
        seconds, [](Node& node) { return float(node.opacity()); },
        [opacity](float) { return float(opacity); },
        [](Node& node, float at) { node.setOpacity(int(std::lround(at))); });
}

Action callWithNode(std::function<void(Node&)> function)
{
    // Taking no time, it is called exactly once, in the frame that reaches it.
    return {{0, [function = std::move(function)](Node& node, float) { function(node); }}};
}
Action call(std::function<void()> function)
{
    return callWithNode([function = std::move(function)](Node&) {
        if (function) function();
    });
}
Action show()
{
    return callWithNode([](Node& node) { node.setVisible(true); });
}
Action hide()
{
    return callWithNode([](Node& node) { node.setVisible(false); });
}
Action removeSelf()
{
    return callWithNode([](Node& node) { node.removeFromParent(); });
}

Action tween(float seconds, float from, float to, std::function<void(Node&, float)> set)
{
    return {{seconds, [=](Node& node, float at) { set(node, from + (to - from) * at); }}};
}

Action fillBar(float seconds, float from, float to)
{
    // The cast is unchecked: run this on a ProgressBar only.
    return tween(seconds, from, to,
                 [](Node& bar, float percent) { static_cast<ProgressBar&>(bar).setPercent(percent); });
}
