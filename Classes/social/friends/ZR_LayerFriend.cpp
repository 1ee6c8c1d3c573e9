/*
 * Shows four tabs about friends and fills one of them at a time. The constructor binds the nodes,
 * opens the layout, follows three stores and chooses the first tab. showPage makes that tab's list
 * visible and calls onResetWnd, which refreshes both badges and rebuilds the chosen list from the
 * stores. The page keeps no data of its own besides the chosen tab, and the rows send their own
 * requests.
 */
#include "social/friends/ZR_LayerFriend.h"

#include "player/data/Pages.h"
#include "social/data/Messages.h"
#include "social/friends/ZR_LayerFriendUnit.h"
#include "social/friends/ZR_LayerMsgUnit.h"
#include "social/mail/data/ZR_MailData.h"

#include "core/text/Text.h"

using quillmore::ZR_ChatMsg;
using quillmore::ZR_LocalChatData;

static auto* manager() { return ZR_FriendManager::getInstance(); }
static auto* history() { return ZR_LocalChatData::getInstance(); }

namespace {

// Above the friends' news.
class LettersRow : public View
{
public:
    explicit LettersRow(int unread)
    {
        Badge badge;
        Ref<Label> m_pTTFMsg;
        bind("m_pNodeMsg", badge.dot);
        bind("m_pMsgNum", badge.number);
        BIND(m_pTTFMsg);
        click("onLook", [] { goTo(page::mail); });
        open("ccbfiles/obj_mail_newsunit.ccbi");
        badge.show(unread);
        m_pTTFMsg->setText(unread > 0 ? "有新邮件" : "无新邮件");
    }
};

}

ZR_LayerFriend::ZR_LayerFriend(Page page)
{
    // Nodes are registered before open and used only after it; keep to that order when adding one.
    BIND(m_pbtMsg, m_pbtFriend, m_pbtTiLi, m_pbtAddFriend);
    bind("m_pNodeMsg", "m_pMsgNum", m_messages);
    bind("m_pNodeTiLi", "m_pTiLiNum", m_energy);
    BIND(m_pMsgContainer, m_pFriendContainer, m_pTiLiContainer, m_pSreachContainer, m_pNodeAllTiLi,
         m_pTTFAllTiLi, m_pButGetAllTiLi, m_pNodeSearchFriend, m_pNodeEdit);
    click("OnButSreachFriend", [this] {
        manager()->cs_friend_search(m_pNodeEdit->text());
        // The reply replaces the whole result, so a position scrolled to in the old one means
        // nothing any more.
        expect(message::searchLord, [this] { m_pSreachContainer->scrollToStart(); });
    });
    click("OnButGetAllTiLi", [] { manager()->cs_friend_draw_energy_and_return_onekey(); });
    open("ccbfiles/gui_main_friendlist.ccbi");
    follow<ZR_FriendManager, ZR_LocalChatData, ZR_MailData>();
    // The results live in the manager and not in this page, so without this the search tab would
    // begin with those of an earlier visit.
    manager()->found.clear();
    m_tabs.set({m_pbtMsg, m_pbtFriend, m_pbtTiLi, m_pbtAddFriend}, [this](int page) { showPage(page); });
    m_tabs.choose(page);
}

ZR_LayerFriend::~ZR_LayerFriend()
{
    // showPage removes drawn gifts without flushing, which is made up for here. The store may
    // already be gone when the program ends, hence the check.
    if (ZR_LocalChatData::isAlive()) history()->flush_all_chat_msgs();
}

// Energy that has been drawn stays in sight until the page is opened again.
void ZR_LayerFriend::showPage(int page)
{
    if (page == Energy) history()->delete_chat_data(ZR_LocalChatData::gifts, &ZR_ChatMsg::isRead);
    const std::initializer_list<Node*> lists{m_pMsgContainer, m_pFriendContainer, m_pTiLiContainer,
                                             m_pSreachContainer};
    // The lists stand in the order of Page: for Energy, which is 2, the third one,
    // m_pTiLiContainer, is shown.
    for (int i = 0; Node * list : lists) list->setVisible(i++ == page);
    m_pNodeAllTiLi->setVisible(page == Energy);
    m_pNodeSearchFriend->setVisible(page == Search);
    onResetWnd();
}

void ZR_LayerFriend::onResetWnd()
{
    m_messages.show(history()->get_unread_msg_number() + ZR_MailData::getInstance()->unreadLetters());
    m_energy.show(history()->get_unread_msg_number(ZR_LocalChatData::gifts));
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
    // There is one row more than there is news: row 0 leads to the letters and row 1 shows
    // news[0]. The lambda holds its own copy of news, so it doesn't depend on this call's local.
    m_pMsgContainer->showRows(int(news.size()) + 1, [news](int index) -> Ref<Node> {
        if (index == 0) return make<LettersRow>(ZR_MailData::getInstance()->unreadLetters());
        return make<ZR_LayerMsgUnit>(news[size_t(index) - 1]);
    });
}

void ZR_LayerFriend::showGifts()
{
    const bool isWaiting = history()->get_unread_msg_number(ZR_LocalChatData::gifts) > 0;
    m_pTTFAllTiLi->setText(fillIn("剩余领取次数:%d", manager()->drawsLeft));
    // Both are needed: with three gifts waiting and no draws left the button stays disabled.
    m_pButGetAllTiLi->setEnabled(isWaiting && manager()->drawsLeft > 0);
    m_pTiLiContainer->show(history()->get_user_chat_data(ZR_LocalChatData::gifts),
                           [](auto& gift, int) { return make<ZR_LayerFriendUnit>(gift); });
}
