/*
 * Looks through the server's guilds and brings the lord into one of them. A page of the ranking
 * and the result of a search share GuildListArray, and isFound tells which of the two it holds.
 * Asking to join and taking that back mark the guild in this list. Founding passes the guild in
 * the answer on to ZR_GuildDataManager, which keeps the lord's own. The answers to joining and
 * founding can both carry a protection time, which admits() checks against the server's clock.
 */
#include "guild/data/GuildRanking.h"

#include "guild/data/Messages.h"
#include "player/data/Purchases.h"

#include "core/net/SocketClient.h"
#include "core/text/Text.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

constexpr float patience = 15;

static ZR_GuildTemplete readGuild(SerBuffer& reply)
{
    // Each read moves on through the reply, so the order of these lines is the layout of the
    // message and can't be changed freely.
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

void GuildRanking::cs_family_get_list(uint32_t start)
{
    constexpr uint16_t page = 10;
    // The start is sent in 16 bits, so it has to stay below 65536.
    ask(Request(message::guilds).u16(uint16_t(start)).u16(page), patience, [this, start](SerBuffer& reply) {
        if (!accepted(reply, {}, {.yes = 0})) return;
        auto guilds = reply.list(reply.u16(), readGuild);
        // Leaving here keeps the page or search result that is shown, and isFound with it. An
        // empty answer for start 0 is taken over, as the ranking itself is empty then.
        if (start > 0 && guilds.empty()) return; // he is at the ranking's end
        GuildListArray = std::move(guilds);
        isFound = false;
    });
}

void GuildRanking::cs_family_search_by_family_name(const std::string& name)
{
    static constexpr Refusal why[] = {{2, "主公你所查找的联盟名不存在或名字错误。"},
                                      {3, "主公你所查找的联盟名不存在或名字错误"}};
    ask(Request(message::searchGuild).text(name), 45, [this](SerBuffer& reply) {
        // After a refusal the former list stays, still with its own isFound.
        if (!accepted(reply, why)) return;
        GuildListArray = reply.list(reply.u16(), readGuild);
        isFound = true;
        ZR_Message::toast("查找成功");
    });
}

// ---- Joining one.

void GuildRanking::cs_family_request_join(uint32_t guild)
{
    enum { Asked = 0, TooEarly = 8 };
    static constexpr Refusal why[] = {{1, "已有联盟"},
                                      {2, "等级不足"},
                                      {3, "没有此联盟"},
                                      {4, "联盟人数已满"},
                                      {5, "已经请求"},
                                      {6, "你的请求数量超过上限"},
                                      {7, "联盟的请求数量超过上限"}};
    ask(Request(message::askToJoin).u32(guild), patience, [this, guild](SerBuffer& reply) {
        const int result = readResult(reply, {Asked});
        // This byte isn't used, but it lies before the protection time and must be read first.
        reply.u8();
        if (result == Asked)
            setRequested(guild, true);
        else if (result == TooEarly)
            protect(reply.u32());
        else
            tell(result, why);
        // Asked for whatever the result, so a refusal also brings the requests up to date.
        refresh({message::guildRequests});
    });
}

void GuildRanking::cs_family_cancel_join(uint32_t guild)
{
    ask(Request(message::takeBackAsking).u32(guild), patience, [this, guild](SerBuffer& reply) {
        if (accepted(reply, {}, {.yes = 0})) setRequested(guild, false);
        refresh({message::guildRequests});
    });
}

void GuildRanking::setRequested(uint32_t guild, bool isRequested)
{
    // If another page has been loaded since the request, the guild may not be in the list, and
    // nothing is marked.
    for (auto& each : GuildListArray)
        if (each.GuildID == guild) each.GuildIsRequest = isRequested;
}

void GuildRanking::protect(uint32_t until)
{
    m_protectedUntil = until;
    // Called for its message box, which tells the lord of the wait at once; the result isn't
    // needed.
    admits();
}

bool GuildRanking::admits() const
{
    const uint32_t now = SocketClient::getInstance()->getServerTime();
    if (now >= m_protectedUntil) return true;
    // Whole minutes, rounded down but at least one: 150 seconds are shown as 2 minutes, and 30
    // seconds as 1 instead of 0.
    const uint32_t minutes = std::max(1u, (m_protectedUntil - now) / 60);
    ZR_Message::box("温馨提示", fillIn("还在保护时间%d分钟，请稍后再试", minutes));
    return false;
}

// ---- Founding one.

void GuildRanking::cs_family_create_consume()
{
    ask(Request(message::guildPrice), 5, [this](SerBuffer& reply) {
        GuildCreateCoin = reply.u32();
        GuildCreateGold = reply.u32();
    });
}

void GuildRanking::cs_family_create(const std::string& name, bool byGold)
{
    ask(Request(message::foundGuild).text(name).u8(byGold), 60,
        [this](SerBuffer& reply) { sc_family_create(reply); });
}

void GuildRanking::sc_family_create(SerBuffer& reply)
{
    enum { Founded = 0, HasOne = 5, TooLittleGold = 6, TooEarly = 9 };
    static constexpr Refusal why[] = {{1, "联盟名字非法"},
                                      {2, "联盟名字最多12个字符"},
                                      {3, "主公您所取的名字已经被使用，请重新输入新的名字"},
                                      {4, "主公，等级不够加油升级"},
                                      {7, "银两不足"},
                                      {8, "系统错误"},
                                      {10, "你已经加入联盟"}};
    auto* own = ZR_GuildDataManager::getInstance();
    // TooEarly stands beside Founded because both go on to read the guild's data below.
    const int result = readResult(reply, {Founded, TooEarly});
    // These two results get windows of their own and must be caught before the general refusal,
    // whose texts don't include them.
    if (result == TooLittleGold) return offerCharge({}, "元宝不足，无法创建联盟");
    if (result == HasOne)
        return static_cast<void>(ZR_Message::box(
            {.title = "", .text = "主公，你已经加入联盟，是否立即进入联盟", .no = "取消", .then = [own] {
                 own->cs_family_get_errands();
                 own->cs_family_get_info();
             }}));
    if (reply.isRefusal) return tell(result, why, "");
    own->updateGuildInfo(reply);
    // The time lies behind the guild's data, so updateGuildInfo has to read those first. It is
    // read for Founded as well, but used for TooEarly alone, and only if the reply was long
    // enough.
    if (const uint32_t until = reply.u32(); result == TooEarly && reply.ok()) protect(until);
    ZR_RoleData::getInstance()->cs_role_info();
    refresh({message::guildLog});
    own->cs_family_get_errands();
}
