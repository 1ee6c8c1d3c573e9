#pragma once

#include "engine/Geometry.h"
#include "engine/Object.h"

#include <string_view>

class Node;

// A number as it leaps off somebody who is hit, "-1280", with its middle at 0.
Ref<Node> digits(std::string_view number, Color color);
