/*
 * Shows one guild member and sends the officer's decision about him to the guild's store. Each
 * button sends its request first and then hands close to expect under the same message. The window
 * keeps the member's id and looks him up in showGuild, because updateGuildInfo replaces the whole
 * member list and a kept pointer would dangle.
 */
#include "guild/ZR_LayerGuildMemberManager.h"

#include "guild/data/Messages.h"
#include "guild/data/ZR_GuildDataManager.h"

static ZR_GuildDataManager* store() { return ZR_GuildDataManager::getInstance(); }

ZR_LayerGuildMemberManager::ZR_LayerGuildMemberManager(uint32_t member) : m_member(member)
{
    using Guild = ZR_GuildDataManager;
    BIND(m_pMemberName, m_pButtonKick, m_pButtonTurnDown, m_pButtonTurnUp, m_pButtonTurnOver);
    const auto close = [this] { popLayer(); };
    const auto change = [=, this](Guild::Promotion promotion) {
        return [=, this] {
            store()->cs_family_change_member_power(member, promotion);
            expect(message::promoteMember, close);
        };
    };
    click("onKickClicked", [=, this] {
        store()->cs_family_kick(member);
        expect(message::dismissMember, close);
    });
    click("onTurnUpClicked", change(Guild::TurnUp));
    click("onTurnDownClicked", change(Guild::TurnDown));
    click("onTurnOverClicked", change(Guild::TurnOver));
    click("onCloseClicked", close);
    open("ccbfiles/gui_coalition_manage_02.ccbi");
}

void ZR_LayerGuildMemberManager::showGuild()
{
    using Guild = ZR_GuildDataManager;
    const auto* member = store()->getMember(m_member);
    const auto close = [this] { popLayer(); };
    if (!member) return after(0, close, "close"); // he has left meanwhile
    m_pMemberName->setText(member->MemberRoleName);
    m_pButtonKick->setVisible(store()->may(Guild::GuildCanKickout));
    m_pButtonTurnOver->setVisible(store()->may(Guild::GuildCanTurnOwner));
    m_pButtonTurnUp->setVisible(store()->may(Guild::GuildCanChangePower));
    m_pButtonTurnDown->setVisible(store()->may(Guild::GuildCanChangePower));
    // A deputy can't rise by this button, as the lead changes hands through TurnOver, and a member
    // without an office has none to lose.
    m_pButtonTurnUp->setEnabled(member->MemberOfficalPosition != Deputy);
    m_pButtonTurnDown->setEnabled(member->MemberOfficalPosition != NoOffice);
}
