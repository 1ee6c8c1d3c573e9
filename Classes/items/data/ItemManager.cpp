#include "items/data/ItemManager.h"

#include "generals/data/ZR_GerManager.h"
#include "player/data/ZR_RoleData.h"

#include "core/Tables.h"
#include "core/Text.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>
#include <tuple>

namespace {

Ref<ItemData> readItem(SerBuffer& reply)
{
    auto item = make<ItemData>();
    item->itemUID = reply.u64();
    item->itemID = reply.u16();
    item->itemLevel = reply.u8();
    item->itemRank = reply.u8();
    item->itemNumber = reply.u16();
    item->itemRankOverTime = reply.u32();
    item->exp = reply.u16();
    return item;
}

Ref<ItemData> readWornItem(SerBuffer& reply)
{
    auto item = make<ItemData>();
    item->itemUID = reply.u64();
    item->itemID = reply.u16();
    item->itemLevel = reply.u8();
    item->itemRank = reply.u8();
    item->itemGerID = reply.u64();
    item->itemPos = reply.u8();
    item->itemRankOverTime = reply.u32();
    item->exp = reply.u16();
    return item;
}

std::vector<RewardTemplete> rewardsOf(std::string_view table, std::string_view key)
{
    std::vector<RewardTemplete> rewards;
    eachRow(table, [&](Row row) {
        RewardTemplete& reward = rewards.emplace_back();
        reward.id = static_cast<uint8_t>(row.number(key));
        for (Row part : row)
            reward.rewards.push_back({static_cast<uint8_t>(part.number("type")),
                                      static_cast<uint16_t>(part.number("value")),
                                      static_cast<uint32_t>(part.number("number"))});
    });
    return rewards;
}

}

const ItemTemplete* ItemData::templete() const
{
    return ItemManager::getInstance()->getItemTempleteByID(itemID);
}

int ItemData::grade() const
{
    const ItemTemplete* kind = templete();
    return kind ? kind->star + itemRank / 10 : 0;
}

float ItemData::getAtrribute(int attribute) const
{
    const ItemTemplete* kind = templete();
    return kind ? kind->getAtrribute(attribute, itemLevel, itemRank) : 0;
}

ItemManager::ItemManager()
{
    readTables();
    on({10602, 14028}, &ItemManager::sc_item_bag);
    on(10613, &ItemManager::sc_item_new);
    on(10605, &ItemManager::sc_item_equip);
    on(10614, &ItemManager::sc_item_update);
    on(10619, &ItemManager::sc_item_delete_notify);
    on(10624, &ItemManager::sc_item_update_rank);
    on(10632, &ItemManager::sc_item_compound);
    on(14302, &ItemManager::sc_item_limit);
    on(11002, &ItemManager::sc_daily_get_list);
    on(11006, &ItemManager::sc_daily_draw);
    on(11004, [this](SerBuffer& reply) {
        dailyGuildState = reply.u8();
        dailyGuildLv = reply.u8();
    });
    on(11007, [this](SerBuffer& reply) {
        newHandDayState = reply.u8();
        newHandDay = reply.u8();
    });
}

void ItemManager::readTables()
{
    eachRow("xml/item/item.xml", [this](Row row) {
        ItemTemplete item;
        item.itemID = static_cast<uint16_t>(row.number("Id"));
        item.type = static_cast<uint8_t>(row.number("Type"));
        item.name = row["Name"];
        item.desc = row["Desc"];
        item.icon = row["Icon"];
        item.card = row["Card"];
        item.star = static_cast<uint8_t>(row.number("Star"));
        item.rankMax = static_cast<uint8_t>(row.number("RankMax"));
        item.cost = static_cast<uint16_t>(row.number("Cost"));
        item.stack = row["Stack"] != "false";
        item.composeItemID = static_cast<uint16_t>(row.number("ComposeItemID"));
        item.composeNum = static_cast<uint16_t>(row.number("ComposeNeedNum"));
        item.composeCommonMaxNum = static_cast<uint16_t>(row.number("ComposeCommonMaxNum"));
        for (Row attribute : row)
            item.attributes[static_cast<int>(attribute.number("Type"))] =
                static_cast<int>(attribute.number("Value"));
        m_templetes.emplace(item.itemID, std::move(item));
    });
    dailyRewards = rewardsOf("xml/item/reward_daily.xml", "id");
    levelRewards = rewardsOf("xml/item/reward_level.xml", "Id");
    titleRewards = rewardsOf("xml/item/reward_title.xml", "Id");
    familyRewards = rewardsOf("xml/item/reward_family.xml", "level");
    newHandRewards = rewardsOf("xml/item/reward_newhand.xml", "day");
}

const RewardTemplete* ItemManager::rewardWith(const std::vector<RewardTemplete>& rewards, int id)
{
    const auto found = std::ranges::find(rewards, id, &RewardTemplete::id);
    return found == rewards.end() ? nullptr : &*found;
}

const ItemTemplete* ItemManager::getItemTempleteByID(uint16_t itemID) const
{
    const auto found = m_templetes.find(itemID);
    return found == m_templetes.end() ? nullptr : &found->second;
}

std::string ItemManager::realName(const ItemData& item) const
{
    const ItemTemplete* kind = item.templete();
    if (!kind) return {};
    return item.itemRank % 10 == 0 ? kind->name : fill("%s +%d", kind->name, item.itemRank % 10);
}

// ---- The bag.

ItemData* ItemManager::getItemDataByUID(uint64_t uid) const
{
    const auto found = std::ranges::find(m_items, uid, &ItemData::itemUID);
    return found == m_items.end() ? nullptr : found->get();
}

ItemManager::Items ItemManager::itemsOf(ItemKind kind) const
{
    Items items;
    for (const auto& item : m_items) {
        const ItemTemplete* templete = item->templete();
        if (!templete || templete->kind() != kind) continue;
        const bool isFirst = templete->type == 24 || templete->type == 35;
        items.insert(isFirst ? items.begin() : items.end(), item);
    }
    return items;
}

int ItemManager::getItemEntityCount(uint16_t itemID) const
{
    int count = 0;
    for (const auto& item : m_items)
        if (item->itemID == itemID) count += item->itemNumber;
    return count;
}

int64_t ItemManager::getOwned(uint16_t itemID) const
{
    const auto* lord = ZR_RoleData::getInstance();
    switch (itemID) {
    case 21100: return lord->coin;
    case 21101: return lord->gold;
    case 21102: return lord->reputation;
    default: return getItemEntityCount(itemID);
    }
}

void ItemManager::removeItem(uint16_t itemID, int number)
{
    const auto found = std::ranges::find(m_items, itemID, &ItemData::itemID);
    if (found == m_items.end()) return;
    if ((*found)->itemNumber > number)
        (*found)->itemNumber = static_cast<uint16_t>((*found)->itemNumber - number);
    else
        m_items.erase(found);
}

void ItemManager::sortItemDataArray()
{
    std::ranges::stable_sort(m_items, [](const Ref<ItemData>& a, const Ref<ItemData>& b) {
        const auto rank = [](const ItemData& item) {
            const ItemTemplete* kind = item.templete();
            return std::tuple(item.itemGerID == 0, kind ? -(kind->star * 10 + item.itemRank) : 0,
                              -item.itemLevel, item.itemID);
        };
        return rank(*a) < rank(*b);
    });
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

uint16_t ItemManager::getCommonPiece(const ItemTemplete& piece) const
{
    const int star = getStarOfMade(piece);
    if (star < 3 || star > 5) return 0;
    return static_cast<uint16_t>((piece.kind() == ItemKind::GeneralPiece ? 21141 : 21144) + star - 3);
}

int ItemManager::getCanComposNum(const ItemData& piece) const
{
    const ItemTemplete* kind = piece.templete();
    if (!kind || kind->composeNum == 0) return 0;
    const int whole = piece.itemNumber / kind->composeNum, rest = piece.itemNumber % kind->composeNum;
    if (rest < kind->composeNum - kind->composeCommonMaxNum) return whole;
    return rest + getItemEntityCount(getCommonPiece(*kind)) >= kind->composeNum ? whole + 1 : whole;
}

int ItemManager::getCanComposNumOf(ItemKind kind) const
{
    int number = 0;
    for (const auto& piece : itemsOf(kind)) number += getCanComposNum(*piece);
    return number;
}

// ---- What the server says.

void ItemManager::cs_item_bag() { Request(10601).send(); }
void ItemManager::cs_item_equip() { Request(10604).send(); }
void ItemManager::cs_item_limit() { Request(14301).send(); }

void ItemManager::sc_item_limit(SerBuffer& reply)
{
    reply.each(reply.u16(), [this](SerBuffer& reply) {
        const auto itemID = reply.u16();
        const int useCount = reply.u16(), limitCount = reply.u16();
        if (reply.ok()) m_limits[itemID] = {useCount, limitCount};
    });
}

ItemLimitData* ItemManager::getItemLimitDataByID(uint16_t itemID)
{
    const auto limit = m_limits.find(itemID);
    return limit == m_limits.end() ? nullptr : &limit->second;
}
void ItemManager::cs_item_compound(uint16_t pieceID)
{
    ZR_Message::wait(15);
    Request(10631).u16(pieceID).send();
}
void ItemManager::cs_daily_get_list() { Request(11001).send(); }
void ItemManager::cs_daily_draw(uint8_t type) { Request(11005).u8(type).send(); }

void ItemManager::sc_item_bag(SerBuffer& reply)
{
    const int pages = reply.u8(), page = reply.u8();
    if (page > pages) return;
    if (page == 1) m_items.clear();
    sc_item_new(reply);
}

void ItemManager::sc_item_new(SerBuffer& reply)
{
    const auto items = reply.list(reply.u16(), readItem);
    m_items.insert(m_items.end(), items.begin(), items.end());
    sortItemDataArray();
}

void ItemManager::sc_item_equip(SerBuffer& reply)
{
    const auto items = reply.list(reply.u16(), readWornItem);
    m_items.insert(m_items.end(), items.begin(), items.end());
    sortItemDataArray();
}

void ItemManager::sc_item_update(SerBuffer& reply)
{
    reply.each(reply.u16(), [this](SerBuffer& reply) {
        const uint64_t uid = reply.u64();
        const uint16_t number = reply.u16();
        if (ItemData* item = getItemDataByUID(uid); item && reply.ok()) item->itemNumber = number;
    });
}

void ItemManager::sc_item_delete_notify(SerBuffer& reply)
{
    reply.each(reply.u16(), [this](SerBuffer& reply) {
        const uint64_t uid = reply.u64();
        std::erase_if(m_items, [uid](auto& item) { return item->itemUID == uid; });
    });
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

static DailyRewardValue readDailyState(SerBuffer& reply) { return {reply.u8(), reply.u8(), reply.u8()}; }

// Where the pieces didn't suffice, universal ones have stood in.
void ItemManager::sc_item_compound(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{Refusal::Other, 10000085}};
    if (!accepted(reply, why)) return;

    const uint16_t pieceID = reply.u16();
    const auto piece = std::ranges::find(m_items, pieceID, &ItemData::itemID);
    const ItemTemplete* kind = getItemTempleteByID(pieceID);
    if (piece == m_items.end() || !kind) return;
    const int missing = kind->composeNum - (*piece)->itemNumber;
    removeItem(pieceID, kind->composeNum);
    if (missing > 0) removeItem(getCommonPiece(*kind), missing);
}

void ItemManager::sc_daily_get_list(SerBuffer& reply)
{
    dailyStates = reply.list(reply.u16(), readDailyState);
}

void ItemManager::sc_daily_draw(SerBuffer& reply)
{
    if (reply.u8() != 1) return;
    const DailyRewardValue state = readDailyState(reply);
    if (!reply.ok()) return;
    std::erase_if(dailyStates, [&](auto& old) { return old.type == state.type; });
    dailyStates.push_back(state);
}
