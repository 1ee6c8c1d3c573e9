#include "core/Store.h"

static std::vector<void (*)()> stores;

void rememberStore(void (*destroyInstance)()) { stores.push_back(destroyInstance); }

void destroyStores()
{
    while (!stores.empty()) {
        const auto destroyInstance = stores.back();
        stores.pop_back();
        destroyInstance();
    }
}
