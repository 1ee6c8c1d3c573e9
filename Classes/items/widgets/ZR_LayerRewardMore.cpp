#include "items/widgets/ZR_LayerRewardMore.h"

#include "core/Text.h"
#include "engine/Director.h"
#include "items/widgets/Reward.h"

ZR_LayerRewardMore::ZR_LayerRewardMore(std::vector<RewardTempleteValue> rewards, std::string_view title,
                                       std::function<void()> then)
    : m_rewards(std::move(rewards)), m_then(std::move(then))
{
    bind("m_title", m_title);
    bind("node", node);
    bind("icon", icon);
    bind("name", name);
    click("onCommitClicked", [this] { onCommitClicked(); });
    open("ccbfiles/gui_reward_more.ccbi");
    if (failed()) return;
    m_title->setText(title);
    playOpening();
}

void ZR_LayerRewardMore::onResetWnd()
{
    for (size_t i = 0; i < node.size(); ++i) {
        node[i]->setVisible(i < m_rewards.size());
        if (i >= m_rewards.size()) continue;
        const auto& reward = m_rewards[i];
        icon[i]->removeAllChildren();
        if (const auto picture = rewardIcon(reward)) icon[i]->add(picture);
        name[i]->setText(fill("%s*%d", rewardName(reward), reward.number));
        name[i]->setColor(rewardColor(reward));
    }
    arrange();
}

void ZR_LayerRewardMore::onCommitClicked()
{
    if (m_rewards.size() > node.size()) {
        m_rewards.erase(m_rewards.begin(), m_rewards.begin() + node.size());
        return dirty();
    }
    popLayer(false);
    if (m_then) m_then();
}

void showRewards(std::vector<RewardTempleteValue> rewards, std::string_view title, std::function<void()> then)
{
    director::runningScene()->add(make<ZR_LayerRewardMore>(std::move(rewards), title, std::move(then)), 5);
}
