#pragma once

#include "generals/GerRankWindow.h"

// The step into a named tier (精英, 觉醒 and so on), which takes materials in place of a card.
class ZR_LayerGerEnhanceSpecial : public GerRankWindow
{
public:
    ZR_LayerGerEnhanceSpecial(uint64_t uid, GerCarousel::Who who);
    void onResetWnd() override;

private:
    struct Slot {
        Ref<Node> place, icon, cover;
        Ref<Label> name;
    };
    void showMaterial(const Slot& slot, const ZR_GerQualityCostSpecialTemplete::Material& material);
    void onTierClicked();

    std::array<Slot, 4> m_slots;
    Ref<Node> m_pCard, m_pNodeRank, m_pNodeRankMaxTip, m_pNodeTier;
    Ref<Label> m_pTextLevel;
};
