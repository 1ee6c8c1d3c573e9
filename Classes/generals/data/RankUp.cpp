/*
 * Works out how a general can rise in rank and what it costs. `nextRankStep` chooses between a
 * card, materials and nothing, and both `materialsFor` and `RankUp` follow its answer, so a rule
 * changed there reaches the prices and the promised quality too.
 */
#include "generals/data/RankUp.h"

#include <algorithm>

// Finds only a tier that starts exactly one rank above him. If one starts at 10, quality 9 finds
// it and quality 8 gets nothing.
static std::optional<size_t> tierAhead(const GerData& general)
{
    const auto& tiers = ZR_GerManager::getInstance()->getGerLvNames();
    const auto found = std::ranges::find(tiers, general.gerQuality + 1, &ZR_GerLvNameValue::lv);
    return found == tiers.end() ? std::nullopt : std::optional(size_t(found - tiers.begin()));
}

static const std::vector<RewardTempleteValue>* priceOfTierAhead(const GerData& general)
{
    const GerTemplete* kind = general.templete();
    const auto tier = tierAhead(general);
    if (!kind || !tier || *tier >= kind->rankCosts.size()) return nullptr;
    return ZR_GerManager::getInstance()->getRankMaterials(kind->rankCosts[*tier]);
}

RankStep nextRankStep(const GerData& general)
{
    constexpr size_t elite = 0, god = 2;
    const GerTemplete* kind = general.templete();
    if (!kind || kind->gerStar < 3 || general.gerQuality >= ZR_GerManager::qualityMax) return RankStep::None;
    // An empty optional compares as less than any number, so a three-star general below the first
    // tier passes this check.
    if (kind->gerStar == 3 && ZR_GerManager::getInstance()->getGerLvIndex(general.gerQuality) >= god)
        return RankStep::None;

    const auto tier = tierAhead(general);
    if (!tier || tier == elite) return RankStep::ByCard; // the first tier comes by itself
    return priceOfTierAhead(general) ? RankStep::ByMaterials : RankStep::None;
}

const std::vector<RewardTempleteValue>& materialsFor(const GerData& general)
{
    static const std::vector<RewardTempleteValue> none;
    // The pointer can't be null here: ByMaterials is returned only after the same lookup has found
    // a price.
    return nextRankStep(general) == RankStep::ByMaterials ? *priceOfTierAhead(general) : none;
}

RankUp::RankUp(const GerData& general, const GerData* cost)
    : quality(std::min(general.gerQuality + (cost ? cost->gerQuality : 0) + 1, ZR_GerManager::qualityMax)),
      level(general.gerLevel), silver(0)
{
    if (nextRankStep(general) == RankStep::None) quality = general.gerQuality;

    // It may end on a tier's first rank, never go beyond.
    const auto* generals = ZR_GerManager::getInstance();
    // With a tier at 10, a general of 8 and a card of 3 would reach 12 and stop at 9; with a card
    // of 1 he reaches exactly 10 and keeps it.
    for (const auto& tier : generals->getGerLvNames())
        if (tier.lv > general.gerQuality && tier.lv < quality) quality = tier.lv - 1;
    if (quality == general.gerQuality) return;

    // Silver that the devoured card has cost counts.
    const GerTemplete* kind = general.templete();
    const auto paid = [&](int rank) { return kind ? generals->getRankCostMoeny(rank, kind->gerStar) : 0; };
    if (cost) level = std::max(level, cost->gerLevel);
    // Each paid() counts as a total up to that rank: 300 for the new one, less 100 for his own and
    // 50 for the card's, leaves 150.
    silver = paid(quality) - paid(general.gerQuality) - (cost ? paid(cost->gerQuality) : 0);
}

GerData* spareCardFor(const GerData& general)
{
    // Idle generals come weakest first, so the first match is the one least missed.
    for (const auto& card : ZR_GerManager::getInstance()->idleGenerals())
        if (card->gerTypeID == general.gerTypeID && card->gerID != general.gerID) return card;
    return nullptr;
}
