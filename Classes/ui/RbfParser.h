#pragma once

#include "engine/Geometry.h"

#include <string>
#include <string_view>
#include <vector>

// The markup of rich texts, laid out in rows of a given width.
namespace rbf {

struct Run {
    std::string text, font = "text";
    float fontSize = 14;
    Color color;
    int opacity = 255;
    int place = 0; // within its row: 0 top, 1 middle, 2 bottom
    int align = 0; // of its row: 0 left, 1 middle, 2 right
    Size size;
};

struct Row {
    std::vector<Run> runs;
    int align = 0;
    float width = 0, height = 0;
};

std::vector<Row> parse(std::string_view text, float width, std::string_view font = "text");

}
