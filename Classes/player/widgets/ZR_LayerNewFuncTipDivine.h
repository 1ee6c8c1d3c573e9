#pragma once

#include "ui/ZR_LayerWindow.h"

// A general has risen far enough for divining: tells the player so, and leads there.
class ZR_LayerNewFuncTipDivine : public ZR_LayerWindow
{
public:
    ZR_LayerNewFuncTipDivine();

private:
    void onGoIndexClick();
};
