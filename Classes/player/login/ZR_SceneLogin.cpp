/*
 * Reads account and password from the boxes, logs in with them, and once the login calls back
 * stores the account and puts the server list in this window's place; an unusable form sends
 * nothing.
 */
#include "player/login/ZR_SceneLogin.h"

#include "player/login/ZR_SceneRegist.h"
#include "player/login/ZR_SceneServerList.h"

ZR_SceneLogin::ZR_SceneLogin()
{
    BIND(Account, Password);
    click("onLoginClicked", [this] { onLoginClicked(); });
    click("onRegistClicked", [this] { replaceLayer(make<ZR_SceneRegist>(false)); });
    open("ccbfiles/gui_login_account.ccbi");
    m_fields.fill(Account, Password);
}

void ZR_SceneLogin::onLoginClicked()
{
    const auto account = m_fields.read();
    if (!account) return;
    accounts::logIn(*account, this, [this, account] {
        accounts::remember(*account);
        replaceLayer(make<ZR_SceneServerList>());
    });
}
