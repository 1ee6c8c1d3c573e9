#pragma once

#include "generals/data/GerLook.h"
#include "generals/widgets/GerCarousel.h"

#include "ui/ZR_LayerWindow.h"

#include "engine/Particles.h"

// What both windows that raise a general's rank show of him: name, the ten ranks of his grade as a bar, and his
// strength before and after.
class GerRankWindow : public ZR_LayerWindow
{
protected:
    GerRankWindow(uint64_t uid, GerCarousel::Who who);

    GerData* general() const { return ZR_GerManager::getInstance()->getGerDataByUID(m_uid); }
    void showGeneral(const GerData& general, int nextQuality, int nextLevel);
    void close();

    uint64_t m_uid;
    GerCarousel::Who m_who; // whose cards can be turned to

private:
    void sc_ger_up_rank(SerBuffer& reply);

    Ref<Label> m_pGerName, m_pTextAttack, m_pTextLife;
    Ref<ProgressBar> m_pExpBar;
    Ref<Particles> m_pNodeParticle1;
};
