/*
 * Shows the king's contest in its two faces, the wait for a round with signing up and the round
 * being fought, from the state in the shared ZR_KingDataManager. Entering the contest makes the
 * server report each fight, and the same request is repeated whenever a round is due or over.
 * Rankings and reports are asked for first, and their windows open only when the answer has
 * brought something new. followRounds is shared with the report window, so the rounds also go on
 * while that one is in front.
 */
#include "contests/ZR_LayerKing.h"

#include "contests/ZR_LayerKingAddBuffer.h"
#include "contests/ZR_LayerKingRank.h"
#include "contests/ZR_LayerKingReport.h"
#include "contests/data/Messages.h"
#include "contests/widgets/FightRow.h"
#include "core/text/Text.h"
#include "player/data/Purchases.h"
#include "ui/Countdown.h"
#include "ui/ZR_LayerCommonHelp.h"
#include "ui/message/ZR_Message.h"

#include "engine/nodes/List.h"

static auto* contest() { return ZR_KingDataManager::getInstance(); }
static void lookIn() { contest()->cs_king_enter(); }

// Outside a fight the next question to the server is due at beginTime. During a fight the end
// can't be known ahead, so the time is unknown, and the finished round is noticed through
// isRoundOver() instead, with a question after a delay of 5.
void followRounds(ZR_LayerWindow* window)
{
    whenOver(window, contest()->state == ZR_KingDataManager::Fighting ? unknown : contest()->beginTime,
             lookIn);
    if (contest()->isRoundOver()) window->after(5, lookIn, "next round");
}

ZR_LayerKing::ZR_LayerKing()
{
    bindAll();
    click("onJoinClick", [] { contest()->cs_king_sign(); });
    click("onAddBuffClick", [this] { openOver(make<ZR_LayerKingAddBuffer>()); });
    click("onDetailClick", [this] {
        pushLayer(make<ZR_LayerCommonHelp>("xml/king_help_content.xml", "ccbfiles/gui_king_help.ccbi"));
    });
    click("onRankClick", [this] { showRanking(contest()->thisPeriod()); });
    click("onLastRankClick", [this] { showRanking(contest()->lastPeriodId); });
    click("onReportClick", [this] { showReport(); });
    click("onChargeClick", goCharge);
    click("onBattleClick", [] { ZR_Message::toast("所有名额已经饱满，下届请早。"); });

    on(message::kingContestWaits, [] {
        goTo(page::challenges);
        ZR_Message::toast("活动未开启");
    });
    follow<ZR_KingDataManager, ZR_RoleData>();
    open("ccbfiles/gui_main_king.ccbi");
    lookIn(); // from now on the server tells of each fight
}

void ZR_LayerKing::bindAll()
{
    BIND(m_pChapterTile, m_pRand, m_pFightDiscribe, m_pTimeStr, m_pGoing, m_pNodeGoing, m_pNodeJoin,
         m_pNodeNeedVip, m_pNodeFull, m_pNodeJoined, m_pScore, m_pRank, m_pAddBuff, m_pNodeLast, m_pLastRank,
         m_pLastRankName, m_pNowRank, m_pButton);
}

void ZR_LayerKing::showRanking(int period)
{
    // Period 0 comes from lastPeriodId during the very first edition, when there is no earlier
    // ranking to ask for.
    if (period == 0) return ZR_Message::toast("本届是首届，尚无上届排名");
    contest()->cs_king_rank(period);
    // The number held before the answer is kept in known. If the message comes but the ranking has
    // not been replaced, the numbers are equal and no window opens on old data. showReport uses
    // the same check with the report's number.
    expect(message::kingRanking, [this, known = contest()->ranking.number] {
        if (contest()->ranking.number != known) pushLayer(make<ZR_LayerKingRank>());
    });
}

void ZR_LayerKing::showReport()
{
    if (contest()->newestReports() == 0) return ZR_Message::toast("首轮未开战，尚无战报");
    // Starts with round 1, which is the first to have fights in any edition; the other rounds are
    // chosen in the report window.
    contest()->cs_king_history(contest()->newestReports(), 1);
    expect(message::kingFights, [this, known = contest()->report.number] {
        if (contest()->report.number != known) pushLayer(make<ZR_LayerKingReport>());
    });
}

void ZR_LayerKing::onResetWnd()
{
    const auto& king = *contest();
    const bool isFirst = king.lastPeriodId == 0, isFighting = king.state == ZR_KingDataManager::Fighting;
    const bool hasVip = ZR_RoleData::getInstance()->vipLevel >= ZR_KingDataManager::vipLimit;
    // lastPeriodId counts finished editions, so the present one is one higher: after edition 4 the
    // title names the 5th. Zero means that this is the first, and the fields about the last
    // edition show dashes.
    m_pChapterTile->setText(fillIn("第%d届 皇权争霸战", king.lastPeriodId + 1));
    m_pRand->setText(fillIn("第%d轮", king.round));
    m_pLastRank->setText(isFirst ? "--" : fillIn("第%d届", king.lastPeriodId));
    m_pLastRankName->setText(isFirst || king.lastChampion.empty() ? "--" : king.lastChampion);
    m_pNowRank->setText(hasVip ? ZR_KingDataManager::standing(king.myLastRank) : "--");
    m_pButton->title()->setText(king.newestReports() == king.thisPeriod() ? "本届战报" : "上届战报");
    m_pScore->setText(std::to_string(king.score));
    m_pRank->setText(king.round == 1 ? "-" : std::to_string(king.myCurRank));
    m_pAddBuff->setText(fillIn("+%d%%战斗力", king.bufferLevel * 10));

    // Outside a fight exactly one of the four nodes below is visible. Too low a VIP level goes
    // first, then having joined, and then the sign-up state decides between joining and being
    // full. During a fight all four are hidden. A new condition has to keep these cases exclusive.
    const bool waits = !isFighting && hasVip, signsUp = king.state == ZR_KingDataManager::SignUp;
    m_pNodeNeedVip->setVisible(!isFighting && !hasVip);
    m_pNodeJoined->setVisible(waits && king.isJoin);
    m_pNodeJoin->setVisible(waits && !king.isJoin && signsUp);
    m_pNodeFull->setVisible(waits && !king.isJoin && !signsUp);
    m_pFightDiscribe->setText(isFighting ? "战斗进行中" : "战斗开始倒计时");
    m_pTimeStr->setVisible(!isFighting);
    m_pGoing->setVisible(isFighting);
    m_pNodeLast->setVisible(!isFighting);
    m_pNodeGoing->setVisible(isFighting);
    arrange(); // rows that are in sight at once show what is new

    followRounds(this);
    // The live list is filled only while the round is fought, and the clock runs only while
    // waiting, matching the nodes made visible above.
    if (isFighting)
        showFights(*m_pNodeGoing, contest()->fights, [](auto& fight) { contest()->cs_king_replay(fight); });
    else
        countDown(m_pTimeStr.get(), king.beginTime);
}
