/*
 * Marks the tabs whose reward is waiting and shows the chosen tab's present reward above the list
 * of its steps. The tabs only pick a kind; the drawing is done in onResetWnd, which reads
 * DailyRewards anew, so a tab change and a change in the followed stores take the same path.
 */
#include "events/rewards/ZR_LayerRewardAll.h"

#include "events/data/DailyRewards.h"
#include "events/rewards/RewardRows.h"
#include "events/rewards/ZR_LayerDailyReward.h"
#include "player/data/ZR_RoleData.h"

// A tab's number indexes this array, the page buttons and m_badges alike, so the order must match
// the layout, and a fifth kind would also need a fifth badge.
static constexpr std::array kinds{DailyRewardValue::Daily, DailyRewardValue::Title,
                                  DailyRewardValue::Newcomer, DailyRewardValue::Level};

ZR_LayerRewardAll::ZR_LayerRewardAll()
{
    std::array<Ref<Button>, kinds.size()> buttons;
    bind("page", buttons);
    for (size_t i = 0; i < m_badges.size(); ++i)
        bind("m_pNode" + std::to_string(i + 1), "m_pNumber" + std::to_string(i + 1), m_badges[i]);
    bind("m_pNodeToday", "m_pNumberToday", m_guild);
    BIND(NewHandReward, m_pNodeGet, m_pNodescroll);
    click("onCloseClick", [this] { popLayer(); });
    click("onDetailClicked", [this] { pushLayer(make<ZR_LayerDailyReward>()); });
    open("ccbfiles/gui_main_rewardall.ccbi");
    m_pages.set({buttons.begin(), buttons.end()}, [this](int page) {
        // The list must hold the new kind's steps before it can scroll to the present one.
        onResetWnd();
        m_pNodescroll->scrollTo(rewardStepNow(kinds[size_t(page)]));
    });
    m_pages.show(0);
    follow<DailyRewards, ZR_RoleData>();
    DailyRewards::getInstance()->cs_daily_get_list(); // a new day may have begun
}

void ZR_LayerRewardAll::onResetWnd()
{
    const auto* rewards = DailyRewards::getInstance();
    for (size_t i = 0; i < kinds.size(); ++i) m_badges[i].show(rewards->waits(kinds[i]));
    m_guild.show(rewards->waits(DailyRewardValue::Guild));
    NewHandReward->setVisible(rewards->isNewcomer());

    const auto kind = kinds[size_t(m_pages.chosen())];
    m_pNodeGet->setContent(rewardNow(kind));
    showRewardSteps(*m_pNodescroll, kind);
}
