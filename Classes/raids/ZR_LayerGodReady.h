#pragma once

#include "ui/ZR_LayerWindow.h"

// Before a duel: the god, what he guards, and who goes to meet him.
class ZR_LayerGodReady : public ZR_LayerWindow
{
public:
    explicit ZR_LayerGodReady(uint16_t god);
    void onResetWnd() override;

private:
    struct Price {
        Ref<Node> coin;
        Ref<Label> amount;
        void show(int gold) const;
    };
    std::array<Ref<Node>, 6> m_heads;
    Price m_once, m_ten;
    Ref<Button> m_pChallengeTenMenu;
};
