#pragma once

#include "items/data/ItemData.h"

#include <array>
#include <vector>

// Up to four treasures that another one shall take in for their experience, each in a place of its own. The window that
// feeds it shows them, and the list of treasures adds to them.
class TreasureMeal : public Object
{
public:
    std::array<Ref<ItemData>, 4> places;

    bool add(ItemData* food); // false when all places are taken
    void remove(uint64_t uid);
    void clear() { places = {}; }
    bool contains(uint64_t uid) const;
    bool isFull() const { return uids().size() == places.size(); }
    std::vector<uint64_t> uids() const;

    int expFor(const ItemData& eater) const; // in all
    int rankOf(const ItemData& eater) const; // after the meal
    int
    missing(const ItemData& eater) const; // until it suffices for the highest rank; below 0: more than that
    void keepWhatSuits(const ItemData& eater); // still there, worn by nobody, and of no more stars
    static bool suits(const ItemData& food, const ItemData& eater);

    // Fills up with the weakest that have no rank, until they suffice.
    void fill(const ItemData& eater);
};
