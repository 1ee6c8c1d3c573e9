/*
 * Sells courage for the coming round, for reputation or for gold. The buttons only send the
 * request; the new level and the player's means come back through the two followed data sets,
 * whose changes redraw the window. It closes itself as soon as the fighting begins.
 */
#include "contests/ZR_LayerKingAddBuffer.h"

#include "contests/data/ZR_KingDataManager.h"
#include "core/text/Text.h"
#include "player/data/ZR_RoleData.h"
#include "player/widgets/Price.h"

ZR_LayerKingAddBuffer::ZR_LayerKingAddBuffer()
{
    auto* contest = ZR_KingDataManager::getInstance();
    BIND(m_pDetail, m_pReputation, m_pGold);
    click("onBufferOneClick", [contest] { contest->cs_king_buff(ZR_KingDataManager::ForReputation); });
    click("onBufferTowClick", [contest] { contest->cs_king_buff(ZR_KingDataManager::ForGold); });
    click("onDetailCloseClick", [this] { popLayer(); });
    follow<ZR_KingDataManager, ZR_RoleData>();
    open("ccbfiles/gui_king_addbuff.ccbi");
}

void ZR_LayerKingAddBuffer::onResetWnd()
{
    const auto* contest = ZR_KingDataManager::getInstance();
    if (contest->state == ZR_KingDataManager::Fighting) return popLayer(); // the round is decided
    // Each level adds ten percent, so level 3 reads +30% and the stated maximum of 100% is reached
    // at level 10.
    m_pDetail->setText(
        fillIn("本轮激励：+%d%%战斗力(最大+100%%)\n%s", contest->bufferLevel * 10, contest->courage()));
    constexpr int reputation = 100;
    showPrice(*m_pReputation, reputation, ZR_RoleData::getInstance()->reputation >= reputation);
    showGoldPrice(*m_pGold, 20);
}
