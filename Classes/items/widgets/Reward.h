#pragma once

#include "core/RewardTempleteValue.h"

#include "engine/Geometry.h"
#include "engine/Object.h"

#include <functional>
#include <string>

class Node;

// What a reward looks like and is called, be it an item, a currency or a general.
Ref<Node> rewardIcon(const RewardTempleteValue& reward); // with its number; null for what the tables lack
std::string rewardName(const RewardTempleteValue& reward);
Color rewardColor(const RewardTempleteValue& reward);

// Tells the player what a reply has brought him; `then` comes when he has read it.
void showRewards(std::vector<RewardTempleteValue> rewards, std::string_view title = "获得奖励",
                 std::function<void()> then = {});
