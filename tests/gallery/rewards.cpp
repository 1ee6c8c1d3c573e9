/*
 * Shows reward pop-ups, the daily and level rewards, achievements and divining. Plain entries just
 * make their window; others first change the data singletons or feed a server message through
 * `hear`, because these windows are made without being handed their content. What has to be known
 * must therefore be in place before `make` runs. The reward pop-ups go through showRewards and
 * return null.
 */
#include "Gallery.h"

#include "core/RewardTempleteValue.h"
#include "events/ZR_LayerDivining.h"
#include "events/ZR_LayerOnLineRewards.h"
#include "events/data/AchieveManager.h"
#include "events/data/DailyRewards.h"
#include "events/data/ZR_DiviningData.h"
#include "events/data/ZR_OnlineRewardData.h"
#include "events/rewards/AchieveNews.h"
#include "events/rewards/ZR_LayerDailyReward.h"
#include "events/rewards/ZR_LayerRewardAll.h"
#include "events/rewards/ZR_LayerTask.h"

// Wraps a list of rewards for later showing. The closure keeps its own copy, since the list in the
// table below is a temporary that is gone by the time the closure runs.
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

static const Exhibits events{
    {"ZR_LayerOnLineRewards", [] { return make<ZR_LayerOnLineRewards>(); }},
    {"ZR_LayerOnLineRewards ready",
     [] {
         // The offer is made ready and filled before the window exists, so the window meets this
         // state from its first moment.
         auto* offer = ZR_OnlineRewardData::getInstance();
         offer->readyTime = 0;
         offer->rewards = {
             {item, 21100, 128'000'000}, {general, 3, 1}, {item, 22118, 70}, {item, 802, 2}, {item, 601, 5}};
         return make<ZR_LayerOnLineRewards>();
     }},
};

// ---- What comes again and again.

static std::function<Ref<Node>()> all(int type)
{
    // One window class serves four kinds of reward; the type, captured by value, tells it which
    // list to show.
    return [type] { return make<RewardList>(type); };
}

static const Exhibits daily{
    {"ZR_LayerTask", [] { return make<ZR_LayerTask>(); }},
    {"ZR_LayerRewardAll", [] { return make<ZR_LayerRewardAll>(); }},
    {"ZR_LayerRewardAll title", [] { return make<ZR_LayerRewardAll>(); }, "lord12", {}, {"官阶俸禄"}},
    {"ZR_LayerRewardAll newcomer", [] { return make<ZR_LayerRewardAll>(); }, "lord12", {}, {"新手礼"}},
    {"ZR_LayerRewardAll level", [] { return make<ZR_LayerRewardAll>(); }, "lord60", {}, {"升级礼"}},
    {"ZR_LayerDailyReward", [] { return make<ZR_LayerDailyReward>(); }, "lord60"},
    {"ZR_LayerDailyReward taken",
     [] {
         // The message is a 16-bit count followed by three bytes for each entry. The count of 2
         // must match the number of types in the loop, or the reader would stop early or run past
         // the end.
         Request states(11002);
         states.u16(2);
         for (const uint8_t type : {DailyRewardValue::Title, DailyRewardValue::Daily})
             states.u8(type).u8(5).u8(DailyRewardValue::Taken);
         hear(states);
         return make<ZR_LayerDailyReward>();
     }},
    {"ZR_LayerDailyRewardWill", all(DailyRewardValue::Daily), "lord60"},
    {"ZR_LayerTitleReward", all(DailyRewardValue::Title)},
    {"ZR_LayerGuildDailyReward", all(DailyRewardValue::Guild), "lord60"},
    {"ZR_LayerLevelReward", all(DailyRewardValue::Level)},
    {"ZR_LayerLevelReward taken",
     [] {
         // The same message with a single entry, so the count is 1.
         hear(Request(11002).u16(1).u8(DailyRewardValue::Level).u8(100).u8(DailyRewardValue::Taken));
         return make<RewardList>(DailyRewardValue::Level);
     }},
};

// ---- Achievements and the stars.

static Ref<Node> divining() { return make<ZR_LayerDivining>(); }
static void askStars() { ZR_DiviningData::getInstance()->cs_augur_info(); }
// Starts a divination and then asks for the state again, in this order, so that the second request
// is made when the start has already been sent.
static void hearStars()
{
    ZR_DiviningData::getInstance()->cs_augur_start();
    askStars();
}

static const Exhibits achieved{
    {"ZR_LayerAchieve", onPage(page::achievements), "lord60"},
    {"ZR_LayerAchieve things", onPage(page::achievements), "lord12", {}, {"器物"}},
    {"AchieveNews",
     [] {
         // AchieveNews takes no arguments, so the finished achievement can reach it only through
         // shared data. The message must be heard before the window is made.
         hear(Request(14504).u16(0).u8(2).u16(21).u32(10).u8(AchieveData::Finished));
         return make<AchieveNews>();
     }},
    {"ZR_LayerDivining", divining, "lord60", askStars},
    {"ZR_LayerDivining cracks", divining, "lord60", askStars, {"占 卜"}},
    {"ZR_LayerDivining answer", divining, "lord60", hearStars},
    {"ZR_LayerDivining kept", divining, "lord60", hearStars, {"收 取"}},
    {"ZR_LayerDiviningHelp", divining, "lord60", askStars, {"说明"}},
};
