#pragma once

#include "engine/Node.h"

#include <string>

// Lines that fly onto the screen one after the other, stay for a moment and leave upward: what was won. Meanwhile
// nothing can be pressed.
class ZR_MessageList : public Node
{
public:
    struct Line {
        std::string title, detail;
        Color color;
    };
    // Over `parent`, or the running scene; `gone` comes when the last line has left.
    static void showMessageDetail(const std::vector<Line>& lines, float step = 0.2f, Node* parent = nullptr,
                                  std::function<void()> gone = {});

    ZR_MessageList(const std::vector<Line>& lines, float step, std::function<void()> gone);
    bool touchBegan(const Touch&) override { return true; }
};
