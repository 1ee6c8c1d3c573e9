/*
 * Shows the mountain with six places for mines and leads to the windows for attack, treat, own
 * mine and reports. Opening it asks the store for the counts, the mines and the number of unread
 * reports, and onResetWnd paints them as they arrive. Windows that need fresh data are opened by
 * the reply, not by the click. Two countdowns ask the server again when they run out, and
 * showPause keeps the refresh button off between two searches.
 */
#include "guild/mining/ZR_LayerMining.h"

#include "guild/data/Messages.h"
#include "guild/mining/ZR_LayerMineAttack.h"
#include "guild/mining/ZR_LayerMineBuff.h"
#include "guild/mining/ZR_LayerMineReport.h"
#include "guild/mining/ZR_LayerMineSelf.h"

#include "guild/mining/data/ZR_MiningDataManager.h"
#include "player/data/Lord.h"
#include "player/data/ZR_RoleData.h"

#include "core/net/SocketClient.h"
#include "core/text/Text.h"
#include "ui/Countdown.h"
#include "ui/ZR_LayerCommonHelp.h"
#include "ui/message/ZR_Message.h"

#include <fmt/format.h>

#include <algorithm>

namespace {

ZR_MiningDataManager* store() { return ZR_MiningDataManager::getInstance(); }

// A mine on the mountain, or a place where nobody digs.
class ZR_NodeMine : public View
{
public:
    // The record belongs to a list that showMines drops when it returns, so the click keeps a copy
    // of the owner's id and no reference to the mine.
    explicit ZR_NodeMine(const ZR_MineDataUnit& mine)
    {
        Ref<Node> m_pOwn;
        Ref<Label> m_pLabelName, m_pLabelAttackNum;
        BIND(m_pOwn, m_pLabelName, m_pLabelAttackNum);
        click("onMineBtnClicked", [this, owner = mine.OwnerID] {
            above<ZR_LayerMining>(this)->openOver(make<ZR_LayerMineAttack>(owner));
        });
        const auto* kind = store()->GetMineTemplete(mine.MineTypeID);
        // The layout is chosen by stars: 3 stars open obj_mining_coordinate03, an unknown kind
        // opens 01. The limit of 6 matters, as 07 is the layout of an empty place.
        open(
            fmt::format("ccbfiles/obj_mining_coordinate{:02}.ccbi", kind ? std::clamp(kind->Star, 1, 6) : 1));

        m_pOwn->setVisible(mine.OwnerID == ZR_RoleData::getInstance()->uid);
        m_pLabelName->setText(shortName(mine.OwnerName, 6));
        m_pLabelAttackNum->setText(fillIn("%d/%d", mine.AttackedTimes, mine.AttackedTimesLimit));
    }
    ZR_NodeMine()
    {
        click("onMineBtnClicked", [] { ZR_Message::toast(getText(80000054)); });
        open("ccbfiles/obj_mining_coordinate07.ccbi");
    }
};

}

ZR_LayerMining::ZR_LayerMining()
{
    for (size_t i = 0; i < m_pMinePlace.size(); ++i)
        bind("m_pMinePlace" + std::to_string(i), m_pMinePlace[i]);
    bind("m_pNodeNewHistNum", "m_pLabelHistNumber", m_reports);
    BIND(m_pMineAreaBtn, m_pMineRefreshBtn, m_pLabelMineBufTime, m_pMineDigTime, m_pLabelRemainAttackNum,
         m_pLabelRemainDigNum);
    click("onMineAreaBtnClick", [] {}); // the tab that is open
    click("onFightReportBtnClick", [this] {
        store()->cs_mine_hist();
        expect(message::mineReports, [this] { pushLayer(make<ZR_LayerMineReport>()); });
    });
    click("onHelpClick", [this] {
        pushLayer(make<ZR_LayerCommonHelp>("xml/mine_help_content.xml", "ccbfiles/gui_mining_help.ccbi"));
    });
    click("onMineRefreshBtnClick", [this] {
        // The store sets the end of the pause before any answer comes, so the button can be turned
        // off right after the call.
        store()->cs_mine_refresh_map();
        showPause();
    });
    click("onMineDigBtnClick", [this] {
        store()->cs_mine_self();
        expect(message::ownMine, [this] { pushLayer(make<ZR_LayerMineSelf>()); });
    });
    click("onMineBufBtnClick", [this] {
        store()->cs_mine_buff_info();
        expect(message::treat, [this] { openOver(make<ZR_LayerMineBuff>()); });
    });
    open("ccbfiles/gui_main_mining.ccbi");
    m_pMineAreaBtn->setSelected(true);

    follow<ZR_MiningDataManager>();
    // Sent after follow(), so that the replies find this window listening. cs_mine_explore asks
    // for mines only if the store has none of another lord left, so coming back usually shows the
    // same mountain.
    store()->cs_mine_info();
    store()->cs_mine_explore();
    store()->cs_mine_unread_hist_num();
}

void ZR_LayerMining::onResetWnd()
{
    m_pLabelRemainAttackNum->setText(std::to_string(store()->AttackTimes));
    m_pLabelRemainDigNum->setText(std::to_string(store()->DigTimes));
    m_reports.show(store()->NewHistNum);
    // Runs when a countdown is over. The times are asked for anew, and so is the lord's own mine,
    // which may be worked out by then.
    const auto ask = [] {
        store()->cs_mine_info();
        store()->cs_mine_detail(ZR_RoleData::getInstance()->uid);
    };
    // The time is taken once, so both labels are judged against the same moment. One whose end is
    // 0 or already past is hidden.
    const auto count = [ask, now = SocketClient::getInstance()->getServerTime()](Label* label,
                                                                                 uint32_t until) {
        label->setVisible(until > now);
        countDown(label, until, ask, "%s", shortClockText);
    };
    count(m_pMineDigTime, store()->DigFinishTime);
    count(m_pLabelMineBufTime, store()->BufFinishTime);
    showPause();
    showMines();
}

// The lord's own mine comes first.
void ZR_LayerMining::showMines()
{
    // A copy is sorted, not the store's own list, whose order others rely on. The stable partition
    // keeps the other mines in their order, so they don't swap places with each repaint.
    auto mines = store()->mines;
    std::ranges::stable_partition(mines,
                                  [](auto& mine) { return mine.OwnerID == ZR_RoleData::getInstance()->uid; });
    // A mine that is worked out leaves an empty place at its index; those after it do not move up.
    for (size_t i = 0; i < m_pMinePlace.size(); ++i)
        m_pMinePlace[i]->setContent(i < mines.size() && !mines[i].isWorkedOut() ? make<ZR_NodeMine>(mines[i])
                                                                                : make<ZR_NodeMine>());
}

// Other mines can be asked for twice a minute.
void ZR_LayerMining::showPause()
{
    // Signed and wide, since the end of the pause may be past or still 0; an unsigned difference
    // would then wrap to a huge wait.
    const auto left = int64_t(store()->ExplodeFinishTime) - SocketClient::getInstance()->getServerTime();
    m_pMineRefreshBtn->setEnabled(left <= 0);
    // Each call works out the remaining time afresh, so a timer that fires a little early just
    // sets another one.
    if (left > 0)
        after(
            float(left), [this] { showPause(); }, "pause");
}
