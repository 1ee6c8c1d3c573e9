/*
 * Shows the union war before and after its battle: the times of its course, and either the way to
 * sign up or the last result. Which of them is seen follows from the manager's phase(), which
 * moves on with the server's time, so the window compares it each second with the m_phase it last
 * drew. During the battle showGuild() draws nothing, and goOn() leads back to the hall.
 */
#include "guild/war/ZR_LayerUnionWar.h"

#include "guild/data/ZR_GuildDataManager.h"
#include "player/data/ZR_ServerList.h"

#include "core/text/Text.h"
#include "ui/Countdown.h"
#include "ui/message/ZR_Message.h"

using Phase = ZR_UnionWarDataManager::Phase;

ZR_LayerUnionWar::ZR_LayerUnionWar()
{
    BIND(m_pNodePre, m_pNodePreSign, m_pNodePreSigned, m_pNodeResult, m_pReport, m_pSpritePre,
         m_pSpriteResult, m_pNodeWin, m_pNodeFail, m_pNodeEqual, m_pPreStart, m_pPreEnd, m_pWarTime,
         m_pResultTime, m_pUnionName1, m_pGetStar1, m_pUnionName2, m_pGetStar2, m_pLabelScore,
         m_pLabelNowScore, m_pLabelRank);
    click("onSignClick", [this] { sign(); });
    open("ccbfiles/gui_coalitionlist_warfare.ccbi");
    every("clock", 1, [this](float) { // the war goes on without a word from the server
        if (int(war()->phase()) != m_phase) dirty();
    });
}

void ZR_LayerUnionWar::sign()
{
    constexpr int tooFew = 50000024;
    if (int(ZR_GuildDataManager::getInstance()->guild.GuildMemberArray.size()) < war()->SignNeedNum)
        return ZR_Message::toast(fillIn(getText(tooFew), war()->SignNeedNum));
    war()->cs_family_fight_sign();
}

void ZR_LayerUnionWar::showGuild()
{
    const Phase phase = war()->phase();
    m_phase = int(phase);
    // goOn() closes this window, so it is put off until showGuild() has returned. m_phase is
    // already set by then, which keeps the clock from marking the window again.
    if (phase == Phase::Battle)
        return after(
            0, [this] { goOn(); }, "go on");
    const bool isOver = phase > Phase::Battle;
    m_pSpritePre->setVisible(phase == Phase::SignUp || phase == Phase::Pairing);
    m_pSpriteResult->setVisible(isOver);
    m_pNodePre->setVisible(!isOver);
    m_pNodeResult->setVisible(isOver);
    showTimes();
    isOver ? showResult() : showSignUp();
}

void ZR_LayerUnionWar::showTimes()
{
    // A war that takes less than a day from sign-up to result shows hours and minutes, a longer
    // one month and day: 20 hours are 72000 seconds and give the former, two days are 172800 and
    // give the latter.
    const bool isWithinADay = war()->ResultTime - war()->PreBeginTime < 86400;
    const char* format = isWithinADay ? "%H:%M" : "%-m.%-d";
    m_pPreStart->setText(dateText(format, war()->PreBeginTime));
    m_pPreEnd->setText(dateText(format, war()->PreEndTime));
    m_pWarTime->setText(dateText(format, war()->BattleTime));
    m_pResultTime->setText(dateText(format, war()->ResultTime));
}

void ZR_LayerUnionWar::showSignUp()
{
    const Phase phase = war()->phase();
    const bool isOfficer = ZR_GuildDataManager::getInstance()->isOfficer();
    const bool canSign = phase == Phase::SignUp && isOfficer && !war()->IsSign;
    m_pNodePreSign->setVisible(canSign);
    m_pNodePreSigned->setVisible(!canSign);
    // IsSign is asked before SignUp, so a guild that has signed keeps that text while it is being
    // paired. The third text is left for members who aren't officers, as an officer sees the
    // button then.
    m_pNodePreSigned->setText(phase == Phase::Before   ? "报名尚未开始"
                              : war()->IsSign          ? "战书已下，静候对手"
                              : phase == Phase::SignUp ? "静候盟主下战书"
                                                       : "报名已经结束");
}

void ZR_LayerUnionWar::showResult()
{
    // Must come before the loop below, which shows the mark: a mark already visible means that the
    // victory has been played, and a redraw doesn't play it again.
    if (war()->FightResult == ZR_UnionWarDataManager::Won && !m_pNodeWin->visible()) play("result");
    struct {
        Node* mark;
        int score;
    } const outcomes[] = {
        {m_pNodeWin, war()->WinScore}, {m_pNodeFail, war()->LoseScore}, {m_pNodeEqual, war()->EqScore}};
    // result counts up from Won, so the outcomes must stand in the order of the manager's
    // constants.
    for (int result = ZR_UnionWarDataManager::Won; const auto& outcome : outcomes) {
        const bool isThis = war()->FightResult == result++;
        outcome.mark->setVisible(isThis);
        if (isThis) m_pLabelScore->setText(fillIn(getText(50000003), outcome.score));
    }
    m_pReport->setVisible(war()->phase() == Phase::Result);
    m_pUnionName1->setText(unionName(50000002, ZR_GuildDataManager::getInstance()->guild.GuildName,
                                     uint32_t(ZR_ServerList::getInstance()->nowServerID)));
    m_pUnionName2->setText(unionName(50000002, war()->EnemyUnionName, war()->EnemySeverID));
    m_pGetStar1->setText(std::to_string(war()->Win_Star));
    m_pGetStar2->setText(std::to_string(war()->Em_Star));
    m_pLabelNowScore->setText(fillIn(getText(50000004), war()->ScoreCount));

    enum { Fallen = 50000005, Same, Risen };
    const uint32_t before = war()->OldRank, now = war()->Now_Rank;
    const auto place = [](uint32_t rank) { return rank ? rank : UINT32_MAX; }; // 0: below all others
    // Lower ranks are better. From 30 to 12 has risen; from 0 to 50 too, as UINT32_MAX isn't below
    // 50; from 50 to 0 has fallen. Equality is tested first, so 0 to 0 is the same.
    const int change = before == now ? Same : place(before) < place(now) ? Fallen : Risen;
    const auto rank = [](uint32_t rank) { return rank ? std::to_string(rank) : "未上榜"; };
    m_pLabelRank->setText(fillIn(getText(change), rank(before), rank(now)));
}
