/*
 * Keeps the bag in step with the server and answers what is in it. Whole items from messages pass
 * through readItem() and add(), which replaces, inserts and sorts. Requests that change the bag do
 * so in their reply handler, once the server has accepted. Queries go through m_items and look up
 * each item's kind by its id, which gives null for an unknown one. Pieces are counted here too,
 * with universal ones filling the last gap.
 */
#include "items/data/ItemManager.h"

#include "generals/data/ZR_GerManager.h"
#include "items/data/Messages.h"
#include "player/data/ZR_RoleData.h"

#include "core/text/Text.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>
#include <tuple>

ItemManager::ItemManager()
{
    readTables();

    on(message::bag, &ItemManager::sc_item_bag);
    on(message::newItems, &ItemManager::sc_item_new);
    on(message::worn, &ItemManager::sc_item_equip);
    on(message::itemsChanged, &ItemManager::sc_item_update);
    on(message::itemsGone, &ItemManager::sc_item_delete_notify);
    on(message::itemRanksChanged, &ItemManager::sc_item_update_rank);
    on(newDay, &ItemManager::cs_item_limit);
    on(message::itemLimits, &ItemManager::sc_item_limit);
}

const ItemTemplete* ItemManager::getItemTempleteByID(uint16_t itemID) const
{
    const auto found = m_templetes.find(itemID);
    return found == m_templetes.end() ? nullptr : &found->second;
}

// The pointer lasts only while something holds the item, so reply handlers keep the uid and ask
// again instead of capturing the pointer.
ItemData* ItemManager::getItemDataByUID(uint64_t uid) const
{
    const auto found = std::ranges::find(m_items, uid, &ItemData::itemUID);
    return found == m_items.end() ? nullptr : found->get();
}

void ItemManager::removeItemByUID(uint64_t uid)
{
    std::erase_if(m_items, [uid](auto& item) { return item->itemUID == uid; });
}

ItemManager::Items ItemManager::itemsOf(ItemKind kind) const
{
    Items items;
    for (const auto& item : m_items) {
        const ItemTemplete* templete = item->templete();
        // Nothing of an unknown kind gets through, which is why getBoxCount() and piecesOf() can
        // use templete() without a check.
        if (!templete || templete->kind() != kind) continue;
        if (templete->isStack() && item->itemNumber == 0) continue; // used up
        const bool isFirst = templete->isBox() || templete->isPill();
        // Each box or pill goes to the very front, so among themselves they come in the reverse of
        // the bag's order; the others keep it.
        items.insert(isFirst ? items.begin() : items.end(), item);
    }
    return items;
}

ItemManager::Items ItemManager::idleItems(ItemKind kind) const
{
    Items idle = itemsOf(kind);
    std::erase_if(idle, [](auto& item) { return item->itemGerID != 0; });
    return idle;
}

int ItemManager::getItemEntityCount(uint16_t itemID) const
{
    int count = 0;
    for (const auto& item : m_items)
        if (item->itemID == itemID) count += item->itemNumber;
    return count;
}

// Stacks count in full, single things as one each: a stack of 20 adds 20, a piece of equipment
// adds 1 whatever its itemNumber says. Level 10, a rank above 0 or a wearer rules an item out.
int ItemManager::getItemNumForExchangeByType(uint16_t itemID) const
{
    int count = 0;
    for (const auto& item : m_items)
        if (item->itemID == itemID && item->itemLevel < 10 && item->itemRank == 0 && item->itemGerID == 0)
            count += item->templete() && item->templete()->isStack() ? item->itemNumber : 1;
    return count;
}

int ItemManager::getBoxCount() const
{
    int count = 0;
    for (const auto& item : itemsOf(ItemKind::Other))
        if (item->templete()->isBox()) count += item->itemNumber;
    return count;
}

bool ItemManager::affords(const std::vector<RewardTempleteValue>& price) const
{
    const auto owned = [this, lord = ZR_RoleData::getInstance()](const auto& each) -> int64_t {
        if (each.type == RewardTempleteValue::General)
            return ZR_GerManager::getInstance()->getGerNumByType(each.valueID);
        // Currencies stand in a price under ids of their own, so they are picked out before the
        // bag is counted. Other ids count only what is fresh and unworn.
        switch (each.valueID) {
        case currency::silver: return lord->coin;
        case currency::gold: return lord->allGold();
        case currency::reputation: return lord->reputation;
        default: return getItemNumForExchangeByType(each.valueID);
        }
    };
    return std::ranges::all_of(price, [&](const auto& each) { return owned(each) >= each.number; });
}

void ItemManager::removeItemByTypeID(uint16_t itemID, int number)
{
    // `number` is what is still to be taken and shrinks from stack to stack: 5 from stacks of 3
    // and 4 removes the first and leaves 2 in the second. Asking for more than there is takes all,
    // which cs_item_compound() relies on.
    std::erase_if(m_items, [&](auto& item) {
        if (item->itemID != itemID) return false;
        const int taken = std::clamp(number, 0, int(item->itemNumber));
        number -= taken;
        item->itemNumber = uint16_t(item->itemNumber - taken);
        return taken > 0 && item->itemNumber == 0;
    });
    changed();
}

// The pointer leads into m_limits, which sc_item_limit() empties, so it must not be kept past the
// next such message.
ItemLimitData* ItemManager::getItemLimitDataByID(uint16_t itemID)
{
    const auto limit = m_limits.find(itemID);
    return limit == m_limits.end() ? nullptr : &limit->second;
}

RewardTempleteValue ItemManager::madeOf(const ItemTemplete& piece)
{
    const bool isGeneral = piece.kind() == ItemKind::GeneralPiece;
    return {isGeneral ? RewardTempleteValue::General : RewardTempleteValue::Item, piece.composeItemID, 1};
}

int ItemManager::getStarOfMade(const ItemTemplete& piece) const
{
    if (piece.kind() == ItemKind::GeneralPiece) {
        const auto* general = ZR_GerManager::getInstance()->getGerTempleteByID(piece.composeItemID);
        return general ? general->gerStar : 0;
    }
    const auto* item = getItemTempleteByID(piece.composeItemID);
    return item ? item->star : 0;
}

uint16_t ItemManager::getCommonPiece(ItemKind kind, int star)
{
    constexpr int forGenerals = 21141, forItems = 21144; // of three stars; four and five follow
    // Four stars give 21142 for generals and 21145 for items. Star 0, which getStarOfMade()
    // returns for an unknown id, ends here too.
    if (star < 3 || star > 5) return 0;
    return uint16_t((kind == ItemKind::GeneralPiece ? forGenerals : forItems) + star - 3);
}

int ItemManager::getCanComposNum(const ItemData& pieces) const
{
    const ItemTemplete* kind = pieces.templete();
    if (!kind || kind->composeNum == 0) return 0;
    const int whole = pieces.itemNumber / kind->composeNum, rest = pieces.itemNumber % kind->composeNum;
    // Universal pieces may fill at most composeCommonMaxNum places of one set. With 10 needed, at
    // most 3 of them universal, and 27 pieces, whole is 2 and rest 7, which just passes; 3
    // universal ones then raise the result to 3.
    if (rest < kind->composeNum - kind->composeCommonMaxNum) return whole;
    return rest + getItemEntityCount(getCommonPiece(kind->kind(), getStarOfMade(*kind))) >= kind->composeNum
               ? whole + 1
               : whole;
}

ItemManager::Items ItemManager::piecesOf(ItemKind kind) const
{
    Items pieces = itemsOf(kind);
    std::ranges::stable_sort(pieces, {}, [this](auto& each) {
        const ItemTemplete& piece = *each->templete();
        // What can be composed now is ordered by composeItemID alone; the zeros give both tuples
        // the same shape. For the rest, the negated numbers put more pieces first, then more
        // stars.
        if (getCanComposNum(*each) > 0) return std::tuple(0, 0, 0, piece.composeItemID);
        return std::tuple(1, -each->itemNumber, -getStarOfMade(piece), piece.composeItemID);
    });
    return pieces;
}

int ItemManager::getCanComposNumOf(ItemKind kind) const
{
    int number = 0;
    for (const auto& pieces : itemsOf(kind)) number += getCanComposNum(*pieces);
    return number;
}

void ItemManager::cs_item_bag() { Request(message::bag).send(); }
void ItemManager::cs_item_equip() { Request(message::worn).send(); }
void ItemManager::cs_item_limit() { Request(message::itemLimits).send(); }

// Where the pieces don't suffice, universal ones stand in.
void ItemManager::cs_item_compound(uint16_t pieceID)
{
    ask(Request(message::composeItem).u16(pieceID), 15, [this, pieceID](SerBuffer& reply) {
        static constexpr Refusal why[] = {{Refusal::Other, 10000085}};
        const ItemTemplete* kind = getItemTempleteByID(pieceID);
        if (!accepted(reply, why) || !kind) return;
        // Counted before anything is removed: with 8 of 10 there, 2 are missing, so the 8 go first
        // and then 2 universal ones.
        const int missing = kind->composeNum - getItemEntityCount(pieceID);
        removeItemByTypeID(pieceID, kind->composeNum);
        if (missing > 0) removeItemByTypeID(getCommonPiece(kind->kind(), getStarOfMade(*kind)), missing);
        showRewards({madeOf(*kind)});
    });
}

void ItemManager::cs_item_sell(const Items& sold)
{
    if (sold.empty()) return ZR_Message::toast(getText(10000086));
    Request request(message::sellItems);
    request.u16(uint16_t(sold.size()));
    for (const auto& item : sold) request.u64(item->itemUID);
    // The handler's own copy of the list keeps the items alive until the reply, even if the bag
    // loses them meanwhile.
    ask(request, 15, [this, sold](SerBuffer& reply) {
        if (!accepted(reply, "item_sell_result.xml")) return;
        for (const auto& item : sold) removeItemByUID(item->itemUID);
        say(ThingsSold{readRewardList(reply)});
    });
}

void ItemManager::cs_item_use(uint64_t uid, uint8_t number)
{
    ask(Request(message::useItem).u64(uid).u8(number), 15, [this, uid, number](SerBuffer& reply) {
        if (!accepted(reply, "useitem_result.xml")) return;
        ItemData* item = getItemDataByUID(uid);
        // Using 2 of 5 leaves 3; using all 5, or more than are known here, removes the item.
        if (item && item->itemNumber > number)
            item->itemNumber = uint16_t(item->itemNumber - number);
        else
            removeItemByUID(uid);
    });
}

Ref<ItemData> readItem(SerBuffer& reply, bool isWorn)
{
    auto item = make<ItemData>();
    item->itemUID = reply.u64();
    item->itemID = reply.u16();
    item->itemLevel = reply.u8();
    item->itemRank = reply.u8();
    // The fields must be read in the order of the message. A worn item brings no number, so its
    // itemNumber stays 0; that is why itemsOf() takes 0 for used up only with stacks.
    if (isWorn) {
        item->itemGerID = reply.u64();
        item->itemPos = reply.u8();
    } else {
        item->itemNumber = reply.u16();
    }
    item->itemRankOverTime = reply.u32();
    item->exp = reply.u16();
    return item;
}

// What is told again takes the place of what was known.
void ItemManager::add(const Items& items)
{
    for (const auto& item : items) removeItemByUID(item->itemUID);
    m_items.insert(m_items.end(), items.begin(), items.end());
    sort();
}

void ItemManager::sort()
{
    std::ranges::stable_sort(m_items, {}, [](const auto& item) {
        // False sorts before true, so worn items lead, and the negated numbers put high ones
        // first. Star 4 at rank 2 and star 3 at rank 12 both weigh 42; then the level decides.
        const ItemTemplete* kind = item->templete();
        return std::tuple(item->itemGerID == 0, kind ? -(kind->star * 10 + item->itemRank) : 0,
                          -item->itemLevel, item->itemID);
    });
}

// All that isn't worn, in pages; the first one begins anew. What is worn comes by itself.
void ItemManager::sc_item_bag(SerBuffer& reply)
{
    const int pages = reply.u8(), page = reply.u8();
    if (pages < page) return;
    // Worn items stay, since these pages don't bring them. Later pages add to what the first one
    // left.
    if (page == 1) std::erase_if(m_items, [](auto& item) { return item->itemGerID == 0; });
    sc_item_new(reply);
}

void ItemManager::sc_item_new(SerBuffer& reply)
{
    add(reply.list(reply.u16(), [](SerBuffer& reply) { return readItem(reply, false); }));
}

void ItemManager::sc_item_equip(SerBuffer& reply)
{
    add(reply.list(reply.u16(), [](SerBuffer& reply) { return readItem(reply, true); }));
}

void ItemManager::sc_item_update(SerBuffer& reply)
{
    reply.each(reply.u16(), [this](SerBuffer& reply) {
        ItemData* item = getItemDataByUID(reply.u64());
        // Read even when the item is unknown, or the next entry would begin in the wrong place. A
        // stack set to 0 stays in the bag, but itemsOf() leaves it out.
        const uint16_t number = reply.u16();
        if (item && reply.ok()) item->itemNumber = number;
    });
}

void ItemManager::sc_item_delete_notify(SerBuffer& reply)
{
    reply.each(reply.u16(), [this](SerBuffer& reply) { removeItemByUID(reply.u64()); });
}

void ItemManager::sc_item_update_rank(SerBuffer& reply)
{
    ItemData* item = getItemDataByUID(reply.u64());
    const uint8_t rank = reply.u8();
    const uint32_t overTime = reply.u32();
    if (!item || !reply.ok()) return;
    item->itemRank = rank;
    item->itemRankOverTime = overTime;
}

// What isn't named hasn't been used today.
void ItemManager::sc_item_limit(SerBuffer& reply)
{
    m_limits.clear();
    reply.each(reply.u16(), [this](SerBuffer& reply) {
        const auto itemID = reply.u16();
        const int useCount = reply.u16(), limitCount = reply.u16();
        if (reply.ok()) m_limits[itemID] = {useCount, limitCount};
    });
}
