#pragma once

#include "generals/data/ZR_GerManager.h"

// Up to eight generals that shall be devoured for their experience, each in a place of its own. The level-up window
// shows it, and the list of generals adds to it.
class GerMeal : public Object
{
public:
    std::array<Ref<GerData>, 8> places;

    bool add(GerData* general); // false when all places are taken
    void remove(uint64_t uid);
    void clear() { places = {}; }
    bool contains(uint64_t uid) const;
    bool isFull() const { return generals().size() == places.size(); }
    ZR_GerManager::Generals generals() const;

    int64_t exp() const; // in all
    void forgetLost();   // who has gone since

    // Fills up with the weakest of one or two stars, until `eater` would reach the lord's level. Says whether any came.
    bool fill(const GerData& eater);
};
