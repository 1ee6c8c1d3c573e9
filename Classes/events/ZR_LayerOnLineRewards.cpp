/*
 * Shows the next online reward in one of two forms: a countdown with a back button, or a button to
 * take it. Once the server confirms the taking, the window closes.
 */
#include "events/ZR_LayerOnLineRewards.h"

#include "events/data/Messages.h"
#include "events/data/ZR_OnlineRewardData.h"
#include "items/widgets/Reward.h"

#include "ui/Countdown.h"

ZR_LayerOnLineRewards::ZR_LayerOnLineRewards()
{
    BIND(m_pLabelTitleNext, m_pLabelTitleTake, m_pLabelTime, m_pRewards, m_pButtonBack, m_pButtonGet);
    click("onBackClick", [this] { popQuietly(); });
    click("onGetClick", [] { ZR_OnlineRewardData::getInstance()->cs_onlineRwd_draw(); });
    on(message::takeOnlineReward, [this] { popQuietly(); });
    follow<ZR_OnlineRewardData>();
    open("ccbfiles/gui_main_online.ccbi");
}

void ZR_LayerOnLineRewards::onResetWnd()
{
    const auto* offer = ZR_OnlineRewardData::getInstance();
    m_pRewards->setContent(rewardRow(offer->rewards, 4));
    // Read once, so that the two groups of nodes can't both be shown or both be hidden.
    const bool isReady = offer->isReady();
    for (Node* node : std::initializer_list<Node*>{m_pLabelTitleTake, m_pButtonGet})
        node->setVisible(isReady);
    for (Node* node : std::initializer_list<Node*>{m_pLabelTitleNext, m_pLabelTime, m_pButtonBack})
        node->setVisible(!isReady);
    // The redraw at zero asks isReady() again, which is what swaps the countdown for the button.
    countDown(m_pLabelTime, offer->readyTime, [this] { dirty(); });
}
