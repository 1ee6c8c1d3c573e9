#include "items/data/ItemManager.h"

#include "events/data/ZR_TaskManager.h"

#include "core/text/Text.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

// The part of the bag that makes things better: levels, refining and forging for equipment, food for treasures.

uint64_t ItemManager::getWearer(uint64_t uid) const
{
    const ItemData* item = getItemDataByUID(uid);
    return item ? item->itemGerID : 0;
}

void ItemManager::cs_item_reinforce(uint64_t uid)
{
    Request(10620).u64(uid).u64(getWearer(uid)).sendAndWait(15);
}

void ItemManager::cs_item_max_reinforce(uint64_t uid)
{
    Request(10622).u64(uid).u64(getWearer(uid)).sendAndWait(15);
}

void ItemManager::sc_item_reinforce(SerBuffer& reply) { levelUp(reply, false); }
void ItemManager::sc_item_max_reinforce(SerBuffer& reply) { levelUp(reply, true); }

// The last level counts; the others are those on the way, for the window that shows them.
void ItemManager::levelUp(SerBuffer& reply, bool inSteps)
{
    static constexpr Refusal why[] = {
        {2, 10000089}, {3, 10000090}, {4, 10000091}, {5, 10000030}, {6, 10000092},
    };
    if (!accepted(reply, why, {.boxTitle = 10000088})) return;
    ZR_TaskManager::getInstance()->addTime(kTaskReinforce);

    ItemData* item = getItemDataByUID(reply.u64());
    const auto levels = reply.list(inSteps ? reply.u16() : 1, &SerBuffer::u16);
    if (!item || levels.empty()) return;
    item->itemLevel = uint8_t(std::min<int>(levels.back(), 255));
    sort();
}

void ItemManager::cs_item_up_rank(uint64_t uid, uint64_t materialUID)
{
    const ItemData* item = getItemDataByUID(uid);
    if (!item) return;
    m_forgedFor = {item->itemGerID, item->itemPos};
    Request(10625).u64(uid).u64(materialUID).u64(item->itemGerID).u64(getWearer(materialUID)).sendAndWait(15);
}

void ItemManager::sc_item_up_rank(SerBuffer& reply)
{
    static constexpr Refusal why[] = {
        {3, 10000095},  {4, 10000096},  {5, 10000097},
        {6, 10000098},  {7, 10000099},  {9, 10000862},
        {10, 10000863}, {11, 10000864}, {Refusal::Other, 10000100},
    };
    constexpr int refined = 1, tooHigh = 2, forged = 12;
    const int result = reply.u8();
    const uint64_t uid = reply.u64(), materialUID = reply.u64();
    ItemData* item = getItemDataByUID(uid);
    if (result == forged && item) return; // the wait goes on until 10627 brings what has come of it
    ZR_Message::removeWait();
    if (result == forged) return;
    if (result == tooHigh && item && !item->isAtHighestRank())
        return static_cast<void>(
            ZR_Message::box("", fillIn(getText(10000094), item->templete()->highestRank() - item->itemRank)));
    if (result == tooHigh) return static_cast<void>(ZR_Message::box("", getText(10000093)));
    if (result != refined) return tell(result, why, "");

    const uint8_t level = reply.u8(), rank = reply.u8();
    if (!reply.ok()) return;
    if (item) {
        item->itemLevel = level;
        item->itemRank = rank;
    }
    if (materialUID != uid) removeItemByUID(materialUID);
    sort();
}

// The new piece has come into the bag by itself, and takes the old one's place.
void ItemManager::sc_item_up_rank2(SerBuffer& reply)
{
    const uint64_t oldUID = reply.u64(), newUID = reply.u64();
    ZR_Message::removeWait();
    ItemData* forged = getItemDataByUID(newUID);
    if (!forged || oldUID == newUID) return;
    if (const ItemData* old = getItemDataByUID(oldUID)) m_forgedFor = {old->itemGerID, old->itemPos};
    removeItemByUID(oldUID);

    const auto [general, place] = std::exchange(m_forgedFor, {});
    if (general != 0) putOn(*forged, general, place);
    sort();
}

void ItemManager::cs_item_eat(uint64_t uid, std::vector<uint64_t> foods)
{
    Request request(10633);
    request.u64(uid).u64(getWearer(uid)).u16(uint16_t(foods.size()));
    for (uint64_t food : foods) request.u64(food);
    m_eaten = std::move(foods);
    request.sendAndWait(60);
}

void ItemManager::sc_item_eat(SerBuffer& reply)
{
    static constexpr Refusal why[] = {
        {4, 10000866}, {5, 10000867}, {6, 10000868}, {7, 10000869}, {Refusal::Other, 10000102},
    };
    const auto eaten = std::exchange(m_eaten, {});
    if (!accepted(reply, why, {.boxTitle = 10000101})) return;

    ItemData* treasure = getItemDataByUID(reply.u64());
    const uint8_t rank = reply.u8();
    const uint16_t exp = reply.u16();
    if (!reply.ok()) return;
    if (treasure) {
        treasure->itemRank = rank;
        treasure->exp = exp;
    }
    for (uint64_t food : eaten) removeItemByUID(food);
    sort();
}
