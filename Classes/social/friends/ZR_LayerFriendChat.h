#pragma once

#include "ui/ZR_LayerWindow.h"

#include "engine/nodes/EditBox.h"
#include "engine/nodes/List.h"

// The talk with one friend, which lies over the page that is open: what both have written, and a line to write more.
class ZR_LayerFriendChat : public ZR_LayerWindow
{
public:
    ZR_LayerFriendChat();

    void onResetWnd() override;
    void onEnter() override;
    void onExit() override;

private:
    void send();

    uint32_t m_partner;
    Ref<Label> m_pTTFName;
    Ref<List> m_pNodeChat;
    Ref<EditBox> m_pNodeEdit;
    Ref<Button> m_pSend;
};

// Opens it, if he is a friend.
void talkTo(uint32_t lord);
