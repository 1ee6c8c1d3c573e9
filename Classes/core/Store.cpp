/*
 * Keeps two lists: how to build each store, filled while static objects are initialised, and how
 * to end those that live, called from the back.
 */
#include "core/Store.h"

// Inside a function the list exists as soon as the first store enlists, whatever the order in
// which source files are initialised.
static std::vector<void (*)()>& kinds() // asked before main()
{
    static std::vector<void (*)()> kinds;
    return kinds;
}
static std::vector<void (*)()> stores; // that live

bool enlistStore(void (*build)())
{
    kinds().push_back(build);
    return true;
}

void buildStores()
{
    for (const auto build : kinds()) build();
}

void rememberStore(void (*destroyInstance)()) { stores.push_back(destroyInstance); }

void destroyStores()
{
    // Each is taken off before it is called, so one that is remembered meanwhile is ended by the
    // same loop.
    while (!stores.empty()) {
        const auto destroyInstance = stores.back();
        stores.pop_back();
        destroyInstance();
    }
}
