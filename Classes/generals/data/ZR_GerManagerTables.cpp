/*
 * Loads the XML tables about generals into the manager's containers and answers questions from
 * them: kinds, level curve, costs, tiers and frames. readTables has to run first; the lookups only
 * read what it stored. Tiers and grades keep the order of their rows, and the lookups depend on
 * it, while kinds and costs are found by key.
 */
#include "generals/data/ZR_GerManager.h"

#include "core/text/Text.h"

#include <algorithm>
#include <cmath>

// Where a key repeats, the first row wins in the maps and the last one in m_levelExps. A second
// run would append all grades and tiers again.
void ZR_GerManager::readTables()
{
    eachRow("xml/general.xml", [this](Row row) {
        if (row.attributes().empty()) return;
        GerTemplete kind(row);
        m_templetes.try_emplace(kind.gerTypeID, std::move(kind));
    });
    eachRow("xml/ger_rank.xml", [this](Row row) {
        m_rankCosts.try_emplace({int(row.number("star")), int(row.number("quality"))}, row.number("coin"));
    });
    eachRow("xml/general_exp.xml", [this](Row row) {
        // The fallback of -1 makes the range check drop a row without a level instead of writing
        // it to entry 0.
        const auto level = row.number("value", -1);
        if (level >= 0 && level <= levelMax) m_levelExps[size_t(level)] = uint64_t(row.number("exp"));
    });
    eachRow("xml/ger_rank_god.xml", [this](Row row) {
        std::vector<RewardTempleteValue> materials;
        for (Row material : row)
            materials.push_back({RewardTempleteValue::Item, uint16_t(material.number("typeid")),
                                 uint32_t(material.number("num"))});
        m_rankMaterials.try_emplace(uint16_t(row.number("id")), std::move(materials));
    });
    eachRow("xml/car_change.xml", [this](Row row) {
        auto& grade = m_grades.emplace_back();
        grade.cardFrame = row["cardFrame"];
        grade.cardFrame1 = row["cardFrame1"];
        grade.starFrame = row["starFrame"];
        for (size_t tier = 0; tier < grade.rankFrames.size(); ++tier)
            grade.rankFrames[tier] = row["rankFrame" + std::to_string(tier + 1)];
    });
    // Rows must come with rising lv, since getGerLvIndex compares neighbours.
    eachRow("xml/ger_lvname.xml", [this](Row row) {
        m_tiers.push_back({int(row.number("lv")), std::string(row["name"])});
    });
}

const GerTemplete* ZR_GerManager::getGerTempleteByID(uint16_t typeID) const
{
    const auto found = m_templetes.find(typeID);
    return found == m_templetes.end() ? nullptr : &found->second;
}

// Ten qualities double the value, and each level adds a tenth of the base. Base 100 at level 11
// and quality 10 gives 100 * 2 * 2 = 400. The result is floored at 0 because converting a negative
// float to unsigned is undefined.
uint32_t ZR_GerManager::calGerAttack(uint32_t base, int level, int quality)
{
    const float byQuality = std::pow(2.f, 0.1f * float(quality));
    const float byLevel = 0.1f * float(level - 1) + 1.f;
    return uint32_t(std::max(0.f, float(base) * byLevel * byQuality));
}

// Takes the first level whose end lies above exp, so reaching the end exactly counts as the next
// level. With ends at 100 and 250, 99 is level 1 and 100 is level 2.
int ZR_GerManager::calLevelByExp(uint64_t exp) const
{
    for (int level = 1; level < levelMax; ++level)
        if (m_levelExps[size_t(level)] > exp) return level;
    return levelMax;
}

uint64_t ZR_GerManager::getExpByLevel(int level) const
{
    return m_levelExps[size_t(std::clamp(level, 0, levelMax))];
}

float ZR_GerManager::levelPercent(uint64_t exp, int level) const
{
    const uint64_t from = getExpByLevel(level - 1), to = getExpByLevel(level);
    // Guards the unsigned subtractions and the division; beyond levelMax both ends clamp to the
    // same entry, which gives 0. With ends at 100 and 250, exp 160 in level 2 is 60 * 100 / 150 =
    // 40.
    if (to <= from || exp <= from) return 0;
    return std::min(100.f, float(exp - from) * 100 / float(to - from));
}

int64_t ZR_GerManager::getRankCostMoeny(int quality, int star) const
{
    // The key is star first, the reverse of the parameters. A missing row reads as a cost of 0.
    const auto found = m_rankCosts.find({star, quality});
    return found == m_rankCosts.end() ? 0 : found->second;
}

const std::vector<RewardTempleteValue>* ZR_GerManager::getRankMaterials(uint16_t costID) const
{
    const auto found = m_rankMaterials.find(costID);
    return found == m_rankMaterials.end() ? nullptr : &found->second;
}

// A quality above the last tier's own has no tier.
std::optional<size_t> ZR_GerManager::getGerLvIndex(int quality) const
{
    for (size_t i = 0; i < m_tiers.size(); ++i) {
        if (m_tiers[i].lv == quality) return i;
        // With tiers at 2, 5 and 9, quality 6 stops at 9 and yields index 1; quality 1 stays below
        // the first and yields nothing.
        if (m_tiers[i].lv > quality && i > 0 && m_tiers[i - 1].lv < quality) return i - 1;
    }
    return std::nullopt;
}

const ZR_GerLvNameValue* ZR_GerManager::getGerLvName(int quality) const
{
    const auto tier = getGerLvIndex(quality);
    return tier ? &m_tiers[*tier] : nullptr;
}

const ZR_GerChangeTempleteValue& ZR_GerManager::getChangeVale(int grade) const
{
    static const ZR_GerChangeTempleteValue none;
    if (m_grades.empty()) return none;
    // Grades count from 1. Grade 0 or less wraps to a huge index and so gets the last row too.
    const auto row = size_t(grade) - 1;
    return row < m_grades.size() ? m_grades[row] : m_grades.back();
}

std::string ZR_GerManager::getGerRealName(uint16_t typeID, int quality) const
{
    const GerTemplete* kind = getGerTempleteByID(typeID);
    if (!kind) return {};
    const auto* tier = getGerLvName(quality);
    const std::string name = tier ? tier->name + kind->gerName : kind->gerName;
    return quality == 0 ? name : fillIn("%s(%d阶)", name, quality);
}
