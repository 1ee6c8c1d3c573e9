/*
 * Holds the lord's own guild with its members, requests, log, offices and rights. Replies that
 * carry the whole guild go through updateGuildInfo, which replaces the data, sorts the members and
 * keeps the lord's clan and office in step; clean_all_msg is the way out. Handlers bound in the
 * constructor hear a message whoever caused it, while callbacks given to ask() do what concerns
 * the asker alone. Many changes end in refresh(), whose answers come back later through the same
 * handlers.
 */
#include "guild/data/ZR_GuildDataManager.h"

#include "events/data/DailyRewards.h"
#include "guild/data/Messages.h"
#include "social/chat/data/ZR_ChatDataManager.h"

#include "core/text/Tables.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

namespace {

constexpr float patience = 15;
// For answers whose code for success is 0. The answer to promoteMember goes by the default of
// accepted() instead.
constexpr Telling zeroIsYes{.yes = 0};

// The leader's comes as 1. Here a higher office is a higher number.
int officeOf(int code) { return code == 1 ? Leader : code; }

ZR_GuildMemberTemplete readMember(SerBuffer& reply)
{
    ZR_GuildMemberTemplete member;
    member.MemberRoleID = reply.u32();
    member.MemberRoleName = reply.text();
    member.MemberContribution = reply.u32();
    // Values that aren't kept must still be read, since each read moves on to the next field.
    reply.u32(), reply.u32(); // what he has left of it, and gold spent
    member.MemberTitle = reply.u8();
    member.MemberGender = reply.u8();
    reply.u8(); // whether he is online
    member.MemberLevel = reply.u16();
    member.MemberPower = reply.u64();
    member.MemberOfficalPosition = officeOf(reply.u8());
    member.GuildJoinTime = reply.u32();
    member.GuildContributionWeekly = reply.u32();
    return member;
}

}

void refresh(std::initializer_list<Question> questions)
{
    // No callback is given, so the answers are left to the handlers bound with on().
    for (const Question& question : questions) Request(question).send();
}

// Each guild has a gift a day for its members.
static void changeClan(uint32_t guild)
{
    auto* role = ZR_RoleData::getInstance();
    // Stores the new guild and stops if it is the old one. Otherwise each update of the guild
    // would announce a change and load the daily gifts again.
    if (std::exchange(role->clan, guild) == guild) return;
    role->changed();
    DailyRewards::getInstance()->cs_daily_get_list();
}

ZR_GuildDataManager::ZR_GuildDataManager()
{
    eachRow("xml/coalition_position.xml",
            [this](Row row) { m_offices.emplace(int(row.number("id")), std::string(row["name"])); });
    eachRow("xml/coalition_Level.xml", [this](Row row) {
        m_levels[int(row.number("level"))] = {int(row.number("personnel")), int(row.number("experience"))};
    });

    on(message::guild, [this](SerBuffer& reply) {
        // A result other than 0 means that the lord has no guild, so what is left of the last one
        // goes.
        if (readResult(reply, {0}) != 0) return clean_all_msg(); // he has none any more
        updateGuildInfo(reply);
    });
    on(message::guildChanged, [this](SerBuffer& reply) { updateGuildInfo(reply); });
    on(message::guildExperience, &ZR_GuildDataManager::sc_family_update_exp);
    on(message::guildRights, [this](SerBuffer& reply) {
        const auto rights = reply.list(reply.u16(), &SerBuffer::u8);
        m_rights = {rights.begin(), rights.end()};
    });
    on(message::admitMember, &ZR_GuildDataManager::sc_family_agree_join);
    on(message::dismissMember, &ZR_GuildDataManager::sc_family_kick);
    on(message::leaveGuild, &ZR_GuildDataManager::sc_family_leave);
    on(message::guildRequests, &ZR_GuildDataManager::sc_family_request_list);
    on(message::requestTakenBack, [this](SerBuffer& reply) { forgetRequest(reply.u32()); });
    // guildLog itself must stay out of the list below: its answer would ask for the log again,
    // without end.
    on(message::guildLog, &ZR_GuildDataManager::sc_family_get_log_list);
    // Each of these may have left a line in it.
    on({message::askToJoin, message::takeBackAsking, message::refuseMembers, message::guild,
        message::writeGuildNotice, message::guildRequests, message::requestTakenBack, message::guildChanged,
        message::drawMemberEnergy, message::fedMembers, message::guildContributed},
       [] { refresh({message::guildLog}); });
}

const std::string* ZR_GuildDataManager::getOfficalPositionNameByID(int office) const
{
    // Turns Leader back into 1, the id that the table of offices uses, as officeOf did the
    // opposite on reading.
    const auto found = m_offices.find(office == Leader ? 1 : office);
    return found == m_offices.end() ? nullptr : &found->second;
}

// ---- The guild's level.

int ZR_GuildDataManager::getGuildMembersByLevel(int level) const
{
    const auto found = m_levels.find(level);
    // A level that the table doesn't know has room for nobody.
    return found == m_levels.end() ? 0 : found->second.members;
}

int ZR_GuildDataManager::getGuildExperienceByLevel(int level) const
{
    // The first level yields 1 and an unknown one 0. progress() relies on both: 1 marks the start,
    // and 0 for the next level means that there is none.
    if (level <= 1) return 1;
    const auto found = m_levels.find(level);
    return found == m_levels.end() ? 0 : found->second.experience;
}

ZR_RoleData::Progress ZR_GuildDataManager::progress() const
{
    const int here = getGuildExperienceByLevel(guild.GuildLevel);
    const int next = getGuildExperienceByLevel(guild.GuildLevel + 1);
    // At the highest level the bar is shown full, as long as the last step was. The floor of 1
    // keeps the whole from being 0.
    if (next == 0) {
        const int whole = std::max(here - getGuildExperienceByLevel(guild.GuildLevel - 1), 1);
        return {whole, whole};
    }
    // Suppose level 2 begins at 100 points and level 3 at 300. With 150 points in all,
    // GuildContribution is 50, and the result is 50 of 200. On level 1 the whole is 100, not 99,
    // because the 1 there is no real threshold.
    return {guild.GuildContribution, here == 1 ? next : next - here};
}

// The server counts the points since the guild was founded.
void ZR_GuildDataManager::setContribution(uint32_t points)
{
    const auto before = uint32_t(guild.GuildLevel > 1 ? getGuildExperienceByLevel(guild.GuildLevel) : 0);
    // Above level 1, a threshold of 0 means that the table lacks the level. The points within it
    // can't be told then and count as 0.
    const bool isKnown = guild.GuildLevel <= 1 || before > 0;
    // The min keeps the unsigned difference from wrapping: 80 points against a threshold of 100
    // give 0.
    guild.GuildContribution = isKnown ? points - std::min(points, before) : 0;
}

void ZR_GuildDataManager::sc_family_update_exp(SerBuffer& reply)
{
    refresh({message::guildContributions}); // somebody has given something
    const uint32_t points = reply.u32();
    const int level = std::max<int>(1, reply.u16());
    // A reply that was too short changes nothing.
    if (!reply.ok()) return;
    // The level goes first, because setContribution takes its threshold from it.
    guild.GuildLevel = level;
    setContribution(points);
}

// ---- Who belongs to it.

const ZR_GuildMemberTemplete* ZR_GuildDataManager::getMember(uint32_t lord) const
{
    // The pointer is good until the next update of the guild, which replaces the list.
    const auto found = std::ranges::find(guild.GuildMemberArray, lord, &ZR_GuildMemberTemplete::MemberRoleID);
    return found == guild.GuildMemberArray.end() ? nullptr : &*found;
}

const ZR_GuildMemberTemplete* ZR_GuildDataManager::getMemberInfoByRoleName(std::string_view name) const
{
    // Serves messages that name a member without his id, such as energyGivers.
    const auto found =
        std::ranges::find(guild.GuildMemberArray, name, &ZR_GuildMemberTemplete::MemberRoleName);
    return found == guild.GuildMemberArray.end() ? nullptr : &*found;
}

void ZR_GuildDataManager::cs_family_get_errands()
{
    // The energy givers aren't listed, as the answer to fedMembers asks for them.
    refresh({message::guildContributions, message::guildRequests, message::guildRights, message::fedMembers});
}

// Needs no callback: the handler for message::guild takes the answer, or clears everything if he
// has no guild.
void ZR_GuildDataManager::cs_family_get_info() { ask(Request(message::guild), patience); }

bool ZR_GuildDataManager::updateGuildInfo(SerBuffer& reply)
{
    // The reply is read into a copy first, so one that breaks off returns false and leaves the
    // guild as it was. A result code must have been read by the caller. What follows the guild's
    // data stays unread for him, as sc_family_create needs it.
    ZR_OwnGuild told;
    told.GuildID = reply.u32();
    told.GuildName = reply.text();
    told.GuildLevel = std::max<int>(1, reply.u16());
    reply.u32(), reply.text(); // its founder
    told.GuildOwerRoleID = reply.u32();
    told.GuildOwerRoleName = reply.text();
    told.GuildMemberNumber = reply.u16();
    const uint32_t points = reply.u32();
    told.GuildNotice = reply.text();
    told.GuildMemberArray = reply.list(reply.u16(), readMember);
    told.GuildRank = reply.u32();
    reply.u32(); // since when
    told.GuildWarScore = reply.u32();
    told.GuildWorldRank = reply.u32();
    if (!reply.ok()) return false;

    // Must be done before the move below, while the old texts still exist. Another guild's empty
    // texts are left empty.
    if (told.GuildID == guild.GuildID) // what hasn't changed may be left out
        for (const auto text :
             {&ZR_OwnGuild::GuildName, &ZR_OwnGuild::GuildOwerRoleName, &ZR_OwnGuild::GuildNotice})
            if ((told.*text).empty()) told.*text = guild.*text;
    guild = std::move(told);
    // Comes after the move, since it goes by the new guild's level.
    setContribution(points);
    // The negative keys put the highest office first, then the highest level; among equals, who
    // joined earlier leads. Without officeOf the leader's code 1 would place him by that low
    // number.
    std::ranges::stable_sort(guild.GuildMemberArray, {}, [](const ZR_GuildMemberTemplete& member) {
        return std::tuple(-member.MemberOfficalPosition, -member.MemberLevel, member.GuildJoinTime);
    });

    // If the lord isn't in the list, his clan and office stay as they are. Whether that means he
    // has left is decided by readGuildOrLeave.
    if (const auto* own = getMember(ZR_RoleData::getInstance()->uid)) {
        changeClan(guild.GuildID);
        const int before = std::exchange(GuildOfficalPosition, own->MemberOfficalPosition);
        if (before != GuildOfficalPosition) refresh({message::guildRights}); // another office, other rights
    }
    return true;
}

// Somebody has left or was sent away: the lord himself, if he isn't in the new list.
void ZR_GuildDataManager::readGuildOrLeave(SerBuffer& reply)
{
    // The order matters: after a broken reply the lord must not be taken for somebody who has
    // left.
    if (updateGuildInfo(reply) && !getMember(ZR_RoleData::getInstance()->uid)) clean_all_msg();
}

// Nothing of the old guild stays. Its windows close when they see that.
void ZR_GuildDataManager::clean_all_msg()
{
    changeClan(0);
    ZR_ChatDataManager::getInstance()->forget(ZR_ChatData::Guild);
    guild = {};
    GuildOfficalPosition = NoOffice;
    m_rights.clear();
    GuildRequestArray.clear();
    GuildLogArray.clear();
}

// ---- Those who want to join the lord's guild.

void ZR_GuildDataManager::sc_family_request_list(SerBuffer& reply)
{
    // Any other result keeps the requests known so far.
    if (reply.u8() != 0) return;
    GuildRequestArray = reply.list(reply.u16(), [](SerBuffer& reply) {
        ZR_GuildRequestTemplete request;
        request.GuildRoleID = reply.u32();
        request.GuildRoleName = reply.text();
        request.GuildRoleLevel = reply.u16();
        request.GuildRolePower = reply.u64();
        request.GuildRequestTime = reply.u32();
        reply.u32(); // its number
        return request;
    });
    // The oldest request comes first.
    std::ranges::stable_sort(GuildRequestArray, {}, &ZR_GuildRequestTemplete::GuildRequestTime);
}

void ZR_GuildDataManager::forgetRequest(uint32_t lord)
{
    std::erase_if(GuildRequestArray, [lord](auto& request) { return request.GuildRoleID == lord; });
}

void ZR_GuildDataManager::cs_family_agree_join(uint32_t lord)
{
    ask(Request(message::admitMember).u32(lord), 35, [this, lord](SerBuffer& reply) {
        constexpr int settled[] = {0, 2, 5, 7}; // he has come in, or no longer asks
        // Takes only the request off the list; the guild's data in the answer are left to
        // sc_family_agree_join. With result 4, a full guild, the request stays, so he can be
        // admitted later.
        if (std::ranges::count(settled, reply.u8())) forgetRequest(lord);
    });
}

// Comes to the officer who has agreed, and to the new member, too.
void ZR_GuildDataManager::sc_family_agree_join(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{1, "你没有联盟"},
                                      {2, "没有此玩家的请求"},
                                      {3, "你不是盟主"},
                                      {4, "超过人数上限"},
                                      {5, "此玩家已经进入你的联盟"},
                                      {6, "系统错误"},
                                      {7, "此玩家已经进入其他联盟"},
                                      {8, "在保护时间内"},
                                      {9, "正在处理上一条请求"}};
    constexpr int outdated[] = {2, 4, 5, 7}; // what he sees of the guild is
    const int result = readResult(reply, {0});
    // Unused, but it stands between the result and the guild's data.
    reply.u8();
    if (result != 0) tell(result, why);
    // Has to come before the return, as most of these results are refusals.
    if (std::ranges::count(outdated, result)) refresh({message::guild, message::guildRequests});
    if (result != 0 || !updateGuildInfo(reply)) return;
    // The constructor's list of messages that reload the log doesn't hold admitMember, so it is
    // asked for here.
    refresh({message::guildLog});
    cs_family_get_errands();
}

void ZR_GuildDataManager::cs_family_refuse_join()
{
    constexpr uint32_t everybody = 0;
    ask(Request(message::refuseMembers).u32(everybody), patience, [this](SerBuffer& reply) {
        // The list is emptied at once after a yes, without waiting for the fresh one that is asked
        // for in either case.
        if (accepted(reply, {}, zeroIsYes)) GuildRequestArray.clear();
        refresh({message::guildRequests});
    });
}

// ---- Offices.

void ZR_GuildDataManager::cs_family_change_member_power(uint32_t lord, Promotion promotion)
{
    static constexpr Refusal why[] = {{2, "失败，没有联盟"},           {3, "失败，权限不足"},
                                      {4, "失败，不能操作自己"},       {5, "失败，未知错误"},
                                      {6, "失败，被操作对象不在联盟"}, {7, "失败，该类型成员数量已达上限"}};
    ask(Request(message::promoteMember).u32(lord).u16(promotion), 45, [](SerBuffer& reply) {
        // The new offices aren't taken from this answer. The rights are loaded again because
        // handing over the lead touches the lord's own office.
        if (accepted(reply, why)) refresh({message::guildRights});
    });
}

// ---- Who has to go, and who goes.

void ZR_GuildDataManager::cs_family_kick(uint32_t lord)
{
    // Sent without a callback, since sc_family_kick hears the answer, which also comes to others.
    ask(Request(message::dismissMember).u32(lord), patience);
}

void ZR_GuildDataManager::sc_family_kick(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{1, "你没有联盟"}, {2, "不能踢自己"},         {3, "你不是盟主"},
                                      {4, "没有此成员"}, {5, "正在处理上一条请求"}, {6, "已报名联盟战", ""}};
    // accepted() must run first, as the result code stands at the front, followed by one unused
    // byte and then the guild.
    const bool isDone = accepted(reply, why, zeroIsYes);
    reply.u8();
    if (isDone) readGuildOrLeave(reply);
}

void ZR_GuildDataManager::cs_family_leave() { ask(Request(message::leaveGuild), 35); }

void ZR_GuildDataManager::sc_family_leave(SerBuffer& reply)
{
    enum { Left = 0, HadNone = 1, LeadsOthers = 2 };
    static constexpr Refusal why[] = {{4, "没有此成员"}, {5, "玩家不在联盟"}, {6, "已报名联盟战"}};
    const int result = readResult(reply, {Left, HadNone});
    // He had no guild to leave, so the state is cleared without reading any guild data.
    if (result == HadNone) return clean_all_msg();
    if (result == LeadsOthers)
        return static_cast<void>(
            ZR_Message::box({.title = "", .text = "主公你不能抛弃大义，离盟友而去啊", .yes = "泪流满面"}));
    if (result != Left) return tell(result, why, "");
    reply.u8();
    // If the lord himself has left, the new list lacks him and all is cleared; if it was another
    // member, this is a plain update.
    readGuildOrLeave(reply);
}

// ---- Its notice and its log.

void ZR_GuildDataManager::cs_family_change_notice(const std::string& notice)
{
    static constexpr Refusal why[] = {
        {1, "联盟公告超过最大长度"}, {2, "主公，你没有联盟不能进行此操作"}, {3, "你不是盟主，无权修改"}};
    ask(Request(message::writeGuildNotice).text(notice), patience, [this, notice](SerBuffer& reply) {
        // After a refusal the guild is loaded again, which brings the notice that the server
        // really holds.
        if (!accepted(reply, why, {.boxTitle = "", .yes = 0})) return refresh({message::guild});
        reply.u8();
        const std::string told = reply.text(); // nothing where it stays as he has written it
        guild.GuildNotice = told.empty() ? notice : told;
        ZR_Message::box("", "修改联盟公告成功");
    });
}

void ZR_GuildDataManager::sc_family_get_log_list(SerBuffer& reply)
{
    if (reply.u8() != 0) return;
    GuildLogArray = reply.list(reply.u16(), [](SerBuffer& reply) {
        const uint32_t time = reply.u32();
        return ZR_GuildLogTemplete{time, reply.text()};
    });
    // The newest line comes first, and lines of the same moment keep the server's order.
    std::ranges::stable_sort(GuildLogArray, std::greater(), &ZR_GuildLogTemplete::GuildLogTime);
}
