#pragma once

#include "generals/GerRankWindow.h"

// The step into a named tier (精英, 觉醒 and so on), which takes materials in place of a card.
class ZR_LayerGerEnhanceSpecial : public GerRankWindow
{
public:
    ZR_LayerGerEnhanceSpecial(uint64_t uid, GerCarousel::Who who);
    void onResetWnd() override;

private:
    void showMaterial(size_t slot, const ZR_GerQualityCostSpecialTemplete::Material& material);
    void onTierClicked();

    bool m_lacksMaterials = false;
    std::array<Ref<Node>, 4> m_slots, m_pCostIcon, nodeCover;
    std::array<Ref<Label>, 4> m_pTextCostName;
    std::array<uint16_t, 4> m_materials{}; // the items in the slots
};
