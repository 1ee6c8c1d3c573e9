#pragma once

#include <functional>

class Node;

// What lies over a page by itself for a moment, such as a line that tells of a find, ends by a tap, and nothing can be
// pressed through it. Until the player has seen it, a finger means what lies behind. Without `end` it is about to go.
void endByTap(Node& notice, std::function<void()> end);
