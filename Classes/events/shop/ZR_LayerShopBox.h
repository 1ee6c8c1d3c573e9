#pragma once

#include "events/shop/ZR_NodeShopBoxUnit.h"

#include "ui/ZR_LayerCireCleChange.h"
#include "ui/ZR_LayerWindow.h"

// The shop's first page: the recruiting boxes on a turntable, and whoever has answered their call.
class ZR_LayerShopBox : public ZR_LayerWindow
{
public:
    ZR_LayerShopBox();

    void onResetWnd() override;

private:
    void setUp();

    Ref<Node> scrollsize;
    Ref<ZR_LayerCireCleChange> m_turntable;
    std::vector<Ref<ZR_NodeShopBoxUnit>> m_cards;
};
