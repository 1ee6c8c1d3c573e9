#pragma once

#include "ui/Tabs.h"
#include "ui/ZR_LayerWindow.h"

#include "engine/nodes/List.h"

// The lord's achievements, in five chapters. A tap on one that is reached fetches its reward.
class ZR_LayerAchieve : public ZR_LayerWindow
{
public:
    ZR_LayerAchieve();

    void onResetWnd() override;

private:
    Tabs m_chapters;
    std::array<Badge, 5> m_pTip;
    Ref<List> m_pTableContainer;
};
