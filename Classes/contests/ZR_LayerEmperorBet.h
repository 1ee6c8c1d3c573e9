#pragma once

#include "contests/data/ZR_EmperorDataManager.h"
#include "ui/ZR_LayerWindow.h"

// A bet on one of two lords who are about to fight for the emperor's throne.
class ZR_LayerEmperorBet : public ZR_LayerWindow
{
public:
    ZR_LayerEmperorBet();
    void onResetWnd() override;

private:
    const ZR_EmperorDataManager::Offer m_offer;
    std::array<Ref<Button>, 2> m_pRole;
    std::array<Ref<Button>, 3> m_pFiCoinBt;
    size_t m_side, m_stake = 0; // chosen
};
