/*
 * Shows the guild's hall and leads from it to the windows for gifts, members, management, log,
 * ranking and war. Some of these open at once; members, ranking and war first send a request and
 * go on when the expected message has come. The redraw takes the guild from ZR_GuildDataManager
 * and the badges from GuildGifts as well. ZR_LayerGuildManager also calls openRanking(), after it
 * has closed itself.
 */
#include "guild/ZR_LayerGuildMain.h"

#include "guild/ZR_LayerGuild.h"
#include "guild/ZR_LayerGuildContribution.h"
#include "guild/ZR_LayerGuildDeclaration.h"
#include "guild/ZR_LayerGuildLog.h"
#include "guild/ZR_LayerGuildManager.h"
#include "guild/ZR_LayerGuildMember.h"
#include "guild/war/ZR_LayerUnionWar.h"
#include "guild/war/ZR_LayerUnionWarMain.h"

#include "guild/data/GuildGifts.h"
#include "guild/data/GuildRanking.h"
#include "guild/data/Messages.h"
#include "guild/war/data/ZR_UnionWarDataManager.h"
#include "social/chat/ZR_LayerChatList.h"

#include "core/text/Text.h"
#include "ui/message/ZR_Message.h"

static ZR_GuildDataManager* store() { return ZR_GuildDataManager::getInstance(); }
static ZR_UnionWarDataManager* war() { return ZR_UnionWarDataManager::getInstance(); }

ZR_LayerGuildMain::ZR_LayerGuildMain()
{
    bind("m_pWarningContribution", "m_pWarningContributionText", m_contribution);
    bind("m_pWarningMember", "m_pWarningMemberText", m_member);
    BIND(m_pChange, m_pExperience, m_pLabelTeamName, m_pLabelTeamLevel, m_pLabelTeamExperience,
         m_pLabelTeamMembers, m_pLabelTeamRank, m_pLabelTeamWarGrade, m_pLabelCityGet, m_pLabelTeamNotice);

    click("onContributionClicked", [this] { pushLayer(make<ZR_LayerGuildContribution>()); });
    click("onMemberlicked", [this] {
        // Asked for anew at each click, so that the window opens on the current members.
        store()->cs_family_get_info();
        expect(message::guild, [this] { pushLayer(make<ZR_LayerGuildMember>()); });
    });
    click("onManagerlicked", [this] { openOver(make<ZR_LayerGuildManager>()); });
    click("onRankClicked", [this] { openRanking(); });
    click("onChatClicked", [] { openChat(ZR_ChatData::Guild); });
    click("onLogClicked", [this] { pushLayer(make<ZR_LayerGuildLog>()); });
    click("onTeamChangeClicked", [this] { openOver(make<ZR_LayerGuildDeclaration>()); });
    click("onWarClicked", [this] { goToWar(); });
    for (const char* later : {"onStorageClicked", "onTechnologyClicked", "onTranscriptClicked"})
        click(later, [] { ZR_Message::toast("本功能暂未开放"); });
    click("onCloseClick", [this] { popLayer(); });
    open("ccbfiles/gui_coalitionlist_02.ccbi");
    follow<GuildGifts, ZR_UnionWarDataManager>();
}

void ZR_LayerGuildMain::openRanking()
{
    // The list starts after the given rank, so 0 brings the first page.
    GuildRanking::getInstance()->cs_family_get_list(0);
    expect(message::guilds, [this] { pushLayer(make<ZR_LayerGuild>(ZR_LayerGuild::Ranking)); });
}

void ZR_LayerGuildMain::goToWar()
{
    // Fetched at each visit, because enterWar() goes by the phase that this answer brings.
    war()->cs_family_fight_info();
    expect(message::war, [this] { enterWar(); });
}

// Where the war stands decides what there is to see.
void ZR_LayerGuildMain::enterWar()
{
    // Ids of texts, which getText() turns into the words of the toast.
    constexpr int notSigned = 50000025, over = 50000044;
    using Phase = ZR_UnionWarDataManager::Phase;
    const Phase phase = war()->phase();
    // This leans on the order of Phase: Pairing and whatever stands before it open the window,
    // whether the guild has signed or not.
    if (phase <= Phase::Pairing) return pushLayer(make<ZR_LayerUnionWar>());
    // Asked before IsSign, so a guild that didn't sign is told that the war is over, not that it
    // hasn't signed.
    if (phase == Phase::Over) return ZR_Message::toast(getText(over));
    if (!war()->IsSign) return ZR_Message::toast(getText(notSigned));
    if (phase == Phase::Battle) {
        // The battle's window opens only after the fighters have come.
        war()->cs_family_fighter_info();
        return expect(message::warFighters, [this] { pushLayer(make<ZR_LayerUnionWarMain>()); });
    }
    // Left over is a signed guild in a phase after Pairing that is neither Battle nor Over. It
    // gets the same window as the early phases, but with the result fetched first.
    war()->cs_family_fight_result();
    expect(message::warResult, [this] { pushLayer(make<ZR_LayerUnionWar>()); });
}

void ZR_LayerGuildMain::showGuild()
{
    const auto& guild = store()->guild;
    const auto progress = store()->progress();
    m_pLabelTeamName->setText(guild.GuildName);
    m_pLabelTeamLevel->setText(store()->isHighest(guild.GuildLevel) ? "满"
                                                                    : std::to_string(guild.GuildLevel));
    m_pLabelTeamExperience->setText(fillIn("%d/%d", progress.done, progress.whole));
    m_pExperience->setPercent(progress.percent());
    m_pLabelTeamMembers->setText(
        fillIn("%d/%d", guild.GuildMemberNumber, store()->getGuildMembersByLevel(guild.GuildLevel)));
    // A world rank of 0 stands for none and shows as "--".
    m_pLabelTeamRank->setText(guild.GuildWorldRank ? std::to_string(guild.GuildWorldRank) : "--");
    m_pLabelTeamWarGrade->setText(std::to_string(guild.GuildWarScore));
    m_pLabelCityGet->setText("无");
    m_pLabelTeamNotice->setText(guild.GuildNotice.empty() ? "盟主尚未张榜" : guild.GuildNotice);

    const auto* gifts = GuildGifts::getInstance();
    // Office and right are both needed: an officer whose rank may not change the notice doesn't
    // see the button.
    m_pChange->setVisible(store()->isOfficer() && store()->may(ZR_GuildDataManager::GuildCanChangeNotice));
    // This badge takes a yes or no, the next one a count: 3 givers of energy and 2 open requests
    // make 5.
    m_contribution.show(gifts->getGuildCanContribution());
    m_member.show(int(gifts->GetActivityArray().size()) + store()->openRequests());
}
