#include "events/shop/ZR_LayerRewardTen.h"

#include "items/widgets/Reward.h"

#include "core/ZR_Audio.h"

#include <algorithm>

static constexpr int rareStar = 5;

ZR_LayerRewardTen::ZR_LayerRewardTen(const std::vector<RewardTempleteValue>& rewards)
{
    for (size_t i = 0; i < m_drawn.size(); ++i) {
        const auto number = std::to_string(i);
        bind("m_pPlace" + number, m_drawn[i].place);
        bind("card" + number, m_drawn[i].card);
        bind("c" + number, m_drawn[i].flash);
        bind("m_pFlyCardColor" + number, m_drawn[i].frame);
        bind("m_pFlyOverCardColor" + number, m_drawn[i].halo);
        bind("m_pRare" + number, m_drawn[i].light);
        bind("name" + number, m_drawn[i].name);
    }
    bind("m_pButOk", m_pButOk);
    click("onCommitClicked", [this] { popLayer(true); });
    open("ccbfiles/gui_reward_ten.ccbi");

    for (size_t i = 0; i < m_drawn.size(); ++i) {
        m_drawn[i].place->setVisible(i < rewards.size());
        if (i < rewards.size()) m_drawn[i].show(rewards[i]);
    }
    arrange();
    m_pButOk->setVisible(false);
    playOpening([this] {
        m_pButOk->setVisible(true);
        play("shine");
    });
    ZR_Audio::getInstance()->playSound(ZR_Audio::Rare);
}

void ZR_LayerRewardTen::Drawn::show(const RewardTempleteValue& reward) const
{
    const RewardLook look(reward);
    for (const auto& picture : {card, flash}) picture->setPicture(look.card);
    for (const auto& picture : {frame, halo})
        picture->setPicture(look.star >= rareStar ? "pic_index_ger30.png"
                            : look.star == 4      ? "pic_index_ger20.png"
                                                  : "pic_index_ger10.png");
    for (const auto& shine : std::initializer_list<Node*>{light, halo})
        shine->setVisible(look.star >= rareStar);
    name->setText(reward.type == RewardTempleteValue::General ? look.name : look.text(), look.color());
}
