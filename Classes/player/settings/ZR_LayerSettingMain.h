#pragma once

#include "engine/nodes/List.h"
#include "ui/ZR_LayerWindow.h"

// The settings: one row each for what the server offers, from gift codes to the way out.
class ZR_LayerSettingMain : public ZR_LayerWindow
{
public:
    ZR_LayerSettingMain();
    ~ZR_LayerSettingMain() override;

    void onResetWnd() override;

    void onSecretClick(); // says something to the server, which has no button today

private:
    Ref<List> panel;
};

// Keeps a guest's lord for good. No server offers this row today.
class ZR_NodeUnitRegist : public View
{
public:
    ZR_NodeUnitRegist();
};
