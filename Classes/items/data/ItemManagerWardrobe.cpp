#include "items/data/ItemManager.h"

#include "core/net/Refusal.h"
#include "core/net/Request.h"

#include <algorithm>
#include <ranges>

// What the generals wear, and what they could.

ItemData* ItemManager::getWornItem(uint64_t general, int place) const
{
    const auto found = std::ranges::find_if(m_items, [=](const auto& item) {
        return general && item->itemGerID == general && item->itemPos == place;
    });
    return found == m_items.end() ? nullptr : found->get();
}

ItemManager::Items ItemManager::getCanEquipArray(uint64_t general, int place) const
{
    constexpr std::array types{1, 2, 3, 33}; // weapon, armour, horse, helmet
    const bool isTreasure = place > int(types.size());
    Items items = itemsOf(isTreasure ? ItemKind::Treasure : ItemKind::Equipment);
    std::erase_if(items, [&](const Ref<ItemData>& item) {
        if (isTreasure) return item->itemGerID == general || !canEquipTreasure(general, place, *item);
        return item->templete()->type != types[size_t(place - 1)] || item == getWornItem(general, place);
    });
    std::ranges::stable_partition(items, [](const auto& item) { return item->itemGerID == 0; });
    return items;
}

bool ItemManager::canEquipTreasure(uint64_t general, int place, const ItemData& treasure) const
{
    const ItemTemplete* kind = treasure.templete();
    const auto givesTheSame = [&](int other) {
        const ItemData* worn = other == place ? nullptr : getWornItem(general, other);
        return worn && worn->templete() && std::ranges::any_of(kind->attributes, [worn](const auto& each) {
                   return worn->templete()->attributes.contains(each.first);
               });
    };
    return kind && std::ranges::none_of(std::views::iota(5, 9), givesTheSame);
}

void ItemManager::cs_item_up_equip(uint64_t general, int place, const ItemData& item)
{
    Request(10611).u64(general).u8(uint8_t(place)).u64(item.itemUID).u64(item.itemGerID).sendAndWait(15);
}

void ItemManager::cs_item_down_equip(uint64_t general, int place)
{
    Request(10609).u64(general).u8(uint8_t(place)).sendAndWait(15);
}

static void takeOff(ItemData* item)
{
    if (!item) return;
    item->itemGerID = 0;
    item->itemPos = 0;
}

void ItemManager::putOn(ItemData& item, uint64_t general, uint8_t place)
{
    takeOff(getWornItem(general, place));
    item.itemGerID = general;
    item.itemPos = place;
}

void ItemManager::sc_item_up_equip(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{2, "装备穿的位置非法"}, {3, "装备不存在"},
                                      {4, "不是装备"},         {5, "这件装备已经穿在这个武将身上了"},
                                      {6, "宝物冲突"},         {7, "该武将未出战"}};
    if (!accepted(reply, why)) return;
    const uint64_t general = reply.u64();
    const uint8_t place = reply.u8();
    ItemData* item = getItemDataByUID(reply.u64());
    if (!item || !reply.ok()) return;
    putOn(*item, general, place);
    sort();
}

void ItemManager::sc_item_down_equip(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{2, 10000087}};
    if (!accepted(reply, why)) return;
    const uint64_t general = reply.u64();
    const int place = reply.u8();
    if (!reply.ok()) return;
    takeOff(getWornItem(general, place));
    sort();
}
