#include "guild/data/ZR_GuildDataManager.h"

#include "events/data/DailyRewards.h"
#include "player/data/Purchases.h"
#include "social/chat/data/ZR_ChatDataManager.h"

#include "core/net/SocketClient.h"
#include "core/text/Tables.h"
#include "core/text/Text.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

namespace {

constexpr uint32_t secondsOfDay = 86400;
constexpr Telling zeroIsYes{.yes = 0};

int officeOf(int code) { return code == 1 ? 3 : code; } // the leader's, so that higher is more

ZR_GuildMemberTemplete readMember(SerBuffer& reply)
{
    ZR_GuildMemberTemplete member;
    member.MemberRoleID = reply.u32();
    member.MemberRoleName = reply.text();
    member.MemberContribution = reply.u32();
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

ZR_GuildTemplete readSummary(SerBuffer& reply)
{
    ZR_GuildTemplete guild;
    guild.GuildID = reply.u32();
    guild.GuildName = reply.text();
    guild.GuildOwerRoleName = reply.text();
    guild.GuildMemberNumber = reply.u16();
    guild.GuildLevel = std::max<int>(1, reply.u16());
    guild.GuildRank = reply.u32();
    guild.GuildNotice = reply.text();
    guild.GuildIsRequest = reply.u8() != 0;
    guild.GuildOwerRoleID = reply.u32();
    guild.GuildWorldRank = reply.u32();
    return guild;
}

ZR_GuildContributionTemplete readContribution(SerBuffer& reply)
{
    ZR_GuildContributionTemplete way;
    way.TypeID = reply.u16();
    way.needsSilver = reply.u8() == 1;
    way.NeedValue = reply.u32();
    way.ContributionGet = reply.u32();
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

ZR_GuildDataManager::ZR_GuildDataManager()
{
    eachRow("xml/coalition_position.xml",
            [this](Row row) { m_offices.emplace(int(row.number("id")), std::string(row["name"])); });
    eachRow("xml/coalition_Level.xml", [this](Row row) {
        m_levels[int(row.number("level"))] = {int(row.number("personnel")), int(row.number("experience"))};
    });

    on(13206, &ZR_GuildDataManager::sc_family_get_list);
    on(13208, &ZR_GuildDataManager::sc_family_create);
    on(13210, &ZR_GuildDataManager::sc_family_request_join);
    on(13212, &ZR_GuildDataManager::sc_family_cancel_join);
    on(13214, &ZR_GuildDataManager::sc_family_agree_join);
    on(13216, &ZR_GuildDataManager::sc_family_refuse_join);
    on(13218, [this](SerBuffer& reply) {
        if (accepted(reply, {}, zeroIsYes)) readGuild(reply);
    });
    on(13220, &ZR_GuildDataManager::sc_family_kick);
    on(13222, [this](SerBuffer& reply) {
        ZR_Message::removeWait();
        GuildCreateCoin = reply.u32();
        GuildCreateGold = reply.u32();
    });
    on(13224, &ZR_GuildDataManager::sc_family_leave);
    on(13226, &ZR_GuildDataManager::sc_family_change_notice);
    on(13228, &ZR_GuildDataManager::sc_family_request_list);
    on(13229, [this](SerBuffer& reply) { // he has thought better of it
        std::erase_if(GuildRequestArray,
                      [lord = reply.u32()](auto& request) { return request.GuildRoleID == lord; });
    });
    on(13231, &ZR_GuildDataManager::sc_family_get_log_list);
    on(13233, &ZR_GuildDataManager::sc_family_get_contribute_info);
    on(13237, &ZR_GuildDataManager::sc_family_do_contribute);
    on(13238, &ZR_GuildDataManager::sc_family_update_exp);
    on(13240, &ZR_GuildDataManager::sc_family_search_by_family_name);
    on(13242, &ZR_GuildDataManager::sc_family_change_member_power);
    on(13243, [this](SerBuffer& reply) { readGuild(reply); });
    on(13245, &ZR_GuildDataManager::sc_family_send_role_energy);
    on(13247, &ZR_GuildDataManager::sc_family_get_role_energy);
    on(13249, [this](SerBuffer& reply) {
        const auto lords = reply.list(reply.u16(), [](SerBuffer& reply) { return reply.u32(); });
        m_fed = {lords.begin(), lords.end()};
        Request(13252).send(); // and who has given him some
    });
    on(13251, &ZR_GuildDataManager::sc_family_get_member_power);
    on(13253, &ZR_GuildDataManager::sc_family_get_send_role_energy_list);
    on(13255,
       [this](SerBuffer& reply) { ContributionLogArray = reply.list(reply.u16(), readContributionLog); });
    // Each of these may have left a line in the guild's log.
    on({13210, 13212, 13216, 13218, 13226, 13228, 13229, 13243, 13247, 13249, 13255},
       [](SerBuffer&) { Request(13230).send(); });
}

const std::string* ZR_GuildDataManager::getOfficalPositionNameByID(int office) const
{
    const auto found = m_offices.find(office == 3 ? 1 : office); // the leader goes by two numbers
    return found == m_offices.end() ? nullptr : &found->second;
}

// ---- The guild's level.

int ZR_GuildDataManager::getGuildMembersByLevel(int level) const
{
    const auto found = m_levels.find(level);
    return found == m_levels.end() ? 0 : found->second.members;
}

int ZR_GuildDataManager::getGuildExperienceByLevel(int level) const
{
    if (level <= 1) return 1;
    const auto found = m_levels.find(level);
    return found == m_levels.end() ? 0 : found->second.experience;
}

ZR_RoleData::Progress ZR_GuildDataManager::progress() const
{
    const int here = getGuildExperienceByLevel(guild.GuildLevel);
    const int next = getGuildExperienceByLevel(guild.GuildLevel + 1);
    if (next == 0) {
        const int whole = std::max(here - getGuildExperienceByLevel(guild.GuildLevel - 1), 1);
        return {whole, whole};
    }
    return {guild.GuildContribution, here == 1 ? next : next - here};
}

// The server counts the points since the guild was founded.
void ZR_GuildDataManager::setContribution(uint32_t points)
{
    const auto before = uint32_t(guild.GuildLevel > 1 ? getGuildExperienceByLevel(guild.GuildLevel) : 0);
    const bool isKnown = guild.GuildLevel <= 1 || before > 0;
    guild.GuildContribution = isKnown ? points - std::min(points, before) : 0;
}

// ---- Who belongs to it.

const ZR_GuildMemberTemplete* ZR_GuildDataManager::getMember(uint32_t lord) const
{
    const auto found = std::ranges::find(guild.GuildMemberArray, lord, &ZR_GuildMemberTemplete::MemberRoleID);
    return found == guild.GuildMemberArray.end() ? nullptr : &*found;
}

const ZR_GuildMemberTemplete* ZR_GuildDataManager::getMemberInfoByRoleName(std::string_view name) const
{
    const auto found =
        std::ranges::find(guild.GuildMemberArray, name, &ZR_GuildMemberTemplete::MemberRoleName);
    return found == guild.GuildMemberArray.end() ? nullptr : &*found;
}

void ZR_GuildDataManager::cs_family_get_errands()
{
    for (const uint16_t question : {13232, 13227, 13250, 13248}) Request(question).send();
}

void ZR_GuildDataManager::cs_family_get_info() { Request(13217).sendAndWait(15); }

// Many replies bring the whole guild, and so does a push when something has changed.
bool ZR_GuildDataManager::readGuild(SerBuffer& reply)
{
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

    if (told.GuildID == guild.GuildID) // what hasn't changed may be left out
        for (const auto text :
             {&ZR_OwnGuild::GuildName, &ZR_OwnGuild::GuildOwerRoleName, &ZR_OwnGuild::GuildNotice})
            if ((told.*text).empty()) told.*text = guild.*text;
    guild = std::move(told);
    setContribution(points);
    std::ranges::stable_sort(guild.GuildMemberArray, {}, [](const ZR_GuildMemberTemplete& member) {
        return std::tuple(-member.MemberOfficalPosition, -member.MemberLevel, member.GuildJoinTime);
    });
    checkArray();

    auto* role = ZR_RoleData::getInstance();
    if (const auto* own = getMember(role->uid)) {
        role->clan = guild.GuildID;
        const int before = std::exchange(GuildOfficalPosition, own->MemberOfficalPosition);
        if (before != GuildOfficalPosition) Request(13250).send(); // another office, other rights
    }
    return true;
}

// Somebody has left or was sent away. Who doesn't find himself in the list any more was it.
void ZR_GuildDataManager::readGuildOrLeave(SerBuffer& reply)
{
    if (!readGuild(reply) || getMember(ZR_RoleData::getInstance()->uid)) return;
    clean_all_msg();
    DailyRewards::getInstance()->cs_daily_get_list();
}

// Nothing of the old guild stays. Its windows close when they see that.
void ZR_GuildDataManager::clean_all_msg()
{
    ZR_RoleData::getInstance()->clan = 0;
    ZR_ChatDataManager::getInstance()->forget(ZR_ChatData::Guild);
    guild = {};
    GuildOfficalPosition = 0;
    m_rights.clear();
    GuildRequestArray.clear();
    GuildLogArray.clear();
    ContributionLogArray.clear();
    GetActivityArray.clear();
}

// ---- The way into a guild.

void ZR_GuildDataManager::cs_family_get_list(uint32_t start)
{
    m_listStart = start;
    Request(13205).u16(uint16_t(start)).u16(10).sendAndWait(15);
}

void ZR_GuildDataManager::sc_family_get_list(SerBuffer& reply)
{
    if (!accepted(reply, {}, zeroIsYes)) return;
    auto page = reply.list(reply.u16(), readSummary);
    if (m_listStart == 0 || !page.empty())
        GuildListArray = std::move(page); // else he is at the ranking's end
}

void ZR_GuildDataManager::cs_family_search_by_family_name(const std::string& name)
{
    Request(13239).text(name).sendAndWait(45);
}

void ZR_GuildDataManager::sc_family_search_by_family_name(SerBuffer& reply)
{
    constexpr auto nobody = "主公你所查找的联盟名不存在或名字错误。";
    static constexpr Refusal why[] = {{2, nobody}, {3, nobody}};
    if (!accepted(reply, why)) return;
    GuildListArray = reply.list(reply.u16(), readSummary);
    ZR_Message::toast("查找成功");
}

void ZR_GuildDataManager::protect(uint32_t until)
{
    m_protectedUntil = until;
    static_cast<void>(isProtected());
}

bool ZR_GuildDataManager::isProtected() const
{
    const uint32_t now = SocketClient::getInstance()->getServerTime();
    if (now >= m_protectedUntil) return false;
    const uint32_t minutes = std::max(1u, (m_protectedUntil - now) / 60);
    ZR_Message::box("温馨提示", fill("还在保护时间%d分钟，请稍后再试", minutes));
    return true;
}

void ZR_GuildDataManager::setRequested(uint32_t guild, bool isRequested)
{
    for (auto& each : GuildListArray)
        if (each.GuildID == guild) each.GuildIsRequest = isRequested;
}

void ZR_GuildDataManager::cs_family_create_consume() { Request(13221).sendAndWait(5); }

void ZR_GuildDataManager::cs_family_create(const std::string& name, bool byGold)
{
    Request(13207).text(name).u8(byGold).sendAndWait(60);
}

void ZR_GuildDataManager::sc_family_create(SerBuffer& reply)
{
    enum { Founded = 0, HasOne = 5, TooLittleGold = 6, TooEarly = 9 };
    static constexpr Refusal why[] = {{1, "联盟名字非法"},
                                      {2, "联盟名字最多12个字符"},
                                      {3, "主公您所取的名字已经被使用，请重新输入新的名字"},
                                      {4, "主公，等级不够加油升级"},
                                      {7, "银两不足"},
                                      {8, "系统错误"},
                                      {10, "你已经加入联盟"}};
    ZR_Message::removeWait();
    const int result = reply.u8();
    if (result == TooLittleGold) return offerCharge({}, "元宝不足，无法创建联盟");
    if (result == HasOne)
        return static_cast<void>(ZR_Message::box(
            {.title = "", .text = "主公，你已经加入联盟,是否立即进入联盟", .no = "取消", .then = [this] {
                 cs_family_get_info();
             }}));
    if (result != Founded && result != TooEarly) return tell(result, why, "");
    readGuild(reply);
    if (const uint32_t until = reply.u32(); result == TooEarly && reply.ok()) protect(until);
    ZR_RoleData::getInstance()->cs_role_info();
    for (const uint16_t question : {13230, 13227, 13250, 13248, 13252, 13232}) Request(question).send();
}

void ZR_GuildDataManager::cs_family_request_join(uint32_t guild)
{
    Request(13209).u32(guild).sendAndWait(15);
}

void ZR_GuildDataManager::sc_family_request_join(SerBuffer& reply)
{
    constexpr int tooEarly = 8;
    static constexpr Refusal why[] = {{1, "已有联盟"},
                                      {2, "等级不足"},
                                      {3, "没有此联盟"},
                                      {4, "联盟人数已满"},
                                      {5, "已经请求"},
                                      {6, "你的请求数量超过上限"},
                                      {7, "联盟的请求数量超过上限"}};
    ZR_Message::removeWait();
    const int result = reply.u8();
    reply.u8();
    tell(result, why);
    if (result == tooEarly) protect(reply.u32());
    if (result == 0) {
        reply.u32();
        setRequested(reply.u32(), true);
    }
    Request(13227).send();
}

void ZR_GuildDataManager::cs_family_cancel_join(uint32_t guild) { Request(13211).u32(guild).sendAndWait(15); }

void ZR_GuildDataManager::sc_family_cancel_join(SerBuffer& reply)
{
    const bool isDone = accepted(reply, {}, zeroIsYes);
    reply.u8();
    if (isDone) setRequested(reply.u32(), false);
    Request(13227).send();
}

// ---- Those who want to join the lord's guild.

void ZR_GuildDataManager::sc_family_request_list(SerBuffer& reply)
{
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
    std::ranges::stable_sort(GuildRequestArray, {}, &ZR_GuildRequestTemplete::GuildRequestTime);
}

void ZR_GuildDataManager::cs_family_agree_join(uint32_t lord) { Request(13213).u32(lord).sendAndWait(35); }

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
    ZR_Message::removeWait();
    const int result = reply.u8();
    reply.u8();
    tell(result, why);
    if (std::ranges::count(outdated, result)) return cs_family_get_info();
    if (result != 0 || !readGuild(reply)) return;
    for (const uint16_t question : {13227, 13230, 13250, 13248, 13232}) Request(question).send();
}

void ZR_GuildDataManager::cs_family_refuse_join()
{
    constexpr uint32_t everybody = 0;
    Request(13215).u32(everybody).sendAndWait(15);
}

void ZR_GuildDataManager::sc_family_refuse_join(SerBuffer& reply)
{
    if (accepted(reply, {}, zeroIsYes)) GuildRequestArray.clear();
    Request(13227).send();
}

// ---- Offices.

void ZR_GuildDataManager::sc_family_get_member_power(SerBuffer& reply)
{
    const auto rights = reply.list(reply.u16(), [](SerBuffer& reply) { return reply.u8(); });
    m_rights = {rights.begin(), rights.end()};
}

void ZR_GuildDataManager::cs_family_change_member_power(uint32_t lord, Promotion promotion)
{
    Request(13241).u32(lord).u16(promotion).sendAndWait(45);
}

void ZR_GuildDataManager::sc_family_change_member_power(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{2, "失败,没有联盟"},           {3, "失败,权限不足"},
                                      {4, "失败,不能操作自己"},       {5, "失败,未知错误"},
                                      {6, "失败,被操作对象不在联盟"}, {7, "失败,该类型成员数量已达上线"}};
    if (accepted(reply, why)) Request(13250).send();
}

void ZR_GuildDataManager::cs_family_kick(uint32_t lord) { Request(13219).u32(lord).sendAndWait(15); }

void ZR_GuildDataManager::sc_family_kick(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{1, "你没有联盟"}, {2, "不能踢自己"},         {3, "你不是盟主"},
                                      {4, "没有此成员"}, {5, "正在处理上一条请求"}, {6, "已报名联盟战", ""}};
    const bool isDone = accepted(reply, why, zeroIsYes);
    reply.u8();
    if (isDone) readGuildOrLeave(reply);
}

void ZR_GuildDataManager::cs_family_leave() { Request(13223).sendAndWait(35); }

void ZR_GuildDataManager::sc_family_leave(SerBuffer& reply)
{
    enum { Left = 0, HadNone = 1, LeadsOthers = 2 };
    static constexpr Refusal why[] = {{4, "没有此成员"}, {5, "玩家不在联盟"}, {6, "已报名联盟战"}};
    ZR_Message::removeWait();
    const int result = reply.u8();
    if (result == HadNone) return clean_all_msg();
    if (result == LeadsOthers)
        return static_cast<void>(
            ZR_Message::box({.title = "", .text = "主公你不能抛弃大义，离盟友而去啊", .yes = "泪流满面"}));
    if (result != Left) return tell(result, why, "");
    reply.u8();
    readGuildOrLeave(reply);
}

void ZR_GuildDataManager::cs_family_change_notice(const std::string& notice)
{
    m_notice = notice;
    Request(13225).text(notice).sendAndWait(15);
}

void ZR_GuildDataManager::sc_family_change_notice(SerBuffer& reply)
{
    static constexpr Refusal why[] = {
        {1, "联盟公告超过最大长度"}, {2, "主公，你没有联盟不能进行此操作"}, {3, "你不是盟主，无权修改"}};
    enum { Changed = 0, HasNone = 2 };
    ZR_Message::removeWait();
    const int result = reply.u8();
    tell(result, why, "");
    if (result == HasNone) clean_all_msg();
    if (result != Changed) return;
    guild.GuildNotice = m_notice;
    ZR_Message::box("", "修改联盟公告成功");
}

void ZR_GuildDataManager::sc_family_get_log_list(SerBuffer& reply)
{
    if (reply.u8() != 0) return;
    GuildLogArray = reply.list(reply.u16(), [](SerBuffer& reply) {
        const uint32_t time = reply.u32();
        return ZR_GuildLogTemplete{time, reply.text()};
    });
}

// ---- Building it up.

const ZR_GuildContributionTemplete* ZR_GuildDataManager::getContribution(int type) const
{
    const auto found = std::ranges::find(ContributionArray, type, &ZR_GuildContributionTemplete::TypeID);
    return found == ContributionArray.end() ? nullptr : &*found;
}

bool ZR_GuildDataManager::getGuildCanContribution() const
{
    return m_lastContribution && !SocketClient::getInstance()->isToday(*m_lastContribution * secondsOfDay);
}

void ZR_GuildDataManager::sc_family_get_contribute_info(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{2, "功能尚未开放"}};
    const int result = reply.u8();
    if (result != 0) return tell(result, why);
    const uint32_t day = reply.u32();
    if (reply.ok()) m_lastContribution = day;
    ContributionArray = reply.list(reply.u16(), readContribution);
    ContributionLogArray = reply.list(reply.u16(), readContributionLog);
}

void ZR_GuildDataManager::cs_family_do_contribute(int type)
{
    Request(13236).u16(uint16_t(type)).sendAndWait(45);
}

void ZR_GuildDataManager::sc_family_do_contribute(SerBuffer& reply)
{
    enum { Given = 0, GivenToAFullOne = 4, GivenBefore = 6 };
    static constexpr Refusal words[] = {{Given, "建设成功"},
                                        {1, "没有联盟"},
                                        {2, "功能尚未开放"},
                                        {3, "消耗不足"},
                                        {GivenToAFullOne, "成功，建设已满"},
                                        {5, "没有这个配置项"},
                                        {GivenBefore, "今日建设次数已用尽，请明天再进行建设"}};
    ZR_Message::removeWait();
    const int result = reply.u8();
    tell(result, words);
    if (result == GivenBefore)
        m_lastContribution = SocketClient::getInstance()->getServerTime() / secondsOfDay;
    if (result != Given && result != GivenToAFullOne) return;
    for (const uint16_t question : {13217, 13232}) Request(question).send();
}

void ZR_GuildDataManager::sc_family_update_exp(SerBuffer& reply)
{
    Request(13232).send();
    const uint32_t points = reply.u32();
    const int level = std::max<int>(1, reply.u16());
    if (!reply.ok()) return;
    guild.GuildLevel = level;
    setContribution(points);
}

// ---- The energy that members give each other.

void ZR_GuildDataManager::cs_family_send_role_energy(uint32_t lord)
{
    m_feeds = lord;
    Request(13244).u32(lord).sendAndWait(15);
}

void ZR_GuildDataManager::sc_family_send_role_energy(SerBuffer& reply)
{
    static constexpr Refusal why[] = {
        {2, "失败，已赠送过该盟友"}, {3, "失败，没有联盟"}, {4, "失败，该盟友不在本联盟"}};
    if (accepted(reply, why)) m_fed.insert(m_feeds);
}

void ZR_GuildDataManager::cs_family_get_role_energy(const std::string& name)
{
    m_drawn.push_back(name);
    Request(13246).text(name).sendAndWait(15, bound(this, [this] { m_drawn.clear(); }));
}

void ZR_GuildDataManager::sc_family_get_role_energy(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{2, "失败，不在联盟"}, {3, "失败，没有这个体力项目"}};
    const bool isDone = accepted(reply, why);
    if (m_drawn.empty()) return;
    const auto gift = std::ranges::find(GetActivityArray, m_drawn.front());
    m_drawn.pop_front();
    if (isDone && gift != GetActivityArray.end()) GetActivityArray.erase(gift);
}

void ZR_GuildDataManager::sc_family_get_send_role_energy_list(SerBuffer& reply)
{
    GetActivityArray = reply.list(reply.u16(), [](SerBuffer& reply) { return reply.text(); });
    std::erase(GetActivityArray, "");
    checkArray();
}

// Who leaves takes his gifts with him.
void ZR_GuildDataManager::checkArray()
{
    if (guild.GuildMemberArray.empty()) return; // not known yet
    std::erase_if(GetActivityArray, [this](auto& name) { return !getMemberInfoByRoleName(name); });
}
