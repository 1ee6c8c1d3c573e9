#pragma once

#include "ui/ZR_LayerWindow.h"

// Only the gallery opens this one. A general has risen far enough for divining: tells the player so, and leads
// there.
class ZR_LayerNewFuncTipDivine : public ZR_LayerWindow
{
public:
    ZR_LayerNewFuncTipDivine();

private:
    void onGoIndexClick();
};
