#pragma once

#include "player/data/Accounts.h"
#include "player/data/ZR_ServerList.h"
#include "ui/ZR_LayerWindow.h"

// The login: who plays, on which server, and the way in. The account that was used last comes by itself, at first the
// platform's; the player may take another one at any time.
class ZR_LayerFirstLogin : public ZR_LayerWindow
{
public:
    ZR_LayerFirstLogin();
    void onResetWnd() override;

    void onGusetLoginStart();
    void onPlatformChosen();
    void onAppAccountLogin(const accounts::Account& account, accounts::Then then = {});
    void setServerID(int id);

private:
    void onLoginStart(const std::string& session);
    void onClickServerList();
    void onLoginClicked();
    bool logInAsBefore();
    void logInAgain();
    void enter(Welcome welcome);
    void stayOutside();

    Ref<Node> m_pNodeServer;
    Ref<Label> LabelAccount, ServerID, ServerName, ServerStatus;
};
