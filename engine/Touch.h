#pragma once

#include "engine/Geometry.h"

#include <memory>

class Node;

// One finger, or the mouse as finger 0. Points of the stage. While one presses something, another one can only scroll;
// one that has rested there for a second is the ball of his hand, and counts no more.
struct Touch {
    int id = 0;
    Point position, previous, start;
    // A thumb rolls a little while it presses.
    bool isDrag() const { return (position - start).length() > 6; }
};

enum class Direction { Vertical, Horizontal };

// What a node is to a touch, beside a listener.
enum class TouchRole {
    Plain,
    Press,  // buttons and rows: one touch presses one of them, and a view that takes over cancels it
    Scroll, // hears every touch that a press inside it has claimed
};

namespace touches {

// Nothing can be touched until the last holder lets go: auto pause = touches::pause(). What is held is cancelled, and
// those fingers stay ignored until they are lifted. It is for shows that end by themselves; a question to the server
// has the wait box.
using Pause = std::shared_ptr<void>;
[[nodiscard]] Pause pause();
bool enabled();

void began(int id, Point where);
void moved(int id, Point where);
void ended(int id, Point where);
void cancelled(int id);
void cancelAll();
void reset(); // forgets everything, between tests

// A scroll view takes this touch over once the finger has strayed its way. Buttons and rows that hold it are cancelled,
// and so are other scroll views: of those in one another one alone follows the finger. No, where it has gone farther
// the other way and another view may wait for that; one that goes both ways alike is taken as going up or down.
bool takeOver(const Touch& touch, const Node& view, Direction direction);
// A node leaves the stage or stops listening: what it holds is cancelled.
void leave(Node& node);
bool holds(const Node& node);
Point lastStart();                // where a finger has come down last
bool isPressed(const Node& node); // a finger presses a button or row of it
// The node is in sight at this point, and nothing before it blocks.
bool isInSight(const Node& node, Point where);
// A press there would count now: its owner has seen it, too.
bool reach(const Node& node, Point where);

}
