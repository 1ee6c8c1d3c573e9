#pragma once

#include "player/widgets/LordRow.h"
#include "social/friends/data/ZR_FriendManager.h"

// A friend, one who has sent energy, or somebody who could become a friend.
class ZR_LayerFriendUnit : public LordRow
{
public:
    explicit ZR_LayerFriendUnit(const ZR_DataFriend& each);
    explicit ZR_LayerFriendUnit(const quillmore::ZR_ChatMsg& gift);
    explicit ZR_LayerFriendUnit(const ZR_FriendManager::Found& found);

private:
    explicit ZR_LayerFriendUnit(uint32_t id);
    void showLord(const std::string& name = {}); // which counts until the server has told more

    uint32_t m_id;
    uint64_t m_gift = 0;
    Ref<Node> m_pNodeFriend, m_pNodeSendTiLi, m_pNodeGetTiLi, m_pNodeAddFriend;
    Ref<Label> m_pTTFGot, m_pTTFGet, m_pTTFAddFriend;
    Ref<Button> m_pGetTili, m_pMenuAddFriend;
};
