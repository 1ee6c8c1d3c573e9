#pragma once

#include "engine/Object.h"

#include <algorithm>
#include <array>
#include <vector>

// Things that the player lays out, each in the first place that is free: generals to devour, equipment for the furnace.
// They are known by their uids, since the server may take them meanwhile.
template <class Thing, size_t room>
class Places : public Object
{
public:
    std::array<Thing, room> places{}; // Thing() where one is free

    bool add(const Thing& thing) // false when all are taken
    {
        const auto free = std::ranges::find(places, Thing());
        if (free == places.end()) return false;
        *free = thing;
        return true;
    }
    void remove(const Thing& thing) { std::ranges::replace(places, thing, Thing()); }
    void clear() { places = {}; }

    std::vector<Thing> things() const
    {
        std::vector<Thing> things(places.begin(), places.end());
        std::erase(things, Thing());
        return things;
    }
    bool contains(const Thing& thing) const { return std::ranges::count(places, thing) > 0; }
    bool isFull() const { return !contains(Thing()); }
};
