#pragma once

#include "engine/Geometry.h"

#include <functional>
#include <string>
#include <vector>

class Node;

// Lines that fly onto the screen one after the other, stay for a moment and leave upward: what was won.
class ZR_MessageList
{
public:
    struct Line {
        std::string title, detail;
        Color color;
    };
    // Over `parent`, or the running scene; `gone` comes when the last line has left.
    static void showMessageDetail(const std::vector<Line>& lines, float step = 0.2f, Node* parent = nullptr,
                                  std::function<void()> gone = {});
};
