#pragma once

#include "ui/ZR_LayerWindow.h"

class ScrollView;

// The gods of war, whom one of the lord's generals may challenge.
class ZR_ChallengeGodMain : public ZR_LayerWindow
{
public:
    ZR_ChallengeGodMain();
    void onResetWnd() override;
    void goChallengeReadyLayer(uint16_t god);

private:
    Ref<ScrollView> m_pScrollNode;
    Ref<Label> m_pTotalTimes, m_pPayTimes, times_desc;
};
