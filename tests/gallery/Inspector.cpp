/*
 * Walks the tree of the running scene once and gathers its complaints as sentences. The walk hands
 * each node a Sight by value, adjusted on the way down, and notes texts and live buttons in
 * m_texts and m_presses; a node that blocks touches strikes out what was noted before it. What is
 * left is then compared in pairs, and the texts are also photographed in other colours. Measuring
 * the contrast shortens m_texts, so the texts are compared with each other last.
 */
#include "Inspector.h"

#include "engine/Utf8.h"
#include "engine/nodes/View.h"
#include "tests/Screen.h"
#include "ui/ZR_LayerCireCleChange.h"
#include "ui/ZR_LayerCycleScrollView.h"

#include <fmt/format.h>

static constexpr float hair = 1;          // points that nobody sees
static constexpr float finger = 4;        // points by which two buttons may touch
static constexpr float smallest = 11;     // points of a text that is still read
static constexpr float readable = 3;      // contrast, as the web's guidelines count it
static constexpr float everywhere = 1e6f; // points

std::vector<std::string> Inspector::faults()
{
    Inspector inspector;
    const Size stage = director::designSize();
    inspector.look(*director::runningScene(), {{0, 0, stage.width, stage.height}});
    inspector.compareButtons();
    inspector.measureContrast();
    inspector.compareTexts();
    // A member isn't moved by itself on return; without this the list would be copied.
    return std::move(inspector.m_faults);
}

// By its title, else by its picture.
static std::string name(const Button& button)
{
    const std::string title = button.title()->text();
    return fmt::format("the button \"{}\"", title.empty() ? pictureOf(button.look(Button::Normal)) : title);
}

// In drawing order, so that whoever blocks touches hides what came before.
void Inspector::look(Node& node, Sight sight)
{
    // Opacity multiplies on the way down: 128 inside 40 gives 0.50 * 0.16 = 0.08, which is below
    // 0.1, so the whole branch is skipped.
    sight.opacity *= node.opacity() / 255.f;
    if (!node.visible() || sight.opacity < 0.1f) return;
    // The node's own clipping and scrolling hold for its children only; the node is judged by the
    // sight that it was given.
    Sight inside = sight;
    if (node.clips()) inside.clip = sight.clip.intersection(node.worldBox());
    // In a swiped view all may be cut sideways until the walk reaches the page in front, where a
    // cut is a fault again. This stands before the casts, so that a page that is itself such a
    // view can allow it anew.
    if (&node == sight.page) inside.slidesX = false;
    if (const auto* pages = dynamic_cast<ZR_LayerCycleScrollView*>(&node))
        inside.slidesX = true, inside.page = pages->page();
    if (const auto* cards = dynamic_cast<ZR_LayerCireCleChange*>(&node))
        inside.slidesX = true, inside.page = cards->getChoose();
    inside.deaf |= node.touch.deaf;
    inside.slidesX |= node.isRunningActions(); // it passes by
    if (auto* scroll = dynamic_cast<ScrollView*>(&node)) {
        inside.slidesX |= scroll->direction() != Direction::Vertical;
        inside.slidesY |= scroll->direction() != Direction::Horizontal;
    }

    bool self = false;
    // A copy, so that the loop stays valid even if the node's own list changes.
    for (const auto& child : std::vector(node.children())) {
        // A node comes after its children of negative z and before the others: with -1, 0 and 2
        // the order is -1, the node, 0, 2. The exchange lets this happen only once.
        if (child->z() >= 0 && !std::exchange(self, true)) lookAt(node, sight);
        look(*child, inside);
    }
    // Without a child of z 0 or more the node is the last of its branch.
    if (!self) lookAt(node, sight);
}

// Starts at the parent, so a scroll view doesn't count as scrolled by itself. A search that ends
// at the top leaves null, which becomes false.
static bool isScrolled(const Node& node)
{
    const Node* view = node.parent();
    while (view && view->touchRole != TouchRole::Scroll) view = view->parent();
    return view;
}

void Inspector::lookAt(Node& node, const Sight& sight)
{
    const Rect area = node.worldBox().intersection(sight.clip);
    if (const auto* view = dynamic_cast<View*>(&node))
        for (const auto& name : view->missing()) m_faults.push_back("its layout has no " + name);
    // Strictly more, so that a box without area is never whole.
    const bool isWhole = area.width * area.height > 0.99f * node.worldBox().width * node.worldBox().height;
    // hideBehind must run for each blocker, also for one that is cut. If isWhole were asked first,
    // what a cut one covers would stay in the lists.
    if (node.touch.blocks && !hideBehind(area) && isWhole && isScrolled(node))
        m_faults.push_back(fmt::format("{} blocks touches where it scrolls, and hides no button",
                                       above<View>(&node) ? above<View>(&node)->file() : "something"));
    if (auto* label = dynamic_cast<Label*>(&node)) read(*label, sight);

    auto* button = dynamic_cast<Button*>(&node);
    if (!button || sight.deaf || !button->enabled() || !button->touch.enabled || area.empty()) return;
    if (button->onClick)
        m_presses.push_back({button, area});
    else if (!button->look(Button::Normal))
        hideBehind(area); // an invisible button that does nothing is there to cover others
    else
        m_faults.push_back(name(*button) + " does nothing");
}

// What counts is the middle: a blocker from 0 to 100 hides a button from 60 to 120, whose middle
// is 90, but not one from 80 to 140. Texts go too, though only buttons decide the result.
bool Inspector::hideBehind(const Rect& blocker)
{
    const auto isBehind = [&](const auto& seen) {
        return blocker.contains({seen.area.x + seen.area.width / 2, seen.area.y + seen.area.height / 2});
    };
    std::erase_if(m_texts, isBehind);
    return std::erase_if(m_presses, isBehind) > 0;
}

void Inspector::read(Label& label, const Sight& sight)
{
    if (label.text().find_first_not_of(" \n") == std::string::npos) return;
    const Size text = label.textSize(), box = label.size();
    const auto start = [](Align align, float room) {
        return align == Align::Left ? 0 : align == Align::Center ? room / 2 : room;
    };
    const float x = start(label.horizontal(), box.width - text.width);
    // Heights count from below, so the room is taken from the top: a text of 20 in a box of 40
    // starts at 20, 10 or 0. With too little room the start turns negative, and a centred text
    // juts out on both sides.
    const float y = box.height - text.height - start(label.vertical(), box.height - text.height);
    const Rect area = (label.toWorld() * Transform{1, 0, 0, 1, x, y}).around(text);
    const Rect seen = area.intersection(sight.clip);
    // Wholly out of sight is fine where the player can scroll; elsewhere it goes on and is
    // reported as cut.
    if (seen.empty() && (sight.slidesX || sight.slidesY)) return;

    const auto fault = [&](const std::string& what) {
        m_faults.push_back(fmt::format("\"{}\" {}", label.text(), what));
    };
    // A row around it may have been fitted in, too; cards are small on purpose, and have no long names. The place that a
    // short one stands in may be larger.
    const Transform toWorld = label.toWorld();
    const bool isLong =
        label.text().find("君君") != std::string::npos || label.text().find("盟盟") != std::string::npos;
    // A parent that shrinks is ignored, one that enlarges counts: 0.7 in a parent of 0.5 stays
    // 0.7, so 20 points count as 14. A long name takes the scale of all its ancestors instead.
    const float inPlace = label.scaleX() * std::max(1.f, label.parent()->scaleX());
    const float scale = isLong ? std::hypot(toWorld.a, toWorld.b) : inPlace;
    const float points = float(label.fontSize()) * std::min(1.f, scale);
    if (points < smallest - 0.1f) fault(fmt::format("has only {:.1f} points", points));
    // Zero in both means that no width is set, and then none is checked.
    const float room = label.room() > 0 ? label.room() : label.box().width;
    if (room > 0 && text.width > room + hair)
        fault(fmt::format("needs {:.0f} points and has {:.0f}", text.width, room));
    if (text.height > box.height + 2 * hair)
        fault(fmt::format("needs {:.0f} points of height and has {:.0f}", text.height, box.height));
    if ((!sight.slidesX && seen.width < area.width - hair) ||
        (!sight.slidesY && seen.height < area.height - 3 * hair))
        fault("is cut");
    m_texts.push_back({&label, seen, sight.slidesX});
}

// A node counts as below itself, too.
static bool isBelow(const Node* node, const Node* ancestor)
{
    while (node && node != ancestor) node = node->parent();
    return node;
}

// Takes each pair once. Both sides must exceed the tolerance: a shared strip of 30 by 3 points
// passes. A button inside another is no overlap.
void Inspector::compareButtons()
{
    for (size_t i = 0; i < m_presses.size(); ++i)
        for (size_t j = 0; j < i; ++j) {
            const auto &one = m_presses[j], &other = m_presses[i];
            const Rect both = one.area.intersection(other.area);
            if (both.width <= finger || both.height <= finger) continue;
            if (isBelow(one.button, other.button) || isBelow(other.button, one.button)) continue;
            m_faults.push_back(fmt::format("{} and {} overlap", name(*one.button), name(*other.button)));
        }
}

void Inspector::compareTexts()
{
    for (size_t i = 0; i < m_texts.size(); ++i)
        for (size_t j = 0; j < i; ++j) {
            const auto &one = m_texts[j], &other = m_texts[i];
            const Rect both = one.area.intersection(other.area);
            // Lines may share a third of the lower one's height: of 24 and 18 points, up to 6.
            if (both.width > 2 * hair && both.height > std::min(one.area.height, other.area.height) / 3)
                m_faults.push_back(
                    fmt::format("\"{}\" and \"{}\" overlap", one.label->text(), other.label->text()));
        }
}

namespace {

// Relative luminance of an sRGB colour: channels from 0 to 255 in, 0 for black to 1 for white out.
// A grey of 128 gives about 0.22, not 0.5.
double brightness(double r, double g, double b)
{
    const auto linear = [](double value) {
        value /= 255;
        return value <= 0.04045 ? value / 12.92 : std::pow((value + 0.055) / 1.055, 2.4);
    };
    return 0.2126 * linear(r) + 0.7152 * linear(g) + 0.0722 * linear(b);
}

double brightness(const director::Photo& photo, const Rect& points)
{
    const float scale = director::pixelsPerPoint();
    const int left = std::max(0, int(points.x * scale)),
              right = std::min(photo.width, int(points.right() * scale));
    const int bottom = std::max(0, int(points.y * scale)),
              top = std::min(photo.height, int(points.top() * scale));
    double r = 0, g = 0, b = 0;
    for (int y = bottom; y < top; ++y)
        for (int x = left; x < right; ++x) {
            // The photo's rows begin at the top, while points count from below: y = 0 reads the
            // last row.
            const uint8_t* pixel = &photo.pixels[(size_t(photo.height - 1 - y) * photo.width + x) * 3];
            r += pixel[0], g += pixel[1], b += pixel[2];
        }
    // An area outside the photo has no pixels; it counts as black instead of dividing by zero.
    const double count = std::max(1, (right - left) * (top - bottom));
    return brightness(r / count, g / count, b / count);
}

// Whether something lies over some letters of a line, so that it reads as another: a price of 10 as 1.
bool isCoveredInPart(const Label& label, const director::Photo& white, const director::Photo& black)
{
    const std::u32string letters = characters(label.text());
    const auto places = label.places();
    // Also keeps out texts of several lines, as their first and last places differ in height.
    if (places.front().y != places.back().y) return false; // long texts may still be written letter by letter
    bool isSeen = false, isCovered = false;
    for (size_t i = 0; i < letters.size(); ++i) {
        const char32_t letter = letters[i];
        const bool isMark = letter < 0x80 ? !std::isalnum(int(letter)) : letter < 0x4e00 || letter >= 0xa000;
        if (isMark) continue;                    // too faint
        const int parts = letter < 0x80 ? 2 : 1; // half a digit may be another one, and 一 is but a stroke
        const Size size{places[i + 1].x - places[i].x, label.fontSize() / float(parts)};
        for (int part = 0; part < parts; ++part) {
            const Transform place{1, 0, 0, 1, places[i].x, places[i].y + float(part) * size.height};
            const Rect at = (label.toWorld() * place).around(size);
            // Only the letter itself changes between the two photos, so a covered one leaves
            // almost no difference. Values between the two limits prove neither.
            const double ink = brightness(white, at) - brightness(black, at);
            isSeen |= ink > 0.03;
            isCovered |= ink < 0.002;
        }
    }
    return isSeen && isCovered;
}

}

// Each text is painted white, black and not at all. Where white and black look the same something covers it, and it
// counts no more.
void Inspector::measureContrast()
{
    std::vector<Color> colors;
    std::vector<int> opacities; // what is hidden would make room for its neighbours
    for (const auto& text : m_texts) {
        colors.push_back(text.label->color());
        opacities.push_back(text.label->opacity());
    }
    const auto paint = [&](std::optional<Color> color) {
        for (size_t i = 0; i < m_texts.size(); ++i) {
            m_texts[i].label->setOpacity(color ? opacities[i] : 0);
            m_texts[i].label->setColor(color.value_or(colors[i]));
        }
        director::frame(0, false);
        return director::photo();
    };
    // The ground comes last and leaves all texts invisible until the loop below restores them.
    const auto white = paint(Color{255, 255, 255}), black = paint(Color{0, 0, 0}), ground = paint({});
    std::vector<Text> seen;
    for (size_t i = 0; i < m_texts.size(); ++i) {
        const Text& text = m_texts[i];
        // Restored before anything is skipped, or a covered text would stay invisible.
        text.label->setOpacity(opacities[i]);
        text.label->setColor(colors[i]);
        if (brightness(white, text.area) - brightness(black, text.area) < 0.03) continue;
        seen.push_back(text);
        if (!text.slides && isCoveredInPart(*text.label, white, black))
            m_faults.push_back(fmt::format("\"{}\" is covered in part", text.label->text()));
        const auto [dark, light] =
            std::minmax({brightness(colors[i].r, colors[i].g, colors[i].b), brightness(ground, text.area)});
        // A text of 0.22 on black has 0.27 / 0.05 = 5.4 and passes; on a ground of 0.1 it has 0.27
        // / 0.15 = 1.8 and is too dim. An outline makes up for that.
        if ((light + 0.05) / (dark + 0.05) < readable && !text.label->outlined())
            m_faults.push_back(fmt::format("\"{}\" is too dim for its ground", text.label->text()));
    }
    m_texts = std::move(seen);
    // The last frame was painted without texts; this one shows them again.
    director::frame(0, false);
}
