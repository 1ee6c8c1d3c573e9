#pragma once

#include "ui/Tabs.h"
#include "ui/ZR_LayerWindow.h"

#include "engine/nodes/EditBox.h"
#include "engine/nodes/List.h"

// The page of friends: what is new from them, who they are, the energy that they have sent, and how others are found.
class ZR_LayerFriend : public ZR_LayerWindow
{
public:
    enum Page { Messages, Friends, Energy, Search };
    explicit ZR_LayerFriend(Page page = Messages);
    ~ZR_LayerFriend() override;

    void onResetWnd() override;

private:
    void showPage(int page);
    void showMessages();
    void showGifts();

    Tabs m_tabs;
    Ref<Button> m_pbtMsg, m_pbtFriend, m_pbtTiLi, m_pbtAddFriend, m_pButGetAllTiLi;
    Badge m_messages, m_energy;
    Ref<List> m_pMsgContainer, m_pFriendContainer, m_pTiLiContainer, m_pSreachContainer;
    Ref<Node> m_pNodeAllTiLi, m_pNodeSearchFriend;
    Ref<Label> m_pTTFAllTiLi;
    Ref<EditBox> m_pNodeEdit;
};
