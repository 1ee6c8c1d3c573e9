#pragma once

#include "generals/data/ZR_GerManager.h"

#include "core/Places.h"

// Up to eight generals that shall be devoured for their experience. The level-up window shows them, and the list of
// generals adds to them.
class GerMeal : public Places<uint64_t, 8>
{
public:
    ZR_GerManager::Generals generals() const;

    int64_t exp() const; // in all
    void forgetLost();   // who has gone since

    // Fills up with the weakest of one or two stars, until `eater` would reach the lord's level. Says whether any came.
    bool fill(const GerData& eater);
};
