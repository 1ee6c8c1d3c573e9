#pragma once

#include "ui/ZR_LayerWindow.h"

// Who has come onto the list of heaven or of earth.
class ZR_LayerOnesRankList : public ZR_LayerWindow
{
public:
    ZR_LayerOnesRankList();
};
