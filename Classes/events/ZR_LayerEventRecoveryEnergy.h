#pragma once

#include "ui/ZR_LayerWindow.h"

#include "engine/nodes/Particles.h"

// Free meals for the army, one at noon and one in the evening: energy for whoever comes in time.
class ZR_LayerEventRecoveryEnergy : public ZR_LayerWindow
{
public:
    ZR_LayerEventRecoveryEnergy();

    void onResetWnd() override;

private:
    Ref<Label> m_pRecoveryEnerger;
    std::array<Ref<Label>, 2> m_pTime;
    std::array<Ref<Button>, 2> m_pBt;
    Ref<Particles> m_pParticle;
    Ref<Node> m_pNodeTimes;
};
