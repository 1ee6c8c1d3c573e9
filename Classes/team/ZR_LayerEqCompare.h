#pragma once

#include "team/data/OtherLineup.h"
#include "ui/ZR_LayerWindow.h"

class List;
class ZR_LayerCycleScrollView;

// A lineup that is only looked at, general by general: what each wears, his destinies, and what those who help bring.
// Opened from the comparison of two lineups.
class ZR_LayerEqCompare : public ZR_LayerWindow
{
public:
    ZR_LayerEqCompare(LineupDetail lineup, int index);

    void onResetWnd() override;
    void moveToIndex(int index);

private:
    void showPortraits();

    LineupDetail m_lineup;
    Ref<Label> text_tile;
    Ref<Node> m_pScoller;
    Ref<List> m_pNodeScroller;
    Ref<ZR_LayerCycleScrollView> m_pages;
};
