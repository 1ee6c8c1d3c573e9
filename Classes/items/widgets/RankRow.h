#pragma once

#include "core/RewardTempleteValue.h"
#include "engine/Object.h"

#include <string_view>

class Node;

// A line of a ranking: the first three shine. With rewards it is high enough for them.
Ref<Node> rankRow(int place, std::string_view name, std::string_view score,
                  const std::vector<RewardTempleteValue>& rewards = {});
