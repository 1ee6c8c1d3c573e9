/*
 * Translates the steps of a timeline element into tracks. The kinds table gives each step its
 * property and a usual value taken from the node, read replaces that value with whatever the step
 * states, and timeline joins the results. The usual values are taken when the timeline is built,
 * not when it plays, so later changes to a node don't reach them.
 */
#include "engine/layout/Steps.h"

#include "engine/Log.h"
#include "engine/layout/Element.h"

namespace layout {
namespace {

using Property = Timelines::Property;
using Value = Timelines::Value;

Value valueOf(Color color) { return {float(color.r), float(color.g), float(color.b)}; }

// What a step changes, and where it begins and ends unless it says so itself: with the node as it stands.
constexpr struct {
    std::string_view name;
    Property property;
    Value (*usual)(const Node&);
} kinds[] = {
    {"Move", Property::Shift, [](const Node&) -> Value { return {}; }},
    {"Scale", Property::Scale,
     [](const Node& node) -> Value {
         return {node.scaleX(), node.scaleY()};
     }},
    {"Rotate", Property::Rotate, [](const Node& node) -> Value { return {node.rotation()}; }},
    {"Fade", Property::Fade, [](const Node& node) -> Value { return {float(node.opacity())}; }},
    {"Tint", Property::Tint, [](const Node& node) { return valueOf(node.color()); }},
    {"Show", Property::Visible, [](const Node&) -> Value { return {1}; }},
    {"Hide", Property::Visible, [](const Node&) -> Value { return {0}; }},
    {"Picture", Property::Picture, [](const Node&) -> Value { return {}; }},
};

Timelines::Ease ease(std::string_view name)
{
    using Ease = Timelines::Ease;
    // An unknown or missing name gives None.
    return name == "in" ? Ease::In : name == "out" ? Ease::Out : name == "over" ? Ease::Over : Ease::None;
}

// Numbers that the step leaves out keep their usual value and surplus ones are dropped: a Move
// with from="10" starts at 10, 0.
Value read(const Element& step, std::string_view name, Property property, Value value)
{
    if (property == Property::Tint) return step.has(name) ? valueOf(Color::parse(step.text(name))) : value;
    const auto numbers = step.numbers(name);
    // A single number scales both ways: "1.5" means 1.5, 1.5 and not 1.5 beside the node's own
    // height scale.
    if (property == Property::Scale && numbers.size() == 1) return {numbers[0], numbers[0]};
    std::copy_n(numbers.begin(), std::min(numbers.size(), value.size()), value.begin());
    return value;
}

}

Timelines::Timeline timeline(const Element& element, const Names& names)
{
    Timelines::Timeline result{std::string(element.text("name")), {}, 0, element.flag("loop")};
    for (const auto& step : element.children) {
        const auto kind = std::ranges::find(kinds, step.kind, [](auto& each) { return each.name; });
        const auto node = names.find(step.text("node"));
        // A step of unknown kind or for an unknown node is logged and left out; the others still
        // play.
        if (kind == std::end(kinds) || node == names.end()) {
            logError("timeline {}: {} of {} says nothing", result.name, step.kind, step.text("node"));
            continue;
        }
        const Value usual = kind->usual(*node->second);
        Timelines::Track track{.node = node->second,
                               .property = kind->property,
                               .start = step.number("start"),
                               .seconds = step.number("seconds"),
                               .from = read(step, "from", kind->property, usual),
                               .to = read(step, "to", kind->property, usual),
                               .picture = std::string(step.text("picture")),
                               .ease = ease(step.text("ease"))};
        // Visibility starts as the opposite of its end, whatever "from" says: Show goes from 0 to
        // 1, Hide from 1 to 0.
        if (track.property == Property::Visible) track.from[0] = 1 - track.to[0];
        result.tracks.push_back(std::move(track));
    }
    return result;
}

}
