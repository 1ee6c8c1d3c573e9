#pragma once

#include "ui/ZR_LayerWindow.h"

// The lord has reached a new level: what he has now, beside what he had before.
class ZR_LayerRoleLevelUp : public ZR_LayerWindow
{
public:
    explicit ZR_LayerRoleLevelUp(std::function<void()> closed = {});

private:
    void showLimit(int levelBefore);
    void showNextTitle(int levelBefore);

    Ref<Label> m_pPreLevel, m_pNowLevel, m_pPreEngery, m_pNextEngery, m_pPreDistime, m_pNowDistime;
    Ref<Label> m_pPreLimitGer, m_pLimitGer, m_pTitleNeed, m_pTitleDetail;
    Ref<Node> m_energy, m_ptext_tx_time, m_pNodeLimit, m_pNodeTitle;
};
