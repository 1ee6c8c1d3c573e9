/*
 * Two windows that lead to each other: one has a panel for each kind of daily reward and a button
 * that fetches all, the other lists every step of a single kind. Each replaces the other instead
 * of lying on top, so closing either leaves both. Their contents are built anew from DailyRewards
 * in onResetWnd.
 */
#include "events/rewards/ZR_LayerDailyReward.h"

#include "events/data/DailyRewards.h"
#include "events/rewards/RewardRows.h"
#include "player/data/ZR_RoleData.h"

#include "ui/message/ZR_Message.h"

ZR_LayerDailyReward::ZR_LayerDailyReward()
{
    BIND(container, fetchAll);
    click("onCloseClicked", [this] { popLayer(); });
    click("onCommitClicked", [this] { onCommitClicked(); });
    open("ccbfiles/gui_reward_daily.ccbi");
    follow<DailyRewards, ZR_RoleData>();
}

void ZR_LayerDailyReward::onResetWnd()
{
    fetchAll->setSelected(DailyRewards::getInstance()->today().empty()); // dim: a tap says why
    std::vector<int> kinds{DailyRewardValue::Daily, DailyRewardValue::Title};
    // The guild's panel appears only for a lord who has a guild.
    if (DailyRewards::getInstance()->hasGuild()) kinds.push_back(DailyRewardValue::Guild);
    container->show(kinds, [this](int kind, int) {
        return rewardToday(kind, [this, kind] { replaceLayer(make<RewardList>(kind)); });
    });
}

void ZR_LayerDailyReward::onCommitClicked()
{
    // False means that there was nothing to fetch, and he is told to come back tomorrow. The
    // window closes either way.
    if (!DailyRewards::getInstance()->cs_daily_draw_all()) ZR_Message::toast("主公请明日再登录领取登录奖励");
    popLayer();
}

static const char* fileOf(int type)
{
    switch (type) {
    case DailyRewardValue::Daily: return "ccbfiles/gui_reward_daily02.ccbi";
    case DailyRewardValue::Title: return "ccbfiles/gui_reward_daily03.ccbi";
    case DailyRewardValue::Guild: return "ccbfiles/gui_reward_daily04.ccbi";
    // Level rewards come here.
    default: return "ccbfiles/gui_reward_lvup.ccbi";
    }
}

RewardList::RewardList(int type) : m_type(type)
{
    BIND(curNode, m_pContainer);
    click("onCloseClicked", [this] { popLayer(); });
    click("onDetailClicked", [this] { replaceLayer(make<ZR_LayerDailyReward>()); });
    open(fileOf(type));
    follow<DailyRewards, ZR_RoleData>();
    // The rows have to be there before the list can scroll to the lord's place among them.
    onResetWnd();
    m_pContainer->scrollTo(rewardStepNow(type));
}

void RewardList::onResetWnd()
{
    curNode->setContent(rewardNow(m_type));
    showRewardSteps(*m_pContainer, m_type);
}
