/*
 * Shows up to ten rewards as cards and brings the rare ones forward one by one. After the opening,
 * introduce looks for the next rare card and puts a large copy in front; stepBack takes it away
 * and calls introduce again from the following index. When none is left, finish reveals the button
 * that closes the layer. The index handed from call to call is the only record of how far the show
 * has come.
 */
#include "events/shop/ZR_LayerRewardTen.h"

#include "items/widgets/Reward.h"
#include "ui/Stars.h"

#include "core/ZR_Audio.h"
#include "core/text/Text.h"
#include "engine/nodes/Action.h"

#include <algorithm>

namespace {

constexpr int rareStar = 5;
bool isRare(const RewardTempleteValue& reward) { return RewardLook(reward).star >= rareStar; }

// Somebody rare, large and before all the others. A tap sends him back to his place.
class RareCard : public View
{
public:
    RareCard(const RewardLook& look, std::function<void()> seen)
    {
        Ref<Sprite> card;
        Ref<Label> name;
        std::array<Ref<Sprite>, 7> stars;
        BIND(card, name);
        bind("star", stars);
        click("onSeenClicked", std::move(seen));
        open("ccbfiles/obj_reward_rare.ccbi");
        card->setPicture(look.largeCard);
        name->setText(look.name, look.color());
        showStars(stars, look.star);
    }
};

}

ZR_LayerRewardTen::ZR_LayerRewardTen(std::vector<RewardTempleteValue> rewards) : m_rewards(std::move(rewards))
{
    for (size_t i = 0; i < m_drawn.size(); ++i) {
        const auto number = std::to_string(i);
        bind("m_pPlace" + number, m_drawn[i].place);
        bind("card" + number, m_drawn[i].card);
        bind("c" + number, m_drawn[i].flash);
        bind("m_pFlyCardColor" + number, m_drawn[i].frame);
        bind("m_pFlyOverCardColor" + number, m_drawn[i].halo);
        bind("m_pRare" + number, m_drawn[i].light);
        bind("m_pVeil" + number, m_drawn[i].veil);
        bind("name" + number, m_drawn[i].name);
    }
    BIND(m_pCards, m_pButOk);
    click("onCommitClicked", [this] { popLayer(); });
    open("ccbfiles/gui_reward_ten.ccbi");

    for (size_t i = 0; i < m_drawn.size(); ++i) {
        // With fewer than ten rewards the spare places stay hidden; beyond ten, the rest is not
        // drawn.
        m_drawn[i].place->setVisible(i < m_rewards.size());
        if (i < m_rewards.size()) m_drawn[i].show(m_rewards[i]);
    }
    m_pButOk->setVisible(false);
    playOpening([this] { introduce(0); });
    ZR_Audio::getInstance()->playSound(ZR_Audio::Rare);
}

void ZR_LayerRewardTen::Drawn::show(const RewardTempleteValue& reward) const
{
    const RewardLook look(reward);
    for (const auto& picture : {card, flash}) picture->setPicture(look.card);
    // Five stars give 3 and so "pic_index_ger30.png", four give 20, three or fewer give 10; more
    // than five stay at 30.
    const auto edge =
        fillIn("pic_index_ger%d0.png", std::clamp(look.star - 2, 1, 3)); // up to three stars alike
    for (const auto& picture : {frame, halo}) picture->setPicture(edge);
    // A rare card keeps its name hidden as well as its face veiled, so nothing gives it away
    // before its turn. stepBack shows the name later.
    for (const auto& part : std::initializer_list<Node*>{light, halo, veil}) part->setVisible(isRare(reward));
    name->setVisible(!isRare(reward));
    name->setText(reward.number > 1 ? look.text() : look.name, look.color());
}

void ZR_LayerRewardTen::introduce(size_t next)
{
    // Rewards without a card must not be introduced, as m_drawn has no entry for them.
    const size_t shown = std::min(m_rewards.size(), m_drawn.size());
    while (next < shown && !isRare(m_rewards[next])) ++next;
    if (next >= shown) return finish();

    const Rect place = m_drawn[next].place->worldBox();
    // The place's box is in world coordinates, while the copy becomes a child of this layer, so
    // the point is converted. The copy starts from here and returns here.
    const Point home = ownPoint({place.x + place.width / 2, place.y + place.height * 0.59f});
    m_inFront = make<RareCard>(RewardLook(m_rewards[next]), [this, next] { stepBack(next); });
    m_inFront->setPosition(home);
    add(m_inFront);
    m_drawn[next].veil->setVisible(false);
    // The small card vanishes while its large copy is out, or he would be seen twice.
    m_drawn[next].place->setOpacity(0);
    const Point front{size().width / 2, size().height * 0.55f};
    // The moves and waits add up to 1.95 seconds. They run alongside "step", whose end removes the
    // card, so a change to one calls for a change to the other.
    m_inFront->run(moveTo(0.25f, front) + wait(0.25f) +
                   call([] { ZR_Audio::getInstance()->playSound(ZR_Audio::RankUp); }) + wait(1.25f) +
                   moveTo(0.2f, home)); // beside the "step" of its layout
    play("rare");
    // Only a completed "step" leads back. A tap calls stepBack by itself, and if a run cut short
    // counted too, the next card would be introduced twice.
    m_inFront->play("step", [this, next](bool finished) {
        if (finished) stepBack(next);
    });
}

void ZR_LayerRewardTen::stepBack(size_t rare)
{
    m_inFront->removeFromParent();
    m_pCards->setOpacity(255);
    m_drawn[rare].place->setOpacity(255);
    m_drawn[rare].name->setVisible(true);
    // With rare cards at 2 and 7 the calls run introduce(0), stepBack(2), introduce(3),
    // stepBack(7), introduce(8), and then finish.
    introduce(rare + 1);
}

void ZR_LayerRewardTen::finish()
{
    playUndisturbed("title", [this](bool finished) {
        if (!finished) return;
        m_pButOk->setVisible(true);
        play("shine");
    });
}
