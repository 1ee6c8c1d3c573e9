/*
 * Reads the item tables from XML into maps once and answers from them what items cost, what
 * forging needs and what treasures gain. readTables has to run first: until then the lookups find
 * nothing and mostly give 0 or an empty list. Keys put the star before the rank or quality, while
 * several getters take the rank first, so the order is turned round inside them. The two costs by
 * uid start from an owned item instead, and the enhancement cost asks ZR_GameInfo on each call
 * rather than these maps.
 */
#include "items/data/ItemManager.h"

#include "core/text/ZR_GameInfo.h"

#include <algorithm>

// What treasures give beside attack and HP, in the order of the attributes from the third on.
static constexpr std::array treasureAttributes{"PHYSICAL_DAMAGE_ADDTION",
                                               "PHYSICAL_DAMAGE_REDUCTION",
                                               "MAGIC_DAMAGE_ADDTION",
                                               "MAGIC_DAMAGE_REDUCTION",
                                               "CRITIC",
                                               "CRITIC_REDUCE",
                                               "DOOM",
                                               "MISS",
                                               "SP_INIT",
                                               "SP_LEFT",
                                               "ABSORB",
                                               "DAMAGE_BACK",
                                               "REEL",
                                               "REEL_REDUCE"};
// Attributes 1 and 2 are attack and HP, so the names above count on from there: CRITIC, at index
// 4, is attribute 7.
static constexpr int firstTreasureAttribute = 3;

void ItemManager::readTables()
{
    const auto number = [](Row row, std::string_view name) { return int(row.number(name)); };

    eachRow("xml/item/item.xml", [this](Row row) {
        // try_emplace keeps the first row if an id comes twice; the same holds for the other maps
        // filled here.
        ItemTemplete kind(row);
        m_templetes.try_emplace(kind.itemID, std::move(kind));
    });
    eachRow("xml/item/item_rank.xml", [&](Row row) {
        m_rankCosts.try_emplace({number(row, "star"), number(row, "quality")}, row.number("coin"));
    });
    eachRow("xml/item/item_rank_god.xml", [this](Row row) {
        std::vector<RewardTempleteValue> materials;
        for (Row material : row)
            materials.push_back({RewardTempleteValue::Item, uint16_t(material.number("typeid")),
                                 uint32_t(material.number("num"))});
        m_forgeMaterials.try_emplace(uint16_t(row.number("id")), std::move(materials));
    });
    eachRow("xml/item/treasure_exp.xml", [&](Row row) {
        // A row without a value yields -1 and is passed over, as is a rank beyond the end of a
        // list.
        const auto rank = row.number("value", -1);
        // The column names start at two stars: exp2 goes to list 0, exp5 to list 3. getExpByRank
        // relies on this shift.
        for (size_t i = 0; i < m_treasureExps.size(); ++i)
            if (rank >= 0 && rank < std::ssize(m_treasureExps[i]))
                m_treasureExps[i][size_t(rank)] = number(row, "exp" + std::to_string(i + 2));
    });
    eachRow("xml/item/treasure_exp_add.xml", [&](Row target) {
        for (Row food : target)
            m_treasureRatios.try_emplace({number(target, "star"), number(food, "star")},
                                         float(food.real("discount")));
    });
    eachRow("xml/item/treasure_rank.xml", [&](Row row) {
        // The element's own name tells the attribute. Elements that aren't in the list above are
        // skipped, so a new attribute needs its name added there, in the right position.
        const auto attribute = std::ranges::find(treasureAttributes, row.name());
        if (attribute == treasureAttributes.end()) return;
        const int type = int(attribute - treasureAttributes.begin()) + firstTreasureAttribute;
        for (Row star : row)
            for (Row rank : star)
                m_treasureAttributes.try_emplace({type, number(star, "value"), number(rank, "level")},
                                                 number(rank, "value"));
    });
}

uint32_t ItemManager::getItemCostByUID(uint64_t uid) const
{
    const ItemData* item = getItemDataByUID(uid);
    const ItemTemplete* kind = item ? item->templete() : nullptr;
    if (!kind) return 0;
    // Level 5 and rank 2 give 15 * 12 = 180, so a base cost of 200 becomes 360. Dividing last
    // keeps the tenths from being cut off twice.
    const int64_t grown = int64_t{10 + item->itemLevel} * (10 + item->itemRank); // a tenth more for each
    return uint32_t(kind->cost * grown / 100);
}

uint32_t ItemManager::getEnhanceItemCostByUID(uint64_t uid) const
{
    const ItemData* item = getItemDataByUID(uid);
    const ItemTemplete* kind = item ? item->templete() : nullptr;
    if (!kind) return 0;
    // A missing entry reads as 0, which makes the whole product 0.
    const auto told = [](std::string_view table, uint8_t id, std::string_view name) {
        const auto* entry = ZR_GameInfo::GetConfigCommon(table, id);
        return float(entry ? entry->toInt(std::string(name)) : 0);
    };
    const float byLevel = told("enhance_level_cost.xml", item->itemLevel, "exp");
    // The ratios are percentages: 500 exp with a type ratio of 50 and a star ratio of 150 come to
    // 500 * 0.5 * 1.5 = 375.
    const float byType = told("itemtype.xml", kind->type, "EnhanceCostRatio") / 100;
    const float byStar = told("enhance_star_ratio.xml", kind->star, "EnhanceCostRatio") / 100;
    // A negative float can't be converted to an unsigned number in a defined way, hence the floor
    // at 0.
    return uint32_t(std::max(0.f, byStar * byLevel * byType));
}

// Gives a zero value for an unknown key and, unlike operator[], leaves the table as it was, so
// const methods can use it.
template <class Table>
static auto valueIn(const Table& table, const typename Table::key_type& key)
{
    const auto found = table.find(key);
    return found == table.end() ? typename Table::mapped_type{} : found->second;
}

int64_t ItemManager::getItemRankMoney(int rank, int star) const { return valueIn(m_rankCosts, {star, rank}); }

const std::vector<RewardTempleteValue>& ItemManager::getItemForgeTempleteByID(uint16_t breakthroughID) const
{
    // Lets an unknown id return a reference too, without one to a temporary.
    static const std::vector<RewardTempleteValue> none;
    const auto found = m_forgeMaterials.find(breakthroughID);
    return found == m_forgeMaterials.end() ? none : found->second;
}

int ItemManager::getExpByRank(int rank, int star) const
{
    // Stars 3 to 5 use lists 1 to 3; whatever else is asked for falls back to list 0, the one for
    // two stars.
    const auto& exps = m_treasureExps[star >= 3 && star <= 5 ? size_t(star - 2) : 0];
    return rank >= 0 && rank < std::ssize(exps) ? exps[size_t(rank)] : 0;
}

int ItemManager::getRankByExp(int exp, int star) const
{
    constexpr int highest = 9;
    if (star < 2 || star > 5) return highest;
    int rank = 0;
    while (rank < highest && getExpByRank(rank, star) <= exp) ++rank;
    return rank;
}

float ItemManager::get_treasure_ratio(int star, int foodStar) const
{
    // Food with more stars than the eater counts for nothing, whatever the table says.
    return foodStar > star ? 0 : valueIn(m_treasureRatios, {star, foodStar});
}

int ItemManager::getTresureOtherAttributeValue(int attribute, int rank, int star) const
{
    return valueIn(m_treasureAttributes, {attribute, star, rank});
}
