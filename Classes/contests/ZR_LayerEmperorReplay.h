#pragma once

#include "ui/ZR_LayerWindow.h"

// The games between two lords in the contest for the emperor's throne, to be seen again.
class ZR_LayerEmperorReplay : public ZR_LayerWindow
{
public:
    ZR_LayerEmperorReplay();
};
