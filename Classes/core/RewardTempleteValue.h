#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string_view>
#include <vector>

class SerBuffer;

// The currencies stand in the table of items.
namespace currency {
constexpr uint16_t silver = 21100, gold = 21101, reputation = 21102, lordExp = 21103, generalExp = 21104;
}

// One reward: an item, which the currencies are too, or a general.
struct RewardTempleteValue {
    enum Type : uint8_t { Item = 1, General = 2 };

    uint8_t type = 0;
    uint16_t valueID = 0;
    uint32_t number = 0;
    uint16_t rank = 0, level = 0; // a general's

    bool operator==(const RewardTempleteValue&) const = default;
};

// What a reply says the player has got: currencies and experience, items, generals.
std::vector<RewardTempleteValue> readRewards(SerBuffer& reply);

// Where a reply lists them plainly: how many, and each as type, id and number.
std::vector<RewardTempleteValue> readRewardList(SerBuffer& reply);

// One that is sent as a kind and a number: 1 silver, 2 gold, 3 reputation, 4 the lord's experience, 5 the generals', 6
// an item and 7 a general, whose number says which and how many, 8 tokens. Nothing else has a type.
RewardTempleteValue packedReward(int kind, uint32_t value);

// One more among those gained together: of each kind there is one, with the sum.
void addReward(std::vector<RewardTempleteValue>& rewards, const RewardTempleteValue& more);

struct RewardManner {
    bool flips = false; // a single one lies face down first, as generals always do
    bool opens = true;  // with a flourish; else it is there at once
};

// Tells the player what a reply has brought him: one thing as a large card, several as a list. `then` comes when he has
// seen it all.
void showRewards(std::vector<RewardTempleteValue> rewards, std::string_view title = "获得奖励",
                 std::function<void()> then = {}, RewardManner manner = {});

// What a window shows only when a card has turned or a fire has burnt: it holds them until then, and takes them out to tell
// them. If it goes before, the player is told all the same.
//     after(0.2f, [this, found = untold(gains)] { show(std::exchange(*found, {})); });
using Untold = std::shared_ptr<std::vector<RewardTempleteValue>>;
[[nodiscard]] Untold untold(std::vector<RewardTempleteValue> rewards = {});
