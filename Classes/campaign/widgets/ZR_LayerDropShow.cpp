/*
 * Lists the ways to a thing and lets the lord take one. The window has two faces, the list and a
 * single battle, and m_dungeon decides in onResetWnd() which one is shown. A tap on a battle first
 * asks the server about its chapter and turns the window when the answer is there; a tap on
 * another way leads to its page. Fighting and sweeping are left to ZR_ChapterManager, which the
 * window follows together with the lord's own data.
 */
#include "campaign/widgets/ZR_LayerDropShow.h"

#include "adventure/data/ZR_ExplorerManager.h"
#include "campaign/data/DropPaths.h"
#include "campaign/data/Messages.h"
#include "campaign/data/ZR_ChapterManager.h"
#include "core/text/Text.h"
#include "items/widgets/Reward.h"
#include "player/data/ZR_RoleData.h"
#include "player/widgets/ZR_LayerNewFuncTip.h"
#include "ui/Hail.h"
#include "ui/Over.h"

#include "engine/nodes/Button.h"
#include "engine/nodes/List.h"

#include <algorithm>

namespace {

struct Source {
    int kind; // of dropinfo.xml
    const char* name;
    Page page;
};
constexpr int exploring = 5;
// The campaign's kind is missing on purpose: its rows are named after their battle and don't lead
// to a page.
constexpr Source sources[] = {
    {2, "商店-点将", page::boxes},         {3, "商店-购买", page::ingots},
    {4, "奇遇商店-购买", page::adventure}, {exploring, "奇遇-探索", page::adventure},
    {6, "战役-虎牢关", page::huLao},       {7, "战役-战南蛮", page::nanMan},
    {8, "战役-华容道", page::huaRong},     {9, "战役-皇权", page::king},
    {10, "战役-称帝", page::emperor},
};

// "[简单]黄巾之乱-阳城追击"; a chapter that his level doesn't admit yet stays unnamed.
std::string nameOf(const ZR_ChapterManager::Place& place)
{
    const bool isKnown = ZR_RoleData::getInstance()->level >= place.chapter->needLevel;
    return fillIn("[%s]%s%s", place.line->name, isKnown ? place.chapter->name + "-" : "",
                  place.dungeon->name);
}

// One row of the list. The members are bound before open(), which fills them from the layout, so
// the labels can be used only after it. The tap is bound for closed ways too; isOpen changes just
// the looks.
class ZR_LayerDropUnit : public View
{
public:
    ZR_LayerDropUnit(const std::string& name, bool isOpen, std::function<void()> go)
    {
        Ref<Label> label;
        Ref<Node> closed, enough;
        bind("m_pBattleName", label);
        bind("m_pIsOpen", closed);
        bind("m_pNodeEnough", enough);
        click("onBattleClick", std::move(go));
        open("ccbfiles/obj_drop_unit.ccbi");
        label->setText(name, isOpen ? Color{251, 238, 203} : Color{183, 162, 122});
        closed->setVisible(!isOpen);
        enough->setVisible(isOpen);
    }
};

}

// An empty list of ways counts as well, and the window then shows that there are none. Only a
// thing that the table doesn't know has no window to lead to.
bool hasWays(const RewardTempleteValue& thing) { return !isHailing() && get_patch_msg(thing); }
void show_drop_items_info(const RewardTempleteValue& thing) { showDetails(make<ZR_LayerDropShow>(thing)); }

ZR_LayerDropShow::ZR_LayerDropShow(const RewardTempleteValue& thing) : m_thing(thing)
{
    BIND(m_pNodeIcon, m_pName, m_pNodeMain, m_pContent, m_pTTFNoDrop, m_pNodeBattleMain, m_pBattleName,
         m_pTiLi, m_pLastTimes, m_pNodeSweep, m_pNodeBattle);
    bind("star", m_stars);
    BIND(m_pItemIcon, m_pIconName);
    click("onBattleClick", [this] { ZR_ChapterManager::getInstance()->cs_battle_challenge(m_dungeon); });
    click("onSweepClick", [this] { ZR_ChapterManager::getInstance()->offerSweep(m_dungeon); });
    // From a battle this goes back to the list, and from the list it closes the window. The
    // exchange reads m_dungeon and clears it in one step.
    click("onCloseClicked", [this] {
        if (std::exchange(m_dungeon, 0))
            dirty();
        else
            removeFromParent();
    });
    follow<ZR_ChapterManager, ZR_RoleData>();
    open("ccbfiles/gui_main_drop.ccbi");

    const RewardLook look(m_thing);
    m_pName->setText(look.name, look.color());
    // The amount is fixed at 1, whatever amount the window was opened with, since it is about the
    // kind of thing.
    m_pNodeIcon->setContent(rewardIcon({m_thing.type, m_thing.valueID, 1}));
    playOpening();
}

void ZR_LayerDropShow::onResetWnd()
{
    m_pNodeMain->setVisible(!m_dungeon);
    m_pNodeBattleMain->setVisible(m_dungeon);
    m_dungeon ? showBattle() : showPaths();
    // He is back from a fight, which may have raised him.
    if (std::exchange(ZR_ChapterManager::getInstance()->victory, {})) ZR_LayerNewFuncTip::getIsGoNewTip();
}

void ZR_LayerDropShow::showPaths()
{
    // The window can be opened for a thing without a row as well; null then looks the same as an
    // empty list.
    const auto paths = get_patch_msg(m_thing).value_or(std::vector<ItemPatchPath>());
    m_pTTFNoDrop->setVisible(paths.empty());
    m_pContent->show(paths, [this](const ItemPatchPath& path, int) -> Ref<Node> {
        // Pages carry battle 0, which stands for none, and go on to the sources below. A battle is
        // open only if its chapter is reached and the battle before it is won.
        if (const auto place = ZR_ChapterManager::getInstance()->getDungeonDataByID(path.dungeon))
            return make<ZR_LayerDropUnit>(
                nameOf(place), place.line->isReached(*place.chapter) && place.line->isOpen(*place.dungeon),
                [this, id = path.dungeon] { askFor(id); });
        // A kind without a source gets no row. The same happens to a campaign battle that no
        // chapter has.
        const auto source = std::ranges::find(sources, path.kind, &Source::kind);
        if (source == std::end(sources)) return nullptr;
        // Exploring needs more than an open page: it must also be able to bring this very thing.
        const bool isOpen = ZR_RoleData::getInstance()->isOpen(source->page.gate) &&
                            (path.kind != exploring || ZR_ExplorerManager::getInstance()->canBring(m_thing));
        return make<ZR_LayerDropUnit>(source->name, isOpen, [page = source->page] { goTo(page); });
    });
}

// Its stars and times are known once the server has told them.
void ZR_LayerDropShow::askFor(uint16_t dungeon)
{
    const auto place = ZR_ChapterManager::getInstance()->getDungeonDataByID(dungeon);
    if (!place) return;
    ZR_ChapterManager::getInstance()->cs_battle_info(place.chapter->id);
    // m_dungeon changes only with the answer, so the list stays until then and the battle never
    // appears with stars that haven't been asked for.
    expect(message::chapter, [this, dungeon] {
        m_dungeon = dungeon;
        dirty();
    });
}

void ZR_LayerDropShow::showBattle()
{
    const auto place = ZR_ChapterManager::getInstance()->getDungeonDataByID(m_dungeon);
    if (!place) return;
    const auto& dungeon = *place.dungeon;
    const auto* role = ZR_RoleData::getInstance();
    m_pBattleName->setText(nameOf(place));
    m_pTiLi->setText(std::to_string(dungeon.costEnergy));
    m_pLastTimes->setText(fillIn("%d/%d", dungeon.leftTimes, dungeon.maxTimes));
    // With 2 stars the first two are lit, as 2 > 0 and 2 > 1 but not 2 > 2.
    for (int i = 0; i < 3; ++i) m_stars[size_t(i)]->setVisible(dungeon.stars > i);
    for (size_t i = 0; i < m_pItemIcon.size(); ++i) {
        const RewardTempleteValue drop{RewardTempleteValue::Item, dungeon.drops[i], 1};
        const RewardLook look(drop);
        // A drop without a name leaves its place without an icon. The temporary from rewardIcon()
        // lives until the end of the statement, so the bare pointer is good for the call.
        m_pItemIcon[i]->setContent(look.name.empty() ? nullptr : rewardIcon(drop).get());
        m_pIconName[i]->setText(look.name, look.color());
    }
    m_pNodeBattle->setEnabled(dungeon.leftTimes > 0);
    // Energy isn't part of the test. offerSweep() checks it and offers to buy more.
    m_pNodeSweep->setEnabled(dungeon.leftTimes > 0 && dungeon.stars == 3 && role->level >= role->sweepLv &&
                             role->vipLevel >= role->sweepVipLv);
}
