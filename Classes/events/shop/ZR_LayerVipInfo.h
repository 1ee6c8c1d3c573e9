#pragma once

#include "ui/ZR_LayerCycleScrollView.h"
#include "ui/ZR_LayerWindow.h"

// What each VIP rank gives, a page for each; it opens at the lord's own.
class ZR_LayerVipInfo : public ZR_LayerWindow
{
public:
    ZR_LayerVipInfo();

    void onResetWnd() override;

private:
    Ref<Node> m_pVipContainer;
    Ref<ZR_LayerCycleScrollView> m_pages;
};
