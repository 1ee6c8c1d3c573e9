#pragma once

#include <cstdint>
#include <vector>

class SerBuffer;

// One reward: an item, which the currencies are too, or a general.
struct RewardTempleteValue {
    enum Type : uint8_t { Item = 1, General = 2 };

    uint8_t type = 0;
    uint16_t valueID = 0;
    uint32_t number = 0;

    bool operator==(const RewardTempleteValue&) const = default;
};

// What a reply says the player has got: currencies and experience, items, generals.
std::vector<RewardTempleteValue> readRewards(SerBuffer& reply);
