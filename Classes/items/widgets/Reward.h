#pragma once

#include "core/RewardTempleteValue.h"

#include "engine/Geometry.h"
#include "engine/Object.h"

#include <string>

class Node;

// What a reward looks like and is called, be it an item, a currency or a general. What the tables lack has no picture.
Ref<Node> rewardIcon(const RewardTempleteValue& reward, bool withNumber = true);
Ref<Node> rewardCard(const RewardTempleteValue& reward); // large
std::string rewardName(const RewardTempleteValue& reward);
std::string rewardText(const RewardTempleteValue& reward); // "银两*500"
Color rewardColor(const RewardTempleteValue& reward);
