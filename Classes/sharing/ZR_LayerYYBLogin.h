#pragma once

#include "ui/ZR_LayerWindow.h"

// Only the gallery opens this one. Asks with which of two accounts the player logs in to the store's platform.
class ZR_LayerYYBLogin : public ZR_LayerWindow
{
public:
    ZR_LayerYYBLogin();
};
