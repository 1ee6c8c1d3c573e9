#pragma once

#include "engine/Label.h"
#include "engine/Touch.h"

#include <string>

// How a player finds his way, who knows only what the screen says.

// The label on top that shows this text, or null.
inline Label* findText(Node& node, const std::string& text)
{
    if (!node.visible()) return nullptr;
    const auto children = node.children();
    for (auto child = children.rbegin(); child != children.rend(); ++child)
        if (Label* found = findText(**child, text)) return found;
    auto* label = dynamic_cast<Label*>(&node);
    return label && label->text().find(text) != std::string::npos ? label : nullptr;
}

inline void tapOn(const Node& node)
{
    const Rect area = node.worldBox();
    const Point middle{area.x + area.width / 2, area.y + area.height / 2};
    touches::began(0, middle);
    touches::ended(0, middle);
}
