#pragma once

#include "items/data/ItemManager.h"

#include "core/Places.h"

// Up to four treasures that another one shall take in for their experience. The window that feeds it shows them, and the
// list of treasures adds to them.
class TreasureMeal : public Places<uint64_t, 4>
{
public:
    ItemManager::Items foods() const;

    int expFor(const ItemData& eater) const; // in all
    int rankOf(const ItemData& eater) const; // after the meal
    // Until it suffices for the highest rank; below 0: more than that.
    int missing(const ItemData& eater) const;
    void keepWhatSuits(const ItemData& eater); // still there, worn by nobody, and of no more stars
    static bool suits(const ItemData& food, const ItemData& eater);

    // Fills up with the weakest that have no rank, until they suffice.
    void fill(const ItemData& eater);
};
