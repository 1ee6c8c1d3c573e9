#pragma once

#include "engine/Touch.h"
#include "engine/nodes/Button.h"
#include "engine/nodes/EditBox.h"
#include "engine/nodes/List.h"
#include "engine/nodes/View.h"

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

inline std::string pictureOf(const Node* look)
{
    const auto* sprite = dynamic_cast<const Sprite*>(look);
    const auto* frame = dynamic_cast<const ScaleNine*>(look);
    const auto picture = sprite ? sprite->picture() : frame ? frame->picture() : nullptr;
    return picture ? picture->name() : "";
}

// Whether a press does anything: buttons, rows, and pictures that hear touches by themselves.
inline bool isPressed(Node& node)
{
    if (dynamic_cast<Sprite*>(&node)) {
        const auto* view = above<View>(&node);
        return view && view->touch.enabled && view->touchRole == TouchRole::Plain;
    }
    if (!node.touch.enabled) return false;
    if (const auto* button = dynamic_cast<const Button*>(&node)) return button->enabled() && button->onClick;
    const Node* above = node.parent() ? node.parent()->parent() : nullptr;
    if (const auto* list = dynamic_cast<const List*>(above); list && !list->onTouched) return false;
    return node.touchRole == TouchRole::Press && !dynamic_cast<const EditBox*>(&node) &&
           !dynamic_cast<const ScrollView*>(&node);
}
