#pragma once

#include "engine/Geometry.h"

class Node;

// What the player has seen. A finger means what lay under it when its owner set out to press, a third of a second before
// it comes down. That is still the same if it says the same, and has gone no farther than he has scrolled it: whatever has
// come since, be it a box, another row or a button that was covered there, hears nothing yet.
namespace sight {

constexpr float reaction = 1 / 3.f; // seconds

void look(); // at each frame
bool hasNoticed(const Node& pressed, Point finger);
void forget(); // everything, between tests

}
