/*
 * Reckons what the chosen treasures are worth to the one that takes them in, and chooses them. The
 * places hold uids that are looked up on each call, so food that has left the bag adds nothing.
 * rankOf and missing both build on expFor, and fill asks missing again before each further
 * treasure.
 */
#include "items/data/TreasureMeal.h"

#include <algorithm>
#include <cmath>
#include <ranges>

ItemManager::Items TreasureMeal::foods() const
{
    ItemManager::Items foods;
    for (const uint64_t uid : places)
        if (ItemData* food = ItemManager::getInstance()->getItemDataByUID(uid)) foods.emplace_back(food);
    return foods;
}

int TreasureMeal::expFor(const ItemData& eater) const
{
    int exp = 0;
    for (const auto& food : foods()) {
        if (!food->templete() || !eater.templete()) continue;
        const float passes =
            ItemManager::getInstance()->get_treasure_ratio(eater.templete()->star, food->templete()->star);
        // Food without experience still counts 10. With 30 and a ratio of 0.5 it brings 20,
        // rounded for each food on its own.
        exp += int(std::round(float(food->exp + 10) * passes));
    }
    return exp;
}

int TreasureMeal::rankOf(const ItemData& eater) const
{
    if (eater.isAtHighestRank()) return eater.itemRank;
    const ItemTemplete& kind = *eater.templete();
    const int rank = ItemManager::getInstance()->getRankByExp(eater.exp + expFor(eater), kind.star);
    // getRankByExp may count up to 9 where three stars end at 5.
    return std::clamp(rank, int{eater.itemRank}, kind.highestRank());
}

int TreasureMeal::missing(const ItemData& eater) const
{
    const ItemTemplete* kind = eater.templete();
    if (!kind) return 0;
    // The entry one below the highest rank is the total that reaches it.
    return ItemManager::getInstance()->getExpByRank(kind->highestRank() - 1, kind->star) - eater.exp -
           expFor(eater);
}

bool TreasureMeal::suits(const ItemData& food, const ItemData& eater)
{
    const ItemTemplete *kind = food.templete(), *eaterKind = eater.templete();
    return kind && eaterKind && kind->kind() == ItemKind::Treasure && kind->star <= eaterKind->star &&
           food.itemGerID == 0 && food.itemUID != eater.itemUID;
}

void TreasureMeal::keepWhatSuits(const ItemData& eater)
{
    for (uint64_t& uid : places) {
        const ItemData* food = ItemManager::getInstance()->getItemDataByUID(uid);
        // Writes through the reference, so the place is freed and the others stay put.
        if (!food || !suits(*food, eater)) uid = 0;
    }
}

void TreasureMeal::fill(const ItemData& eater)
{
    for (const auto& food : ItemManager::getInstance()->itemsOf(ItemKind::Treasure) | std::views::reverse) {
        // Tested before each addition, so the last food may bring more than was lacking.
        if (isFull() || missing(eater) <= 0) return;
        if (food->itemRank == 0 && suits(*food, eater) && !contains(food->itemUID)) add(food->itemUID);
    }
}
