/*
 * Turns a timeline element into tracks; name keys are views, not copies.
 */
#pragma once

#include "engine/nodes/Timeline.h"

#include <map>

namespace layout {

class Element;

using Names = std::map<std::string_view, Ref<Node>>; // what timelines may move

Timelines::Timeline timeline(const Element& element, const Names& names);

}
