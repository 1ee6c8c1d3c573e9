#include "events/ZR_LayerOnLineRewards.h"

#include "events/data/ZR_OnlineRewardData.h"
#include "items/widgets/Reward.h"

#include "ui/Countdown.h"
#include "ui/message/ZR_Message.h"

ZR_LayerOnLineRewards::ZR_LayerOnLineRewards()
{
    bind("m_pLabelTitleNext", m_pLabelTitleNext);
    bind("m_pLabelTitleTake", m_pLabelTitleTake);
    bind("m_pLabelTime", m_pLabelTime);
    bind("m_pNodeItem", m_pNodeItem);
    bind("m_pIcon", m_pIcon);
    bind("m_pMoney", m_pMoney);
    bind("m_pButtonBack", m_pButtonBack);
    bind("m_pButtonGet", m_pButtonGet);
    click("onBackClick", [this] { popLayer(false); });
    click("onGetClick", [this] {
        m_pButtonGet->setEnabled(false); // once is enough
        ZR_OnlineRewardData::getInstance()->cs_onlineRwd_draw();
    });
    on(14404, &ZR_LayerOnLineRewards::sc_onlineRwd_draw);
    open("ccbfiles/gui_main_online.ccbi");
    playOpening();
}

void ZR_LayerOnLineRewards::onResetWnd()
{
    const auto* offer = ZR_OnlineRewardData::getInstance();
    for (size_t i = 0; i < m_pNodeItem.size(); ++i) {
        m_pNodeItem[i]->setVisible(i < offer->rewards.size());
        if (i >= offer->rewards.size()) continue;
        m_pIcon[i]->setContent(rewardIcon(offer->rewards[i]));
        m_pMoney[i]->setText(RewardLook(offer->rewards[i]).name);
        m_pMoney[i]->setColor(RewardLook(offer->rewards[i]).color());
    }
    const bool isReady = offer->isReady();
    for (Node* node : std::initializer_list<Node*>{m_pLabelTitleTake, m_pButtonGet})
        node->setVisible(isReady);
    for (Node* node : std::initializer_list<Node*>{m_pLabelTitleNext, m_pLabelTime, m_pButtonBack})
        node->setVisible(!isReady);
    arrange();
    countDown(m_pLabelTime, offer->readyTime, [this] { dirty(); });
}

void ZR_LayerOnLineRewards::sc_onlineRwd_draw(SerBuffer& reply)
{
    auto* offer = ZR_OnlineRewardData::getInstance();
    if (reply.u8() == 1)
        showRewards(offer->rewards);
    else
        ZR_Message::toast("领取失败");
    offer->cs_onlineRwd_info();
    popLayer(false);
}
