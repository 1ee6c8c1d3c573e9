#pragma once

#include "engine/nodes/List.h"
#include "ui/ZR_LayerWindow.h"

// The notices between loading and the game, and the button that enters it.
class ZR_SceneNotice : public ZR_LayerWindow
{
public:
    ZR_SceneNotice();
    static Ref<Scene> makeScene();

    void onResetWnd() override;
    void onExit() override;

private:
    Ref<List> Content;
};
