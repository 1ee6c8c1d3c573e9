#pragma once

#include "ui/ZR_LayerWindow.h"

// Only the gallery opens this one: the server hasn't switched it on yet. Asks for a good word in the store, for which
// there is a gift.
class ZR_LayerSBView : public ZR_LayerWindow
{
public:
    ZR_LayerSBView();
};
