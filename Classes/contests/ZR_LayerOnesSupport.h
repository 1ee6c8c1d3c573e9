#pragma once

#include "ui/ZR_LayerWindow.h"

class List;

// Lords on the way to the last eight of all servers. The player may stand by one of them, for silver.
class ZR_LayerOnesSupport : public ZR_LayerWindow
{
public:
    ZR_LayerOnesSupport();
    void onResetWnd() override;

private:
    Ref<Label> m_pSupportMoney;
    Ref<List> m_pContainer;
};
