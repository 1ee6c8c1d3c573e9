#pragma once

#include "player/data/Purchases.h"
#include "ui/ZR_LayerWindow.h"

#include "engine/nodes/Particles.h"

// Gold for silver, once or several times at a stroke, as often a day as the lord's VIP level allows.
class ZR_LayerEventChangeCoin : public ZR_LayerWindow
{
public:
    ZR_LayerEventChangeCoin();

    void onResetWnd() override;

private:
    void celebrate(const SilverBought& bought);

    Ref<Node> m_pNodeChange, m_pNodeTimeOver, m_pNodeChange10, m_pRaiseVip, m_pTomorrow;
    Ref<Button> m_pButtonChange10;
    Ref<Label> m_pCanGetMoney, m_pLeftTime, m_pNeedGold;
    Ref<Label> m_pTimesText10, m_pCanGetMoney10, m_pGoldText10, m_pNeedGold10, Description10;
    Ref<Particles> m_pParticle1, m_pParticle2;
};
