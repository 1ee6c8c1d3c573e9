#pragma once

#include "ui/ZR_LayerWindow.h"

// The month card: who has charged enough today can buy it, and then has gold and a cheap bag every day.
class ZR_LayerEventMonthCard : public ZR_LayerWindow
{
public:
    ZR_LayerEventMonthCard();

    void onResetWnd() override;

private:
    // The card is sold and renewed in the same way.
    struct Sale {
        Ref<Node> node, button;
        Ref<Label> tip, paid, price;
    } m_buy, m_renew;
    Ref<Label> m_pTextDayLeft, m_pTextGetName, m_pTextBagName, m_pTextBagBuy;
    Ref<Node> m_pNodeGet, m_pNodeHasGet, m_pNodeBag, m_pNodeHasBuy, m_pPosisionGet, m_pPositionBuy;
    Badge m_gifts, m_bags;
};
