/*
 * Shows the chat, its board and the list of muted lords, and the chat button with news.
 */
#include "Gallery.h"

#include "social/chat/ZR_LayerChatList.h"
#include "social/chat/ZR_LayerChatMain.h"

#include "engine/Director.h"

// openChat puts up the window itself, so null goes back.
static Ref<Node> chat() { return openChat(ZR_ChatData::World), nullptr; }

static void mute()
{
    // Muted before the chat opens, so that the list has names to show.
    for (const char* name : {"卖号的别烦我", "十常侍张让"})
        ZR_ChatDataManager::getInstance()->cs_gag_one(name);
}

// Somebody has just spoken.
static Ref<Node> button()
{
    director::runningScene()->add(onPage(page::home)());
    director::runningScene()->add(make<ZR_LayerChatMain>(), 1);
    // The button has to be there already to hear this.
    hear(Request(12603).u8(1).text("云中鹤").text("速来").u8(1).u64(1).u32(2).u8(0));
    return nullptr;
}

static const Exhibits chats{
    {"ZR_LayerChatList", chat, "lord60"},
    {"ZR_LayerChatList locked", chat, "newcomer"},
    {"ZR_LayerChatList without a guild", [] { return openChat(ZR_ChatData::Guild), nullptr; }},
    {"ZR_LayerChatBoard", chat, "lord60", {}, {"江上起雾了"}},
    {"ZR_LayerGagList", chat, "lord60", mute, {"屏蔽"}},
    {"ZR_LayerChatMain", button},
    {"ZR_LayerChatMain many", button, "lord60"},
};
