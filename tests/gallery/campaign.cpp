/*
 * Shows the campaign's chapters, the battles of a chapter and the window with the ways to an item.
 * Many entries open a campaign page and tap on from there; for some states a message is sent by
 * hand or the chapter data is changed directly.
 */
#include "Gallery.h"

#include "campaign/ZR_NodeDowninfo.h"
#include "campaign/data/ZR_ChapterManager.h"
#include "campaign/widgets/ZR_LayerDropShow.h"

#include "engine/nodes/Action.h"

static std::function<Ref<Node>()> waysTo(uint16_t item)
{
    // Built when the exhibit opens, as the window needs the stage and the stores.
    return [item] { return make<ZR_LayerDropShow>(RewardTempleteValue{RewardTempleteValue::Item, item, 1}); };
}

// He is back from a victory, and the next battle opens.
static Ref<Node> unlocking()
{
    const auto list = make<ZR_NodeDowninfo>(2);
    // Two tenths of a second lie within the Showing's settling. The action belongs to the list, so
    // it holds a bare pointer: with a Ref the list would hold itself.
    list->run(wait(0.2f) + call([window = list.get()] {
                  auto& line = ZR_ChapterManager::getInstance()->lines[0];
                  // The current battle gets three stars and the following number becomes current:
                  // from 205, 205 is starred and 206 is next.
                  ZR_ChapterManager::getInstance()->getDungeonDataByID(line.nowDungeon++).dungeon->stars = 3;
                  window->dirty();
              }));
    return list;
}

static const Exhibits campaign{
    {"ZR_LayerBattleInfo", onPage(page::campaign)},
    {"ZR_LayerBattleInfo first", onPage(page::campaign), "newcomer"},
    {"ZR_LayerBattleInfo early", onPage(page::campaign), "newcomer", // the next chapter waits for his level
     [] { hear(Request(10202).u16(9).u16(2).u16(101).u16(101).u16(201).u16(201).u16(0)); }},
    {"ZR_LayerBattleInfo advanced", onPage(page::advancedCampaign), "lord60"},
    {"ZR_LayerBattleInfo hard", onPage(page::hardCampaign), "lord60"},
    {"ZR_NodeDowninfo", onPage(page::campaign), "lord12", {}, {"讨伐董卓"}},
    {"ZR_NodeDowninfo perfect", onPage(page::campaign), "lord12", {}, {"黄巾之乱"}},
    {"ZR_NodeDowninfo advanced", onPage(page::advancedCampaign), "lord60", {}, {"赤壁鏖兵", "稍后"}},
    {"ZR_NodeDowninfo hard", onPage(page::hardCampaign), "lord60", {}, {"汉中逐鹿"}},
    {"ZR_NodeDowninfo unlock", unlocking, "lord12",
     [] { ZR_ChapterManager::getInstance()->cs_battle_info(2); }},
    {"ZR_NodeDowninfo sweep", onPage(page::campaign), "lord12", {}, {"黄巾之乱", "稍后", "扫荡"}},
    {"ZR_LayerDropShow", waysTo(304)},
    {"ZR_LayerDropShow battle", waysTo(103), "lord12", {}, {"前往"}},
    {"ZR_LayerDropShow none", waysTo(25206)},
};
