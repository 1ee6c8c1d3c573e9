#pragma once

#include "social/chat/data/ZR_ChatDataManager.h"

#include "ui/ZR_LayerWindow.h"

class EditBox;
class List;

// What the world and the guild are talking about, and a line to join in. openChat() shows it.
class ZR_LayerChatList : public ZR_LayerWindow
{
public:
    using Channel = ZR_ChatData::Channel;
    static constexpr int kTag = 111; // on its scene

    explicit ZR_LayerChatList(Channel channel);
    void onResetWnd() override;

private:
    void choose(Channel channel);
    void showLines();
    void send();

    Channel m_channel;
    Ref<List> m_pNodeChat;
    Ref<Label> m_pLabelMoney;
    Ref<Button> m_pMenuItem, m_pSend, m_pGuildClicked, m_pWorldClicked;
    Ref<EditBox> m_pNodeEdit;
};

// Over whatever is on the screen.
void openChat(ZR_ChatData::Channel channel);
