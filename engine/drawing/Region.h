#pragma once

#include "engine/Geometry.h"

// A piece of one of the big textures that hold all pictures and glyphs, so that a whole screen goes out in a few calls.
struct Region {
    int page = -1;
    Rect place; // texture coordinates, 0 to 1, with y pointing down
    explicit operator bool() const { return page >= 0; }
};
