#include "items/widgets/ZR_LayerRewardMore.h"

#include "items/widgets/Reward.h"

#include "core/ZR_Audio.h"

ZR_LayerRewardMore::ZR_LayerRewardMore(std::vector<RewardTempleteValue> rewards, std::string_view title,
                                       std::function<void()> then, RewardManner manner)
    : m_rewards(std::move(rewards)), m_then(std::move(then)), m_opens(manner.opens)
{
    bind("m_title", m_title);
    bind("m_sparks", m_sparks);
    bind("node", node);
    bind("icon", icon);
    bind("name", name);
    click("onCommitClicked", [this] { onCommitClicked(); });
    open("ccbfiles/gui_reward_more.ccbi");
    m_title->setText(title);
    spread();
}

void ZR_LayerRewardMore::spread()
{
    ZR_Audio::getInstance()->playSound(ZR_Audio::Reward);
    m_sparks->restart();
    if (m_opens) playOpening();
}

void ZR_LayerRewardMore::onResetWnd()
{
    for (size_t i = 0; i < node.size(); ++i) {
        node[i]->setVisible(i < m_rewards.size());
        if (i >= m_rewards.size()) continue;
        const auto& reward = m_rewards[i];
        icon[i]->setContent(rewardIcon(reward));
        name[i]->setText(RewardLook(reward).text(), RewardLook(reward).color());
    }
    arrange();
}

void ZR_LayerRewardMore::onCommitClicked()
{
    if (m_rewards.size() > node.size()) {
        m_rewards.erase(m_rewards.begin(), m_rewards.begin() + node.size());
        onResetWnd();
        return spread();
    }
    popLayer(false);
    if (m_then) m_then();
}
