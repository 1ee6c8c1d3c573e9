/*
 * Takes a new account from four boxes, for a newcomer at the login or for a guest who is already
 * playing. m_isGuest picks the layout, the request and the way out: back to the login, or closing
 * the window and calling m_closed. offerRegistration asks a guest first and opens the window in
 * his form.
 */
#include "player/login/ZR_SceneRegist.h"

#include "player/data/Accounts.h"
#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_ServerList.h"
#include "player/login/AccountForm.h"
#include "player/login/ZR_SceneLogin.h"
#include "ui/Hail.h"
#include "ui/message/ZR_Message.h"

ZR_SceneRegist::ZR_SceneRegist(bool isGuest, std::function<void()> closed)
    : m_isGuest(isGuest), m_closed(std::move(closed))
{
    BIND(Account, Password, Password2, MobilephoneNumber);
    click("onCommitClicked", [this] { onCommitClicked(); });
    click("onBackClicked", [this] { onBackClicked(); });
    open(isGuest ? "ccbfiles/gui_main_regist.ccbi" : "ccbfiles/gui_login_regist.ccbi");
}

void ZR_SceneRegist::onCommitClicked()
{
    const auto account = accountform::Form{Account, Password, Password2, MobilephoneNumber}.read();
    if (!account) return;
    const auto ask = m_isGuest ? accounts::bindGuest : accounts::create;
    ask(*account, MobilephoneNumber->text(), this, [this, account] {
        accounts::remember(*account);
        // Cleared so that offerRegistration doesn't ask him again.
        ZR_ServerList::getInstance()->isGuest = false;
        // Success leaves by the same way as Back.
        onBackClicked();
    });
}

void ZR_SceneRegist::onBackClicked()
{
    if (!m_isGuest) return replaceLayer(make<ZR_SceneLogin>());
    popLayer();
    if (m_closed) m_closed();
}

void offerRegistration(std::function<void()> then)
{
    // Only guests from level 10 on are asked. For the others the next step runs at once, and after
    // the question it runs on a no or when the window closes, so the caller's flow goes on.
    if (!ZR_ServerList::getInstance()->isGuest || ZR_RoleData::getInstance()->level < 10)
        return then ? then() : void();
    ZR_Message::box({.title = "注册提示",
                     .text = "主公，注册正式帐号",
                     .yes = "注册",
                     .no = "取消",
                     .then = [then] { hail([then] { return make<ZR_SceneRegist>(true, then); }); },
                     .otherwise = then});
}
