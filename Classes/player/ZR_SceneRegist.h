#pragma once

#include "engine/EditBox.h"
#include "ui/ZR_LayerWindow.h"

// A guest gets an account of his own, so that his lord isn't lost with the device: offered after battles and new levels.
class ZR_SceneRegist : public ZR_LayerWindow
{
public:
    ZR_SceneRegist();

private:
    void onCommitClicked();

    Ref<EditBox> Account, Password, Password2, MobilephoneNumber;
};
