#pragma once

#include "core/RewardTempleteValue.h"
#include "ui/ZR_LayerWindow.h"

// Ten draws at once: the cards whirl up face down, wait for the gong, and turn one after the other.
class ZR_LayerRewardTen : public ZR_LayerWindow
{
public:
    explicit ZR_LayerRewardTen(const std::vector<RewardTempleteValue>& rewards);

private:
    struct Drawn {
        Ref<Node> place;
        Ref<Sprite> card, flash, frame, halo;
        Ref<Node> light; // behind somebody rare
        Ref<Label> name;

        void show(const RewardTempleteValue& reward) const;
    };
    std::array<Drawn, 10> m_drawn;
    Ref<Node> m_pButOk;
};
