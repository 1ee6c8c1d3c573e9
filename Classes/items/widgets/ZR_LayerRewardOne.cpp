#include "items/widgets/ZR_LayerRewardOne.h"

#include "items/widgets/Reward.h"

#include "core/ZR_Audio.h"

ZR_LayerRewardOne::ZR_LayerRewardOne(const RewardTempleteValue& reward, std::string_view title,
                                     std::function<void()> then, RewardManner manner)
{
    bind("m_title", m_title);
    bind("name", name);
    bind("card", card);
    bind("m_light", m_light);
    bind("m_sparks", m_sparks);
    click("onCommitClicked", [this, then = std::move(then)] {
        popLayer(false);
        if (then) then();
    });
    const bool turns = manner.opens && (manner.flips || reward.type == RewardTempleteValue::General);
    open(turns ? "ccbfiles/gui_reward_ten2.ccbi" : "ccbfiles/gui_reward_one.ccbi");
    m_title->setText(title);
    show(reward);
    if (turns) ZR_Audio::getInstance()->playSound(ZR_Audio::Flip);
    if (manner.opens)
        playOpening([this] { shine(); });
    else
        shine();
}

void ZR_LayerRewardOne::show(const RewardTempleteValue& reward)
{
    const RewardLook look(reward);
    m_light->setColor(look.color());
    m_light->setAdditive(true);
    if (const auto picture = rewardCard(reward)) card->add(picture);
    name->setText(reward.type == RewardTempleteValue::General ? look.name : look.text(), look.color());
    arrange();
}

void ZR_LayerRewardOne::shine()
{
    m_sparks->restart();
    ZR_Audio::getInstance()->playSound(ZR_Audio::Reward);
    play("shine");
}
