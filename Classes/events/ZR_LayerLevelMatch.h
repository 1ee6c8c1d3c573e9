#pragma once

#include "ui/ZR_LayerWindow.h"

class List;

// The race for levels among the events: who leads, what each place is worth, and how long it lasts.
class ZR_LayerLevelMatch : public ZR_LayerWindow
{
public:
    ZR_LayerLevelMatch();

    void onResetWnd() override;

private:
    Ref<Label> m_pTimeCount;
    Ref<List> m_pNodeScroller;
};
