#pragma once

#include "player/data/LordBefore.h"
#include "ui/ZR_LayerWindow.h"

// The lord has reached a new level: what he has now, beside what he had before. Shown by whatever brought the experience.
// After a fight the tip of what the level opens waits until he is back where he came from.
class ZR_LayerRoleLevelUp : public ZR_LayerWindow
{
public:
    explicit ZR_LayerRoleLevelUp(const LordBefore& before, std::function<void()> closed = {},
                                 bool isAfterFight = false);

private:
    void showLimit(int levelBefore);
    void showNextTitle(int levelBefore);
    void close();

    std::function<void()> m_closed;
    const bool m_isAfterFight;
    Ref<Label> m_pPreLevel, m_pNowLevel, m_pPreEngery, m_pNextEngery, m_pPreDistime, m_pNowDistime;
    Ref<Label> m_pPreLimitGer, m_pLimitGer, m_pTitleNeed, m_pTitleDetail;
    Ref<Node> m_energy, m_ptext_tx_time, m_pNodeLimit, m_pNodeTitle;
};
