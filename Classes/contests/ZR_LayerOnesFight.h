#pragma once

#include "contests/data/ZR_OnesData.h"
#include "contests/widgets/BracketWindow.h"
#include "ui/Visit.h"

// The last eight of all servers, on the list of heaven or on that of earth.
class ZR_LayerOnesFight : public BracketWindow
{
public:
    ZR_LayerOnesFight();
    void onResetWnd() override;

private:
    void bindAll();
    void watch(int place);
    void showHistory(uint8_t kind);
    void showStage();
    void showDuels();

    Visit<&ZR_OnesData::cs_cross_leave> m_visit;
    Ref<Label> m_pTitle, m_pTimeCount, m_pDes, m_pRound;
    Ref<Button> m_pSkyButton, m_pEarthButton, m_pSupport, m_pSupported;
};
