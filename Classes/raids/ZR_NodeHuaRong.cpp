/*
 * Runs one stage of the road and the small windows around it. The screen sends fights and
 * purchases to ZR_EventData2 and redraws from it in onResetWnd, which also decides what he is told
 * next: first the result of a skipped fight, then the end of the run and the reward card. The
 * flags for these live in the store and are cleared once told, so a redraw doesn't repeat them.
 * tellEndOfRun is shared with the entrance layer.
 */
#include "raids/ZR_NodeHuaRong.h"

#include "core/text/Text.h"
#include "generals/widgets/ZR_NodeGerCard.h"
#include "items/widgets/Reward.h"
#include "player/data/MonthCard.h"
#include "player/data/ZR_RoleData.h"
#include "player/widgets/Hub.h"
#include "player/widgets/Price.h"
#include "raids/HuaRongRank.h"
#include "raids/ZR_LayerHuarongReward.h"
#include "raids/data/Messages.h"
#include "raids/data/ZR_EventData2.h"
#include "ui/Hail.h"
#include "ui/Over.h"
#include "ui/message/ZR_Message.h"

static auto& huarong() { return *ZR_EventData2::getInstance(); }

namespace {

// What the army's spirit buys.
class Cheers : public ZR_LayerWindow
{
public:
    Cheers()
    {
        constexpr const char* buffs[] = {"onBufferOneClick",  "onBufferTwoClick",  "onBufferThreeClick",
                                         "onBufferFourClick", "onBufferFiveClick", "onBufferSixClick"};
        // Buttons count from 0 and buffs from 1, so the third button buys buff 3.
        for (uint8_t i = 0; i < 6; ++i) click(buffs[i], [i] { huarong().cs_hron_buy(i + 1); });
        BIND(m_pCheer, m_pMoroll);
        click("onCloseClick", [this] { popQuietly(); });
        // When a purchase leaves less than 10, the lowest price, nothing more can be bought and
        // the window closes.
        on(message::buyCourage, [this] {
            if (huarong().morale < prices[0]) popQuietly();
        });
        follow<ZR_EventData2>();
        open("ccbfiles/gui_huarong_addbuff.ccbi");
    }

    void onResetWnd() override
    {
        m_pMoroll->setText(std::to_string(huarong().morale));
        // The three prices serve both rows through i % 3. With a morale of 25, indexes 2 and 5 are
        // dimmed because they cost 30, and the other four stay bright.
        for (size_t i = 0; i < m_pCheer.size(); ++i)
            dimUnless(*m_pCheer[i], huarong().morale >= prices[i % 3]);
    }

private:
    static constexpr std::array<uint32_t, 3> prices{10, 20, 30}; // for attack, and again for life
    Ref<Label> m_pMoroll;
    std::array<Ref<Node>, 6> m_pCheer;
};

// How a fight has ended that the lord didn't watch.
class ZR_LayerResultHuaRong2 : public ZR_LayerWindow
{
public:
    // Reads the fight only while being built and keeps no reference, because close() destroys it
    // in the store.
    explicit ZR_LayerResultHuaRong2(const ZR_EventData2::Quick& fight)
    {
        Ref<Label> m_pMorale, m_pDungeon;
        Ref<Node> m_pWin, m_pLose, m_pRewards;
        BIND(m_pMorale, m_pDungeon, m_pWin, m_pLose, m_pRewards);
        click("onCloseClick", [this] { close(); });
        click("onCommitClicked", [this] { close(); });
        open("ccbfiles/gui_huarong_celeritybattle.ccbi");

        m_pDungeon->setText(std::to_string(fight.stage));
        m_pMorale->setText(fight.isWon ? fillIn("+%d", fight.outcome.morale) : "0");
        m_pWin->setVisible(fight.isWon);
        m_pLose->setVisible(!fight.isWon);
        const auto& drops = fight.outcome.reward.drops;
        m_pRewards->setVisible(!drops.empty());
        m_pRewards->setContent(rewardRow(drops, 4));
    }

private:
    void close()
    {
        // As long as quickFight is set, ZR_NodeHuaRong opens this window again on a redraw with no
        // layer above it, so it is cleared before the window goes.
        huarong().quickFight.reset();
        popLayer();
    }
};

// How far he has come, when it is over for him or for all.
class EndOfRun : public ZR_LayerWindow
{
public:
    EndOfRun(int passed, bool isOver, std::function<void()> then)
    {
        Ref<Label> m_pTime, m_pPassed;
        BIND(m_pTime, m_pPassed, m_pBest, m_pRank, m_pLives);
        click("onCommitClicked", [this, then = std::move(then)] {
            // Removing the window may drop its last reference, and with it this handler and the
            // function it holds. The extra reference keeps both until then() has returned.
            const Ref<EndOfRun> alive(this);
            removeFromParent();
            then();
        });
        follow<ZR_EventData2>();
        open("ccbfiles/gui_huarong_over.ccbi");
        m_pTime->setVisible(isOver);
        m_pPassed->setText(std::to_string(passed));
    }

    void onResetWnd() override
    {
        const auto& road = huarong();
        // A rank without a value is still awaited and shows dots. A rank of 0, or no stage passed,
        // shows that he isn't ranked.
        const bool isRanked = road.bestScore > 0 && road.rank > 0;
        m_pBest->setText(road.rank ? std::to_string(road.bestScore) : "……");
        m_pRank->setText(!road.rank ? "……" : isRanked ? std::to_string(*road.rank) : "未上榜");
        m_pLives->setText(std::to_string(road.challengeTimes));
    }

private:
    Ref<Label> m_pBest, m_pRank, m_pLives;
};

}

ZR_NodeHuaRong::ZR_NodeHuaRong()
{
    constexpr const char* ways[] = {"onOneClick", "onTwoClick", "onThreeClick"};
    // One index joins the layout's names, m_ways and the way sent to the server, so the click
    // names above must keep the same order.
    for (size_t i = 0; i < m_ways.size(); ++i) {
        const std::string number = std::to_string(i);
        bind("m_pMorale" + number, m_ways[i].morale);
        bind("m_pItem" + number, m_ways[i].drop);
        bind("m_pNode" + number, m_ways[i].foe);
        click(ways[i], [i] { huarong().cs_hron_fight(i); });
    }
    BIND(m_pCurDungeonNum, m_pMoroll, m_pBuffAttack, m_pBuffLife, m_pJumpFight, m_pCheckBox);
    click("onBuffClick", [this] { openOver(make<Cheers>()); });
    click("onRankListClick", [] { showOver(make<HuaRongRank>()); });
    click("onJumpFightClick", [this] { toggleJumpFight(); });
    click("onBackClick", [] { goTo(page::challenges); });
    on(message::fightOnRoad, [this] {
        if (huarong().isOver) leave();
    });
    follow<ZR_EventData2>();
    open("ccbfiles/gui_huarong_chapter.ccbi");
    huarong().quickFight.reset(); // he has left its result without a word
}

void ZR_NodeHuaRong::onResetWnd()
{
    const auto& road = huarong();
    // A beaten run counts as well, even with a stage number of 0, so that its end can be told
    // below.
    const bool isOnRoad = road.curDungeonNum > 0 || road.isBeaten;
    if (!isOnRoad) return leave(); // midnight has ended it

    m_pCurDungeonNum->setText(std::to_string(road.curDungeonNum));
    m_pMoroll->setText(std::to_string(road.morale));
    m_pBuffAttack->setText(fillIn("+%d%%", road.attackAdd));
    m_pBuffLife->setText(fillIn("+%d%%", road.hpAdd));
    for (size_t i = 0; i < m_ways.size(); ++i) showWay(i);
    m_pJumpFight->setVisible(ZR_EventData2::canJumpFight());
    m_pCheckBox->setSelected(ZR_EventData2::isJumpFight());

    // What he hasn't been told yet.
    if (road.quickFight) {
        // The result of the skipped fight comes first: the return holds back the end of the run
        // and the card until it is closed. The check for a sublayer stops a second window on the
        // next redraw.
        if (!getSubLayer()) openOver(make<ZR_LayerResultHuaRong2>(*road.quickFight));
        return;
    }
    // The run's end is told over this screen, and only when he closes it does the screen leave.
    if (road.isBeaten) tellEndOfRun(bound(this, [this] { leave(); }));
    if (road.isHaveSyccReward) ZR_LayerHuarongReward::offer(); // the card outlives the run
}

// To the way here, which tells him how far he has come if he hasn't heard it.
void ZR_NodeHuaRong::leave()
{
    // Put off because leave() is called from this window's own redraw and message handler, and
    // reopening the hub there could destroy the window in the middle of its code. Without a hub
    // above nothing happens.
    after(
        0,
        [this] {
            if (auto* hub = above<Hub>(this)) hub->reopen();
        },
        "end");
}

void ZR_NodeHuaRong::showWay(size_t i)
{
    const auto& road = huarong();
    const auto* there = road.getDungeonByID(road.ways[i]);
    // A stage that the table lacks leaves this way as it was drawn before.
    if (!there) return;
    const auto& [morale, drop, foe] = m_ways[i];
    const RewardLook look({RewardTempleteValue::Item, there->drop, 1});
    morale->setText(fillIn("士气+%d", there->addMorale));
    drop->setText(look.name, look.color());
    foe->setContent(make<ZR_NodeGerCard>(there->icon));
}

void ZR_NodeHuaRong::toggleJumpFight()
{
    if (MonthCard::getInstance()->isActive()) {
        ZR_EventData2::setJumpFight(!ZR_EventData2::isJumpFight());
        // The setting isn't a member of this window, so it asks for a redraw to bring the check
        // box up to date.
        return dirty();
    }
    ZR_Message::box({.title = "提示",
                     .text = "主公您不是月卡用户，是否进入月卡界面进行相关的查看",
                     .yes = "是",
                     .no = "否",
                     .then = [] { goTo(page::monthCard); }});
}

void tellEndOfRun(std::function<void()> then)
{
    auto& road = huarong();
    if (!road.isBeaten && !road.isOver) return;
    // The number and the cause are copied now, since the flags are cleared just below and the
    // window may be built later. With both flags cleared, a second call returns at the check
    // above, whichever screen makes it.
    hail([passed = road.passed(), isOver = road.isOver, then = std::move(then)] {
        return make<EndOfRun>(passed, isOver, then);
    });
    road.isBeaten = road.isOver = false;
}
