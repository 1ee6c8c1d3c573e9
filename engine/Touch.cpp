#include "engine/Touch.h"

#include "engine/Director.h"
#include "engine/Scheduler.h"
#include "engine/nodes/EditBox.h"
#include "engine/nodes/Sprite.h"

#include <algorithm>
#include <limits>
#include <map>
#include <vector>

namespace touches {
namespace {

// What lies in front where he presses, and what it shows.
struct Sight {
    Weak<Node> node{};
    std::string look{};
    bool isNothing = false; // that listens; else, without a node, nobody has looked, or it has gone

    bool operator==(const Sight& other) const
    {
        if (isNothing || other.isNothing) return isNothing && other.isNothing;
        return node && node.get() == other.node.get() && look == other.look;
    }
};

struct Held {
    Touch touch;
    std::vector<Ref<Node>> nodes{};
    Sight sight{};
    bool isMeant = false; // for what he has seen
};
std::map<int, Held> held; // a finger without nodes is ignored until it is lifted
std::weak_ptr<void> gate; // closed while somebody holds it

// Quick presses in one place belong to what heard the first one, as long as it shows the same. Whatever has come there
// since, be it a box, another row or a bar that was covered, he hasn't seen yet.
struct Series {
    Point place;
    double last = 0; // when he pressed there
    bool wasInVain = false;
    Sight own{}, stranger{};
    double strangerSince = 0; // when he first pressed that in vain
    bool isMiss = false;      // his own wasn't to be pressed
} series;

struct Listener {
    Ref<Node> node;
    int priority;
};

// Everything below `node` that listens at this point, and `sought` in any case, from back to front, without what a
// blocker hides. It hides nothing from the view whose layout it is. What lies in a scroll view is asked no later than
// the view, and while that glides by itself nothing but the view: it is stopped.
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
        std::erase_if(found, [&](const Listener& each) { return each.node != node.parent(); });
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

std::string lookOf(const Node& node)
{
    if (!node.visible()) return "";
    const auto* label = dynamic_cast<const Label*>(&node);
    const auto* sprite = dynamic_cast<const Sprite*>(&node);
    std::string look = label ? label->text() : sprite && sprite->picture() ? sprite->picture()->name() : "";
    for (const auto& child : node.children()) look += lookOf(*child);
    return look;
}

// A layer that hears touches anywhere is the same whatever it shows: what plays there may be skipped quickly.
Sight sightOf(const std::vector<Listener>& listeners)
{
    for (const auto& [node, priority] : listeners) {
        if (!node->touch.enabled || node->touchRole == TouchRole::Scroll) continue;
        return {node, node->touchRole == TouchRole::Press ? lookOf(*node) : ""};
    }
    return {.isNothing = true};
}

bool isOnePlace(Point one, Point other)
{
    constexpr float trembling = 20; // points
    return (one - other).length() < trembling;
}

bool hasSeen(const Sight& sight, Point where)
{
    constexpr double quick = 0.6, noticing = 0.8; // seconds
    const double now = scheduler::realTime();
    if (!isOnePlace(where, series.place) || now - series.last > (series.wasInVain ? noticing : quick))
        return true;
    if (sight == series.own || (sight == series.stranger && now - series.strangerSince > noticing))
        return true;
    // Nothing has changed there: he has missed what lies beside it, and aims better now.
    return series.isMiss && sightOf(listenersAt(series.place)) == series.own;
}

void remember(const Held& press)
{
    const Point place = press.touch.start;
    const bool hasStoppedList = press.sight.isNothing && !press.nodes.empty();
    if (hasStoppedList || !isOnePlace(place, press.touch.position)) return;
    const double now = scheduler::realTime();
    if (press.isMeant) {
        const bool isMiss =
            std::ranges::all_of(press.nodes, [](auto& node) { return node->touchRole == TouchRole::Scroll; });
        series = {.place = place, .last = now, .wasInVain = isMiss, .own = press.sight, .isMiss = isMiss};
        return;
    }
    if (!isOnePlace(place, series.place)) series = {.place = place};
    series.last = now;
    series.wasInVain = true;
    if (press.sight == series.stranger) return;
    series.stranger = press.sight;
    series.strangerSince = now;
}

bool isBelow(const Node* node, const Node* ancestor)
{
    while (node && node != ancestor) node = node->parent();
    return node;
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

static bool isPressing()
{
    return std::ranges::any_of(held, [](auto& finger) {
        return std::ranges::count(finger.second.nodes, TouchRole::Press, &Node::touchRole) > 0;
    });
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
    const bool isOtherPressing = isPressing();
    const Touch touch{id, where, where, where};
    held[id] = {.touch = touch};
    if (!enabled()) return;
    // Whoever hears this touch finds the text as its box leaves it.
    if (const auto* box = keyboard::editing(); box && !box->hit(where)) keyboard::close();
    const Ref<Scene> scene(director::runningScene());
    if (!scene || director::isSwitching()) return;

    const auto asked = listenersAt(where);
    const Sight sight = sightOf(asked);
    const bool isMeant = !isOtherPressing && hasSeen(sight, where);
    held[id].sight = sight;
    held[id].isMeant = isMeant;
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
    remember(found->second);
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
    series = {};
}

bool takeOver(const Touch& touch, const Node& view, Direction direction)
{
    const auto rivals = [&](const Ref<Node>& node) {
        return node->touchRole == TouchRole::Scroll && node != &view;
    };
    const Point strayed = touch.position - touch.start;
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

bool holds(const Node& node)
{
    return std::ranges::any_of(
        held, [&](auto& finger) { return std::ranges::count(finger.second.nodes, &node) > 0; });
}

bool isPressed(const Node& node)
{
    return std::ranges::any_of(held, [&](auto& finger) {
        return std::ranges::any_of(finger.second.nodes, [&](auto& holder) {
            return holder->touchRole == TouchRole::Press && isBelow(holder, &node);
        });
    });
}

bool reach(const Node& node, Point where)
{
    if (!node.onStage()) return false;
    const auto found = listenersAt(where, &node);
    return std::ranges::count(found, &node, &Listener::node) > 0 && hasSeen(sightOf(found), where);
}

}
