/*
 * Draws the treasure house from the shared ZR_KingTreasuresEventManager and leaves the running
 * light to TreasureRing. A search is a request to the manager; its answer sets the ring going
 * through searchNext, and the ring reports back through onChange, which marks the window for a
 * redraw. onResetWnd then draws the board, the buttons, the chests and the clock. What can be
 * pressed depends both on the stage of the event and on whether the ring is still searching.
 */
#include "events/ZR_LayerEventKingTreasure.h"

#include "events/EventRanks.h"
#include "events/ZR_LayerKingBoxInfo.h"
#include "events/data/Messages.h"

#include "core/text/Text.h"
#include "player/data/ZR_RoleData.h"
#include "player/widgets/Price.h"
#include "ui/Countdown.h"
#include "ui/Over.h"
#include "ui/message/ZR_Message.h"

static ZR_KingTreasuresEventManager& house() { return *ZR_KingTreasuresEventManager::getInstance(); }

ZR_LayerEventKingTreasure::ZR_LayerEventKingTreasure()
{
    std::array<Ref<Node>, 16> box;
    Ref<Particles> m_pParticle;
    BIND(FreeNode, HonoreeNode, ExpendNode, pass_node, currentRank, SearchValue, stopTime, refresh_needCoin,
         oneTime_needGold, tenTimes_needGold, free_times, m_pParticle, rank_bar, reward_get, prograss_bar,
         box, opennode, closenode, openbox, closebox, openedbox);
    // The layout's names count from 1 and the arrays from 0, so onTreasureBox1Clicked opens chest
    // 0.
    for (size_t i = 0; i < boxvalue.size(); ++i) {
        const std::string number = std::to_string(i + 1);
        bind("box" + number + "value", boxvalue[i]);
        click("onTreasureBox" + number + "Clicked", [this, i] { openChest(i); });
    }
    for (const char* button : {"onFreeTimesClicked", "onSearchOneTimeClicked"})
        click(button, [] { house().cs_treaHouse_explore_one(); });
    click("onSearchTenTimesClicked", [] { house().cs_treaHouse_explore_ten(); });
    click("onRefreshCliecked", [] { house().cs_treaHouse_refresh(); });
    click("onGetRewardClicked", [] { house().cs_treaHouse_get_rank_Reward(); });
    click("onRankBarClicked", [this] { showRanks(); });
    click("onPassAnimationClick", [this] { m_ring->skip(); });
    onYes({message::search, message::searchTen}, [this] { m_ring->searchNext(); });
    follow<ZR_KingTreasuresEventManager, ZR_RoleData>();
    open("ccbfiles/obj_event_storehouse.ccbi");

    // The ring needs the boxes and the particle that open has filled in. onResetWnd and several
    // click handlers use m_ring without a test, so they must not run before this line.
    m_ring = make<TreasureRing>(box, m_pParticle);
    m_ring->onChange = [this] { dirty(); };
    add(m_ring);
    run(call([this] { m_ring->searchNext(); })); // what has been found while he was elsewhere
}

void ZR_LayerEventKingTreasure::onResetWnd()
{
    m_ring->showBoard();
    currentRank->setText(house().self.rank > 0 ? std::to_string(house().self.rank) : "200开外");
    SearchValue->setText(std::to_string(house().self.score));
    showButtons();
    showChests();
    showClock();
}

void ZR_LayerEventKingTreasure::showButtons()
{
    const bool isOver = house().getRewardStage(), isFree = house().freeTimes > 0;
    const bool isSearching = m_ring->isSearching();
    // Exactly one of these four nodes is visible: pass_node during a search, otherwise HonoreeNode
    // once the event is over, FreeNode while free times are left, and ExpendNode when they are
    // used up.
    HonoreeNode->setVisible(isOver && !isSearching);
    pass_node->setVisible(isSearching);
    FreeNode->setVisible(!isOver && !isSearching && isFree);
    ExpendNode->setVisible(!isOver && !isSearching && !isFree);
    rank_bar->setEnabled(!isSearching);
    reward_get->setEnabled(house().self.rank > 0 && !house().isPrizeTaken);
    free_times->setText(fillIn("%d次", house().freeTimes));
    const int silver = house().refreshNeedCoin;
    showPrice(*refresh_needCoin, silver, ZR_RoleData::getInstance()->coin >= silver);
    showGoldPrice(*oneTime_needGold, house().oneTimeNeedGold);
    showGoldPrice(*tenTimes_needGold, house().oneTimeNeedGold * 10);
}

void ZR_LayerEventKingTreasure::showChests()
{
    // With boxProgress 2, markers 0 to 2 are open and 3 to 5 closed, as there is one marker more
    // than there are chests. Of the chests only 0 and 1 can then wait to be opened, hence the
    // stricter comparison below.
    const size_t reached = house().boxProgress;
    prograss_bar->setPercent(house().progress());
    for (size_t i = 0; i < opennode.size(); ++i) {
        opennode[i]->setVisible(i <= reached);
        closenode[i]->setVisible(i > reached);
    }
    for (size_t i = 0; i < openbox.size(); ++i) {
        const auto& chest = house().chests[i];
        const bool waits = i < reached && !chest.isOpened;
        openbox[i]->setVisible(waits);
        closebox[i]->setVisible(!waits);
        openedbox[i]->setVisible(chest.isOpened);
        boxvalue[i]->setText(chest.score > 0 ? std::to_string(chest.score) : "");
    }
}

void ZR_LayerEventKingTreasure::showClock()
{
    // When the time for searching runs out, the callback brings a redraw, and this method then
    // starts the second clock, towards endTime. That one needs no callback.
    if (!house().getRewardStage())
        countDown(
            stopTime, house().stopTime, [this] { dirty(); }, "探宝时间:%02d天%02d时%02d分%02d秒");
    else
        countDown(stopTime, house().endTime, {}, "领奖时间:%02d天%02d时%02d分%02d秒");
}

void ZR_LayerEventKingTreasure::openChest(size_t chest)
{
    if (house().chests[chest].isOpened) return ZR_Message::toast("已领取");
    showOver(make<ZR_LayerKingBoxInfo>(chest));
}

void ZR_LayerEventKingTreasure::showRanks()
{
    house().cs_treaHouse_get_rankInfo();
    // The leaders and the lord's own place are read when the answer has come, so the list isn't
    // the one from before the request.
    expect(message::searchRanking, [] {
        showOver(make<EventRanks>("ccbfiles/gui_main_Kingstorehouse.ccbi", house().leaders, house().self));
    });
}
