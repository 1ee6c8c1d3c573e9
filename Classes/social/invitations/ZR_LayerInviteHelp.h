#pragma once

#include "ui/ZR_LayerWindow.h"

// Invitations, opened from the home screen and the settings: the lord's own code, where he enters a friend's, who has come
// by his, and how to tell more friends.
class ZR_LayerInviteHelp : public ZR_LayerWindow
{
public:
    ZR_LayerInviteHelp();

    void onResetWnd() override;

    // The role id, backwards, in digits and letters.
    static std::string getSelfCode(uint32_t role);

private:
    void cs_invite_input_invite_code(const std::string& code);

    Ref<Label> m_pFXCode, m_pFXInviter, m_pHasInviteNum, m_pIsGet;
    Ref<Node> m_pNodeInvite1, m_pNodeInvite2, m_pNodeISGet, m_pNodeWebChat;
};
