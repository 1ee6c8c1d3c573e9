/*
 * Offers what can be done about one speaker: mute him, compare with him, ask for his friendship or
 * write to him. Muting and writing go by his name, the other two by his role id.
 */
#include "social/chat/ZR_LayerChatBoard.h"

#include "player/data/Pages.h"
#include "social/chat/ZR_LayerChatList.h"
#include "social/friends/data/ZR_FriendManager.h"
#include "social/widgets/LetterRow.h"
#include "team/data/ZR_TeamData.h"

ZR_LayerChatBoard::ZR_LayerChatBoard(std::string_view name, uint32_t roleID)
{
    Ref<Label> m_pRoleName;
    BIND(m_pRoleName);
    click("onGagClick", [this, name = std::string(name)] {
        ZR_ChatDataManager::getInstance()->cs_gag_one(name);
        popLayer();
    });
    // This and the friend request leave the box open; muting closes it.
    click("onCompareClick", [roleID] { ZR_TeamData::getInstance()->cs_ger_view_other(roleID); });
    click("onAddFriendClick", [roleID] { ZR_FriendManager::getInstance()->cs_friend_send_apply(roleID); });
    click("onMailClick", [this, name = std::string(name)] {
        const std::string recipient = name; // this box goes with the chat
        // If no chat is found, the home page and the letter follow all the same.
        if (auto* chat = above<ZR_LayerChatList>(this)) chat->popQuietly();
        goTo(page::home);
        writeLetter(recipient);
    });
    click("onCloseClick", [this] { popLayer(); });
    open("ccbfiles/gui_chat_functionlist.ccbi");
    m_pRoleName->setText(name);
}
