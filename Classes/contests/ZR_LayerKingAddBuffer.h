#pragma once

#include "ui/ZR_LayerWindow.h"

// Courage for the fights of the king's contest, for reputation or for gold.
class ZR_LayerKingAddBuffer : public ZR_LayerWindow
{
public:
    ZR_LayerKingAddBuffer();
    void onResetWnd() override;

private:
    Ref<Label> m_pDetail, m_pReputation, m_pGold;
};
