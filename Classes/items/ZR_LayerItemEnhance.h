#pragma once

#include "items/ItemWindow.h"

#include "engine/nodes/Sprite.h"

// Refines a piece of equipment: another copy of it is melted in, for silver. What has reached its highest rank can be
// forged, if there is something greater to become.
class ZR_LayerItemEnhance : public ItemWindow
{
public:
    explicit ZR_LayerItemEnhance(uint64_t uid);
    void onResetWnd() override;

private:
    void turned() override { m_costUID = 0; }
    ItemData* material(const ItemData& item) const; // the chosen one, else one that can be spared
    void showCost(const ItemData& item);
    void onCommitClicked();
    std::string warningFor(const ItemData& material) const;

    uint64_t m_costUID = 0; // the copy that the player has chosen

    Ref<ProgressBar> m_pExpBar;
    std::array<Ref<Sprite>, 7> m_stars;
    Ref<Label> m_pTextLevel, m_pTextCostName, m_pTextCostCoin;
    std::array<Ref<Label>, 3> m_pTextDetail;
    Ref<Node> m_pCostIcon, nodeCover;
    Ref<Node> m_pNodeEnhance, m_pNodeForge, m_pNodeRankMaxTip; // one of them is shown
};
