/*
 * Shows how long a levy or treasure hunt still takes, and lets the lord end it early with tokens,
 * reputation or gold, or give it up. The constructor works from a copy of the find, ties names to
 * fields and handlers, and only then opens the layout. onResetWnd sets what he owns against the
 * costs, and closes the window once the manager no longer has the find. The window changes no data
 * itself: each way out is a request to ZR_ExplorerManager.
 */
#include "adventure/ZR_NodeFastCollect.h"

#include "items/data/ItemManager.h"
#include "items/widgets/Reward.h"
#include "player/data/ZR_RoleData.h"

#include "core/text/Grade.h"
#include "core/text/Text.h"
#include "ui/Countdown.h"
#include "ui/message/ZR_Message.h"

ZR_NodeFastCollect::ZR_NodeFastCollect(uint16_t id)
{
    const auto* found = ZR_ExplorerManager::getInstance()->getExplorerDataByID(id);
    if (!found || !found->hasYield()) {
        ZR_Message::toast("此奇遇已经删除");
        fail();
        return;
    }
    // A copy, because a pointer into the manager's list would dangle as soon as something is added
    // or removed there.
    m_found = *found;
    const bool isLevy = m_found.type == ZR_ExplorerData::Levy;

    std::array<Ref<Node>, 3> m_pItemType;
    std::array<Ref<Label>, 3> m_pCostType;
    Ref<Label> m_pTimeTick, m_pCoin;
    BIND(m_pItemType, m_pCostType, m_pOwnType, m_pTimeTick, m_pBtGiveup);
    if (isLevy) BIND(m_pCoin);
    click("gameBack", [this] { popLayer(); });
    for (int way = 0; way < 3; ++way)
        click(fillIn("onUserType%dClick", way + 1), [this, way] { finish(way); });
    click("onGiveupClick", [this] { giveUp(); });
    follow<ZR_ExplorerManager, ZR_RoleData, ItemManager>();
    if (!open(isLevy ? "ccbfiles/gui_useitem_fastcollect.ccbi" : "ccbfiles/gui_useitem_fastcollect2.ccbi"))
        return;

    const std::array icons{m_found.token(), currency::reputation, currency::gold};
    const std::array costs{isLevy ? "使用征收令：%d" : "使用探宝令：%d", "使用声望：%d", "使用元宝：%d"};
    for (size_t way = 0; way < icons.size(); ++way) {
        m_pItemType[way]->setContent(rewardIcon({RewardTempleteValue::Item, icons[way], 1}));
        m_pCostType[way]->setText(fillIn(costs[way], m_found.costs[way]));
    }
    if (isLevy) m_pCoin->setText(fillIn("银两：%d", m_found.yield.number));
    // The layout's own colour, kept so that onResetWnd can go back to it after lackingColor.
    m_enough = m_pOwnType[0]->color();
    m_pBtGiveup->setVisible(m_found.canGiveUp);
    // No callback goes with this request, so the manager itself announces the yield and removes
    // the find.
    countDown(m_pTimeTick, m_found.collectEndTime, [this] {
        m_pBtGiveup->setVisible(false);
        ZR_ExplorerManager::getInstance()->cs_explore_collect(m_found.id);
    });
}

std::array<int64_t, 3> ZR_NodeFastCollect::owned() const
{
    const auto* role = ZR_RoleData::getInstance();
    return {ItemManager::getInstance()->getItemEntityCount(m_found.token()), role->reputation,
            role->allGold()};
}

void ZR_NodeFastCollect::onResetWnd()
{
    if (!ZR_ExplorerManager::getInstance()->getExplorerDataByID(m_found.id)) return popLayer();
    const auto now = owned();
    // Owning exactly the cost is enough: at a cost of 3, 2 is painted as lacking and 3 isn't.
    for (size_t way = 0; way < now.size(); ++way) {
        m_pOwnType[way]->setText(fillIn("拥有：%d", now[way]),
                                 now[way] < m_found.costs[way] ? lackingColor : m_enough);
    }
}

void ZR_NodeFastCollect::finish(int way)
{
    if (owned()[way] < m_found.costs[way]) return ZR_Message::toast("资源不足");
    // Ways count from 0 here and from 1 in the enum: index 2 becomes Gold, 3.
    ZR_ExplorerManager::getInstance()->cs_explore_finish(m_found.id, ZR_ExplorerManager::Way(way + 1));
}

void ZR_NodeFastCollect::giveUp()
{
    const bool isLevy = m_found.type == ZR_ExplorerData::Levy;
    // The answer captures only the id, so it doesn't depend on this window still being open.
    ZR_Message::box(
        {.title = "放弃奇遇",
         .text = isLevy ? "主公，是否确定要放弃掉此次征收？" : "主公，是否确定要放弃掉此次探宝？",
         .yes = "确认",
         .no = "取消",
         .then = [id = m_found.id] { ZR_ExplorerManager::getInstance()->cs_explore_giveup(id); }});
}
