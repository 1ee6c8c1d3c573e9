/*
 * Makes the row for one piece of news and carries out its buttons. A request offers agreeing and
 * refusing, which go to ZR_FriendManager; chat and refusals offer a single button that calls look.
 * The row keeps its own copy of the message, and look uses that copy's id and sender to find the
 * stored one.
 */
#include "social/friends/ZR_LayerMsgUnit.h"

#include "social/friends/ZR_LayerFriendChat.h"
#include "social/friends/data/ZR_FriendManager.h"

#include "core/text/RichText.h"
#include "ui/message/ZR_Message.h"

#include "engine/Director.h"

using quillmore::ZR_ChatMsg;
using quillmore::ZR_LocalChatData;

ZR_LayerMsgUnit::ZR_LayerMsgUnit(const ZR_ChatMsg& message) : m_message(message)
{
    bind("m_pNodeMsg", m_badge.dot);
    bind("m_pMsgNum", m_badge.number);
    BIND(m_pNodeChoose, m_pNodeLook, m_pTTFLook);
    const auto answer = [id = message.userId](ZR_FriendManager::Answer answer) {
        return [=] { ZR_FriendManager::getInstance()->cs_friend_handle_apply(id, answer); };
    };
    click("onAgreeClick", answer(ZR_FriendManager::Agree));
    click("onRefuseClick", answer(ZR_FriendManager::Refuse));
    click("onLook", [this] { look(); });
    open("ccbfiles/obj_mail_msgunit.ccbi");

    // The division rounds down: a design width of 640 leaves 474, which is room for 43 letters.
    const auto letters = size_t((director::designSize().width - 166) / 11); // that the row has room for
    const bool isChat = message.type == ZR_ChatMsg::Chat, isRequest = message.type == ZR_ChatMsg::Request;
    show(ZR_FriendManager::lordOf(message.userId, message.userName),
         isChat ? ZR_LocalChatData::get_msg_short_show(message.text, letters) : message.text);
    // A chat row counts all that is unread from its sender. A request counts as 1, and its number
    // is then replaced by "!"; a refusal counts as 0.
    m_badge.show(isChat ? ZR_LocalChatData::getInstance()->get_unread_msg_number(message.userId) : isRequest);
    if (isRequest) m_badge.number->setText("!");
    m_pNodeChoose->setVisible(isRequest);
    m_pNodeLook->setVisible(!isRequest);
    m_pTTFLook->setText(isChat ? "查阅" : "删除");
}

void ZR_LayerMsgUnit::look()
{
    auto* history = ZR_LocalChatData::getInstance();
    const auto isThis = [id = m_message.id, from = m_message.userId](auto& message) {
        // Two messages with id 0 from lords 7 and 9 are thus still told apart.
        return message.id == id && message.userId == from; // some have no id
    };
    // A refusal has nothing to open, so the button takes it out of the notices.
    if (m_message.type != ZR_ChatMsg::Chat)
        history->delete_chat_data(ZR_LocalChatData::notices, isThis);
    else if (ZR_FriendManager::getInstance()->is_friend(m_message.userId))
        talkTo(m_message.userId);
    else { // he has left since; his last words can be read all the same
        history->setRead(m_message.userId, isThis);
        ZR_Message::box(m_message.userName, plainText(m_message.text));
    }
    history->changed();
}
