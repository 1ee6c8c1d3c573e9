#pragma once

#include "engine/nodes/Label.h"

namespace layout {

class Element;

// The node that an element of this kind stands for, without a place, and without children.
Ref<Node> create(const Element& element);

// A text that keeps to this side, and grows away from it.
void alignText(Label& label, Align side);

}
