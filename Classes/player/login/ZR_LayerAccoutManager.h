#pragma once

#include "player/login/AccountForm.h"
#include "ui/Tabs.h"
#include "ui/ZR_LayerWindow.h"

class ZR_LayerFirstLogin;

// The player's accounts, opened from the login: he takes another one, makes a new one, changes a password, or plays as a
// guest.
class ZR_LayerAccoutManager : public ZR_LayerWindow
{
public:
    enum Page { Login, Register, ChangePassword };

    explicit ZR_LayerAccoutManager(Page page = Login);
    void onResetWnd() override;

private:
    void onFilledAccountClick();
    void onCommitClicked();
    void onChangeAffirmClicked();
    void onBackClicked();
    void goBackWith(const accounts::Account& account);
    ZR_LayerFirstLogin* login() const;

    Tabs m_tabs;
    Ref<Button> m_login, m_register, m_changePassword;
    Ref<Node> node_exist_login, node_account_regist, node_change_password;
    Ref<EditBox> ExistAccount, ExistPassword;
    Ref<EditBox> NewAccount, NewPassword1, NewPassword2, MobilephoneNumber;
    Ref<EditBox> ChangeOfAccount, ChangeOfPassword1, ChangeOfPassword2, ChangeOfPasswordAffirm;
    accountform::LoginFields m_loginFields;
};
