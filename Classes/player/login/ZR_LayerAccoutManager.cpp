#include "player/login/ZR_LayerAccoutManager.h"

#include "player/login/ZR_LayerFirstLogin.h"

using namespace accountform;

ZR_LayerAccoutManager::ZR_LayerAccoutManager(Page page)
{
    bind("onExistAccountLogin", m_login);
    bind("onNewAccountRegist", m_register);
    bind("onChangePassword", m_changePassword);
    bind("node_exist_login", node_exist_login);
    bind("node_account_regist", node_account_regist);
    bind("node_change_password", node_change_password);
    bind("ExistAccount", ExistAccount);
    bind("ExistPassword", ExistPassword);
    bind("NewAccount", NewAccount);
    bind("NewPassword1", NewPassword1);
    bind("NewPassword2", NewPassword2);
    bind("MobilephoneNumber", MobilephoneNumber);
    bind("ChangeOfAccount", ChangeOfAccount);
    bind("ChangeOfPassword1", ChangeOfPassword1);
    bind("ChangeOfPassword2", ChangeOfPassword2);
    bind("ChangeOfPasswordAffirm", ChangeOfPasswordAffirm);
    click("onFilledAccountClick", [this] { onFilledAccountClick(); });
    click("onCommitClicked", [this] { onCommitClicked(); });
    click("onChangeAffirmClicked", [this] { onChangeAffirmClicked(); });
    click("onBackClicked", [this] { onBackClicked(); });
    click("onPlatformClicked", [this] {
        if (login()) login()->onPlatformChosen();
        popLayer(true);
    });
    click("onReturnBack", [this] { popLayer(true); });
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
    arrange();
}

void ZR_LayerAccoutManager::onFilledAccountClick()
{
    const auto account = m_loginFields.read();
    if (!account) return;
    accounts::logIn(*account, this, [this, account] {
        accounts::remember(*account);
        if (login()) login()->onLoginSuccess();
        popLayer(true);
    });
}

void ZR_LayerAccoutManager::onCommitClicked()
{
    const auto name = NewAccount->text(), password = NewPassword1->text(), again = NewPassword2->text();
    const auto phone = MobilephoneNumber->text();
    if (!isFine({{name.empty(), 10000013},
                 {hasBlank(name), 10000018},
                 {hasForbiddenWord(name), 10000020, 10000019},
                 {password.empty(), 10000016},
                 {hasBlank(password), 10000021},
                 {!isPlain(password), 10000022, 10000019},
                 {again.empty(), 10000023},
                 {!isPhone(phone), 10000859, 0, MobilephoneNumber},
                 {password != again, 10000024}}))
        return;

    const accounts::Account account{name, accounts::digest(password)};
    accounts::create(account, phone, this, [this, account] { goBackWith(account); });
}

void ZR_LayerAccoutManager::onChangeAffirmClicked()
{
    const auto name = ChangeOfAccount->text(), old = ChangeOfPassword1->text();
    const auto password = ChangeOfPassword2->text(), again = ChangeOfPasswordAffirm->text();
    if (!isFine({{name.empty(), 10000013},
                 {hasBlank(name), 10000018},
                 {old.empty(), 10000032},
                 {hasBlank(old), 10000021},
                 {password.empty(), 10000033},
                 {!isPlain(password), 10000022, 10000019},
                 {again.empty(), 10000023},
                 {password != again, 10000024},
                 {password == old, 10000031}}))
        return;

    const accounts::Account account{name, accounts::digest(password)};
    accounts::changePassword({name, accounts::digest(old)}, account.password, this,
                             [this, account] { goBackWith(account); });
}

void ZR_LayerAccoutManager::goBackWith(const accounts::Account& account)
{
    accounts::remember(account);
    if (login()) login()->onAppAccountLogin(account);
    popLayer(true);
}

void ZR_LayerAccoutManager::onBackClicked()
{
    if (login()) login()->onGusetLoginStart();
    popLayer(true);
}

ZR_LayerFirstLogin* ZR_LayerAccoutManager::login() const
{
    return dynamic_cast<ZR_LayerFirstLogin*>(getLogicParent());
}
