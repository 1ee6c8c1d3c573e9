/*
 * Works out the grade, name and progress that windows show from an item's kind, rank and
 * experience.
 */
#include "items/data/ItemData.h"

#include "items/data/ItemManager.h"

#include "core/text/Text.h"

#include <algorithm>

const ItemTemplete* ItemData::templete() const
{
    return ItemManager::getInstance()->getItemTempleteByID(itemID);
}

int ItemData::grade() const
{
    const ItemTemplete* kind = templete();
    // Star 4 at rank 23 gives grade 6.
    return kind ? kind->star + itemRank / 10 : 0;
}

// Ranks 10 to 19 run from 0 to 100, so rank 13 gives 33.3.
float ItemData::gradePercent() const { return float(itemRank % 10) * 100 / 9; }

std::string ItemData::realName() const
{
    const ItemTemplete* kind = templete();
    if (!kind) return {};
    return itemRank % 10 ? fillIn("%s +%d", kind->name, itemRank % 10) : kind->name;
}

// An unknown kind counts as highest, which lets progress() use templete() unchecked afterwards.
bool ItemData::isAtHighestRank() const
{
    const ItemTemplete* kind = templete();
    return !kind || itemRank >= kind->highestRank();
}

ItemData::Progress ItemData::progress() const
{
    if (isAtHighestRank()) return {0, 0};
    const auto* items = ItemManager::getInstance();
    const int star = templete()->star;
    // If the last rank ended at 1000 and this one ends at 2000, an exp of 1620 gives 620 of 1000.
    const int begin = items->getExpByRank(itemRank - 1, star), end = items->getExpByRank(itemRank, star);
    return {std::max(exp - begin, 0), end - begin};
}

std::string ItemData::Progress::text() const { return needed ? fillIn("%d/%d", exp, needed) : "--/--"; }
