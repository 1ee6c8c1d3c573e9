#pragma once

#include "engine/Geometry.h"

#include <functional>
#include <vector>

class Node;

// What a node does over time, one step after the other:
//     node->run(wait(0.5f) + moveTo(0.2f, {10, 20}) + call([] { … }) + removeSelf());
struct ActionStep {
    float seconds = 0;
    std::function<void(Node&, float)> at = {}; // how far, from 0 to 1; called at least once, with 1
    std::function<void(Node&)> begin = {};
    bool lands = false; // shows its end also when it is cut off
};
using Action = std::vector<ActionStep>;

Action operator+(Action first, Action then);

Action wait(float seconds);
Action moveTo(float seconds, Point where);
Action moveBy(float seconds, Point distance);
Action scaleTo(float seconds, float scaleX, float scaleY);
inline Action scaleTo(float seconds, float scale) { return scaleTo(seconds, scale, scale); }
Action fadeTo(float seconds, int opacity);
inline Action fadeOut(float seconds) { return fadeTo(seconds, 0); }
Action show();
Action hide();
Action removeSelf();
Action call(std::function<void()> function);
Action callWithNode(std::function<void(Node&)> function);
// Any value that runs from a to b, such as a bar's percentage.
Action tween(float seconds, float from, float to, std::function<void(Node&, float)> set);
Action fillBar(float seconds, float from, float to); // a ProgressBar, in percent
