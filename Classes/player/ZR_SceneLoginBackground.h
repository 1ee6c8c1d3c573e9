#pragma once

#include "ui/ZR_LayerWindow.h"

// The first picture of the game, behind every login.
class ZR_SceneLoginBackground : public ZR_LayerWindow
{
public:
    ZR_SceneLoginBackground();

private:
    Ref<Label> m_pLabelVersion;
};
