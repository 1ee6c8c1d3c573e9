#pragma once

#include "ui/ZR_LayerWindow.h"

// Asks for a good word in the store, for which there is a gift. The server hasn't switched it on yet.
class ZR_LayerSBView : public ZR_LayerWindow
{
public:
    ZR_LayerSBView();
};
