/*
 * Shows one of the two raids and lets the lord strike, recover, beat the drum, call for help and
 * read the rankings. A button sends a request through the raid's data; answers come back as
 * messages or as changed data, after which onResetWnd draws everything again. Once a second goOn
 * checks whether the army has become able to strike. What depends on the raid's state stays hidden
 * until m_isKnown is set. A derived screen adds its own clicks and then calls start(), which opens
 * the layout and sends the first request.
 */
#include "raids/RaidScreen.h"

#include "battle/widgets/Digits.h"
#include "core/text/Text.h"
#include "player/data/Lord.h"
#include "player/data/Pages.h"
#include "player/data/ZR_RoleData.h"
#include "player/widgets/Price.h"
#include "raids/RaidReport.h"
#include "ui/Countdown.h"
#include "ui/Hail.h"
#include "ui/message/ZR_Message.h"

#include "engine/nodes/Action.h"

namespace {

class Foe : public View
{
public:
    explicit Foe(RaidPlace place) { open(layoutOf(place, "obj_%s_boss")); }
};

// How hard the drum is to be beaten.
class ZR_LayerHuLaoAddBuff : public ZR_LayerWindow
{
public:
    explicit ZR_LayerHuLaoAddBuff(RaidPlace place)
    {
        constexpr const char* beats[] = {"onBufferOneClick", "onBufferTowClick", "onBufferThreeClick"};
        // The index is captured by value, since the click comes long after the loop. The strengths
        // sent are 1 to 3, and the window closes without waiting for an answer.
        for (uint8_t i = 0; i < 3; ++i)
            click(beats[i], [this, place, i] {
                raidOf(place).cs_buff(i + 1);
                popLayer();
            });
        click("onDetailCloseClick", [this] { popLayer(); });
        BIND(m_pPrice);
        follow<ZR_RoleData>();
        open(layoutOf(place, "gui_%s_addbuff"));
    }

    void onResetWnd() override
    {
        constexpr int silver = 10000;
        // The first beat is paid in coin, the other two in gold. Following the role data keeps the
        // display right when his means change while the window is open.
        showPrice(*m_pPrice[0], silver, ZR_RoleData::getInstance()->coin >= silver);
        showGoldPrice(*m_pPrice[1], 10);
        showGoldPrice(*m_pPrice[2], 50);
    }

private:
    std::array<Ref<Label>, 3> m_pPrice;
};

// The drum before the foe.
class Drum : public ZR_LayerWindow
{
public:
    explicit Drum(RaidPlace place) : m_place(place)
    {
        BIND(m_pBuffNum, m_pWillDo, m_pDone);
        click("onAddBuffClick", [this] { beat(); });
        const auto& messages = raidOf(place).kind.messages;
        // m_power still holds what was drawn last, so a greater number in the data means that the
        // drum has just been beaten: 20 shown and 30 in the data plays the animation. This has to
        // run before the redraw, which makes both equal.
        on({messages.drum, messages.drums}, [this] {
            if (raidOf(m_place).buffNum > m_power) play("add");
        });
        follow<ZR_EventManager>();
        open(layoutOf(place, "obj_%s_addbuff"));
    }

    void onResetWnd() override
    {
        const auto& raid = raidOf(m_place);
        m_power = raid.buffNum;
        m_pBuffNum->setText(fillIn("+%d%%", m_power));
        m_pDone->setVisible(raid.isBuffed);
        m_pWillDo->setVisible(!raid.isBuffed);
    }

private:
    void beat()
    {
        if (raidOf(m_place).isBuffed) return ZR_Message::toast("每次活动结束前，只能擂鼓1次。");
        // The drum is only a part of the screen, so the window is opened by the screen above it,
        // whose sub-layer it becomes.
        if (auto* screen = above<RaidScreen>(this)) screen->openOver(make<ZR_LayerHuLaoAddBuff>(m_place));
    }

    const RaidPlace m_place;
    int m_power = 0; // that it shows
    Ref<Label> m_pBuffNum;
    Ref<Node> m_pWillDo, m_pDone;
};

// What another lord has just done.
class ZR_NodeHulaoDamage : public View
{
public:
    explicit ZR_NodeHulaoDamage(const ZR_EventHarm& hit)
    {
        Ref<Label> m_pAttackName;
        Ref<Node> m_pNumber;
        BIND(m_pAttackName, m_pNumber);
        open("ccbfiles/obj_hulao_damage.ccbi");
        m_pAttackName->setText(shortName(hit.name));
        m_pNumber->add(digits("-" + std::to_string(hit.harm), {255, 0, 0}));
        // The number takes itself away after 1.3 seconds, so showHits needn't keep track of it.
        run(wait(1.3f) + removeSelf());
    }
};

// Others come to help, for gold.
class Reinforcements : public ZR_LayerWindow
{
public:
    explicit Reinforcements(RaidPlace place)
    {
        click("onOfflineClick", [place] { raidOf(place).cs_offline_play(); });
        click("onYuanJunDetailCloseClick", [this] { popQuietly(); });
        onYes(raidOf(place).kind.messages.callOthers, [this] { popQuietly(); });
        BIND(m_pOfflineCost);
        follow<ZR_RoleData>();
        open("ccbfiles/gui_nanman_addbuffreinforcements.ccbi");
    }

    void onResetWnd() override { showGoldPrice(*m_pOfflineCost, 50); }

private:
    Ref<Label> m_pOfflineCost;
};

}

std::string layoutOf(RaidPlace place, std::string_view file)
{
    // The joined path is itself the pattern, so the file name must hold exactly one %s and no
    // other percent sign.
    return fillIn("ccbfiles/" + std::string(file) + ".ccbi", raidOf(place).kind.layouts);
}

RaidScreen::RaidScreen(RaidPlace place) : m_place(place)
{
    BIND(m_pChapterTile, m_pNodeKnown, m_pTimeStart, m_pAutoRellifeTime, m_pRelifeCost, m_pBossLevel,
         m_pBossBlood, m_pBloodBar, m_pNowTotalDamage, m_pNowRank, m_pNodeBoss, m_pNodeAddBuff, damagezone,
         m_pNotAcive, m_pNodeActive, m_pNodeLife, m_pNodeDie, m_pAutoVip, m_pAutoFight, m_pWillDoYuanJun,
         m_pDoneYuanJun);
    click("onBattleClick", [this] { raid().cs_fight(); });
    click("onRelifeClick", [this] { raid().cs_reborn(); });
    click("onAutoBattleClick", [this] { toggleAutoFight(); });
    click("onReportClick", [this] { toggleRank(); });
    click("onReportClick2", [this] { toggleRank(); });
    click("onPreReportClick", [this] { lookBack(); });
    click("downinfoClose", [] { goTo(page::challenges); });

    const auto& messages = raid().kind.messages;
    on(messages.come, [this] { m_isKnown |= !raid().isOpen; }); // else its state follows
    on(messages.state, [this] { m_isKnown = true; });
    // Without this, an army that recovers between two ticks would look as if it had been ready all
    // along, and goOn wouldn't let it strike again.
    onYes(messages.fight, [this] { m_isReady = false; });
    on(messages.over, [this] { raid().cs_open(); }); // when is the next one?
    // The news may be about either raid. The address tells them apart, as raid() refers to the one
    // object inside the manager.
    on<RaidHits>([this](const RaidHits& news) {
        if (news.raid == &raid()) showHits(news.hits);
    });
}

void RaidScreen::start()
{
    follow<ZR_EventManager, ZR_RoleData>();
    open(layoutOf(m_place, "gui_main_%s"));
    m_foe = make<Foe>(m_place);
    // The foe and the drum go into nodes that are there only once the layout is open.
    m_pNodeBoss->setContent(m_foe);
    m_pNodeAddBuff->setContent(make<Drum>(m_place));
    m_pChapterTile->setText(getText(raid().kind.name));
    every("army", 1, [this](float) { goOn(); });
    raid().cs_open(30);
}

void RaidScreen::onResetWnd()
{
    const auto& raid = this->raid();
    m_pNodeKnown->setVisible(m_isKnown);
    // Before the raid begins curHp isn't used: the foe is shown with his whole life and a full
    // bar.
    const uint32_t life = raid.isOpen ? raid.curHp : raid.maxHp;
    m_pBossLevel->setText(std::to_string(raid.bossLevel));
    m_pBossBlood->setText(formatBigNumber(life) + "/" + formatBigNumber(raid.maxHp));
    m_pBloodBar->setPercent(raid.isOpen ? percentOf(life, raid.maxHp) : 100);
    m_pWillDoYuanJun->setVisible(!raid.isOfflinePlay);
    m_pDoneYuanJun->setVisible(raid.isOfflinePlay);
    m_pNotAcive->setVisible(!raid.isOpen);
    m_pNodeActive->setVisible(raid.isOpen);
    if (raid.isOpen)
        showBattle(raid);
    else
        countDown(m_pTimeStart.get(), raid.beginTime);
    // There is no moment to wait for while the state is unknown or the raid is running. Otherwise
    // the beginning is awaited, and then the state is asked for again.
    whenOver(this,
             !m_isKnown    ? unknown
             : raid.isOpen ? never
                           : raid.beginTime,
             [this] { this->raid().cs_open(); });
    if (m_isKnown && raid.ending) // else it may be that of a raid before
        hail([place = m_place, ending = *std::exchange(this->raid().ending, {})] {
            return make<RaidEnding>(place, ending);
        });
}

void RaidScreen::showBattle(const ZR_EventData& raid)
{
    m_pNowTotalDamage->setText(fillIn("累计伤害:%s", harmText(raid.curHarm, raid.maxHp)));
    m_pNowRank->setText(fillIn("当前排名:%d", raid.curRank));
    m_pAutoVip->setVisible(raid.canAutoFight());
    m_pAutoFight->setSelected(raid.isAutoFight());
    m_pNodeLife->setVisible(raid.isRested());
    m_pNodeDie->setVisible(!raid.isRested());
    countDown(m_pAutoRellifeTime.get(), raid.rebornTime);
    showGoldPrice(*m_pRelifeCost, 20);
}

// The army strikes by itself as soon as it can: when the raid begins, and when it has rested or needn't any longer.
void RaidScreen::goOn()
{
    auto& raid = this->raid();
    const bool isReady = m_isKnown && raid.isOpen && raid.isOnline && raid.isRested();
    // Only the change from not ready to ready goes on from here. While the army stays ready, each
    // further tick ends here, so one rest leads to one automatic strike and not to one a second. A
    // change to not ready is merely remembered.
    if (std::exchange(m_isReady, isReady) == isReady || !isReady) return;
    dirty();
    if (raid.isAutoFight()) raid.cs_fight(raid.kind.patience);
}

void RaidScreen::toggleAutoFight()
{
    const auto& raid = this->raid();
    raid.setAutoFight(!raid.isAutoFight());
    // Forgetting the readiness makes goOn treat a rested army as newly ready, so that switching on
    // strikes at once. When switched off, goOn finds isAutoFight false and sends nothing.
    m_isReady = false;
    goOn();
    dirty();
}

void RaidScreen::toggleRank()
{
    // The same button closes what lies open over the screen. Otherwise the window is made only
    // when the standing has come, since it reads the harms just once, in its constructor.
    if (ZR_LayerWindow* rank = getSubLayer()) return rank->popQuietly();
    raid().cs_cur_info();
    expect(raid().kind.messages.currentStanding, [this] { openOver(make<ZR_NodeHuLaoReport>(m_place)); });
}

void RaidScreen::lookBack()
{
    raid().cs_last_info();
    expect(raid().kind.messages.lastReport, [this] {
        // Level 0 stands for no raid before, so the screen stays and only a toast is shown.
        if (raid().lastReport.bossLevel == 0) return ZR_Message::toast("没有战报");
        replaceLayer(make<ZR_NodeHuLaoPreReport>(m_place));
    });
}

// One after the other, to the left and to the right: each has risen out of the way when the next one comes on its side.
// Where many have struck, they come faster, and in rows from above, so that none rises into another.
void RaidScreen::showHits(const std::vector<ZR_EventHarm>& hits)
{
    constexpr size_t usual = 8;
    constexpr float untilMore = 2.8f, rowHeight = 36;
    if (!onStage()) return; // he is fighting
    const size_t rows = hits.size() > usual ? 3 : 1;
    // Up to 8 hits come 0.35 seconds apart in one row. From 9 on there are three rows and at most
    // 0.22 seconds between hits; 20 hits get 2.8 / 20 = 0.14, so that all of them start within 2.8
    // seconds.
    const float pause = std::min(rows > 1 ? 0.22f : 0.35f, untilMore / float(hits.size()));
    for (size_t i = 0; i < hits.size(); ++i) {
        const auto [width, height] = damagezone->size();
        // Even hits go left, odd ones right, and each pair shares a row. With three rows, hits 0
        // and 1 are raised by 72, hits 2 and 3 by 36, hits 4 and 5 by 0, and hit 6 starts at the
        // top again. With one row nothing is added.
        const Point place{width * (i % 2 ? 0.8f : 0.2f),
                          height * 0.2f + rowHeight * float(rows - 1 - i / 2 % rows)};
        // The hit is copied into the closure, because it runs later, when the list that came with
        // the news may be gone.
        run(wait(pause * float(i)) + call([this, hit = hits[i], place] {
                const auto number = make<ZR_NodeHulaoDamage>(hit);
                number->setPosition(place.x, place.y);
                damagezone->add(number);
                m_foe->play("beattack");
            }));
    }
}

ZR_NodeHuLao::ZR_NodeHuLao() : RaidScreen(&ZR_EventManager::hulao)
{
    // This click is added before start(), because the base constructor runs first and can't know
    // it; that is why it doesn't open the layout itself.
    click("onOfflineClick", [this] { raid().cs_offline_play(); });
    start();
}

ZR_NodeNanMan::ZR_NodeNanMan() : RaidScreen(&ZR_EventManager::nanman)
{
    click("onYuanJunAddBuffClick", [this] {
        // Help can be called once in a raid, so the window with the price doesn't even open
        // afterwards.
        if (raid().isOfflinePlay) return ZR_Message::toast("每次活动结束前，只能援助1次。");
        openOver(make<Reinforcements>(&ZR_EventManager::nanman));
    });
    start();
}
