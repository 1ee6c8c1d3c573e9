#pragma once

#include "ui/ZR_LayerWindow.h"

// Before a duel: the god, what he guards, and who goes to meet him.
class ZR_LayerGodReady : public ZR_LayerWindow
{
public:
    explicit ZR_LayerGodReady(uint16_t god);
    void onResetWnd() override;

private:
    std::array<Ref<Node>, 6> m_heads;
    Ref<Label> m_pFreeOrPayTip, m_pPayPriceForTenTimesTip;
    Ref<Button> m_pChallengeTenMenu;
};
