#pragma once

#include "generals/data/ZR_GerManager.h"
#include "items/data/ItemManager.h"

#include "core/Places.h"

// What lies in one place of the furnace: a general or a piece of equipment, by its uid.
struct ZR_SaleData {
    uint64_t general = 0, item = 0;

    explicit operator bool() const { return general || item; }
    bool operator==(const ZR_SaleData&) const = default;
};

// Up to six generals and pieces of equipment that shall be taken apart. The furnace shows them, and its list adds to
// them.
class Offerings : public Places<ZR_SaleData, 6>
{
public:
    // Those that can still be given away; who has gone or is needed elsewhere isn't among them.
    ZR_GerManager::Generals generals() const;
    ItemManager::Items items() const;
    void forgetLost();

    // The weakest that are idle, as long as there is room; says whether any came. Generals of one or two stars are
    // better devoured.
    bool fillWithGenerals();
    bool fillWithItems();
};
