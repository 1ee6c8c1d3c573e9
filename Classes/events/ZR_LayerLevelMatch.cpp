/*
 * Lists the racers of the level event with their rewards and counts down to its end. The
 * constructor requests a fresh ranking, and onResetWnd() builds the rows and the clock from what
 * the manager holds.
 */
#include "events/ZR_LayerLevelMatch.h"

#include "events/data/ZR_LevelMatchManager.h"

#include "core/net/SocketClient.h"
#include "core/text/Text.h"
#include "items/widgets/RankRow.h"
#include "player/data/ZR_RoleData.h"
#include "ui/Countdown.h"

#include "engine/nodes/List.h"

static Ref<Node> ZR_NodeLevelMatch(const ZR_LevelMatchManager::Racer& racer, int index)
{
    // A place without a name still gets its row, so that its rewards can be seen.
    if (racer.name.empty()) return rankRow(index + 1, "???", "等级:???", racer.rewards);
    const int level = ZR_RoleData::getLevelByExp(racer.exp);
    const int percent = int(ZR_RoleData::progress(level, racer.exp).percent());
    return rankRow(index + 1, racer.name, fillIn("等级：%d (%d%%)", level, percent), racer.rewards);
}

ZR_LayerLevelMatch::ZR_LayerLevelMatch()
{
    BIND(m_pTimeCount, m_pNodeScroller);
    follow<ZR_LevelMatchManager>();
    open("ccbfiles/obj_event_lvmatch.ccbi");
    ZR_LevelMatchManager::getInstance()->cs_activity_levelRank_refresh();
}

void ZR_LayerLevelMatch::onResetWnd()
{
    const auto* race = ZR_LevelMatchManager::getInstance();
    m_pNodeScroller->show(race->racers, ZR_NodeLevelMatch);
    const auto tellEnd = [label = m_pTimeCount.get()] { label->setText("活动已结束"); };
    countDown(m_pTimeCount, race->stopTime, tellEnd, "%d天%02d时%02d分");
    // Covers a race that is already over when the window is drawn, by the server's clock and not
    // the device's.
    if (race->stopTime <= SocketClient::getInstance()->getServerTime()) tellEnd();
}
