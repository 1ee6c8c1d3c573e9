/*
 * Foretells what refining makes of an item and what it costs, and picks a copy to spend on it.
 */
#include "items/data/Refining.h"

#include "items/data/ItemManager.h"

#include <algorithm>
#include <ranges>

Refining::Refining(const ItemData& item, const ItemData* material)
    : rank(item.itemRank), level(material ? std::max(item.itemLevel, material->itemLevel) : item.itemLevel),
      silver(0)
{
    const ItemTemplete* kind = item.templete();
    // Nothing to gain here: the rank stays and the silver is 0.
    if (!kind || item.isAtHighestRank()) return;
    // Rank 2 with a copy of rank 1 gains 2 and becomes 4, if its stars allow that.
    const int gained = 1 + (material ? material->itemRank : 0);
    rank = std::min(item.itemRank + gained, kind->highestRank());

    const auto paid = [&](int rank) {
        return ItemManager::getInstance()->getItemRankMoney(rank, kind->star);
    };
    // The table holds totals: 3000 for the new rank, less 1000 and 500 already paid, leaves 1500.
    silver =
        std::max<int64_t>(0, paid(rank) - paid(item.itemRank) - (material ? paid(material->itemRank) : 0));
}

ItemData* spareCopyOf(const ItemData& item)
{
    // The best come first in the bag.
    for (const auto& copy : ItemManager::getInstance()->getItemArray() | std::views::reverse)
        if (copy->itemID == item.itemID && copy->itemUID != item.itemUID && copy->itemGerID == 0) return copy;
    return nullptr;
}
