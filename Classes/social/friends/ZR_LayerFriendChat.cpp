/*
 * Shows the conversation with one friend and sends what is typed. talkTo checks the friendship,
 * leaves the lord's id in the manager's chatPartner and opens the page, whose constructor copies
 * it to m_partner. While the page is entered, that shared id makes the manager store his words as
 * read. The rows come from ZR_LocalChatData, one Bubble for each message.
 */
#include "social/friends/ZR_LayerFriendChat.h"

#include "player/data/Pages.h"
#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_TitleManager.h"
#include "social/data/Messages.h"
#include "social/friends/data/ZR_FriendManager.h"
#include "social/widgets/Talk.h"

#include "ui/Countdown.h"
#include "ui/message/ZR_Message.h"

using quillmore::ZR_ChatMsg;
using quillmore::ZR_LocalChatData;

namespace {

// What one of them has said, in a bubble that is as wide as his words.
class Bubble : public View
{
public:
    Bubble(const ZR_ChatMsg& message, bool isOwn)
    {
        Ref<Sprite> face;
        Ref<Label> m_pText, m_pTime;
        Ref<Node> m_pNodeSize;
        bind(isOwn ? "roleIcon" : "m_pNodeIcon", face);
        BIND(m_pText, m_pTime, m_pNodeSize);
        Node* row = open(isOwn ? "ccbfiles/obj_mail_talk2.ccbi" : "ccbfiles/obj_mail_talk1.ccbi");
        if (!row) return;

        const auto* role = ZR_RoleData::getInstance();
        const auto* friendly = OtherLords::getInstance()->get_other_public_info(message.userId);
        if (isOwn) face->setPicture(lordFace(role->title, role->sex));
        // If nothing is known of the friend yet, the face keeps the picture that the layout gives
        // it.
        if (!isOwn && friendly) face->setPicture(lordFace(friendly->title, friendly->sex));

        m_pText->setText(message.text);
        m_pTime->setText(message.time ? timeOfDay(message.time) : "");
        arrange();
        const Size said = m_pText->textSize();
        // Own words are moved right by the width they leave unused: in a label 300 wide, words of
        // 120 move by 180.
        if (isOwn) m_pText->setPosition(m_pText->position() + Point{m_pText->size().width - said.width, 0});
        // The margins are added to the measured words, so 120 by 20 becomes a bubble of 146 by 34.
        m_pNodeSize->setSize({said.width + 26, said.height + 14});
        const Rect bubble = m_pNodeSize->box();
        m_pTime->setPosition(isOwn ? bubble.x - 6 : bubble.right() + 6, m_pTime->position().y);

        // All hangs from the row's upper edge, and long words make room below it.
        const float more = std::max(0.f, 6 - bubble.y);
        // A bubble whose box begins at y = -30 gives 36, so the row is raised and the view grows
        // by 36. From y = 6 upwards nothing changes.
        row->setPosition(0, more);
        setSize({size().width, size().height + more});
    }
};

}

void talkTo(uint32_t lord)
{
    if (!ZR_FriendManager::getInstance()->is_friend(lord)) return ZR_Message::toast("对方已经不是您的好友");
    // This has to come before the page is opened, because its constructor takes the partner from
    // here.
    ZR_FriendManager::getInstance()->chatPartner = lord;
    goTo(page::friendChat);
}

ZR_LayerFriendChat::ZR_LayerFriendChat() : m_partner(ZR_FriendManager::getInstance()->chatPartner)
{
    BIND(m_pTTFName, m_pNodeChat, m_pNodeEdit, m_pSend);
    click("onBackClicked", [this] { popQuietly(); });
    click("onSendTouch", [this] { send(); });
    open("ccbfiles/gui_main_friendchat.ccbi");
    m_pNodeEdit->maxBytes = 49;
    m_pNodeEdit->onFull = sayFull;
    m_pNodeEdit->onEnded = [this] { mask(m_pNodeEdit); };
    follow<ZR_FriendManager>();
    playOpening();
}

// As long as it is open, what he writes is read as soon as it comes.
void ZR_LayerFriendChat::onEnter()
{
    // onExit sets the shared id to 0, so a page that is entered again puts it back from its own
    // copy.
    ZR_FriendManager::getInstance()->chatPartner = m_partner;
    ZR_LocalChatData::getInstance()->setRead(m_partner);
    ZR_LocalChatData::getInstance()->changed();
    ZR_LayerWindow::onEnter();
}

void ZR_LayerFriendChat::onExit()
{
    ZR_LayerWindow::onExit();
    // When the program ends the manager may be gone before this page, and then there is nothing to
    // reset.
    if (!ZR_FriendManager::isAlive()) return;
    // sc_friend_msg compares each sender with this id; left as it was, his later words would be
    // stored as read though nobody sees them.
    ZR_FriendManager::getInstance()->chatPartner = 0;
    ZR_LocalChatData::getInstance()->flush_all_chat_msgs();
}

void ZR_LayerFriendChat::onResetWnd()
{
    const auto* role = ZR_RoleData::getInstance();
    const auto* partner = OtherLords::getInstance()->get_other_public_info(m_partner);
    if (partner) m_pTTFName->setText(partner->name);
    m_pNodeChat->show(
        ZR_LocalChatData::getInstance()->get_user_chat_data(m_partner),
        [own = role->uid](auto& message, int) { return make<Bubble>(message, message.userId == own); });
}

void ZR_LayerFriendChat::send()
{
    const std::string text = sayable(m_pNodeEdit);
    if (text.empty()) return;
    rest(m_pSend, 3);
    ZR_FriendManager::getInstance()->cs_friend_send_msg(m_partner, text, emptyOnceSaid(m_pNodeEdit));
    expect(message::sayToFriend, [this] { m_pNodeChat->scrollToEnd(); });
}
