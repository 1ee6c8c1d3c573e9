#pragma once

#include "generals/GerRankWindow.h"

// The step into a named tier (精英, 觉醒 and so on), which takes materials in place of a card.
class ZR_LayerGerEnhanceSpecial : public GerRankWindow
{
public:
    ZR_LayerGerEnhanceSpecial(uint64_t uid, GerCarousel::Who who);
    void onResetWnd() override;

private:
    void onTierClicked();

    Ref<Node> m_pMaterials;
};
