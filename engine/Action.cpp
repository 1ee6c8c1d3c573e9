/*
 * Actions are lists of steps, and operator+ strings them together. A step has a duration, a
 * function that gets the node and the progress, and, where it depends on the node's state, a
 * function that runs at its start. Moves, scales and fades share the template change(), and the
 * instant steps are built on callWithNode().
 */
#include "engine/Action.h"

#include "engine/Node.h"

#include <iterator>
#include <memory>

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
    // Shared because the start function writes what the progress function reads. Copies of the
    // action share it too: run on two nodes at once, the later start would overwrite the earlier
    // one.
    auto way = std::make_shared<Way>();
    return {{seconds, [way, set](Node& node, float at) { set(node, way->from + (way->to - way->from) * at); },
             [way, read, goal](Node& node) {
                 // Read first, as a goal may depend on it: moveBy {5, 0} from {10, 0} sets the
                 // goal {15, 0}, and progress 0.5 gives {12.5, 0}.
                 way->from = read(node);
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
        seconds, [](Node& node) { return node.position(); }, [distance](Point from) { return from + distance; },
        [](Node& node, Point at) { node.setPosition(at); });
}

Action scaleTo(float seconds, float scaleX, float scaleY)
{
    return change<Point>(
        seconds, [](Node& node) { return Point{node.scaleX(), node.scaleY()}; },
        [=](Point) { return Point{scaleX, scaleY}; },
        [](Node& node, Point scale) { node.setScaleX(scale.x), node.setScaleY(scale.y); });
}

Action fadeTo(float seconds, int opacity)
{
    // Counted in fractions and rounded only when set: halfway from 0 to 255 is 127.5, which
    // becomes 128.
    return change<float>(
        seconds, [](Node& node) { return float(node.opacity()); }, [opacity](float) { return float(opacity); },
        [](Node& node, float at) { node.setOpacity(static_cast<int>(std::lround(at))); });
}

Action callWithNode(std::function<void(Node&)> function)
{
    return {{0, [function = std::move(function)](Node& node, float) { function(node); }}};
}
Action call(std::function<void()> function)
{
    return callWithNode([function = std::move(function)](Node&) { function(); });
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

Action change(float seconds, float from, float to, std::function<void(Node&, float)> set)
{
    // Begins at the given `from`, whatever the node looks like, so it needs no start function and
    // no shared state.
    return {{seconds, [=](Node& node, float at) { set(node, from + (to - from) * at); }}};
}
