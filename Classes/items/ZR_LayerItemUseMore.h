#pragma once

#include "core/RewardTempleteValue.h"
#include "ui/ZR_LayerWindow.h"

// How many boxes of a kind shall be opened at once. The bag asks when there are more than a few.
class ZR_LayerItemUseMore : public ZR_LayerWindow
{
public:
    explicit ZR_LayerItemUseMore(uint16_t box);

    void onResetWnd() override;

private:
    int most() const;
    bool allows(int step) const;

    uint16_t m_box;
    int m_count;
    std::array<Ref<Button>, 4> m_steps;
    Ref<Label> m_pShowAmount1, m_pShowAmount2;
};

// All that was in them.
class ZR_LayerRewardItemMore : public ZR_LayerWindow
{
public:
    explicit ZR_LayerRewardItemMore(const std::vector<RewardTempleteValue>& rewards);
};
