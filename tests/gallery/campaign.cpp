#include "Gallery.h"

#include "campaign/widgets/ZR_LayerDropShow.h"

static std::function<Ref<Node>()> waysTo(uint16_t item)
{
    return [item] { return make<ZR_LayerDropShow>(RewardTempleteValue{RewardTempleteValue::Item, item, 1}); };
}

static const Exhibits campaign{
    {"ZR_LayerBattleInfo", onPage(page::campaign)},
    {"ZR_LayerBattleInfo first", onPage(page::campaign), "newcomer"},
    {"ZR_LayerBattleInfo advanced", onPage(page::advancedCampaign), "lord60"},
    {"ZR_LayerBattleInfo hard", onPage(page::hardCampaign), "lord60"},
    {"ZR_NodeDowninfo", onPage(page::campaign), "lord12", {}, {"讨伐董卓"}},
    {"ZR_NodeDowninfo perfect", onPage(page::campaign), "lord12", {}, {"黄巾之乱"}},
    {"ZR_NodeDowninfo advanced", onPage(page::advancedCampaign), "lord60", {}, {"赤壁鏖兵", "稍后"}},
    {"ZR_NodeDowninfo hard", onPage(page::hardCampaign), "lord60", {}, {"汉中逐鹿"}},
    {"ZR_NodeDowninfo sweep", onPage(page::campaign), "lord12", {}, {"黄巾之乱", "稍后", "扫荡"}},
    {"ZR_LayerDropShow", waysTo(304)},
    {"ZR_LayerDropShow battle", waysTo(103), "lord12", {}, {"前往"}},
    {"ZR_LayerDropShow none", waysTo(701 + 99)},
};
