#pragma once

// How the lord stood before something that may raise him to a new level, such as a fight: its end shows what has grown.
struct LordBefore {
    int level = 0, energy = 0, discovery = 0; // level 0: nobody has looked
    static LordBefore now();
    bool hasRisen() const; // to a new level since then
};
