/*
 * Builds the gallery's exhibits for the guild, the union war and the mines, in three lists. An
 * entry gives a name and a function that opens a page, and where needed an account, a preparing
 * step and the texts that lead on from that page to a window. Helpers write made-up state into the
 * shared data managers and then open the window through inMain, which lays it over the home page.
 * The state has to be in place before the window is made, and askForGuild must have loaded the
 * guild before crowded overwrites it.
 */
#include "Gallery.h"

#include "guild/ZR_LayerGuild.h"
#include "guild/ZR_LayerGuildMain.h"
#include "guild/ZR_LayerGuildMember.h"
#include "guild/data/GuildRanking.h"
#include "guild/data/ZR_GuildDataManager.h"
#include "guild/mining/ZR_LayerMineFriendList.h"
#include "guild/mining/ZR_LayerMineReport.h"
#include "guild/mining/ZR_LayerMineSelf.h"
#include "guild/mining/data/ZR_MiningDataManager.h"
#include "guild/war/ZR_LayerUnionWar.h"
#include "guild/war/ZR_LayerUnionWarMain.h"
#include "guild/war/ZR_LayerUnionWarReport.h"
#include "guild/war/data/ZR_UnionWarDataManager.h"
#include "player/data/ZR_ServerList.h"

#include "core/net/SocketClient.h"

namespace {

using Phase = ZR_UnionWarDataManager::Phase;
using Outcome = ZR_UnionWarDataManager::Outcome;

// Both are functions that open their page when called. They stand above the lists because objects
// of one source file are initialised in the order of their definition, and the lists copy them.
const auto guild = onPage(page::guild), mines = onPage(page::mining);

// Makes the window from copies of the arguments and pushes it onto the sublayer of a new home
// page, which is what the caller gets back. The cast is to a reference, so a home page of another
// type throws std::bad_cast instead of giving null.
template <class Window, class... Its>
Ref<Node> inMain(Its... its)
{
    const auto main = onPage(page::home)();
    dynamic_cast<ZR_LayerWindow&>(*main).getSubLayer()->pushLayer(make<Window>(its...));
    return main;
}

void knowServers()
{
    auto* list = ZR_ServerList::getInstance();
    // Assigns the whole list, so a second run leaves two servers and not four. Server 2 is the one
    // that warAt names as the enemy's.
    list->servers = {{1, "赤壁之战", 1, ""}, {1, "官渡之战", 2, ""}};
    list->nowServerID = 1;
}

void askForGuild()
{
    knowServers();
    ZR_GuildDataManager::getInstance()->cs_family_get_errands();
    ZR_GuildDataManager::getInstance()->cs_family_get_info();
}

// The union war at another moment.
Exhibit warAt(const char* name, Phase phase, bool isSigned, Outcome outcome = Outcome::Won)
{
    // Captures by value, because it is called after warAt has returned.
    const auto open = [=] {
        auto* war = ZR_UnionWarDataManager::getInstance();
        const uint32_t now = SocketClient::getInstance()->getServerTime();
        uint32_t* const times[] = {&war->PreBeginTime, &war->PreEndTime, &war->RandomEndTime,
                                   &war->BattleTime, &war->ResultTime};
        // Puts the moment whose index equals the phase half a day ahead, and the others whole days
        // before or after it. If int(phase) is 2, the five lie at -1.5, -0.5, +0.5, +1.5 and +2.5
        // days from now. A negative difference wraps in uint32_t, and the sum wraps back to the
        // right time.
        for (int i = 0; uint32_t * time : times) *time = now + 43200 + uint32_t(i++ - int(phase)) * 86400;
        war->IsSign = isSigned;
        war->WinScore = 30, war->EqScore = 15, war->LoseScore = 5, war->ScoreCount = 1280;
        war->FightResult = outcome, war->Win_Star = 36;
        // Our stars stay at 36, so the enemy's must agree with the outcome: 29 when won, 41 when
        // lost, 36 when drawn. The ranks agree too: 17 to 12, 12 to 15, or 12 unchanged.
        war->Em_Star = outcome == Outcome::Won ? 29 : outcome == Outcome::Lost ? 41 : 36;
        war->OldRank = outcome == Outcome::Won ? 17 : 12, war->Now_Rank = outcome == Outcome::Lost ? 15 : 12;
        war->EnemySeverID = 2, war->EnemyUnionName = "虎啸江东";
        return inMain<ZR_LayerUnionWar>();
    };
    return {name, open, "lord60", askForGuild};
}

Ref<Node> warReport()
{
    auto& reports = ZR_UnionWarDataManager::getInstance()->reports;
    // Counts down from 3 stars to 0, so the flag is true in three reports and false in the last.
    for (int stars = 3; stars >= 0; --stars)
        reports.push_back({stars, stars > 0, "常山赵子龙", "张辽文远", "我盟"});
    return inMain<ZR_LayerUnionWarReport>();
}

Ref<Node> mineReport()
{
    const uint32_t now = SocketClient::getInstance()->getServerTime();
    // The two flags run through their four combinations: both, only the second, only the first,
    // neither. The reports are a day apart, the newest first.
    for (const int i : {0, 1, 2, 3})
        ZR_MiningDataManager::getInstance()->reports.push_back(
            {0, i % 2 == 0, i < 2, "貂蝉拜月", "", "江东小霸王", 12600, now - uint32_t(i) * 86400});
    return inMain<ZR_LayerMineReport>();
}

// Names and numbers as long as can be.
template <class Window, class... Its>
Exhibit crowded(const char* name, Its... its)
{
    const auto open = [=] {
        const std::string lord = "常山赵子龙与白马银枪将军", banner = "天下英雄尽入吾彀中千秋业",
                          notice = "今晚八点盟战勿缺席啊";
        auto& own = ZR_GuildDataManager::getInstance()->guild;
        own.GuildName = banner, own.GuildOwerRoleName = lord, own.GuildNotice = notice;
        own.GuildRank = 999, own.GuildWorldRank = 12345, own.GuildWarScore = 1234567;
        // Changes the members that are already in the array and adds none, so without loaded data
        // no long names would show.
        for (auto& member : own.GuildMemberArray) {
            member.MemberRoleName = lord;
            member.MemberLevel = 100, member.MemberPower = 123456789;
            member.MemberContribution = 1234567, member.GuildContributionWeekly = 123456;
        }
        for (auto& guild : GuildRanking::getInstance()->GuildListArray) {
            guild.GuildName = banner, guild.GuildOwerRoleName = lord, guild.GuildNotice = notice;
            // Adding keeps the order of the ranking while making the numbers longer, as from 1 to
            // 901.
            guild.GuildRank += 900;
        }
        auto* war = ZR_UnionWarDataManager::getInstance();
        // Assigning both sides whole empties their fighters, so opening the window again gives 15
        // a side and not 30.
        war->UinionLeft = {banner, 1, 1, 45, {}}, war->UinionRight = {banner, 2, 2, 45, {}};
        for (int i = 0; i < 15; ++i) {
            war->UinionLeft.fighters.push_back({1, lord, 0, 3, 3, 9});
            // The comparison gives 1 for the first three fighters on the right and 0 for the other
            // twelve.
            war->UinionRight.fighters.push_back({2, lord, i < 3, 3, 3, 9});
        }
        war->reports = {{3, true, lord, lord, banner}, {0, false, lord, lord, banner}};
        return inMain<Window>(its...);
    };
    // The ranking has to be asked for besides the guild, because open only alters entries that
    // exist.
    return {name, open, "lord60", [] {
                askForGuild();
                GuildRanking::getInstance()->cs_family_get_list(0);
            }};
}

// With a guard, and no more that is free.
Ref<Node> guardedMine()
{
    auto* store = ZR_MiningDataManager::getInstance();
    // Written straight into the shared manager before the window is made, since this exhibit has
    // no preparing step.
    store->DigTimes = 2;
    store->self.MineTypeID = 5, store->self.GuardID = 2001, store->self.RefreshCost = 2000;
    return inMain<ZR_LayerMineSelf>();
}

const Exhibits guilds{
    crowded<ZR_LayerGuildMain>("ZR_LayerGuildMain long"),
    crowded<ZR_LayerGuildMember>("ZR_LayerGuildMember long"),
    crowded<ZR_LayerGuild>("ZR_LayerGuild long", ZR_LayerGuild::Ranking),
    crowded<ZR_LayerUnionWarMain>("ZR_LayerUnionWarMain long"),
    crowded<ZR_LayerUnionWarReport>("ZR_LayerUnionWarReport long"),
    {"ZR_LayerGuild", guild},
    {"ZR_LayerGuild ranking", guild, "lord60", {}, {"排行"}},
    {"ZR_LayerCreatGuild", guild, "lord12", {}, {"创建联盟"}},
    {"ZR_LayerGuildMain", guild, "lord60"},
    {"ZR_LayerGuildMember", guild, "lord60", {}, {"成员"}},
    {"ZR_LayerGuildMember requests", guild, "lord60", {}, {"管理", "入盟申请"}},
    {"ZR_LayerGuildMember gifts", [] { return inMain<ZR_LayerGuildMember>(ZR_LayerGuildMember::Gifts); },
     "lord60", askForGuild},
    {"ZR_LayerGuildMemberManager", guild, "lord60", {}, {"成员", "卧龙先生"}},
    {"ZR_LayerGuildContribution", guild, "lord60", {}, {"建设"}},
    {"ZR_LayerGuildManager", guild, "lord60", {}, {"管理"}},
    {"ZR_LayerGuildDeclaration", guild, "lord60", {}, {"修改"}},
    {"ZR_LayerGuildLog", guild, "lord60", {}, {"日志"}},
};
// The three results share one phase and differ in the outcome alone, which is Won when left out.
const Exhibits war{
    warAt("ZR_LayerUnionWar before", Phase::Before, false),
    warAt("ZR_LayerUnionWar sign-up", Phase::SignUp, false),
    warAt("ZR_LayerUnionWar signed", Phase::Pairing, true),
    warAt("ZR_LayerUnionWar won", Phase::Result, true),
    warAt("ZR_LayerUnionWar lost", Phase::Result, true, Outcome::Lost),
    warAt("ZR_LayerUnionWar drawn", Phase::Result, true, Outcome::Drawn),
    {"ZR_LayerUnionWarMain", guild, "lord60", knowServers, {"盟 战"}},
    {"ZR_LayerUnionFightDetail", guild, "lord60", {}, {"盟 战", "张辽文远"}},
    {"ZR_LayerUnionWarReport", warReport, "lord60", askForGuild},
    {"ZR_LayerUnionWarReport empty", guild, "lord60", {}, {"盟 战", "战报"}},
    {"ZR_LayerUnionWarHelp", guild, "lord60", {}, {"盟 战", "规则"}},
};
// With no arguments to pass on, an instance of inMain is itself a function that opens a window, so
// the partner invitation needs no lambda.
const Exhibits mining{
    {"ZR_LayerMining", mines, "lord60"},
    {"ZR_LayerMineAttack", mines, "lord60", {}, {"3/3"}},
    {"ZR_LayerMineSelf", mines, "lord60", {}, {"我的矿山"}},
    {"ZR_LayerMineSelf guarded", guardedMine, "lord12"},
    {"ZR_LayerMineSelf digging", mines, "lord60", {}, {"我的矿山", "开 采"}},
    {"ZR_LayerMineFriendList", mines, "lord60", {}, {"我的矿山", "守将"}},
    {"ZR_LayerMinePartnerInvite", inMain<ZR_LayerMinePartnerInvite>, "lord60",
     [] { ZR_MiningDataManager::getInstance()->cs_mine_partner_invite_list(); }},
    {"ZR_LayerMineBuff", mines, "lord60", {}, {"增益"}},
    {"ZR_LayerMineReport", mineReport, "lord60"},
    {"ZR_LayerMineReport empty", mines, "lord60", {}, {"战报"}},
    {"ZR_LayerMineHelp", mines, "lord60", {}, {"规则"}},
};

}
