#pragma once

#include "ui/ZR_LayerWindow.h"

// The way to the road of Huarong: when it opens, how far the lord has come there, and how often he may still ride out.
class ZR_LayerHuaRong : public ZR_LayerWindow
{
public:
    ZR_LayerHuaRong();
    void onResetWnd() override;

private:
    void rideOut();

    bool m_ridesOut = false;
    Ref<Node> m_pNodeActive, m_pNotActive, m_pNormal;
    Ref<Label> m_pTimeStart, m_pNowRank, m_pNowTotalDamage, m_pClass;
    Ref<Button> m_pNext, m_pNextGoOn;
    std::array<Ref<Node>, 4> m_stars;
};
