/*
 * Matches the furnace's places against what is idle, and fills free places. The places hold uids,
 * not objects, so the lists are filtered afresh from the managers on each call, and forgetLost
 * clears uids that are no longer idle.
 */
#include "items/data/Offerings.h"

#include <algorithm>
#include <ranges>

ZR_GerManager::Generals Offerings::generals() const
{
    auto generals = ZR_GerManager::getInstance()->idleGenerals();
    // Both fields are compared, so a general and an item with the same uid aren't mistaken for
    // each other.
    std::erase_if(generals, [this](auto& each) { return !contains({.general = each->gerID}); });
    return generals;
}

ItemManager::Items Offerings::items() const
{
    auto items = ItemManager::getInstance()->idleEquipment();
    std::erase_if(items, [this](auto& each) { return !contains({.item = each->itemUID}); });
    return items;
}

void Offerings::forgetLost()
{
    // Everything is emptied, then what is still idle returns to its old index, so the others don't
    // move up.
    const auto old = std::exchange(places, {});
    const auto generals = ZR_GerManager::getInstance()->idleGenerals();
    const auto items = ItemManager::getInstance()->idleEquipment();
    for (size_t i = 0; i < places.size(); ++i)
        if (std::ranges::count(generals, old[i].general, &GerData::gerID) ||
            std::ranges::count(items, old[i].item, &ItemData::itemUID))
            places[i] = old[i];
}

bool Offerings::fillWithGenerals()
{
    const size_t before = things().size();
    for (const auto& general : ZR_GerManager::getInstance()->idleGenerals()) {
        const auto* kind = general->templete();
        const ZR_SaleData offered{.general = general->gerID};
        if (kind && kind->gerStar > 2 && !contains(offered)) add(offered);
    }
    return things().size() > before;
}

bool Offerings::fillWithItems()
{
    const size_t before = things().size();
    // Walks from the back, where the weakest lie.
    for (const auto& item : ItemManager::getInstance()->idleEquipment() | std::views::reverse)
        if (const ZR_SaleData offered{.item = item->itemUID}; !contains(offered)) add(offered);
    return things().size() > before;
}
