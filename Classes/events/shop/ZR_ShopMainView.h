#pragma once

#include "ui/Tabs.h"
#include "ui/ZR_LayerWindow.h"

// The market: above, what the lord can spend and the doors of its shops; below, the shop that he has entered.
class ZR_ShopMainView : public ZR_LayerWindow
{
public:
    // The second number of a page; any other leads to the recruiting boxes.
    explicit ZR_ShopMainView(int type);

    void onResetWnd() override;

private:
    void enter(int door);

    Tabs m_tabs;
    std::array<Ref<Button>, 5> m_doors;
    Ref<Label> m_pVip, m_pCoin, m_pGold;
    Ref<Node> payDouble, m_pNodeGer;
    Badge m_points;
};
