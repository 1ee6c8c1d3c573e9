#pragma once

#include "ui/ZR_LayerWindow.h"

// The picture that invites a friend into the game. It is drawn for the messenger; nobody sees it on the screen.
class ZR_LayerWebChatInvite : public ZR_LayerWindow
{
public:
    ZR_LayerWebChatInvite(std::string_view inviteCode, std::string_view detail);

private:
    Ref<Node> m_pFile;
    Ref<Label> m_pLabelDetail, m_pInviteCode, m_pLabelVersion;
};
