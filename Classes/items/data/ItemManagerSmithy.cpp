/*
 * Improves items through the server: levels, refining, forging and feeding. Each request carries
 * the item's uid and its wearer. The reply handler finds the item anew, writes its new values,
 * removes what was consumed, sorts, and only then announces the result, so listeners meet a
 * finished bag. Forging can take a longer way: awaitForged() waits for a second message, and
 * takeForged() swaps the old piece for the new.
 */
#include "items/data/ItemManager.h"

#include "events/data/ZR_TaskManager.h"
#include "items/data/Messages.h"

#include "core/text/Text.h"
#include "engine/Scheduler.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

// The part of the bag that makes things better: levels, refining and forging for equipment, food for treasures.

uint64_t ItemManager::getWearer(uint64_t uid) const
{
    const ItemData* item = getItemDataByUID(uid);
    return item ? item->itemGerID : 0;
}

void ItemManager::cs_item_reinforce(uint64_t uid) { levelUp(message::reinforce, uid); }
void ItemManager::cs_item_max_reinforce(uint64_t uid) { levelUp(message::reinforceOften, uid); }

// The last level counts; the others are those on the way, for the window that shows them.
void ItemManager::levelUp(const Question& question, uint64_t uid)
{
    const bool inSteps = question.id == message::reinforceOften.id;
    ask(Request(question).u64(uid).u64(getWearer(uid)), 15, [this, uid, inSteps](SerBuffer& reply) {
        static constexpr Refusal why[] = {
            {2, 10000089}, {3, 10000090}, {4, 10000091}, {5, 10000030}, {6, 10000092},
        };
        if (!accepted(reply, why, {.boxTitle = 10000088})) return;
        ZR_TaskManager::getInstance()->addTime(kTaskReinforce);

        reply.u64(); // which it is
        // One reinforcement brings a single level without a count; the repeated one brings the
        // count first. After 12, 13, 15 the item stands at level 15, and listeners get all three.
        const auto levels = reply.list(inSteps ? reply.u16() : 1, &SerBuffer::u16);
        ItemData* item = getItemDataByUID(uid);
        if (!item || levels.empty()) return;
        // itemLevel has 8 bits, so the level is capped before the cast; 300 would otherwise wrap
        // to 44.
        item->itemLevel = uint8_t(std::min<int>(levels.back(), 255));
        sort();
        say(ItemRisen{uid, levels});
    });
}

void ItemManager::cs_item_up_rank(uint64_t uid, uint64_t materialUID)
{
    const ItemData* item = getItemDataByUID(uid);
    if (!item) return;
    Request request(message::refine);
    request.u64(uid).u64(materialUID).u64(item->itemGerID).u64(getWearer(materialUID));
    // Wearer and place are taken along now, because the old piece may have left the bag by the
    // time a forged one arrives.
    ask(request, 15, [=, this, general = item->itemGerID, place = item->itemPos](SerBuffer& reply) {
        static constexpr Refusal why[] = {
            {3, 10000095},  {4, 10000096},  {5, 10000097},
            {6, 10000098},  {7, 10000099},  {9, 10000862},
            {10, 10000863}, {11, 10000864}, {Refusal::Other, 10000100},
        };
        constexpr int refined = 1, tooHigh = 2, forged = 12;
        // The answer may be the forged message itself, which takeForged() reads from its first
        // field on, so it is told apart before readResult() gets the reply.
        if (reply.id() == message::forged) return takeForged(reply, general, place);
        const int result = readResult(reply, {refined, forged});
        ItemData* item = getItemDataByUID(uid);
        if (result == forged) return awaitForged(general, place);
        // isAtHighestRank() is also true for an unknown kind, so templete() isn't null below. With
        // a highest rank of 20 and rank 17 the box names 3.
        if (result == tooHigh && item && !item->isAtHighestRank())
            return static_cast<void>(ZR_Message::box(
                "", fillIn(getText(10000094), item->templete()->highestRank() - item->itemRank)));
        if (result == tooHigh) return static_cast<void>(ZR_Message::box("", getText(10000093)));
        if (result != refined) return tell(result, why, "");

        reply.u64(), reply.u64(); // it, and its material
        const uint8_t level = reply.u8(), rank = reply.u8();
        if (!reply.ok()) return;
        if (item) {
            item->itemLevel = level;
            item->itemRank = rank;
        }
        removeItemByUID(materialUID);
        sort();
        say(ItemRefined{uid});
    });
}

// The smith has said yes before his piece is there: nothing can be pressed until it is, but not for ever.
void ItemManager::awaitForged(uint64_t general, uint8_t place)
{
    once(message::forged, [this, general, place, wheel = ZR_Message::turnWheel()](SerBuffer& reply) {
        takeForged(reply, general, place);
    });
    scheduler::once(this, "forged", 15, [this](float) { off(message::forged); });
}

// The new piece has come into the bag by itself, and takes the old one's place with whoever wore that.
void ItemManager::takeForged(SerBuffer& reply, uint64_t general, uint8_t place)
{
    const uint64_t old = reply.u64(), forgedUID = reply.u64();
    ItemData* forged = getItemDataByUID(forgedUID);
    // Checked before the removal: if the new piece isn't in the bag, or both uids are the same,
    // the old one must stay.
    if (!forged || old == forgedUID) return;
    removeItemByUID(old);
    // `forged` is still valid, as removing the old piece moves references, not the items
    // themselves. This comes before sort(), which looks at the wearer.
    if (general != 0) putOn(*forged, general, place);
    sort();
    say(ItemForged{old, forgedUID});
}

void ItemManager::cs_item_eat(uint64_t uid, const std::vector<uint64_t>& foods)
{
    Request request(message::refineTreasure);
    request.u64(uid).u64(getWearer(uid)).u16(uint16_t(foods.size()));
    for (uint64_t food : foods) request.u64(food);
    ask(request, 60, [this, uid, foods](SerBuffer& reply) {
        static constexpr Refusal why[] = {
            {4, 10000866}, {5, 10000867}, {6, 10000868}, {7, 10000869}, {Refusal::Other, 10000102},
        };
        if (!accepted(reply, why, {.boxTitle = 10000101})) return;
        reply.u64(); // which it is
        const uint8_t rank = reply.u8();
        const uint16_t exp = reply.u16();
        if (!reply.ok()) return;
        if (ItemData* treasure = getItemDataByUID(uid)) {
            treasure->itemRank = rank;
            treasure->exp = exp;
        }
        // The foods go even if the treasure itself is no longer in the bag, since the server has
        // accepted the meal.
        for (uint64_t food : foods) removeItemByUID(food);
        sort();
        say(ItemRefined{uid});
    });
}
