#include "Gallery.h"

#include "core/RewardTempleteValue.h"

static std::function<Ref<Node>()> showing(std::vector<RewardTempleteValue> rewards)
{
    return [rewards]() -> Ref<Node> {
        showRewards(rewards);
        return nullptr;
    };
}

static constexpr auto item = RewardTempleteValue::Item, general = RewardTempleteValue::General;

static const Exhibits rewards{
    {"ZR_LayerRewardOne item", showing({{item, 121, 1}})},
    {"ZR_LayerRewardOne silver", showing({{item, 21100, 12000}})},
    {"ZR_LayerRewardOne general", showing({{general, 4, 1}})},
    {"ZR_LayerRewardMore five",
     showing({{item, 21101, 50}, {item, 802, 2}, {item, 22118, 7}, {general, 3, 1}, {item, 601, 5}})},
};
