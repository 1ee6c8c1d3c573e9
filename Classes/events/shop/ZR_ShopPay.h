#pragma once

#include "ui/ZR_LayerWindow.h"

#include "engine/nodes/List.h"

// The market's bank: gold for money, and how far it is to the next VIP rank. The platform takes the payment, and the
// game server tells what has come of it.
class ZR_ShopPay : public ZR_LayerWindow
{
public:
    ZR_ShopPay();

    void onResetWnd() override;

private:
    void showVip();

    Ref<Label> m_pVipLevel, m_pVipShowInfo, m_pLabelProgress;
    Ref<ProgressBar> m_pSpriteVip;
    Ref<List> m_pContainer;
    bool m_isFilled = false;
};
