#pragma once

#include "engine/Geometry.h"

#include <string>
#include <vector>

class Node;

// Lines that fly onto the screen one after the other, stay for a moment and leave upward: what was won. More than there
// is room for wait until others have left.
class ZR_MessageList
{
public:
    struct Line {
        std::string title, detail;
        Color color;
    };
    // Over `parent`, or the running scene.
    static void showMessageDetail(const std::vector<Line>& lines, float step = 0.2f, Node* parent = nullptr);
};
