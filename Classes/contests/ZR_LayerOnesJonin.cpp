/*
 * Leads through the time before the last eight are drawn up: signing up, the first fights and the
 * lists that come of them. Caption, clock, button and nodes are all derived from the status in the
 * shared ZR_OnesData, together with isPreOver, which splits the phase of the first fights into the
 * fighting itself and the wait for the main contest. Requests only ask the server; the followed
 * data then redraws the window. Once the lists phase begins, the hub is told to reopen and this
 * window gives way.
 */
#include "contests/ZR_LayerOnesJonin.h"

#include "contests/ZR_LayerOnesRankList.h"
#include "contests/data/Messages.h"
#include "contests/widgets/FightRow.h"
#include "contests/widgets/NameRows.h"
#include "core/text/Text.h"
#include "player/data/ZR_RoleData.h"
#include "player/widgets/Hub.h"
#include "ui/Countdown.h"
#include "ui/ZR_LayerCommonHelp.h"
#include "ui/message/ZR_Message.h"

#include "engine/nodes/List.h"

static auto* contest() { return ZR_OnesData::getInstance(); }

ZR_LayerOnesJonin::ZR_LayerOnesJonin()
{
    BIND(m_pOnesTitle, m_pTimeTick, m_pLabelDes, m_pNodeSign, m_pLabelSignLimit, m_pButton, m_pSigned,
         m_pNodeNow, m_pNodeGoing, m_pNodeLive, m_pNodeOver);
    click("onJoinClick", [] { contest()->cs_cross_sign(); });
    for (const auto& [button, list] : {std::pair("onLastSkyClick", ZR_OnesData::LastSky),
                                       {"onLastEarthClick", ZR_OnesData::LastEarth},
                                       {"onSkyClick", ZR_OnesData::ThisSky},
                                       {"onEarthClick", ZR_OnesData::ThisEarth}})
        click(button, [this, list] {
            // The names are filled by the answer, so the window waits for it, and an empty list
            // opens nothing.
            contest()->cs_cross_view_list(list);
            expect(message::onesNames, [this] {
                if (!contest()->names.lords.empty()) pushLayer(make<ZR_LayerOnesRankList>());
            });
        });
    click("onDetailClick", [this] {
        pushLayer(
            make<ZR_LayerCommonHelp>("xml/kingsever_help_content.xml", "ccbfiles/gui_kingsever_help.ccbi"));
    });

    on(message::onesContest, [] {
        if (contest()->status == ZR_OnesData::Closed) ZR_Message::toast("活动尚未开启");
    });
    // The signature is played on the message and not on the click, so it appears only once isSign
    // confirms it.
    on(message::signUpForOnes, [this] {
        if (contest()->isSign) play("signed");
    });
    follow<ZR_OnesData>();
    open("ccbfiles/gui_main_kingsever1.ccbi");
    contest()->cs_cross_enter(contest()->lastType);
    if (!contest()->isNews()) contest()->cs_cross_info(ZR_OnesData::Sky);
}

void ZR_LayerOnesJonin::onResetWnd()
{
    const auto& ones = *contest();
    // Counterpart of the check in ZR_LayerOnesFight: the two test isBeforeLists() the opposite
    // way, so that for any state just one of them stays. The change waits until this redraw is
    // done.
    if (!ones.isBeforeLists()) // the other window's turn; the hub knows which one it is
        return after(
            0, [this] { above<Hub>(this)->reopen(); }, "change");

    m_pOnesTitle->setText(fillIn("第%d届 问鼎预选赛", ones.sessionID));
    m_pLabelDes->setText(caption());
    // The first fights have no clock, as their end is told by the data. When isPreOver is set the
    // status is still FirstFights, but phaseEnd is used again, now for the start of the main
    // contest.
    const bool isFighting = ones.status == ZR_OnesData::FirstFights && !ones.isPreOver;
    m_pTimeTick->setVisible(ones.isAllServerOK && ones.phaseEnd && !isFighting);
    countDown(m_pTimeTick, ones.phaseEnd, {}, "%s",
              [](int64_t left) { return daysOrClock(left, "%d天", 1); });
    // When the phase runs out, the data is requested again. During the fights, or while servers
    // are being synchronised, phaseEnd is not relied on and the time is unknown.
    whenOver(this, ones.isAllServerOK && !isFighting ? ones.phaseEnd : unknown,
             [] { contest()->cs_cross_info(ZR_OnesData::Sky); });
    showSignUp();
    showLists();
}

// Missing servers come before any status. Among these, first fights without a phase end read as
// waiting for the others' results, and all else as synchronising. The default covers the sign-up
// phase, whose text is the time left for it.
std::string ZR_LayerOnesJonin::caption()
{
    const auto& ones = *contest();
    const bool waitsForResults = ones.status == ZR_OnesData::FirstFights && ones.phaseEnd == 0;
    if (!ones.isAllServerOK) return waitsForResults ? "等待其他服务器结果" : "正在同步其他服务器";
    switch (ones.status) {
    case ZR_OnesData::BeforeSignUp: return "距离报名开始时间还剩";
    case ZR_OnesData::BeforeFirstFights: return "距离预选赛开始还剩";
    case ZR_OnesData::FirstFights: return ones.isPreOver ? "正赛开始倒计时" : "预选赛进行中";
    default: return "报名剩余时间";
    }
}

void ZR_LayerOnesJonin::showSignUp()
{
    const auto& ones = *contest();
    // The button and the signed mark exclude each other through isSign. The mark outlasts the
    // button, for it stays until the first fights begin, while signing is possible only in the
    // SignUp phase.
    const bool canSign = ones.status == ZR_OnesData::SignUp && !ones.isSign;
    const bool waits = ones.status == ZR_OnesData::SignUp || ones.status == ZR_OnesData::BeforeFirstFights;
    const bool hasSigned = waits && ones.isSign;
    const int level = ZR_RoleData::getInstance()->openLevel(Feature::OnesSignUp);
    m_pButton->setVisible(canSign);
    m_pSigned->setVisible(hasSigned);
    const bool isFighting = ones.status == ZR_OnesData::FirstFights && !ones.isPreOver;
    m_pLabelSignLimit->setText(canSign      ? fillIn("%d级以上主公可报名参加", level)
                               : hasSigned  ? "已报名"
                               : isFighting ? "群雄激战，战报即将传来"
                                            : "");
}

// Chooses between the sign-up part, the live fights and the finished lists. Live fights hide the
// sign-up part at once. If the first fights are over while some are still listed as live, the
// lists wait until those are gone, though m_pNodeNow already shows.
void ZR_LayerOnesJonin::showLists()
{
    const auto& ones = *contest();
    const bool isLive = !ones.live.empty();
    const bool isOver = ones.status == ZR_OnesData::FirstFights && ones.isPreOver;
    m_pNodeSign->setVisible(!isLive && !isOver);
    m_pNodeNow->setVisible(isOver);
    m_pNodeLive->setVisible(isLive);
    m_pNodeOver->setVisible(isOver && !isLive);
    showFights(*m_pNodeGoing, contest()->live, [](auto& fight) { contest()->cs_cross_replay(fight, true); });
    showNames(*m_pNodeOver, {{"进入天榜的主公", ones.sky}, {"进入地榜的主公", ones.earth}});
}
