/*
 * Opens the friends and invitation windows on top of the home page. inMain pushes a window onto
 * the page that the main scene shows and returns the scene; friendsAt and invitation build on it.
 * talk first saves a made-up chat with one friend and then opens the list of friends, from where a
 * tap leads to the chat.
 */
#include "Gallery.h"

#include "player/data/ZR_RoleData.h"

#include "social/friends/ZR_LayerFriend.h"
#include "social/friends/ZR_LayerFriendChat.h"
#include "social/friends/data/ZR_FriendManager.h"
#include "social/invitations/ZR_LayerInviteHelp.h"

static Ref<Node> inMain(const Ref<ZR_LayerWindow>& window)
{
    const auto main = onPage(page::home)();
    dynamic_cast<ZR_LayerWindow&>(*main).getSubLayer()->pushLayer(window);
    return main;
}

static std::function<Ref<Node>()> friendsAt(ZR_LayerFriend::Page page)
{
    return [page] {
        const auto main = inMain(make<ZR_LayerFriend>(page));
        // Asked for after the window has been pushed, so the window exists before the search is
        // answered.
        if (page == ZR_LayerFriend::Search) ZR_FriendManager::getInstance()->cs_friend_search("");
        return main;
    };
}

// A talk that has gone on for a while.
static Ref<Node> talk()
{
    const auto* role = ZR_RoleData::getInstance();
    uint32_t time = 1766640000;
    for (const char* words :
         {"主公，近来可好？", "刚打下长坂坡，粮草见底了",
          "送你一份体力，收着。今晚虎牢关同去？带上你的赤兔马和粮草五千石", "好！",
          "听说貂蝉又赢了王者之战，主公不去会会她？", "一言为定，虎牢关前见，带上青龙刀"}) {
        // The step is odd, so the times alternate between odd and even, and the speakers with
        // them: 1766640061 is the friend 2023, 1766640122 the player. A step of 60 would give
        // every line to the player. The time is also the id, so it has to differ for each message.
        time += 61;
        quillmore::ZR_ChatMsg said;
        said.id = said.time = time;
        said.userId = time % 2 ? 2023 : role->uid;
        said.text = words;
        said.type = quillmore::ZR_ChatMsg::Chat;
        quillmore::ZR_LocalChatData::getInstance()->save_chat_data(2023, said);
    }
    return friendsAt(ZR_LayerFriend::Friends)();
}

static Ref<Node> invitation() { return inMain(make<ZR_LayerInviteHelp>()); }

static const Exhibits friends{
    {"ZR_LayerFriend", onPage(page::friends)},
    {"ZR_LayerFriend friends", friendsAt(ZR_LayerFriend::Friends)},
    {"ZR_LayerFriend energy", friendsAt(ZR_LayerFriend::Energy)},
    {"ZR_LayerFriend search", friendsAt(ZR_LayerFriend::Search)},
    {"ZR_LayerFriend many", onPage(page::friends), "lord60"},
    {"ZR_LayerFriend many friends", friendsAt(ZR_LayerFriend::Friends), "lord60"},
    {"ZR_LayerFriend parting", friendsAt(ZR_LayerFriend::Friends), "lord12", {}, {"刪"}},
    {"ZR_LayerFriendChat", talk, "lord12", {}, {"聊"}},
    {"ZR_LayerInviteHelp", invitation},
    {"ZR_LayerInvite", invitation, "lord12", {}, {"名单"}},
};
