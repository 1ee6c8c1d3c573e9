#pragma once

#include "engine/nodes/Node.h"

// What the engine's own pieces share about the frame that is being made.
struct Stage {
    static void enter(Node& node) { node.enter(); }
    static void exiting(Node& node) { node.exiting(); }
    static void exit(Node& node) { node.exit(); }

    static bool untouched; // nothing visible has changed since the last drawing
    static bool seen;      // nor anything but sparks since the player has looked
    // What was taken away in this frame: a button may close its own window and go on.
    static std::vector<Ref<Node>> removed;
    static void stepActions(float seconds);
    static void runBeforeDraw();
};
