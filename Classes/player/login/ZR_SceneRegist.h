#pragma once

#include "engine/nodes/EditBox.h"
#include "ui/ZR_LayerWindow.h"

// A new account. A guest is offered one after battles and new levels, so that his lord isn't lost with the device.
class ZR_SceneRegist : public ZR_LayerWindow
{
public:
    explicit ZR_SceneRegist(bool isGuest = true, std::function<void()> closed = {});

private:
    void onCommitClicked();
    void onBackClicked();

    const bool m_isGuest;
    const std::function<void()> m_closed;
    Ref<EditBox> Account, Password, Password2, MobilephoneNumber;
};
