#pragma once

#include "core/RewardTempleteValue.h"

#include "engine/Geometry.h"
#include "engine/Object.h"

#include <span>
#include <string>

class Node;

// How a reward looks, be it an item, a currency or a general. What the tables lack has no name and no picture.
struct RewardLook {
    explicit RewardLook(const RewardTempleteValue& reward);

    std::string text() const; // "银两 ×500"; one alone says only what it is
    Color color() const;      // of the name

    std::string name;
    std::string icon, card, largeCard; // pictures; the last fills a window
    std::string sign;                  // of his kingdom, or of its type
    int star = 0;
    uint32_t number;
};
Ref<Node> rewardIcon(const RewardTempleteValue& reward);
Ref<Node> rewardCard(const RewardTempleteValue& reward);

// Side by side, in lines of four, each with its number on it and its name below; a tap tells what it is. Only the first
// ones where a layout has no room for all.
Ref<Node> rewardRow(std::span<const RewardTempleteValue> rewards, size_t room = SIZE_MAX);
// So is a price, where what the player has too little of is covered.
Ref<Node> priceRow(std::span<const RewardTempleteValue> price);
// One of many rewards, for a list: they are all equally high.
Ref<Node> rewardCell(const RewardTempleteValue& reward);

// All about an item or a general as he comes, over everything.
void showRewardKind(const RewardTempleteValue& reward);
