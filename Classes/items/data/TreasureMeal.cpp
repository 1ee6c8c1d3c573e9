#include "items/data/TreasureMeal.h"

#include "items/data/ItemManager.h"

#include <algorithm>
#include <cmath>
#include <ranges>

bool TreasureMeal::add(ItemData* food)
{
    const auto free = std::ranges::find(places, nullptr, &Ref<ItemData>::get);
    if (free == places.end()) return false;
    *free = food;
    return true;
}

void TreasureMeal::remove(uint64_t uid)
{
    for (auto& place : places)
        if (place && place->itemUID == uid) place = nullptr;
}

bool TreasureMeal::contains(uint64_t uid) const
{
    return std::ranges::any_of(places, [uid](auto& place) { return place && place->itemUID == uid; });
}

std::vector<uint64_t> TreasureMeal::uids() const
{
    std::vector<uint64_t> uids;
    for (const auto& food : places)
        if (food) uids.push_back(food->itemUID);
    return uids;
}

int TreasureMeal::expFor(const ItemData& eater) const
{
    int exp = 0;
    for (const auto& food : places) {
        if (!food || !food->templete() || !eater.templete()) continue;
        const float passes =
            ItemManager::getInstance()->get_treasure_ratio(eater.templete()->star, food->templete()->star);
        exp += static_cast<int>(std::round(static_cast<float>(food->exp + 10) * passes));
    }
    return exp;
}

int TreasureMeal::rankOf(const ItemData& eater) const
{
    if (eater.isAtHighestRank()) return eater.itemRank;
    const ItemTemplete& kind = *eater.templete();
    const int rank = ItemManager::getInstance()->getRankByExp(eater.exp + expFor(eater), kind.star);
    return std::clamp(rank, int{eater.itemRank}, kind.highestRank());
}

int TreasureMeal::missing(const ItemData& eater) const
{
    const ItemTemplete* kind = eater.templete();
    if (!kind) return 0;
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
    for (auto& food : places)
        if (food && (!ItemManager::getInstance()->getItemDataByUID(food->itemUID) || !suits(*food, eater)))
            food = nullptr;
}

void TreasureMeal::fill(const ItemData& eater)
{
    for (const auto& food : ItemManager::getInstance()->itemsOf(ItemKind::Treasure) | std::views::reverse) {
        if (isFull() || missing(eater) <= 0) return;
        if (food->itemRank == 0 && suits(*food, eater) && !contains(food->itemUID)) add(food);
    }
}
