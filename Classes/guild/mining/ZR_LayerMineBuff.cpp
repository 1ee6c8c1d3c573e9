/*
 * Shows what a treat for the miners brings, how long it lasts and what it costs, and buys it on a
 * click. It asks for no terms itself: ZR_LayerMining requests them and opens this window with the
 * reply, and onResetWnd reads them from the store's buff.
 */
#include "guild/mining/ZR_LayerMineBuff.h"

#include "guild/mining/data/ZR_MiningDataManager.h"
#include "player/data/ZR_RoleData.h"
#include "player/widgets/Price.h"

#include "core/text/Text.h"

#include <algorithm>

ZR_LayerMineBuff::ZR_LayerMineBuff()
{
    BIND(m_pLabelBuffDes, m_pLabelReward, m_pLabelBuffLife, m_pLabelCost, m_pLabelLeft);
    click("onUseBuffBtnClick", [] { ZR_MiningDataManager::getInstance()->cs_mine_buff(); });
    click("onCloseClick", [this] { popLayer(); });
    open("ccbfiles/gui_main_mining03.ccbi");
    follow<ZR_MiningDataManager, ZR_RoleData>();
}

void ZR_LayerMineBuff::onResetWnd()
{
    const auto& buff = ZR_MiningDataManager::getInstance()->buff;
    m_pLabelBuffDes->setText(fillIn(getText(80000003), buff.value3, buff.value2, buff.value1));
    m_pLabelReward->setText(fillIn(getText(80000005), buff.value2, buff.value1));
    // Whole hours go without a decimal: 7200 seconds give 2, while 5400 give 1.5.
    const auto hours = fillIn(buff.durationSec % 3600 ? "%.1f" : "%.0f", buff.durationSec / 3600.0);
    m_pLabelBuffLife->setText(fillIn(getText(80000004), buff.value3, hours, buff.value3));
    showGoldPrice(*m_pLabelCost, buff.goldCost);
    // Never shows less than 0, even if the server counts more uses than the limit.
    m_pLabelLeft->setText(fillIn("今日还可犒赏%d次", std::max(0, buff.useLimit - buff.useCount)));
}
