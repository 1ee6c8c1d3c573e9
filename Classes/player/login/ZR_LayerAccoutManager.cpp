#include "player/login/ZR_LayerAccoutManager.h"

#include "player/login/ZR_LayerFirstLogin.h"

using namespace accountform;

ZR_LayerAccoutManager::ZR_LayerAccoutManager(Page page)
{
    bind("onExistAccountLogin", m_login);
    bind("onNewAccountRegist", m_register);
    bind("onChangePassword", m_changePassword);
    BIND(node_exist_login, node_account_regist, node_change_password, ExistAccount, ExistPassword, NewAccount,
         NewPassword1, NewPassword2, MobilephoneNumber, ChangeOfAccount, ChangeOfPassword1, ChangeOfPassword2,
         ChangeOfPasswordAffirm);
    click("onFilledAccountClick", [this] { onFilledAccountClick(); });
    click("onCommitClicked", [this] { onCommitClicked(); });
    click("onChangeAffirmClicked", [this] { onChangeAffirmClicked(); });
    click("onBackClicked", [this] { onBackClicked(); });
    click("onPlatformClicked", [this] {
        if (login()) login()->onPlatformChosen();
        popLayer();
    });
    click("onReturnBack", [this] { popLayer(); });
    open("ccbfiles/gui_login_login.ccbi");

    m_tabs.set({m_login, m_register, m_changePassword}, [this](int) { dirty(); });
    m_tabs.choose(page);

    m_loginFields.fill(ExistAccount, ExistPassword);
}

void ZR_LayerAccoutManager::onResetWnd()
{
    node_exist_login->setVisible(m_tabs.chosen() == Login);
    node_account_regist->setVisible(m_tabs.chosen() == Register);
    node_change_password->setVisible(m_tabs.chosen() == ChangePassword);
}

void ZR_LayerAccoutManager::onFilledAccountClick()
{
    const auto account = m_loginFields.read();
    if (!account) return;
    accounts::logIn(*account, this, [this, account] {
        accounts::remember(*account);
        popLayer();
    });
}

void ZR_LayerAccoutManager::onCommitClicked()
{
    const auto account = Form{NewAccount, NewPassword1, NewPassword2, MobilephoneNumber}.read();
    if (!account) return;
    accounts::create(*account, MobilephoneNumber->text(), this, [this, account] { goBackWith(*account); });
}

void ZR_LayerAccoutManager::onChangeAffirmClicked()
{
    const Form form{.name = ChangeOfAccount,
                    .password = ChangeOfPassword2,
                    .again = ChangeOfPasswordAffirm,
                    .old = ChangeOfPassword1};
    const auto account = form.read();
    if (!account) return;
    accounts::changePassword({account->name, accounts::digest(ChangeOfPassword1->text())}, account->password,
                             this, [this, account] { goBackWith(*account); });
}

void ZR_LayerAccoutManager::goBackWith(const accounts::Account& account)
{
    accounts::remember(account);
    if (login()) login()->onAppAccountLogin(account);
    popLayer();
}

void ZR_LayerAccoutManager::onBackClicked()
{
    if (login()) login()->onGusetLoginStart();
    popLayer();
}

ZR_LayerFirstLogin* ZR_LayerAccoutManager::login() const
{
    return dynamic_cast<ZR_LayerFirstLogin*>(getLogicParent());
}
