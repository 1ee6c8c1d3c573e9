#pragma once

#include "generals/GerRankWindow.h"

// Raises a general's rank: he devours another card of his kind, and it costs silver. Where a named tier lies ahead, the
// way leads on to its materials.
class ZR_LayerGerEnhance : public GerRankWindow
{
public:
    ZR_LayerGerEnhance(uint64_t uid, GerCarousel::Who who);
    void onResetWnd() override;

private:
    void turned() override { m_costUID = 0; }
    void showCost(const GerData& general);
    void onChangeCostClicked();
    void onCommitClicked();

    uint64_t m_costUID = 0; // whom he devours
    int64_t m_silver = 0;

    Ref<Node> m_pNodeDes, m_pBarred; // what a card is good for, or why this one isn't
    Ref<Node> m_pCostIcon, nodeCover;
    Ref<Label> m_pTextCostName, m_pTextCostCoin;
};
