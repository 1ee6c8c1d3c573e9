#include "engine/Sight.h"

#include "engine/Director.h"
#include "engine/Scheduler.h"
#include "engine/Utf8.h"
#include "engine/nodes/Button.h"
#include "engine/nodes/ScrollView.h"
#include "engine/nodes/Sprite.h"
#include "engine/nodes/Stage.h"
#include "engine/nodes/View.h"

#include <deque>
#include <optional>
#include <typeinfo>

namespace sight {
namespace {

// What is written on something, with and without its numbers. A price always counts.
struct Words {
    size_t all = 0, letters = 0;

    bool operator==(const Words&) const = default;
    void add(Words more)
    {
        constexpr size_t prime = 1099511628211u;
        all = all * prime + more.all;
        if (more.letters) letters = letters * prime + more.letters;
    }
};

// What can be pressed, or hides what lies behind it.
struct Thing {
    Weak<const Node> node;
    Rect area; // that it hides
    Point middle{};
    Point place{};  // of its middle, if he had never scrolled
    Words words{};  // of it and its row or page
    Words beside{}; // of it and what is written nearest to it
    // Known apart even when they have gone.
    const void *self = node.get(), *parent = node->parent();

    bool isNear(const Thing& other) const
    {
        constexpr float trembling = 20; // points
        return (place - other.place).length() < trembling;
    }
    // Lists make their rows anew. On a page that goes on telling something, what stands beside a button is enough.
    bool saysTheSame(const Thing& other) const
    {
        return words.letters == other.words.letters ||
               (node.get() == other.node.get() && beside.letters == other.beside.letters);
    }
};

// The stage as it was from one moment on, from back to front.
struct Glance {
    double since;
    std::vector<Thing> things;

    // What `now` was then. Its numbers may be others, since counts go down while he presses. But some names differ by a
    // number alone: what said just the same elsewhere has come from there, and is new here.
    const Thing* find(const Thing& now) const
    {
        const bool isUnchanged = std::ranges::count(things, now.words, &Thing::words) > 0;
        const auto found = std::find_if(things.rbegin(), things.rend(), [&](const Thing& each) {
            return each.isNear(now) && (isUnchanged ? each.words == now.words : each.saysTheSame(now));
        });
        return found == things.rend() ? nullptr : &*found;
    }
    // By whatever comes after it here, but for its own layout.
    bool isHidden(const Thing& thing, Point where) const
    {
        return std::any_of(&thing + 1, things.data() + things.size(), [&](const Thing& each) {
            return each.parent != thing.self && each.area.contains(where);
        });
    }
};
std::deque<Glance> glances;      // the first is what he saw a third of a second ago
double lookedAt = 0;             // last
std::optional<double> changedAt; // first since then

// What a node stands on.
struct Ground {
    Transform toWorld{};
    Rect sight;                 // what isn't cut off
    Point pulled{};             // by him
    const Node* page = nullptr; // or row
    Words words{};              // of it
};

void read(const Label& label, Words& words)
{
    for (const char32_t letter : characters(label.text())) {
        const bool isNumber =
            (letter < 0x80 && !std::isalpha(int(letter))) || letter == U'万' || letter == U'亿';
        words.add({letter, isNumber && !label.isPrice ? 0 : letter});
    }
}

// On a page, what has a title of its own, what scrolls and the views on it speak for themselves; cards and icons don't.
void read(const Node& node, Words& words, bool isPage = false)
{
    if (const auto* label = dynamic_cast<const Label*>(&node)) read(*label, words);
    for (const auto& child : node.children()) {
        const auto* button = dynamic_cast<const Button*>(child.get());
        const bool isIcon = button && button->title()->text().empty();
        const bool speaksItself =
            child->touchRole != TouchRole::Plain || dynamic_cast<const View*>(child.get());
        if (child->visible() && (!isPage || isIcon || !speaksItself)) read(*child, words, isPage && !isIcon);
    }
}

// Also of the states that it isn't in.
void readPictures(const Node& node, Words& words)
{
    const auto* sprite = dynamic_cast<const Sprite*>(&node);
    const size_t name = sprite && sprite->picture() ? std::hash<std::string>()(sprite->picture()->name()) : 0;
    if (name) words.add({name, name});
    for (const auto& child : node.children()) readPictures(*child, words);
}

// What says nothing is known by its picture, such as the × of each window.
Words wordsOf(const Node& pressed, const Ground& ground)
{
    Words words;
    read(pressed, words);
    if (words == Words{})
        readPictures(pressed, words);
    else
        words.add(ground.words);
    return words;
}

// A tab's title says all that it does.
bool isTab(const Node& pressed)
{
    const auto* button = dynamic_cast<const Button*>(&pressed);
    return button && button->look(Button::Selected) && !button->title()->text().empty();
}

Words wordsBeside(const Node& pressed, const Node& page)
{
    Words own;
    read(pressed, own);
    if (isTab(pressed)) return own;
    Words words = own;
    for (const Node* group = &pressed; words.letters == own.letters && group != &page;) {
        group = group->parent();
        read(*group, words, true);
    }
    return words;
}

// What hears a finger anywhere, such as a show that it ends, is known by its kind, whatever it says.
Words kindOf(const Node& node)
{
    const size_t kind = typeid(node).hash_code();
    return {kind, kind};
}

Point middleOf(const Rect& area) { return {area.x + area.width / 2, area.y + area.height / 2}; }

void collect(const Node& node, Ground ground, std::vector<Thing>& found)
{
    if (!node.visible() || node.touch.deaf) return;
    ground.toWorld = ground.toWorld * node.toParent();
    const auto* button = dynamic_cast<const Button*>(&node);
    const Rect box = button ? ground.toWorld.around(button->reach()) : ground.toWorld.around(node.size());
    if (node.clips()) ground.sight = ground.sight.intersection(box);
    if (ground.sight.empty()) return;

    if (const auto* scroll = dynamic_cast<const ScrollView*>(&node)) {
        if (scroll->container()->isRunningActions()) return; // nobody can aim at what glides by itself
        ground.pulled = ground.pulled + scroll->pulled();
    }
    const bool isRow = node.parent() && dynamic_cast<const ScrollView*>(node.parent()->parent());
    if (isRow || dynamic_cast<const View*>(&node)) {
        ground.page = &node;
        ground.words = {};
        read(node, ground.words, true);
    }

    const auto& children = node.children();
    const auto front = std::ranges::find_if(children, [](auto& child) { return child->z() >= 0; });
    for (auto child = children.begin(); child != front; ++child) collect(**child, ground, found);
    const Rect area = box.intersection(ground.sight);
    const bool hides = node.touch.blocks && !node.touch.glass && node.hit(middleOf(area));
    const bool hearsAnywhere = node.touch.enabled && node.touchRole == TouchRole::Plain;
    if (node.touch.enabled && node.touchRole == TouchRole::Press && !area.empty())
        found.push_back({&node, area, middleOf(box), middleOf(box) - ground.pulled, wordsOf(node, ground),
                         wordsBeside(node, *ground.page)});
    else if (hides || hearsAnywhere)
        found.push_back({&node, hides ? area : Rect{}, {}, {}, kindOf(node)});
    for (auto child = front; child != children.end(); ++child) collect(**child, ground, found);
}

void lookAnew()
{
    const double now = scheduler::realTime();
    const Size stage = director::designSize();
    Glance& glance = glances.emplace_back(Glance{changedAt.value_or(now), {}});
    if (const Scene* scene = director::runningScene())
        collect(*scene, {.sight = {0, 0, stage.width, stage.height}, .page = scene}, glance.things);
    Stage::seen = true;
    lookedAt = now;
    changedAt.reset();
}

}

void look()
{
    constexpr double glimpse = 0.05; // seconds
    const double now = scheduler::realTime();
    while (glances.size() > 1 && now - glances[1].since >= reaction) glances.pop_front();
    if (Stage::seen) return;
    if (!changedAt) changedAt = now;
    if (now - lookedAt >= glimpse) lookAnew();
}

bool hasNoticed(const Node& pressed, Point finger)
{
    if (!Stage::seen) lookAnew();
    const auto& now = glances.back().things;
    const auto thing = std::ranges::find_if(now, [&](auto& each) { return each.node.get() == &pressed; });
    if (thing == now.end()) return true;
    const Glance& then = glances.front();
    const Thing* before = then.find(*thing);
    return before && scheduler::realTime() - then.since >= reaction &&
           !then.isHidden(*before, finger + before->middle - thing->middle);
}

void forget()
{
    glances.clear();
    Stage::seen = false;
    lookedAt = 0;
    changedAt.reset();
}

}
