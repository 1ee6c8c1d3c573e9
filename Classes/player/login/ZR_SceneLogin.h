#pragma once

#include "player/login/AccountForm.h"
#include "ui/ZR_LayerWindow.h"

// The login where there is no platform: an account, its password, and on to the servers.
class ZR_SceneLogin : public ZR_LayerWindow
{
public:
    ZR_SceneLogin();

private:
    void onLoginClicked();

    Ref<EditBox> Account, Password;
    accountform::LoginFields m_fields;
};
