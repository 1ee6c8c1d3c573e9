#pragma once

#include "ui/ZR_LayerWindow.h"

// The next reward for staying, opened from the clock on the home screen: what it is, and how long it still takes.
class ZR_LayerOnLineRewards : public ZR_LayerWindow
{
public:
    ZR_LayerOnLineRewards();

    void onResetWnd() override;

private:
    Ref<Label> m_pLabelTitleNext, m_pLabelTitleTake, m_pLabelTime;
    Ref<Node> m_pRewards;
    Ref<Button> m_pButtonBack, m_pButtonGet;
};
