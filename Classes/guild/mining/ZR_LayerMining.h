#pragma once

#include "ui/ZR_LayerWindow.h"

// The mountain of the mines, a page of the contests: six that can be robbed, the lord's own among them, and the ways to
// his own mine, to what makes it yield more, and to the reports of the fights.
class ZR_LayerMining : public ZR_LayerWindow
{
public:
    ZR_LayerMining();
    void onResetWnd() override;

private:
    void showMines();
    void showPause();

    std::array<Ref<Node>, 6> m_pMinePlace;
    Badge m_reports;
    Ref<Button> m_pMineAreaBtn, m_pMineRefreshBtn;
    Ref<Label> m_pLabelMineBufTime, m_pMineDigTime, m_pLabelRemainAttackNum, m_pLabelRemainDigNum;
};
