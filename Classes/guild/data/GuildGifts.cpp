/*
 * Keeps the daily giving inside a guild: contributions that build it up, and energy passed between
 * members. The constructor ties server messages to the fields, so what arrives replaces a list
 * whole, while the cs_ methods send a request and adjust the state from its answer. The answer
 * about fed members asks for the energy givers in turn, so one refresh of fedMembers brings both.
 * Whether the lord may still contribute today depends on m_lastContribution, which stays empty
 * until the server's day or an answer to his own contribution sets it.
 */
#include "guild/data/GuildGifts.h"

#include "guild/data/Messages.h"
#include "guild/data/ZR_GuildDataManager.h"

#include "core/RewardTempleteValue.h"
#include "core/net/SocketClient.h"

#include <algorithm>

namespace {

constexpr float patience = 15;

ZR_GuildContributionTemplete readContribution(SerBuffer& reply)
{
    ZR_GuildContributionTemplete way;
    way.TypeID = reply.u16();
    way.needsSilver = reply.u8() == 1;
    way.NeedValue = reply.u32();
    way.ContributionGet = reply.u32();
    // Of the rewards only reputation is kept. Without one among them, ReputationGet stays 0.
    for (const auto& reward : readRewards(reply))
        if (reward.valueID == currency::reputation) way.ReputationGet = reward.number;
    return way;
}

ZR_GuildContributionLogTemplete readContributionLog(SerBuffer& reply)
{
    ZR_GuildContributionLogTemplete line;
    line.ContributionRoleName = reply.text();
    line.TypeID = reply.u16();
    return line;
}

}

GuildGifts::GuildGifts()
{
    on(message::guildContributions, &GuildGifts::sc_family_get_contribute_info);
    on(message::guildContributed,
       [this](SerBuffer& reply) { ContributionLogArray = reply.list(reply.u16(), readContributionLog); });

    on(newDay, [] { // and all can be fed again
        if (ZR_RoleData::getInstance()->clan > 0) refresh({message::fedMembers});
    });
    on(message::fedMembers, [this](SerBuffer& reply) {
        const auto lords = reply.list(reply.u16(), &SerBuffer::u32);
        m_fed = {lords.begin(), lords.end()};
        refresh({message::energyGivers});
    });
    on(message::energyGivers, [this](SerBuffer& reply) {
        m_givers = reply.list(reply.u16(), &SerBuffer::text);
        std::erase(m_givers, "");
    });
}

// ---- Building it up.

const ZR_GuildContributionTemplete* GuildGifts::getContribution(int type) const
{
    // The pointer leads into ContributionArray and is void once the next contribution list
    // arrives.
    const auto found = std::ranges::find(ContributionArray, type, &ZR_GuildContributionTemplete::TypeID);
    return found == ContributionArray.end() ? nullptr : &*found;
}

bool GuildGifts::getGuildCanContribution() const
{
    // While the last day is unknown the answer is no, so nothing is offered before the server has
    // told it.
    return m_lastContribution && !SocketClient::getInstance()->isToday(*m_lastContribution);
}

void GuildGifts::sc_family_get_contribute_info(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{2, "功能尚未开放"}};
    constexpr int noGuild = 1; // he learns it elsewhere
    const int result = readResult(reply, {0});
    if (result == noGuild) return;
    if (result != 0) return tell(result, why);
    constexpr uint32_t secondsOfDay = 86400;
    const uint32_t day = reply.u32(); // counted from 1970, and not by the player's midnight
    const uint32_t guild = ZR_RoleData::getInstance()->clan;
    // The reset must come before the max below, or a contribution made in the former guild would
    // still count in the new one.
    if (std::exchange(m_guild, guild) != guild) m_lastContribution.reset(); // another one may take more today
    // The product is only the first second of that day: day 20000 gives 1728000000. If the lord's
    // own contribution was noted at 1728030000, max keeps that later moment.
    if (reply.ok()) m_lastContribution = std::max(m_lastContribution.value_or(0), day * secondsOfDay);
    ContributionArray = reply.list(reply.u16(), readContribution);
    ContributionLogArray = reply.list(reply.u16(), readContributionLog);
}

void GuildGifts::cs_family_do_contribute(int type)
{
    enum { Given = 0, GivenToAFullOne = 4, GivenBefore = 6 };
    static constexpr Refusal words[] = {{Given, "建设成功"},
                                        {1, "没有联盟"},
                                        {2, "功能尚未开放"},
                                        {3, "消耗不足"},
                                        {GivenToAFullOne, "成功，建设已满"},
                                        {5, "没有这个配置项"},
                                        {GivenBefore, "今日建设次数已用尽，请明天再进行建设"}};
    const uint32_t given = SocketClient::getInstance()->getServerTime(); // however late the answer is
    ask(Request(message::contribute).u16(uint16_t(type)), 45, [this, given](SerBuffer& reply) {
        const int result = readResult(reply, {Given, GivenToAFullOne});
        tell(result, words);
        const bool isGiven = !reply.isRefusal;
        // GivenBefore is a refusal, but it proves as well that today's turn is spent, so
        // getGuildCanContribution has to turn false for it too.
        if (isGiven || result == GivenBefore) m_lastContribution = given;
        if (isGiven) refresh({message::guild, message::guildContributions});
    });
}

// ---- The energy that members give each other.

// Who leaves the guild takes his with him.
std::vector<std::string> GuildGifts::GetActivityArray() const
{
    const auto* guild = ZR_GuildDataManager::getInstance();
    auto givers = m_givers;
    // An empty member list means that the guild's data haven't come yet. Without this check every
    // giver would be dropped as a stranger. The filter works on a copy, so m_givers keeps them
    // all.
    if (!guild->guild.GuildMemberArray.empty()) // they are known
        std::erase_if(givers, [guild](auto& name) { return !guild->getMemberInfoByRoleName(name); });
    return givers;
}

void GuildGifts::cs_family_send_role_energy(uint32_t lord)
{
    static constexpr Refusal why[] = {
        {2, "失败，已赠送过该盟友"}, {3, "失败，没有联盟"}, {4, "失败，该盟友不在本联盟"}};
    ask(Request(message::feedMember).u32(lord), patience, [this, lord](SerBuffer& reply) {
        // The member counts as fed once the server has agreed, so after a refusal he can be tried
        // again.
        if (accepted(reply, why)) m_fed.insert(lord);
    });
}

void GuildGifts::cs_family_get_role_energy(std::vector<std::string> givers)
{
    static constexpr Refusal why[] = {{2, "失败，不在联盟"}, {3, "失败，没有这个体力项目"}};
    if (givers.empty()) return;
    const std::string name = givers.front();
    // The next name is sent from the accepted answer to the one before. {A, B, C} leads to {B, C},
    // then {C}, and the empty list ends it. A refusal breaks the chain and loads the givers anew.
    ask(Request(message::drawMemberEnergy).text(name), patience, [=, this](SerBuffer& reply) {
        if (!accepted(reply, why)) return refresh({message::energyGivers});
        // Looked up again by name, since an answer to energyGivers may have replaced the list
        // meanwhile. One entry goes for each gift drawn, so a name that stands there twice keeps
        // its second.
        if (const auto gift = std::ranges::find(m_givers, name); gift != m_givers.end()) m_givers.erase(gift);
        cs_family_get_role_energy({givers.begin() + 1, givers.end()});
    });
}
