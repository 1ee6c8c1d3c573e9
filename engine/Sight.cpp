#include "engine/Sight.h"

#include "engine/Director.h"
#include "engine/Scheduler.h"
#include "engine/Utf8.h"
#include "engine/nodes/Button.h"
#include "engine/nodes/ScrollView.h"
#include "engine/nodes/Sprite.h"
#include "engine/nodes/Stage.h"
#include "engine/nodes/View.h"

namespace sight {
namespace {

// Something that can be pressed. It stays the same as long as it stands in its place, and it and its row or page say the
// same: lists make their rows anew, and counts go down while he presses. On a page that goes on telling something, what
// stands beside it is enough.
struct Offer {
    Weak<const Node> node;
    Point middle;      // of what is in sight of it
    Point place{};     // as if he had never scrolled
    size_t words = 0;  // of it and its row or page
    size_t beside = 0; // of it and what is written nearest to it
    bool movesByItself = false;
    double since = 0;

    bool isSame(const Offer& other) const
    {
        constexpr float trembling = 20; // points
        const bool saysTheSame =
            words == other.words || (node.get() == other.node.get() && beside == other.beside);
        return saysTheSame && (place - other.place).length() < trembling;
    }
};
std::vector<Offer> offers; // from back to front
double lookedAt = 0;

// What a node stands on.
struct Ground {
    Transform toWorld{};
    Rect sight;       // what isn't cut off
    Point scrolled{}; // by him
    bool movesByItself = false;
    const Node* page = nullptr; // or row
    size_t words = 0;           // of it
};

void add(size_t& words, size_t word) { words = words * 1099511628211u + word; }

// All but numbers.
void readLabel(const Node& node, size_t& words)
{
    const auto* label = dynamic_cast<const Label*>(&node);
    if (!label) return;
    for (const char32_t letter : characters(label->text())) {
        const bool isNumber =
            (letter < 0x80 && !std::isalpha(int(letter))) || letter == U'万' || letter == U'亿';
        if (!isNumber) add(words, letter);
    }
}

void readAll(const Node& node, size_t& words)
{
    readLabel(node, words);
    for (const auto& child : node.children())
        if (child->visible()) readAll(*child, words);
}

// What can be pressed, what scrolls and the views on it speak for themselves.
void readPage(const Node& page, size_t& words)
{
    readLabel(page, words);
    for (const auto& child : page.children()) {
        const bool speaksItself =
            child->touchRole != TouchRole::Plain || dynamic_cast<const View*>(child.get());
        if (child->visible() && !speaksItself) readPage(*child, words);
    }
}

// Also of the states that it isn't in.
void readPictures(const Node& node, size_t& words)
{
    const auto* sprite = dynamic_cast<const Sprite*>(&node);
    if (sprite && sprite->picture()) add(words, std::hash<std::string>()(sprite->picture()->name()));
    for (const auto& child : node.children()) readPictures(*child, words);
}

// What has no words is known by its picture, such as the × of each window.
size_t wordsOf(const Node& pressed, const Ground& ground)
{
    size_t words = 0;
    readAll(pressed, words);
    if (words == 0)
        readPictures(pressed, words);
    else
        add(words, ground.words);
    return words;
}

// A tab's title says all that it does.
bool isTab(const Node& pressed)
{
    const auto* button = dynamic_cast<const Button*>(&pressed);
    return button && button->look(Button::Selected) && !button->title()->text().empty();
}

size_t wordsBeside(const Node& pressed, const Node& page)
{
    size_t own = 0;
    readAll(pressed, own);
    if (isTab(pressed)) return own;
    size_t words = own;
    for (const Node* group = &pressed; words == own && group != &page;) {
        group = group->parent();
        readPage(*group, words);
    }
    return words;
}

Point middleOf(const Rect& area) { return {area.x + area.width / 2, area.y + area.height / 2}; }

Offer offerOf(const Node& pressed, const Rect& box, const Ground& ground)
{
    constexpr size_t anywhere = 1; // a layer that hears touches everywhere is the same whatever plays there
    if (pressed.touchRole == TouchRole::Plain) return {&pressed, middleOf(box), {}, anywhere, anywhere};
    return {&pressed,
            middleOf(box.intersection(ground.sight)),
            middleOf(box) - ground.scrolled,
            wordsOf(pressed, ground),
            wordsBeside(pressed, *ground.page),
            ground.movesByItself};
}

void collect(const Node& node, Ground ground, std::vector<Offer>& found)
{
    if (!node.visible()) return;
    ground.toWorld = ground.toWorld * node.toParent();
    const Rect box = ground.toWorld.around(node.size());
    if (node.clips()) ground.sight = ground.sight.intersection(box);
    if (ground.sight.empty()) return;

    const auto* scroll = dynamic_cast<const ScrollView*>(node.parent());
    const bool isRow = node.parent() && dynamic_cast<const ScrollView*>(node.parent()->parent());
    if (scroll) {
        const Rect view = scroll->worldBox();
        ground.scrolled = ground.scrolled + Point{box.x - view.x, box.top() - view.top()};
        ground.movesByItself |= node.isRunningActions();
    }
    if (isRow || dynamic_cast<const View*>(&node)) {
        ground.page = &node;
        ground.words = 0;
        readPage(node, ground.words);
    }

    const auto& children = node.children();
    const auto front = std::ranges::find_if(children, [](auto& child) { return child->z() >= 0; });
    for (auto child = children.begin(); child != front; ++child) collect(**child, ground, found);
    if (node.touch.blocks && !node.touch.glass)
        std::erase_if(found, [&](const Offer& each) {
            return each.node.get() != node.parent() && node.hit(each.middle);
        });
    const bool isInSight = node.touchRole == TouchRole::Plain || !box.intersection(ground.sight).empty();
    if (node.touch.enabled && node.touchRole != TouchRole::Scroll && isInSight)
        found.push_back(offerOf(node, box, ground));
    for (auto child = front; child != children.end(); ++child) collect(**child, ground, found);
}

void lookAnew()
{
    const double now = scheduler::realTime();
    const Size stage = director::designSize();
    std::vector<Offer> found;
    if (const Scene* scene = director::runningScene())
        collect(*scene, {.sight = {0, 0, stage.width, stage.height}, .page = scene}, found);
    for (Offer& offer : found) {
        const auto known = std::ranges::find_if(offers, [&](auto& each) { return each.isSame(offer); });
        offer.since = known == offers.end() || offer.movesByItself ? now : known->since;
    }
    offers = std::move(found);
    Stage::seen = true;
    lookedAt = now;
}

}

void look()
{
    constexpr double glimpse = 0.05; // seconds
    if (!Stage::seen && scheduler::realTime() - lookedAt >= glimpse) lookAnew();
}

bool hasNoticed(const Node& pressed)
{
    if (!Stage::seen) lookAnew();
    const auto offer =
        std::ranges::find_if(offers, [&](const Offer& each) { return each.node.get() == &pressed; });
    return offer == offers.end() || scheduler::realTime() - offer->since >= reaction;
}

void forget()
{
    offers.clear();
    Stage::seen = false;
    lookedAt = 0;
}

}
