/*
 * Offers the tasks of running a guild and the ways out of it. Requests and ranking are opened by
 * the hall below, after this window has closed, so that they lie directly on the hall. Leaving and
 * breaking up end in the same request, cs_family_leave(), and differ in the question asked before
 * it.
 */
#include "guild/ZR_LayerGuildManager.h"

#include "guild/ZR_LayerGuildMain.h"
#include "guild/ZR_LayerGuildMember.h"
#include "guild/data/ZR_GuildDataManager.h"

#include "ui/message/ZR_Message.h"

static ZR_GuildDataManager* store() { return ZR_GuildDataManager::getInstance(); }

static void askToLeave(const char* question)
{
    ZR_Message::box({.title = "温馨提示", .text = question, .yes = "是", .no = "否", .then = [] {
                         store()->cs_family_leave();
                     }});
}

static void leave()
{
    // The guild's owner is known by his id. If he is its last member, the question warns him that
    // the guild ends with him.
    const auto& guild = store()->guild;
    if (guild.GuildOwerRoleID != ZR_RoleData::getInstance()->uid) return askToLeave("主公是否要退出联盟");
    askToLeave(guild.GuildMemberNumber > 1 ? "盟主是否要退出联盟"
                                           : "主公你是否要退出联盟，退出联盟后联盟将自动解散除");
}

static void breakUp()
{
    // An owner can break up the guild only when he is alone in it; from 2 members on he is told to
    // remove the others first.
    if (store()->guild.GuildMemberNumber < 2) return askToLeave("主公是否要解散联盟");
    ZR_Message::box("温馨提示", "盟主你需要将联盟里面的成员踢出才能解散联盟");
}

ZR_LayerGuildManager::ZR_LayerGuildManager()
{
    const auto inHall = [this](void (*deed)(ZR_LayerGuildMain&)) {
        return [this, deed] {
            const Ref<ZR_LayerWindow> self(this); // and with it this function
            // Looked up before popLayer(), while this window still has its place above the hall.
            // Without a hall the window just closes.
            const Ref<ZR_LayerGuildMain> hall(above<ZR_LayerGuildMain>(this));
            popLayer();
            if (hall) deed(*hall);
        };
    };
    BIND(m_pNodeGuildMemberVerify, m_pNodeGuildBreakOut);
    click("onTeamNumberClicked", inHall([](ZR_LayerGuildMain& hall) {
              hall.pushLayer(make<ZR_LayerGuildMember>(ZR_LayerGuildMember::Requests));
          }));
    click("onTeamRankClicked", inHall([](ZR_LayerGuildMain& hall) { hall.openRanking(); }));
    click("onTeamCodeClicked", [] { ZR_Message::toast("功能即将开放"); });
    click("outGuild", leave);
    click("onCannelFamily", breakUp);
    click("onCloseClick", [this] { popLayer(); });
    open("ccbfiles/gui_coalition_manage_01.ccbi");
}

void ZR_LayerGuildManager::showGuild()
{
    // The right to admit decides whether the button is there, the office whether it can be
    // pressed.
    m_pNodeGuildMemberVerify->setVisible(store()->may(ZR_GuildDataManager::GuildCanAgreeJoin));
    m_pNodeGuildMemberVerify->setEnabled(store()->isOfficer());
    m_pNodeGuildBreakOut->setVisible(store()->may(ZR_GuildDataManager::GuildCanBreakOut));
}
