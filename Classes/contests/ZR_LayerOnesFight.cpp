/*
 * Shows the last eight on one of two lists, with the stage, the clock, the duels and the lord the
 * player supports. All of it comes from the shared ZR_OnesData; switching lists or reaching the
 * end of a phase sends a request, and the new data redraws the window. The stage decides how many
 * replays can be opened, and the fights are arranged by OnesBracket both for drawing and for
 * finding the duel that was clicked. Before the lists exist this window gives way to another one
 * through the hub.
 */
#include "contests/ZR_LayerOnesFight.h"

#include "contests/ZR_LayerOnesReplay.h"
#include "contests/ZR_LayerOnesReport.h"
#include "contests/ZR_LayerOnesSupport.h"
#include "contests/data/Messages.h"
#include "contests/widgets/LordHead.h"
#include "core/text/Text.h"
#include "player/widgets/Hub.h"
#include "ui/Countdown.h"
#include "ui/ZR_LayerCommonHelp.h"
#include "ui/message/ZR_Message.h"

static auto* contest() { return ZR_OnesData::getInstance(); }

ZR_LayerOnesFight::ZR_LayerOnesFight() : BracketWindow([this](int place) { watch(place); })
{
    bindAll();
    for (const auto& [button, list] :
         {std::pair("onSkyClick", ZR_OnesData::Sky), {"onEarthClick", ZR_OnesData::Earth}})
        click(button, [list] {
            // The list already shown is not asked for again.
            if (contest()->lastType != list) contest()->cs_cross_info(list, 15);
        });
    click("onDetailClick", [this] {
        pushLayer(
            make<ZR_LayerCommonHelp>("xml/kingsever_help_content.xml", "ccbfiles/gui_kingsever_help.ccbi"));
    });
    click("onPreClick", [this] { showHistory(ZR_OnesData::Preliminary); });
    click("onEightClick", [this] {
        const int status = contest()->status;
        // In these two phases the eight have not fought yet, so there is no history to request.
        if (status == ZR_OnesData::FindsEight || status == ZR_OnesData::BeforeEight)
            return ZR_Message::toast("还没产生战斗结果。");
        showHistory(contest()->lastType == ZR_OnesData::Sky ? ZR_OnesData::SkyFights
                                                            : ZR_OnesData::EarthFights);
    });
    click("onPriceClick", [this] {
        contest()->cs_cross_price_list();
        expect(message::onesSupporters, [this] { pushLayer(make<ZR_LayerOnesSupport>()); });
    });
    click("onBetResultClick", [] {
        const auto& ones = *contest();
        ZR_Message::toast(ones.supportName.empty()
                              ? "主公您尚未参与竞猜"
                              : fillIn("主公支持%s，已投入%d银两", ones.supportName, ones.supportPrice));
    });

    follow<ZR_OnesData>();
    open("ccbfiles/gui_main_kingsever.ccbi");
    // Enters with the list seen last. Unless the data counts as news, that list is also requested,
    // since entering alone would leave the window without it.
    contest()->cs_cross_enter(contest()->lastType);
    if (!contest()->isNews()) contest()->cs_cross_info(contest()->lastType);
}

void ZR_LayerOnesFight::bindAll()
{
    BIND(m_pTitle, m_pTimeCount, m_pDes, m_pRound, m_pSkyButton, m_pEarthButton, m_pSupport, m_pSupported);
}

void ZR_LayerOnesFight::showHistory(uint8_t kind)
{
    contest()->cs_cross_history(kind);
    // Opens the report only if the answer has replaced the history; with an unchanged number the
    // message has brought nothing to show.
    expect(message::onesFights, [this, known = contest()->history.number] {
        if (contest()->history.number != known) pushLayer(make<ZR_LayerOnesReport>());
    });
}

void ZR_LayerOnesFight::watch(int place)
{
    // Places count from one and duels from zero, so place 1 opens duels[0]. The bracket is built
    // afresh from the current fights, and a duel that hasn't been fought is null. The window gets
    // the duel itself, not a pointer into the bracket.
    const auto* duel = OnesBracket(contest()->fights).duels[size_t(place - 1)];
    if (!duel) return ZR_Message::toast("没有战报");
    pushLayer(make<ZR_LayerOnesReplay>(*duel));
}

void ZR_LayerOnesFight::onResetWnd()
{
    const auto& ones = *contest();
    // The change is put off with after() rather than made in the middle of a redraw. The early
    // return also matters for what follows: showStage indexes its table by status and needs one
    // from FindsEight on.
    if (ones.isBeforeLists()) // the other window's turn; the hub knows which one it is
        return after(
            0, [this] { above<Hub>(this)->reopen(); }, "change");

    m_pTitle->setText(ones.sessionID ? fillIn("第%d届 问鼎", ones.sessionID) : "问鼎");
    m_pSkyButton->setSelected(ones.lastType == ZR_OnesData::Sky);
    m_pEarthButton->setSelected(ones.lastType != ZR_OnesData::Sky);
    const bool supports = !ones.supportName.empty();
    showFavourite(supports ? ones.supportName + serverMark(int(ones.supportServerID)) : "",
                  ones.supportPrice);
    m_pSupport->setVisible(ones.canSupport());
    m_pSupported->setVisible(!ones.canSupport());
    showStage();
    showDuels();
}

// Shows where the contest stands and opens the replays that go with it. The deadline passed to
// whenOver makes the window ask for the list again when the phase ends; while other servers are
// still being synchronised it is unknown.
void ZR_LayerOnesFight::showStage()
{
    struct Stage {
        const char* name;
        int lastReplay;
    };
    constexpr Stage over{"本届已结束", 7};
    // One entry for each status, in order from FindsEight, so a status five above it reads the
    // entry at index 5, the semi-finals with 4 replays. The numbers follow the bracket: four duels
    // are done after the quarter-finals, six after the semi-finals and seven after the final. A
    // change in the order of the statuses must be repeated here.
    constexpr Stage stages[] = {
        {"八强资格争夺战", 0}, {"距离八强资格争夺战", 0}, {"距离四强赛", 0}, {"四强赛", 0}, {"距离半决赛", 4},
        {"半决赛", 4},         {"距离决赛", 6},           {"决赛", 6}};
    const auto& ones = *contest();
    const Stage stage = ones.isOver() ? over : stages[ones.status - ZR_OnesData::FindsEight];
    // Without any fights the replays stay shut, whatever the stage says, and a contest that is
    // over reads as not yet opened rather than ended.
    const bool hasBeen = !ones.fights.empty();
    showReplays(hasBeen ? stage.lastReplay : 0);
    m_pRound->setText(!ones.isAllServerOK         ? "正在同步其他服务器"
                      : ones.isOver() && !hasBeen ? "活动尚未开启"
                                                  : stage.name);
    m_pDes->setVisible(ones.isAllServerOK && !ones.isOver());
    // A phase end of zero means that there is no time to count to, so the clock is hidden while
    // the caption may stay.
    m_pTimeCount->setVisible(m_pDes->visible() && ones.phaseEnd);
    countDown(m_pTimeCount, ones.phaseEnd, {}, "%s",
              [](int64_t left) { return daysOrClock(left, "%d天后", 1); });
    whenOver(this, ones.isAllServerOK ? ones.phaseEnd : unknown,
             [] { contest()->cs_cross_info(contest()->lastType); });
}

void ZR_LayerOnesFight::showDuels()
{
    const auto& ones = *contest();
    const bool hasEight = ones.isOver() || ones.status >= ZR_OnesData::BeforeQuarterFinals;
    const OnesBracket bracket(ones.fights);
    std::vector<Place> places;
    // A head with uid 0 still takes its place, with no picture, so that the lords after it don't
    // move up into the wrong spot of the bracket.
    if (hasEight)
        for (const auto& [lord, wins] : bracket.heads)
            places.push_back({lord->uid ? lordHead(*lord) : nullptr, wins});
    showEight(places);

    // The last duel is the final. It is read only once the contest is over, and both the missing
    // duel and the missing winner lead to an empty champion.
    const auto* final = ones.isOver() ? bracket.duels.back() : nullptr;
    const auto* champion = final ? final->getWinner() : nullptr;
    showChampion(champion ? lordHead(*champion, true) : nullptr, champion ? champion->name : "",
                 ones.lastType);
}
