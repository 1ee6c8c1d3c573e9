/*
 * Holds the nodes of the window for the lord's own mine. The arrays run side by side: index i
 * means the same offer in each, except in m_pStar, which counts the stars of the present mine.
 */
#pragma once

#include "ui/ZR_LayerWindow.h"

// The lord's own mine: what it yields, who guards it, and better ones to move to.
class ZR_LayerMineSelf : public ZR_LayerWindow
{
public:
    ZR_LayerMineSelf();
    void onResetWnd() override;

private:
    void showOffers(bool canAct);
    void showGuard();
    void moveTo(int kind);
    void askGuard();

    // Sizes the star nodes as well as the offers, so changing it affects both, and the layout must
    // have as many nodes of each.
    static constexpr int offers = 6;
    std::array<Ref<Label>, offers> m_pLabelMineName, m_pLabelCost;
    std::array<Ref<Button>, offers> m_pBtnBuy;
    std::array<Ref<Node>, offers> m_pOffer, m_pNodeHasMine, m_pNodeHighLight, m_pStar;
    std::array<Ref<Sprite>, offers> m_pKind;
    Ref<Label> m_pLabelCurMineName, m_pLabelCurMineTime, m_pLabelCurMineCoin, m_pLabelCurMineRate,
        m_pLabelRefresh;
    Ref<Node> m_pRefreshCoin;
    Ref<Button> m_pBtnStartDig, m_pBtnRefresh, m_pBtnGuard;
    Ref<Node> m_pNodeDigging, m_pSpriteAdd, m_pCancelInvite;
    Ref<Sprite> m_pMine, m_pRoleIcon;
};
