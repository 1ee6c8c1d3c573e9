/*
 * Shows the lord's own invitation code and the state of his invitations, and sends a friend's code
 * to the server. The constructor binds the nodes and handlers, follows the role and the invitation
 * data and asks for the latest state; onResetWnd then fills the page from that data. The code
 * shown in m_pFXCode is also what gets shared and what an entered code is compared with.
 */
#include "social/invitations/ZR_LayerInviteHelp.h"

#include "sharing/ZR_WeChatManager.h"
#include "social/invitations/ZR_LayerInvite.h"

#include "player/data/ZR_RoleData.h"
#include "social/data/Messages.h"

#include "core/net/SocketClient.h"
#include "core/text/Text.h"
#include "ui/message/ZR_Message.h"

#include "engine/Notifications.h"

// A share counts for its week, which begins on Monday. Day 0 was a Thursday.
static bool isThisWeek(uint32_t moment)
{
    // Adding 3 moves the change of week to Monday: days 0 to 3 give week 0, and day 4, the first
    // Monday, gives (4 + 3) / 7 = 1. A moment of 0 is never in this week.
    const auto* client = SocketClient::getInstance();
    const auto week = [client](uint32_t moment) { return (client->dayOf(moment) + 3) / 7; };
    return moment > 0 && week(moment) == week(client->getServerTime());
}

ZR_LayerInviteHelp::ZR_LayerInviteHelp()
{
    BIND(m_pFXCode, m_pFXInviter, m_pHasInviteNum, m_pIsGet, m_pNodeInvite1, m_pNodeInvite2, m_pNodeISGet,
         m_pNodeWebChat);
    click("onCloseClicked", [this] { popLayer(); });
    click("onInputCodeClick", [this] {
        ZR_Message::edit("输入邀请码", "点击输入", "确定",
                         bound(this, [this](const std::string& code) { cs_invite_input_invite_code(code); }));
    });
    click("onInvateRecordClick", [this] {
        Invitation::getInstance()->cs_invite_list();
        // The guests are read inside the callback, when the answer has come, and not at the time
        // of the click.
        expect(message::invitedGuests,
               [this] { pushLayer(make<ZR_LayerInvite>(Invitation::getInstance()->guests)); });
    });
    const auto share = [this](ZR_WeChatManager::Scene where) {
        return [this, where] { ZR_WeChatManager::getInstance()->sendTextAndImage(m_pFXCode->text(), where); };
    };
    click("onWebChatFriendClick", share(ZR_WeChatManager::Friend));
    click("onWebChatGroupClick", share(ZR_WeChatManager::Friends));
    open("ccbfiles/gui_invent_help.ccbi");
    follow<ZR_RoleData, Invitation>();
    notifications::observe(this, "shared", [this](Object*) { dirty(); });
    Invitation::getInstance()->cs_invite_info();
}

void ZR_LayerInviteHelp::onResetWnd()
{
    const auto* role = ZR_RoleData::getInstance();
    const auto& invitation = Invitation::getInstance()->state;
    m_pFXCode->setText(getSelfCode(role->uid));
    m_pNodeInvite1->setVisible(!invitation.isInputInviteCode);
    m_pNodeInvite2->setVisible(invitation.isInputInviteCode);
    m_pNodeISGet->setVisible(invitation.isInputInviteCode);
    m_pFXInviter->setText(invitation.inviter);
    m_pHasInviteNum->setText(fillIn("已邀请好友：%d人", invitation.invited));
    m_pNodeWebChat->setVisible(role->level >= 10);
    if (isThisWeek(Invitation::getInstance()->lastWeiXinShareSec)) m_pIsGet->setText("本周已经分享");
}

std::string ZR_LayerInviteHelp::getSelfCode(uint32_t role)
{
    // The lowest digit comes first and 'z' fills up to six: 36 gives "01zzzz", 37 gives "11zzzz".
    // The loop runs at least once, so 0 gives "0zzzzz".
    std::string code;
    do code += "0123456789abcdefghijklmnopqrstuvwxyz"[role % 36];
    while ((role /= 36) > 0 && code.size() < 6);
    code.resize(6, 'z');
    return code;
}

void ZR_LayerInviteHelp::cs_invite_input_invite_code(const std::string& code)
{
    // Both of these are settled here without asking the server.
    if (code.empty()) return ZR_Message::toast("输入为空");
    if (code == m_pFXCode->text()) return ZR_Message::toast("不能用自己的邀请码");
    Invitation::getInstance()->cs_invite_input_invite_code(code, [](int result) {
        static constexpr Refusal results[] = {
            {1, "邀请码验证成功"}, {2, "邀请码格式错误"}, {3, "邀请码错误"}, {4, "邀请码验证成功"}};
        tell(result, results);
    });
}
