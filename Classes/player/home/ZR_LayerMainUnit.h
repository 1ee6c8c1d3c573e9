#pragma once

#include "ui/ZR_LayerWindow.h"

// Only the gallery opens this one. A small panel with the ways to the achievements and the adventure, for a button
// on the home screen. A touch beside it puts it away.
class ZR_LayerMainUnit : public ZR_LayerWindow
{
public:
    ZR_LayerMainUnit();

private:
    void hide();
};
