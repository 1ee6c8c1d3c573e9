/*
 * Shows three pages: the guild's members, the requests to join it, and the gifts of energy waiting
 * for the lord. A tab leads to choose(), which tests the right to the page, sets m_page, asks the
 * server for fresh data and marks the window dirty. showGuild() then fills the list that m_page
 * names and hides the other two. The rows send their own requests to ZR_GuildDataManager and
 * GuildGifts, both of which the window follows.
 */
#include "guild/ZR_LayerGuildMember.h"

#include "guild/ZR_LayerGuildMemberManager.h"
#include "guild/data/GuildGifts.h"
#include "guild/data/Messages.h"
#include "guild/data/ZR_GuildDataManager.h"
#include "player/widgets/LordRow.h"

#include "core/text/Text.h"
#include "ui/Countdown.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

namespace {

ZR_GuildDataManager* store() { return ZR_GuildDataManager::getInstance(); }
GuildGifts* gifts() { return GuildGifts::getInstance(); }

// One of the guild, with his office and what he has done for it.
class MemberRow : public LordRow
{
protected:
    // A base is constructed first, so this binding is in place before either kind of row opens its
    // layout.
    MemberRow() { BIND(m_pGuildJoinTime); }

    void showMember(const ZR_GuildMemberTemplete& member)
    {
        // Null for an office that isn't known; the row then shows an empty one.
        const auto* office = store()->getOfficalPositionNameByID(member.MemberOfficalPosition);
        m_pGuildJoinTime->setText(dateText("%y.%m.%d加入", member.GuildJoinTime));
        show({.uid = member.MemberRoleID,
              .name = member.MemberRoleName,
              .sex = member.MemberGender,
              .title = member.MemberTitle,
              .level = member.MemberLevel,
              .power = member.MemberPower},
             fillIn("本周贡献%s，累计%s", formatBigNumber(member.GuildContributionWeekly),
                    formatBigNumber(member.MemberContribution)),
             office ? *office : "");
    }

private:
    Ref<Label> m_pGuildJoinTime;
};

class ZR_LayerGuildNumberItem : public MemberRow
{
public:
    explicit ZR_LayerGuildNumberItem(const ZR_GuildMemberTemplete& member)
    {
        Ref<Node> TeamName, m_pNotGiveActivity, m_pHasGiveActivity;
        BIND(TeamName, m_pNotGiveActivity, m_pHasGiveActivity);
        click("onGiveActivityClicked",
              [id = member.MemberRoleID] { gifts()->cs_family_send_role_energy(id); });
        click("onMemberFunctionClicked", [this, id = member.MemberRoleID] { manage(id); });
        open("ccbfiles/obj_coalition_unit_03.ccbi");

        // Exactly one of the two activity nodes shows, by whether this member has already been
        // sent energy.
        const bool isFed = gifts()->isMemberSendedEnergy(member.MemberRoleID);
        TeamName->setVisible(!isLord(member.MemberRoleID));
        m_pNotGiveActivity->setVisible(!isFed);
        m_pHasGiveActivity->setVisible(isFed);
        showMember(member);
    }

private:
    static bool isLord(uint32_t id) { return id == ZR_RoleData::getInstance()->uid; }

    void manage(uint32_t id)
    {
        auto* window = above<ZR_LayerGuildMember>(this);
        // Nothing happens on the lord's own row, outside the members' window, or when his office
        // is below Leader. Offices are compared by number, so their order counts.
        if (isLord(id) || store()->GuildOfficalPosition < Leader || !window) return;
        window->openOver(make<ZR_LayerGuildMemberManager>(id));
    }
};

class ZR_NodeGuildGetActivity : public MemberRow
{
public:
    explicit ZR_NodeGuildGetActivity(const ZR_GuildMemberTemplete& member)
    {
        // Energy is collected by the giver's name, not his id, and as a list, here with one entry.
        click("onGiveActivityClicked",
              [name = member.MemberRoleName] { gifts()->cs_family_get_role_energy({name}); });
        click("onDetailClicked", [] {}); // members' rows are buttons, and this one has nothing behind it
        open("ccbfiles/obj_coalition_unit_04.ccbi");
        showMember(member);
    }
};

class ZR_NodeGuildAgreeNumber : public LordRow
{
public:
    explicit ZR_NodeGuildAgreeNumber(const ZR_GuildRequestTemplete& request)
    {
        click("onAgreeClick", [id = request.GuildRoleID] { store()->cs_family_agree_join(id); });
        open("ccbfiles/obj_coalition_unit_02.ccbi");
        // A request tells neither sex nor title, so those two fields keep their defaults.
        show({.uid = request.GuildRoleID,
              .name = request.GuildRoleName,
              .level = request.GuildRoleLevel,
              .power = request.GuildRolePower},
             dateText("%Y年%m月%d日 %H:%M", request.GuildRequestTime));
    }
};

}

ZR_LayerGuildMember::ZR_LayerGuildMember(Page page) : m_page(page)
{
    BIND(TeamNumber, TeamCheckNumber, m_pGuildActivityNumber);
    bind("m_pWarningVerify", "m_pWarningVerifyText", m_verify);
    bind("m_pWarningActivity", "m_pWarningActivityText", m_activity);
    BIND(NumbersTabNode, checkTabNode, ActivityTabNode, m_pCheckNode, m_pActivityNode);
    click("onMemberCloseClick", [this] { popLayer(); });
    click("onGuildOrderClicked", [this] {
        // Only the flag turns here; the redraw sorts by it.
        m_isNewestFirst = !m_isNewestFirst;
        dirty();
    });
    click("onGuildRefuseClicked", [] { store()->cs_family_refuse_join(); });
    // The same call as for a single row, with the names of all givers at once.
    click("onActivityGetAllClicked", [] { gifts()->cs_family_get_role_energy(gifts()->GetActivityArray()); });
    open("ccbfiles/gui_coalitionlist_member.ccbi");
    follow<GuildGifts>();
    m_tabs.set({TeamNumber, TeamCheckNumber, m_pGuildActivityNumber}, [this](int page) { choose(page); });
    m_tabs.show(page);
    refresh({message::guildRequests}); // nobody tells of those who have asked meanwhile
}

void ZR_LayerGuildMember::choose(int page)
{
    // Refused before m_page changes, so m_page still names the page on show and the tabs can go
    // back to it.
    if (page == Requests && !store()->may(ZR_GuildDataManager::GuildCanAgreeJoin)) {
        ZR_Message::toast("你没有添加成员的权限");
        return m_tabs.show(m_page);
    }
    m_page = page;
    // Each page asks for its own data when it is chosen. The redraw doesn't wait for the answer
    // and shows what is already held.
    if (page == Members) store()->cs_family_get_info();
    if (page == Requests) refresh({message::guildRequests});
    if (page == Gifts) refresh({message::energyGivers});
    dirty();
}

void ZR_LayerGuildMember::showGuild()
{
    const auto givers = gifts()->GetActivityArray();
    // A copy, because reversing the store's own array would turn it round again at each redraw.
    auto requests = store()->GuildRequestArray;
    if (m_isNewestFirst) std::ranges::reverse(requests);

    // Both badges are filled whichever page is open, so 4 requests are seen while reading the
    // members.
    m_verify.show(store()->openRequests());
    m_activity.show(int(givers.size()));
    NumbersTabNode->setVisible(m_page == Members);
    checkTabNode->setVisible(m_page == Requests);
    // This node and m_pActivityNode need their page open and something in its list.
    m_pCheckNode->setVisible(m_page == Requests && !requests.empty());
    ActivityTabNode->setVisible(m_page == Gifts);
    m_pActivityNode->setVisible(m_page == Gifts && !givers.empty());

    // Only the open page gets its rows; the hidden lists are left as they were until their page is
    // chosen.
    switch (m_page) {
    case Members:
        return NumbersTabNode->show(store()->guild.GuildMemberArray,
                                    [](auto& member, int) { return make<ZR_LayerGuildNumberItem>(member); });
    case Requests:
        return checkTabNode->show(requests,
                                  [](auto& request, int) { return make<ZR_NodeGuildAgreeNumber>(request); });
    case Gifts:
        return ActivityTabNode->show(givers, [](const std::string& name, int) -> Ref<Node> {
            // Givers are held by name alone. One who is not found among the members yields an
            // empty Ref instead of a row, and naming Ref<Node> twice gives both branches one type.
            const auto* member = store()->getMemberInfoByRoleName(name);
            return member ? Ref<Node>(make<ZR_NodeGuildGetActivity>(*member)) : Ref<Node>();
        });
    }
}
