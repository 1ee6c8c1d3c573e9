#include "guild/ZR_LayerGuildMemberManager.h"

#include "guild/data/ZR_GuildDataManager.h"

static ZR_GuildDataManager* store() { return ZR_GuildDataManager::getInstance(); }

ZR_LayerGuildMemberManager::ZR_LayerGuildMemberManager(uint32_t member) : m_member(member)
{
    using Guild = ZR_GuildDataManager;
    bind("m_pMemberName", m_pMemberName);
    bind("m_pButtonKick", m_pButtonKick);
    bind("m_pButtonTurnDown", m_pButtonTurnDown);
    bind("m_pButtonTurnUp", m_pButtonTurnUp);
    bind("m_pButtonTurnOver", m_pButtonTurnOver);
    click("onKickClicked", [member] { store()->cs_family_kick(member); });
    click("onTurnUpClicked", [member] { store()->cs_family_change_member_power(member, Guild::TurnUp); });
    click("onTurnDownClicked", [member] { store()->cs_family_change_member_power(member, Guild::TurnDown); });
    click("onTurnOverClicked", [member] { store()->cs_family_change_member_power(member, Guild::TurnOver); });
    click("onCloseClicked", [this] { popLayer(true); });
    on(13220, [this](SerBuffer&) { popLayer(true); });
    onYes(13242, [this](SerBuffer&) { popLayer(true); });
    open("ccbfiles/gui_coalition_manage_02.ccbi");
}

void ZR_LayerGuildMemberManager::showGuild()
{
    using Guild = ZR_GuildDataManager;
    const auto* member = store()->getMember(m_member);
    const auto close = [this] { popLayer(true); };
    if (!member) return after(0, close, "close"); // he has left meanwhile
    m_pMemberName->setText(member->MemberRoleName);
    m_pButtonKick->setVisible(store()->may(Guild::GuildCanKickout));
    m_pButtonTurnOver->setVisible(store()->may(Guild::GuildCanTurnOwner));
    m_pButtonTurnUp->setVisible(store()->may(Guild::GuildCanChangePower));
    m_pButtonTurnDown->setVisible(store()->may(Guild::GuildCanChangePower));
    m_pButtonTurnUp->setEnabled(member->MemberOfficalPosition != Deputy);
    m_pButtonTurnDown->setEnabled(member->MemberOfficalPosition != NoOffice);
    arrange();
}
