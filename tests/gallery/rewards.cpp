#include "Gallery.h"

#include "core/RewardTempleteValue.h"
#include "events/ZR_LayerOnLineRewards.h"
#include "events/data/ZR_OnlineRewardData.h"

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

static void loadOnlineReward() { ZR_OnlineRewardData::getInstance()->cs_onlineRwd_info(); }

static const Exhibits events{
    {"ZR_LayerOnLineRewards", [] { return make<ZR_LayerOnLineRewards>(); }, "lord12", loadOnlineReward},
    {"ZR_LayerOnLineRewards ready",
     [] {
         ZR_OnlineRewardData::getInstance()->readyTime = 0;
         return make<ZR_LayerOnLineRewards>();
     },
     "lord12", loadOnlineReward},
};
