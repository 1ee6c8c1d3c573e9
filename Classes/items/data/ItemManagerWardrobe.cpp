/*
 * Finds what a general wears or could wear at a place, and asks the server to change it. Who wears
 * an item is noted in the item itself, by itemGerID and itemPos, both 0 when it is idle; there is
 * no second list to keep in step. The requests change nothing by themselves: the items are altered
 * and sorted again once the reply has been accepted.
 */
#include "items/data/ItemManager.h"

#include "items/data/Messages.h"

#include <algorithm>
#include <ranges>

// What the generals wear, and what they could.

ItemData* ItemManager::getWornItem(uint64_t general, int place) const
{
    const auto found = std::ranges::find_if(m_items, [=](const auto& item) {
        // Idle items carry general 0, so without the first test a search for general 0 could match
        // them.
        return general && item->itemGerID == general && item->itemPos == place;
    });
    return found == m_items.end() ? nullptr : found->get();
}

ItemManager::Items ItemManager::getCanEquipArray(uint64_t general, int place) const
{
    constexpr std::array types{1, 2, 3, 33}; // weapon, armour, horse, helmet
    // Places 1 to 4 take the types above in that order, so place 4 wants type 33; higher places
    // take treasures. A place below 1 would index outside the array.
    const bool isTreasure = place > int(types.size());
    Items items = itemsOf(isTreasure ? ItemKind::Treasure : ItemKind::Equipment);
    std::erase_if(items, [&](const Ref<ItemData>& item) {
        // A treasure drops out if this general wears it at any place, equipment if it is worn at
        // this very place.
        if (isTreasure) return item->itemGerID == general || !canEquipTreasure(general, place, *item);
        return item->templete()->type != types[size_t(place - 1)] || item == getWornItem(general, place);
    });
    // Idle items move to the front, and both groups keep their order.
    std::ranges::stable_partition(items, [](const auto& item) { return item->itemGerID == 0; });
    return items;
}

bool ItemManager::canEquipTreasure(uint64_t general, int place, const ItemData& treasure) const
{
    const ItemTemplete* kind = treasure.templete();
    // Two treasures clash if they share a kind of attribute, whatever its value. The one at the
    // place itself is passed over, since it would make room.
    const auto givesTheSame = [&](int other) {
        const ItemData* worn = other == place ? nullptr : getWornItem(general, other);
        return worn && worn->templete() && std::ranges::any_of(kind->attributes, [worn](const auto& each) {
                   return worn->templete()->attributes.contains(each.first);
               });
    };
    return kind && std::ranges::none_of(std::views::iota(5, 9), givesTheSame);
}

static void takeOff(ItemData* item)
{
    if (!item) return;
    item->itemGerID = 0;
    item->itemPos = 0;
}

void ItemManager::putOn(ItemData& item, uint64_t general, uint8_t place)
{
    // The old item must go first, or two would claim the same place. An item taken from another
    // general needs no more than the new owner written over the old.
    takeOff(getWornItem(general, place));
    item.itemGerID = general;
    item.itemPos = place;
}

void ItemManager::cs_item_up_equip(uint64_t general, int place, const ItemData& item)
{
    Request request(message::wear);
    request.u64(general).u8(uint8_t(place)).u64(item.itemUID).u64(item.itemGerID);
    // Holds the uid instead of the item, which may be gone by the time the reply comes.
    ask(request, 15, [this, general, place, uid = item.itemUID](SerBuffer& reply) {
        static constexpr Refusal why[] = {{2, "装备穿的位置非法"}, {3, "装备不存在"},
                                          {4, "不是装备"},         {5, "这件装备已经穿在这个武将身上了"},
                                          {6, "宝物冲突"},         {7, "该武将未出战"}};
        if (!accepted(reply, why)) return;
        ItemData* item = getItemDataByUID(uid);
        if (!item) return;
        putOn(*item, general, uint8_t(place));
        sort();
    });
}

void ItemManager::cs_item_down_equip(uint64_t general, int place)
{
    ask(Request(message::takeOff).u64(general).u8(uint8_t(place)), 15,
        [this, general, place](SerBuffer& reply) {
            static constexpr Refusal why[] = {{2, 10000087}};
            if (!accepted(reply, why)) return;
            takeOff(getWornItem(general, place));
            sort();
        });
}
