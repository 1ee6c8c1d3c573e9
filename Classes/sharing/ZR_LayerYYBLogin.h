#pragma once

#include "ui/ZR_LayerWindow.h"

// Asks with which of two accounts the player logs in to the store's platform.
class ZR_LayerYYBLogin : public ZR_LayerWindow
{
public:
    ZR_LayerYYBLogin();
};
