#pragma once

#include "ui/ZR_LayerWindow.h"

// A treat for the miners, who then work harder for a while.
class ZR_LayerMineBuff : public ZR_LayerWindow
{
public:
    ZR_LayerMineBuff();
    void onResetWnd() override;

private:
    Ref<Label> m_pLabelBuffDes, m_pLabelReward, m_pLabelBuffLife, m_pLabelCost, m_pLabelLeft;
};
