#pragma once

#include "player/widgets/LordRow.h"
#include "social/friends/data/ZR_LocalChatData.h"
#include "ui/Badge.h"

// What is new from another lord: a friend's words, a wish to be friends, or a refusal.
class ZR_LayerMsgUnit : public LordRow
{
public:
    explicit ZR_LayerMsgUnit(const quillmore::ZR_ChatMsg& message);

private:
    void look();

    quillmore::ZR_ChatMsg m_message;
    Badge m_badge;
    Ref<Node> m_pNodeChoose, m_pNodeLook;
    Ref<Label> m_pTTFLook;
};
