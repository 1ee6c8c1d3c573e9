#pragma once

#include "generals/data/ZR_GerManager.h"

// The two ways to a general's next rank. The step into a named tier takes materials, every other one a card of his own
// kind, whose ranks add to his, and silver.
enum class RankStep { ByCard, ByMaterials, None };
RankStep nextRankStep(const GerData& general);

// What the next step takes; nothing when it takes a card, or when there is none.
const std::vector<RewardTempleteValue>& materialsFor(const GerData& general);

// What devouring a card makes of him; without one, what a fresh card would. Where his quality stays as it is, he can't.
struct RankUp {
    RankUp(const GerData& general, const GerData* cost);

    int quality, level;
    int64_t silver; // below 0: so much comes back
};

// The card of his kind that the player can best do without; null when there is none to spare.
GerData* spareCardFor(const GerData& general);
