#pragma once

#include "items/data/ItemData.h"

// What melting another copy into a piece of equipment makes of it; without one, what a fresh copy would.
struct Refining {
    Refining(const ItemData& item, const ItemData* material);

    int rank, level;
    int64_t silver; // that it costs; what the other copy has cost counts
};

// The copy that the player can best do without; null when there is none that nobody wears.
ItemData* spareCopyOf(const ItemData& item);
