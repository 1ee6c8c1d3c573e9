/*
 * Lists the server's guilds, for a lord who wants to join one and for a member who wants to see
 * where his own stands. Searching and turning pages send a request, and the answer lands in
 * GuildRanking, whose GuildListArray the redraw turns into rows. m_page is set once at opening;
 * each redraw holds it against the lord's membership and leaves the window when the two no longer
 * agree.
 */
#include "guild/ZR_LayerGuild.h"

#include "guild/GuildWindow.h"
#include "guild/ZR_LayerCreatGuild.h"
#include "guild/ZR_LayerGuildMain.h"
#include "guild/data/GuildRanking.h"
#include "guild/data/Messages.h"

#include "core/text/Text.h"
#include "core/text/ZR_DirtyWordsCheck.h"
#include "ui/message/ZR_Message.h"

namespace {

GuildRanking* store() { return GuildRanking::getInstance(); }
ZR_GuildDataManager* own() { return ZR_GuildDataManager::getInstance(); }

// Members against the most that the guild's level allows: 12 in a guild with room for 30 gives
// "12/30".
std::string membersOf(const ZR_GuildTemplete& guild)
{
    return fillIn("%d/%d", guild.GuildMemberNumber, own()->getGuildMembersByLevel(guild.GuildLevel));
}

class ZR_NodeGuildAskNumber : public View
{
public:
    ZR_NodeGuildAskNumber(const ZR_GuildTemplete& guild, bool canJoin)
    {
        // Locals are enough, as the row is filled here once and not touched again.
        Ref<Sprite> m_pFlag;
        Ref<Label> TeamName, TeamLv, TeamSay, TeamRank, TeamBossName, TeamNumber;
        Ref<Button> AskJoin, CannelAskJoin;
        BIND(m_pFlag, TeamName, TeamLv, TeamSay, TeamRank, TeamBossName, TeamNumber, AskJoin, CannelAskJoin);
        // The handlers copy the id, because the guild is a reference that need not live as long as
        // the row.
        click("onJoinClick", [id = guild.GuildID] {
            if (store()->admits()) store()->cs_family_request_join(id);
        });
        click("onCancelJoinClick", [id = guild.GuildID] { store()->cs_family_cancel_join(id); });
        open("ccbfiles/obj_coalition_unit_01.ccbi");

        // Ranks 1 to 3 get the amber flag; 0 and 4 keep the layout's own.
        if (guild.GuildRank > 0 && guild.GuildRank <= 3) m_pFlag->setPicture("flag_amber.png");
        TeamRank->setText(std::to_string(guild.GuildRank));
        TeamName->setText(guild.GuildName);
        TeamLv->setText(own()->isHighest(guild.GuildLevel) ? "满级" : fillIn("Lv.%d", guild.GuildLevel));
        TeamSay->setText(guild.GuildNotice);
        TeamBossName->setText(guild.GuildOwerRoleName);
        TeamNumber->setText(membersOf(guild));
        // A member sees neither button. Others see one of the two, by whether they have already
        // asked to join this guild.
        AskJoin->setVisible(canJoin && !guild.GuildIsRequest);
        CannelAskJoin->setVisible(canJoin && guild.GuildIsRequest);
    }
};

}

ZR_LayerGuild::ZR_LayerGuild(kmGuildPage page) : m_page(page)
{
    BIND(m_pNodeHasnotTeam, m_pNodeHasTeam, creat, TeamList, m_pGuildRank, m_pGuildName, m_pGuildLevel,
         m_pGuildOwnerName, m_pGuildMember, ChangeOfAccount);
    click("onCloseClick", [this] { popLayer(); });
    click("OnSearchClicked", [this] { search(); });
    click("OnCreateClicked", [this] {
        if (store()->admits()) openOver(make<ZR_LayerCreatGuild>());
    });
    open("ccbfiles/gui_coalitionlist_01.ccbi");
    follow<ZR_RoleData, ZR_GuildDataManager, GuildRanking>();
    ChangeOfAccount->onEnded = [this] { dropBlanks(*ChangeOfAccount); };
    TeamList->onPulled = [this](bool atEnd) { turnPage(atEnd); };
}

// An empty name has two meanings: after a search it brings the whole list back, otherwise it is
// refused with a hint. The list scrolls to its start when the answer comes, not at the click.
void ZR_LayerGuild::search()
{
    keyboard::close();
    const std::string& name = ChangeOfAccount->text();
    if (name.empty() && store()->isFound) { // all again
        store()->cs_family_get_list(0);
        return expect(message::guilds, [this] { TeamList->scrollToStart(); });
    }
    if (name.empty()) return ZR_Message::toast("主公查找联盟你需要先输入联盟名称");
    if (ZR_DirtyWordsCheck::getInstance()->checkDatabuf(name))
        return static_cast<void>(ZR_Message::box("错误", "含有非法字符，请修改联盟的名字"));
    store()->cs_family_search_by_family_name(name);
    expect(message::searchGuild, [this] { TeamList->scrollToStart(); });
}

// Ten guilds are told at a time, those after a rank. Beyond the last one nothing comes, and the reader stays where he is.
void ZR_LayerGuild::turnPage(bool onward)
{
    constexpr uint32_t page = 10;
    const auto& guilds = store()->GuildListArray;
    // What a search has found is not a page by rank, so there is nothing to turn.
    if (store()->isFound || guilds.empty()) return;
    const uint32_t first = guilds.front().GuildRank;
    // Fewer than ten guilds means the last page, and a first rank of 1 the first page.
    if (onward ? guilds.size() < page : first <= 1) return;
    // The request names the rank before the wanted page. Back from 21 it is 21 - 11 = 10, which
    // brings 11 to 20. From 5, min() makes it 0, where an unsigned 5 - 11 would wrap round.
    store()->cs_family_get_list(onward ? guilds.back().GuildRank : first - std::min(first, page + 1));
    // The old first rank is kept by value, since the array holds the new page by the time this
    // runs.
    expect(message::guilds, [this, first] {
        const auto& now = store()->GuildListArray;
        if (now.empty() || now.front().GuildRank != first) TeamList->scrollToStart();
    });
}

void ZR_LayerGuild::onResetWnd()
{
    const bool isMember = ZR_RoleData::getInstance()->clan > 0;
    // Join is for lords without a guild and Ranking for members. A member on Join goes on to the
    // hall; a lord without a guild on Ranking goes back.
    if (isMember != (m_page == Ranking)) {
        const auto moveOn = [this, isMember] { // he has joined one, or left his
            isMember ? replaceLayer(make<ZR_LayerGuildMain>()) : popLayer();
        };
        // Put off until the redraw is over, because moving on takes this very window away.
        return after(0, moveOn, "move on");
    }
    m_pNodeHasnotTeam->setVisible(!isMember);
    m_pNodeHasTeam->setVisible(isMember);
    creat->setVisible(!isMember);
    if (isMember) showOwnGuild();
    TeamList->show(store()->GuildListArray, [isMember](const ZR_GuildTemplete& guild, int) {
        return make<ZR_NodeGuildAskNumber>(guild, !isMember);
    });
}

void ZR_LayerGuild::showOwnGuild()
{
    const auto& guild = own()->guild;
    m_pGuildRank->setText(std::to_string(guild.GuildRank));
    m_pGuildName->setText(guild.GuildName);
    m_pGuildLevel->setText(own()->isHighest(guild.GuildLevel) ? "等级:满级"
                                                              : fillIn("等级:%d", guild.GuildLevel));
    m_pGuildOwnerName->setText(fillIn("盟主:%s", guild.GuildOwerRoleName));
    m_pGuildMember->setText("成员:" + membersOf(guild));
}
