/*
 * Shows a single reward as a large card. The constructor picks the layout, fills it through show,
 * and either calls shine at once or hands it to playOpening. A click on commit closes the window
 * before the follow-up runs, if there is one.
 */
#include "items/widgets/ZR_LayerRewardOne.h"

#include "generals/data/ZR_GerManager.h"
#include "items/widgets/Reward.h"

#include "core/ZR_Audio.h"
#include "ui/Stars.h"

ZR_LayerRewardOne::ZR_LayerRewardOne(const RewardTempleteValue& reward, std::string_view title,
                                     std::function<void()> then, RewardManner manner)
{
    BIND(m_title, name, m_light, m_card, m_frame, m_sign);
    bind("star", m_stars);
    BIND(m_sparks);
    click("onCommitClicked", [this, then = std::move(then)] {
        popQuietly();
        if (then) then();
    });
    // A general turns whenever the window opens with its animation, other things only if flips is
    // set too. Without opens nothing turns, and the plain layout is used.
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
    m_card->setPicture(look.largeCard);
    m_frame->setPicture(ZR_GerManager::getInstance()->getChangeVale(look.star).starFrame);
    m_sign->setPicture(look.sign);
    name->setText(look.text(), look.color());
    showStars(m_stars, look.star);
}

void ZR_LayerRewardOne::shine()
{
    m_sparks->restart();
    ZR_Audio::getInstance()->playSound(ZR_Audio::Reward);
    play("shine");
}
