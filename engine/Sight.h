#pragma once

class Node;

// What the player has seen. A finger means what lay there when its owner set out to press, a third of a second before it
// comes down: whatever has come since, be it a box, another row or a bar that was covered, hears nothing yet.
namespace sight {

constexpr float reaction = 1 / 3.f; // seconds

void look(); // at each frame
bool hasNoticed(const Node& pressed);
void forget(); // everything, between tests

}
