#pragma once

#include "ui/ZR_LayerWindow.h"

#include "engine/nodes/Particles.h"

// Gold for silver, once or several times at a stroke, as often a day as the lord's VIP level allows. The server says how
// many the next stroke makes, and its price.
class ZR_LayerEventChangeCoin : public ZR_LayerWindow
{
public:
    ZR_LayerEventChangeCoin();

    void onResetWnd() override;

private:
    void celebrate(std::string_view silver);

    struct {
        int times = 0, gold = 0; // 0 times: not told yet
        uint32_t silver = 0;
    } m_stroke;
    Ref<Node> m_pNodeChange, m_pNodeTimeOver, m_pNodeChange10;
    Ref<Label> m_pCanGetMoney, m_pLeftTime, m_pNeedGold;
    Ref<Label> m_pTimesText10, m_pCanGetMoney10, m_pGoldText10, m_pNeedGold10, Description10;
    Ref<Particles> m_pParticle1, m_pParticle2;
};
