#pragma once

#include <functional>
#include <memory>

class Node;

// While a window plays a show, such as an item that rises by many levels, nothing else can be pressed, and a tap anywhere
// brings it to its end sooner: the window holds one of these, and `tapped` skips what is still to be seen.
//     m_show = playShow([this] { m_levels.clear(); });
// Boxes that come meanwhile can be answered. When the window leaves the stage, all else can be pressed again. A
// ZR_LayerWindow says by itself which one it is.
using Show = std::shared_ptr<void>;
[[nodiscard]] Show playShow(Node* window, std::function<void()> tapped);
