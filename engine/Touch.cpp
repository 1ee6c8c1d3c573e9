#include "engine/Touch.h"

#include "engine/Director.h"
#include "engine/Scheduler.h"
#include "engine/Sight.h"
#include "engine/nodes/EditBox.h"

#include <algorithm>
#include <limits>
#include <map>
#include <vector>

namespace touches {
namespace {

struct Held {
    Touch touch;
    double since = 0;
    std::vector<Ref<Node>> nodes{};

    bool presses(const Ref<Node>& node) const
    {
        constexpr double longest = 1; // seconds; else it rests there
        return node->touchRole == TouchRole::Press && scheduler::realTime() - since < longest;
    }
};
std::map<int, Held> held; // a finger without nodes is ignored until it is lifted
std::weak_ptr<void> gate; // closed while somebody holds it
Point newestStart;

struct Listener {
    Ref<Node> node;
    int priority;
};

bool isBelow(const Node* node, const Node* ancestor)
{
    while (node && node != ancestor) node = node->parent();
    return node;
}

// Everything below `node` that listens at this point, and `sought` in any case, from back to front, without what a
// blocker hides. It hides nothing from the view whose layout it is, nor from those that scroll it, and one that is
// pressed itself hides nothing that scrolls. What lies in a scroll view is asked no later than the view, and while that
// glides by itself nothing but the view: it is stopped.
void collect(Node& node, Point where, int latest, std::vector<Listener>& found, const Node* sought = nullptr)
{
    if (!node.visible() || node.touch.deaf) return;
    if (node.clips() && !node.Node::hit(where)) return;
    const int priority = std::min(node.touch.priority, latest);
    if (node.touchRole == TouchRole::Scroll) latest = priority;
    static const std::vector<Ref<Node>> nobody;
    const auto& children = node.isGliding() && !sought ? nobody : node.children();
    const auto front = std::ranges::find_if(children, [](auto& child) { return child->z() >= 0; });
    for (auto child = children.begin(); child != front; ++child)
        collect(**child, where, latest, found, sought);
    if (node.touch.blocks && node.hit(where))
        std::erase_if(found, [&](const Listener& each) {
            const bool scrolls = each.node->touchRole == TouchRole::Scroll &&
                                 (node.touchRole == TouchRole::Press || isBelow(&node, each.node));
            return each.node != node.parent() && !scrolls;
        });
    if ((node.touch.enabled || &node == sought) && node.hit(where)) found.push_back({&node, priority});
    for (auto child = front; child != children.end(); ++child) collect(**child, where, latest, found, sought);
}

// In the order in which they are asked.
std::vector<Listener> listenersAt(Point where, const Node* sought = nullptr)
{
    std::vector<Listener> found;
    if (Scene* scene = director::runningScene())
        collect(*scene, where, std::numeric_limits<int>::max(), found, sought);
    std::ranges::reverse(found);
    std::ranges::stable_sort(found, {}, &Listener::priority);
    return found;
}

// The nodes that a touch belongs to, as they were when this was asked: handlers may change everything.
std::vector<Ref<Node>> holders(int id)
{
    const auto found = held.find(id);
    return found == held.end() ? std::vector<Ref<Node>>() : found->second.nodes;
}

bool release(int id, const Node* node)
{
    const auto found = held.find(id);
    return found != held.end() && std::erase(found->second.nodes, node);
}

}

static bool hasNoticed(const std::vector<Listener>& listeners, Point where)
{
    const auto front =
        std::ranges::find_if(listeners, [](auto& each) { return each.node->touchRole != TouchRole::Scroll; });
    return front == listeners.end() || sight::hasNoticed(*front->node, where);
}

// The ball of his hand rests on something, and presses nothing when he lifts it. What he drags goes on.
static void forgetRested()
{
    for (const auto& [id, finger] : std::map(held))
        for (const auto& node : finger.nodes)
            if (node->touchRole == TouchRole::Press && !finger.touch.isDrag() && release(id, node))
                node->touchCancelled(finger.touch);
}

bool enabled() { return gate.expired(); }

Pause pause()
{
    Pause holder = gate.lock();
    if (!holder) gate = holder = std::make_shared<char>();
    cancelAll();
    return holder;
}

void began(int id, Point where)
{
    cancelled(id);
    newestStart = where;
    const Touch touch{id, where, where, where};
    held[id] = {.touch = touch, .since = scheduler::realTime()};
    if (!enabled()) return;
    // Whoever hears this touch finds the text as its box leaves it.
    if (const auto* box = keyboard::editing(); box && !box->hit(where)) keyboard::close();
    const Ref<Scene> scene(director::runningScene());
    if (!scene || director::isSwitching()) return;

    const auto asked = listenersAt(where);
    const bool isMeant = !isPressed(*scene) && hasNoticed(asked, where);
    if (isMeant) forgetRested();
    const Node* swallower = nullptr;
    bool pressed = false;
    for (const auto& [node, priority] : asked) {
        if (!node->onStage() || !node->touch.enabled || !enabled()) continue;
        if (!isMeant && node->touchRole != TouchRole::Scroll) continue;
        const bool press = node->touchRole == TouchRole::Press;
        if (swallower && !(node->touchRole == TouchRole::Scroll && isBelow(swallower, node))) continue;
        if (press && pressed) {
            if (node->touch.swallows) swallower = node;
            continue;
        }
        if (!node->touchBegan(touch)) continue;
        // The handler may have taken the node away or closed the gate.
        if (held.contains(id) && enabled() && node->onStage())
            held[id].nodes.push_back(node);
        else
            node->touchCancelled(touch);
        pressed |= press;
        if (node->touch.swallows && !swallower) swallower = node;
    }
}

void moved(int id, Point where)
{
    const auto found = held.find(id);
    if (found == held.end()) return;
    Touch& touch = found->second.touch;
    touch.previous = touch.position;
    touch.position = where;
    const Touch now = touch;
    for (const auto& node : holders(id)) {
        if (!std::ranges::count(holders(id), node)) continue;
        if (node->touch.enabled)
            node->touchMoved(now);
        else if (release(id, node))
            node->touchCancelled(now);
    }
}

void ended(int id, Point where)
{
    const auto found = held.find(id);
    if (found == held.end()) return;
    Touch touch = found->second.touch;
    touch.previous = std::exchange(touch.position, where);
    for (const auto& node : holders(id)) {
        if (!release(id, node)) continue;
        if (node->touch.enabled)
            node->touchEnded(touch);
        else
            node->touchCancelled(touch);
    }
    held.erase(id);
}

void cancelled(int id)
{
    const auto found = held.find(id);
    if (found == held.end()) return;
    const Touch touch = found->second.touch;
    for (const auto& node : holders(id))
        if (release(id, node)) node->touchCancelled(touch);
}

void cancelAll()
{
    std::vector<int> fingers;
    for (const auto& [id, finger] : held) fingers.push_back(id);
    for (const int id : fingers) cancelled(id);
}

void reset()
{
    cancelAll();
    sight::forget();
}

bool takeOver(const Touch& touch, const Node& view, Direction direction)
{
    const auto rivals = [&](const Ref<Node>& node) {
        return node->touchRole == TouchRole::Scroll && node != &view;
    };
    constexpr float slopInches = 0.04375f; // as far as a finger may stray and still press
    const Point strayed = touch.position - touch.start;
    const float way = std::abs(direction == Direction::Horizontal ? strayed.x : strayed.y);
    if (way <= slopInches * director::pointsPerInch()) return false;
    const bool goesAcross = std::abs(strayed.x) > std::abs(strayed.y);
    if (goesAcross != (direction == Direction::Horizontal) && std::ranges::any_of(holders(touch.id), rivals))
        return false;
    for (const auto& node : holders(touch.id))
        if ((node->touchRole == TouchRole::Press || rivals(node)) && release(touch.id, node))
            node->touchCancelled(touch);
    return true;
}

void leave(Node& node)
{
    if (held.empty()) return;
    std::vector<Touch> left;
    for (auto& [id, finger] : held)
        if (std::erase(finger.nodes, &node)) left.push_back(finger.touch);
    for (const auto& touch : left) node.touchCancelled(touch);
}

Point lastStart() { return newestStart; }

bool holds(const Node& node)
{
    return std::ranges::any_of(
        held, [&](auto& finger) { return std::ranges::count(finger.second.nodes, &node) > 0; });
}

bool isPressed(const Node& node)
{
    return std::ranges::any_of(held, [&](auto& finger) {
        return std::ranges::any_of(finger.second.nodes, [&](auto& holder) {
            return finger.second.presses(holder) && isBelow(holder, &node);
        });
    });
}

bool isInSight(const Node& node, Point where)
{
    return node.onStage() && std::ranges::count(listenersAt(where, &node), &node, &Listener::node) > 0;
}

bool reach(const Node& node, Point where)
{
    return enabled() && isInSight(node, where) && hasNoticed(listenersAt(where), where);
}

}
