#pragma once

#include "core/RewardTempleteValue.h"

#include <string>

// A lord in the ranking of an event, and what his place is worth.
struct EventRanker {
    int rank = 0; // 0: not among them
    std::string name;
    uint32_t score = 0;
    std::vector<RewardTempleteValue> rewards;
};
