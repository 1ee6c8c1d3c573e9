/*
 * Shows the prizes of one chest, and either a button that requests them or one that just closes
 * the window.
 */
#include "events/ZR_LayerKingBoxInfo.h"

#include "events/data/ZR_KingTreasuresEventManager.h"
#include "items/widgets/Reward.h"

#include <ranges>

ZR_LayerKingBoxInfo::ZR_LayerKingBoxInfo(size_t chest) : m_chest(chest)
{
    BIND(m_pRewards, GetBtn, OkBtn);
    click("onOkClicked", [this] { popQuietly(); });
    click("onGetRewardClicked", [this, chest] {
        ZR_KingTreasuresEventManager::getInstance()->cs_treaHouse_open_base_box(chest);
        popQuietly();
    });
    open("ccbfiles/gui_kingstroe_boxinfo.ccbi");
    follow<ZR_KingTreasuresEventManager>();
}

void ZR_LayerKingBoxInfo::onResetWnd()
{
    const auto* house = ZR_KingTreasuresEventManager::getInstance();
    const auto& [score, prize, isOpened] = house->chests[m_chest];
    // Three in a line.
    for (size_t line = 0; line < m_pRewards.size(); ++line) {
        const auto things = prize | std::views::drop(line * 3) | std::views::take(3);
        m_pRewards[line]->setContent(rewardRow(things));
        m_pRewards[line]->setVisible(!things.empty());
    }
    // The chest counts from 0 and boxProgress is a number of chests: at 2, chests 0 and 1 can be
    // taken.
    const bool canTake = !isOpened && m_chest < house->boxProgress;
    GetBtn->setVisible(canTake);
    OkBtn->setVisible(!canTake);
}
