#include "Gallery.h"

#include "social/chat/ZR_LayerChatList.h"
#include "social/chat/ZR_LayerChatMain.h"

static Ref<Node> chat() { return openChat(ZR_ChatData::World), nullptr; }

static void mute()
{
    for (const char* name : {"卖号的别烦我", "十常侍张让"}) ZR_ChatDataManager::getInstance()->cs_gag_one(name);
}

static const Exhibits chats{
    {"ZR_LayerChatList", chat, "lord60"},
    {"ZR_LayerChatList locked", chat, "newcomer", {}, {"联盟"}},
    {"ZR_LayerChatBoard", chat, "lord60", {}, {"煮酒论英雄"}},
    {"ZR_LayerGagList", chat, "lord60", mute, {"屏蔽"}},
    {"ZR_LayerChatMain", [] { return make<ZR_LayerChatMain>(); }},
};
