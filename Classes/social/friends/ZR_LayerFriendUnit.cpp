/*
 * Builds one row about another lord in three forms: a friend, a gift of energy or a search result.
 * Each public constructor first runs the private one, which binds the nodes, wires the clicks and
 * opens the layout, and then adjusts the parts that its form needs. The clicks end in requests of
 * ZR_FriendManager or in talkTo.
 */
#include "social/friends/ZR_LayerFriendUnit.h"

#include "social/friends/ZR_LayerFriendChat.h"

#include "core/text/Text.h"
#include "ui/message/ZR_Message.h"

static auto* manager() { return ZR_FriendManager::getInstance(); }

// Their conversation goes with him, so that a slip of the finger isn't enough.
static void askToPart(uint32_t id)
{
    // As long as nothing is known of this lord, the question says 他 in place of his name.
    const std::string name = manager()->lordOf(id, "他").name;
    ZR_Message::box({.title = "删除好友",
                     .text = fillIn("主公要与%s断绝往来吗？聊天记录也会一并删除。", name),
                     .yes = "删除",
                     .no = "取消",
                     .then = [id] { manager()->cs_friend_delete(id); }});
}

ZR_LayerFriendUnit::ZR_LayerFriendUnit(uint32_t id) : m_id(id)
{
    BIND(m_pNodeFriend, m_pNodeSendTiLi, m_pNodeGetTiLi, m_pTTFGot, m_pTTFGet, m_pGetTili, m_pNodeAddFriend,
         m_pMenuAddFriend, m_pTTFAddFriend);
    click("onSendTiLiClick", [id] { manager()->cs_friend_send_energy(id); });
    click("onChatClick", [id] { talkTo(id); });
    click("onOverClick", [id] { askToPart(id); });
    // This one captures the row instead of a value, because m_gift is still 0 here and is set only
    // after this constructor has run.
    click("onGetTiliClick", [this] { manager()->cs_friend_draw_energy(m_gift); });
    click("onAddFriendClick", [id] { manager()->cs_friend_send_apply(id); });
    open("ccbfiles/obj_mail_friendunit.ccbi");
}

ZR_LayerFriendUnit::ZR_LayerFriendUnit(const ZR_DataFriend& each) : ZR_LayerFriendUnit(each.id)
{
    m_pNodeFriend->setVisible(true);
    m_pNodeSendTiLi->setVisible(each.canGetEnergy);
    showLord();
}

ZR_LayerFriendUnit::ZR_LayerFriendUnit(const quillmore::ZR_ChatMsg& gift) : ZR_LayerFriendUnit(gift.userId)
{
    m_gift = gift.id;
    m_pNodeGetTiLi->setVisible(true);
    // For a gift, isRead means drawn: an unread one has its button enabled, a read one shows the
    // other label and can't be drawn again.
    m_pTTFGot->setVisible(!gift.isRead);
    m_pTTFGet->setVisible(gift.isRead);
    m_pGetTili->setEnabled(!gift.isRead);
    showLord(gift.userName);
}

ZR_LayerFriendUnit::ZR_LayerFriendUnit(const ZR_FriendManager::Found& found)
    : ZR_LayerFriendUnit(found.lord.uid)
{
    m_pNodeAddFriend->setVisible(!manager()->is_friend(found.lord.uid));
    m_pMenuAddFriend->setEnabled(!found.isAsked);
    if (found.isAsked) m_pTTFAddFriend->setText("已申请");
    show(friendOrNot(found.lord), manager()->get_str_online(found.lord));
}

void ZR_LayerFriendUnit::showLord(const std::string& name)
{
    const auto* known = OtherLords::getInstance()->get_other_public_info(m_id);
    // get_str_online needs the lord's data, so the text stays empty until there is some.
    show(manager()->lordOf(m_id, name), known ? manager()->get_str_online(*known) : "");
}
