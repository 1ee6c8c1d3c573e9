#include "social/friends/ZR_LayerFriend.h"

#include "social/friends/ZR_LayerFriendChat.h"

#include "player/data/Pages.h"
#include "player/widgets/LordRow.h"
#include "social/friends/data/ZR_FriendManager.h"
#include "social/mail/data/ZR_MailData.h"

#include "core/text/Text.h"
#include "ui/RichBox.h"
#include "ui/message/ZR_Message.h"

using quillmore::ZR_ChatMsg;
using quillmore::ZR_LocalChatData;

namespace {

ZR_FriendManager* manager() { return ZR_FriendManager::getInstance(); }
ZR_LocalChatData* history() { return ZR_LocalChatData::getInstance(); }

const p_role_public* whoIs(uint32_t id) { return ZR_RoleData::getInstance()->get_other_public_info(id); }

// Whom the server hasn't told of yet has a name at most.
Lord lordOf(uint32_t id, const p_role_public* known, const std::string& name = {})
{
    Lord lord{.uid = id, .name = known ? known->name : name};
    if (known) lord.sex = known->sex, lord.title = known->title;
    return lord;
}

// ---- Rows of the news

class LettersRow : public View
{
public:
    explicit LettersRow(int unread)
    {
        Badge badge;
        Ref<Label> m_pTTFMsg;
        bind("m_pNodeMsg", badge.dot);
        bind("m_pMsgNum", badge.number);
        bind("m_pTTFMsg", m_pTTFMsg);
        click("onLook", [] { goTo(page::mail); });
        open("ccbfiles/obj_mail_newsunit.ccbi");
        badge.show(unread);
        m_pTTFMsg->setText(unread > 0 ? "有新邮件" : "无新邮件");
    }
};

class ZR_LayerMsgUnit : public LordRow
{
public:
    explicit ZR_LayerMsgUnit(const ZR_ChatMsg& message) : m_message(message)
    {
        bind("m_pNodeMsg", m_badge.dot);
        bind("m_pMsgNum", m_badge.number);
        bind("m_pNodeChoose", m_pNodeChoose);
        bind("m_pNodeLook", m_pNodeLook);
        bind("m_pTTFLook", m_pTTFLook);
        click("onAgreeClick", [this] { answer(ZR_FriendManager::Agree); });
        click("onRefuseClick", [this] { answer(ZR_FriendManager::Refuse); });
        click("onLook", [this] { look(); });
        open("ccbfiles/obj_mail_msgunit.ccbi");

        const bool isChat = message.type == ZR_ChatMsg::Chat, isRequest = message.type == ZR_ChatMsg::Request;
        show(lordOf(message.userId, whoIs(message.userId), message.userName),
             isChat ? ZR_LocalChatData::get_msg_short_show(message.text, 10) : message.text);
        m_badge.show(isChat ? history()->get_unread_msg_number(message.userId) : isRequest);
        if (isRequest) m_badge.number->setText("!");
        m_pNodeChoose->setVisible(isRequest);
        m_pNodeLook->setVisible(!isRequest);
        m_pTTFLook->setText(isChat ? "查阅" : "删除");
    }

private:
    void answer(ZR_FriendManager::Answer answer)
    {
        manager()->cs_friend_handle_apply(m_message.userId, answer);
    }
    void look()
    {
        auto* window = above<ZR_LayerWindow>(this);
        const auto isThis = [id = m_message.id](auto& message) { return message.id == id; };
        if (m_message.type != ZR_ChatMsg::Chat)
            history()->delete_chat_data(ZR_LocalChatData::notices, isThis);
        else if (manager()->is_friend(m_message.userId))
            talkTo(m_message.userId);
        else { // he has left since; his last words can be read all the same
            history()->setRead(m_message.userId, isThis);
            ZR_Message::box(m_message.userName, plainText(m_message.text));
        }
        if (window) window->dirty();
    }

    ZR_ChatMsg m_message;
    Badge m_badge;
    Ref<Node> m_pNodeChoose, m_pNodeLook;
    Ref<Label> m_pTTFLook;
};

// ---- A friend, one who has sent energy, or somebody who could become a friend

class ZR_LayerFriendUnit : public LordRow
{
public:
    explicit ZR_LayerFriendUnit(const ZR_DataFriend& each) : ZR_LayerFriendUnit(each.id)
    {
        m_pNodeFriend->setVisible(true);
        m_pNodeSendTiLi->setVisible(each.canGetEnergy);
        showLord(whoIs(each.id));
    }
    explicit ZR_LayerFriendUnit(const ZR_ChatMsg& gift) : ZR_LayerFriendUnit(gift.userId)
    {
        m_gift = gift.id;
        m_pNodeGetTiLi->setVisible(true);
        m_pTTFGot->setVisible(!gift.isRead);
        m_pTTFGet->setVisible(gift.isRead);
        m_pGetTili->setEnabled(!gift.isRead);
        showLord(whoIs(gift.userId), gift.userName);
    }
    explicit ZR_LayerFriendUnit(const ZR_FriendManager::Found& found) : ZR_LayerFriendUnit(found.lord.uid)
    {
        m_pNodeAddFriend->setVisible(true);
        m_pMenuAddFriend->setEnabled(!found.isAsked);
        if (found.isAsked) m_pTTFAddFriend->setText("已申请");
        showLord(&found.lord);
    }

private:
    explicit ZR_LayerFriendUnit(uint32_t id) : m_id(id)
    {
        bind("m_pNodeFriend", m_pNodeFriend);
        bind("m_pNodeSendTiLi", m_pNodeSendTiLi);
        bind("m_pNodeGetTiLi", m_pNodeGetTiLi);
        bind("m_pTTFGot", m_pTTFGot);
        bind("m_pTTFGet", m_pTTFGet);
        bind("m_pGetTili", m_pGetTili);
        bind("m_pNodeAddFriend", m_pNodeAddFriend);
        bind("m_pMenuAddFriend", m_pMenuAddFriend);
        bind("m_pTTFAddFriend", m_pTTFAddFriend);
        click("onSendTiLiClick", [id] { manager()->cs_friend_send_energy(id); });
        click("onChatClick", [id] { talkTo(id); });
        click("onOverClick", [id] { askToPart(id); });
        click("onGetTiliClick", [this] { manager()->cs_friend_draw_energy(m_gift); });
        click("onAddFriendClick", [id] { manager()->cs_friend_send_apply(id); });
        open("ccbfiles/obj_mail_friendunit.ccbi");
    }

    // Their conversation goes with him, so that a slip of the finger isn't enough.
    static void askToPart(uint32_t id)
    {
        const auto* lord = whoIs(id);
        ZR_Message::box(
            {.title = "删除好友",
             .text = fill("主公要与%s断绝往来吗？你们的聊天记录也会一并删除。", lord ? lord->name : "他"),
             .no = "取消",
             .then = [id] { manager()->cs_friend_delete(id); }});
    }

    void showLord(const p_role_public* known, const std::string& name = {})
    {
        show(lordOf(m_id, known, name), known ? ZR_FriendManager::get_str_online(*known) : "");
    }

    uint32_t m_id;
    uint64_t m_gift = 0;
    Ref<Node> m_pNodeFriend, m_pNodeSendTiLi, m_pNodeGetTiLi, m_pNodeAddFriend;
    Ref<Label> m_pTTFGot, m_pTTFGet, m_pTTFAddFriend;
    Ref<Button> m_pGetTili, m_pMenuAddFriend;
};

}

ZR_LayerFriend::ZR_LayerFriend(Page page)
{
    bind("m_pbtMsg", m_pbtMsg);
    bind("m_pbtFriend", m_pbtFriend);
    bind("m_pbtTiLi", m_pbtTiLi);
    bind("m_pbtAddFriend", m_pbtAddFriend);
    bind("m_pNodeMsg", "m_pMsgNum", m_messages);
    bind("m_pNodeTiLi", "m_pTiLiNum", m_energy);
    bind("m_pMsgContainer", m_pMsgContainer);
    bind("m_pFriendContainer", m_pFriendContainer);
    bind("m_pTiLiContainer", m_pTiLiContainer);
    bind("m_pSreachContainer", m_pSreachContainer);
    bind("m_pNodeAllTiLi", m_pNodeAllTiLi);
    bind("m_pTTFAllTiLi", m_pTTFAllTiLi);
    bind("m_pButGetAllTiLi", m_pButGetAllTiLi);
    bind("m_pNodeSearchFriend", m_pNodeSearchFriend);
    bind("m_pNodeEdit", m_pNodeEdit);
    click("OnButSreachFriend", [this] { manager()->cs_friend_search(m_pNodeEdit->text()); });
    click("OnButGetAllTiLi", [] { manager()->cs_friend_draw_energy_and_return_onekey(); });
    open("ccbfiles/gui_main_friendlist.ccbi");
    follow<ZR_FriendManager, ZR_MailData>();
    manager()->found.clear();
    m_tabs.set({m_pbtMsg, m_pbtFriend, m_pbtTiLi, m_pbtAddFriend}, [this](int page) { showPage(page); });
    m_tabs.choose(page);
}

ZR_LayerFriend::~ZR_LayerFriend()
{
    if (ZR_LocalChatData::isAlive()) history()->flush_all_chat_msgs();
}

// Energy that has been drawn stays in sight until the page is opened again.
void ZR_LayerFriend::showPage(int page)
{
    if (page == Energy) history()->delete_chat_data(ZR_LocalChatData::gifts, &ZR_ChatMsg::isRead);
    const std::initializer_list<Node*> lists{m_pMsgContainer, m_pFriendContainer, m_pTiLiContainer,
                                             m_pSreachContainer};
    for (int i = 0; Node * list : lists) list->setVisible(i++ == page);
    m_pNodeAllTiLi->setVisible(page == Energy);
    m_pNodeSearchFriend->setVisible(page == Search);
    onResetWnd();
}

void ZR_LayerFriend::onResetWnd()
{
    m_messages.show(history()->get_unread_msg_number() + ZR_MailData::getInstance()->unreadLetters());
    m_energy.show(history()->get_unread_msg_number(ZR_LocalChatData::gifts));
    arrange();
    const auto row = [](auto& each, int) { return make<ZR_LayerFriendUnit>(each); };
    switch (m_tabs.chosen()) {
    case Messages: return showMessages();
    case Friends: return m_pFriendContainer->show(manager()->friends(), row);
    case Energy: return showGifts();
    case Search: return m_pSreachContainer->show(manager()->found, row);
    }
}

void ZR_LayerFriend::showMessages()
{
    const auto news = history()->get_unread_chat_data();
    m_pMsgContainer->showRows(int(news.size()) + 1, [news](int index) -> Ref<Node> {
        if (index == 0) return make<LettersRow>(ZR_MailData::getInstance()->unreadLetters());
        return make<ZR_LayerMsgUnit>(news[size_t(index) - 1]);
    });
}

void ZR_LayerFriend::showGifts()
{
    const bool isWaiting = history()->get_unread_msg_number(ZR_LocalChatData::gifts) > 0;
    m_pTTFAllTiLi->setText(fill("剩余领取次数:%d", manager()->drawsLeft));
    m_pButGetAllTiLi->setEnabled(isWaiting && manager()->drawsLeft > 0);
    m_pTiLiContainer->show(history()->get_user_chat_data(ZR_LocalChatData::gifts),
                           [](auto& gift, int) { return make<ZR_LayerFriendUnit>(gift); });
}
