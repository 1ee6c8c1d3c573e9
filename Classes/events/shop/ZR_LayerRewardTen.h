#pragma once

#include "core/RewardTempleteValue.h"
#include "ui/ZR_LayerWindow.h"

// Ten draws at once: the cards whirl up face down, wait for the gong, and turn one after the other. Who is rare waits
// until the others have turned, and steps forward alone.
class ZR_LayerRewardTen : public ZR_LayerWindow
{
public:
    explicit ZR_LayerRewardTen(std::vector<RewardTempleteValue> rewards);

private:
    struct Drawn {
        Ref<Node> place;
        Ref<Sprite> card, flash, frame, halo;
        Ref<Node> light; // behind somebody rare
        Ref<Node> veil;  // before him, until it is his turn
        Ref<Label> name;

        void show(const RewardTempleteValue& reward) const;
    };

    void introduce(size_t next); // whoever is rare from there on
    void stepBack(size_t rare);
    void finish();

    const std::vector<RewardTempleteValue> m_rewards;
    std::array<Drawn, 10> m_drawn;
    Ref<View> m_inFront; // the rare one who has stepped forward
    Ref<Node> m_pCards, m_pButOk;
};
