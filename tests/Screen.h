#pragma once

#include "engine/Touch.h"
#include "engine/nodes/Label.h"

#include <string>

// How a player finds his way, who knows only what the screen says.

inline Point middleOf(const Node& node)
{
    const Rect area = node.worldBox();
    return {area.x + area.width / 2, area.y + area.height / 2};
}

enum class Match { Part, Whole };

// The label on top that shows this text, or null. What a list cuts off isn't seen.
inline Label* findText(Node& node, const std::string& text, Match match = Match::Part)
{
    if (!node.visible()) return nullptr;
    const auto children = node.children();
    for (auto child = children.rbegin(); child != children.rend(); ++child)
        if (Label* found = findText(**child, text, match)) return found;
    auto* label = dynamic_cast<Label*>(&node);
    if (!label || !label->isReached(middleOf(*label))) return nullptr;
    const bool says =
        match == Match::Whole ? label->text() == text : label->text().find(text) != std::string::npos;
    return says ? label : nullptr;
}

inline void tapOn(const Node& node)
{
    touches::began(0, middleOf(node));
    touches::ended(0, middleOf(node));
}
