#include "guild/mining/data/ZR_MiningDataManager.h"

#include "battle/data/Battle.h"
#include "battle/data/Replay.h"
#include "player/data/ZR_RoleData.h"

#include "core/net/SocketClient.h"
#include "core/text/Tables.h"
#include "core/text/Text.h"
#include "ui/message/ZR_Message.h"

#include "engine/files/Settings.h"

#include <algorithm>
#include <charconv>

namespace {

constexpr int mountains = 3; // of maps.xml
constexpr float patience = 15;

// A moment comes with the server's own time beside it. 0: it is over.
uint32_t readMoment(SerBuffer& reply)
{
    const uint32_t moment = reply.u32(), now = reply.u32();
    return moment > now ? moment - now + SocketClient::getInstance()->getServerTime() : 0;
}

ZR_MineDataUnit readMine(SerBuffer& reply)
{
    ZR_MineDataUnit mine;
    mine.OwnerID = reply.u32();
    mine.OwnerName = reply.text();
    mine.GuardName = reply.text();
    mine.GuardLevel = int(reply.u32());
    mine.GuardPower = reply.u32();
    mine.MineTypeID = int(reply.u32());
    mine.AttackedTimesLimit = reply.u8();
    mine.AttackedTimes = mine.AttackedTimesLimit - reply.u8();
    mine.RobGainCoin = reply.u32();
    mine.MineFinishTime = readMoment(reply);
    return mine;
}

ZR_MineFriendData readFriend(SerBuffer& reply)
{
    ZR_MineFriendData one;
    one.roleId = reply.u32();
    one.name = reply.text();
    one.relation = reply.u8();
    one.level = int(reply.u32());
    one.power = reply.u32();
    const int most = reply.u8();
    one.isBusy = reply.u8() >= most;
    return one;
}

ZR_MineReportData readReport(SerBuffer& reply)
{
    ZR_MineReportData report;
    report.reportId = reply.u64();
    report.isDefence = reply.u8() == 1;
    report.ownerName = reply.text();
    report.guardName = reply.text();
    report.attackerName = reply.text();
    report.isRobbed = reply.u8() == 1;
    report.robCoin = reply.u32();
    report.time = reply.u32();
    return report;
}

// The newest report that the player has seen stays known on this machine.
std::string seenReportKey() { return "MineReportID" + std::to_string(ZR_RoleData::getInstance()->uid); }

// Tells how it went, and says whether well.
bool told(SerBuffer& reply, int yes, int no)
{
    ZR_Message::removeWait();
    const bool isDone = reply.u8() == 1;
    ZR_Message::toast(getText(isDone ? yes : no));
    return isDone;
}

}

ZR_MiningDataManager::ZR_MiningDataManager()
{
    eachRow("xml/mine.xml", [this](Row row) {
        const int id = int(row.number("id"));
        m_kinds[id] = {id, std::string(row["name"]), std::string(row["icon"]), int(row.number("star")),
                       int(row.number("cost"))};
    });

    const auto tellAndLook = [this](int yes, int no) {
        return [=, this](SerBuffer& reply) {
            told(reply, yes, no);
            cs_mine_self();
        };
    };
    on(13702, &ZR_MiningDataManager::sc_mine_info);
    on(13704, &ZR_MiningDataManager::sc_mine_explore);
    on(13707, &ZR_MiningDataManager::sc_mine_attack);
    on(13709, &ZR_MiningDataManager::sc_mine_self);
    on(13711, tellAndLook(80000029, 80000028));
    on(13713, tellAndLook(80000027, 80000028));
    on(13715, &ZR_MiningDataManager::sc_mine_partners);
    on(13718, tellAndLook(80000023, 80000024));
    on(13719, &ZR_MiningDataManager::sc_mine_partner_invite_tip);
    on(13721, &ZR_MiningDataManager::sc_mine_partner_invite_list);
    on(13724, &ZR_MiningDataManager::sc_mine_cancel_invite);
    on(13726, &ZR_MiningDataManager::sc_mine_buff_info);
    on(13728, &ZR_MiningDataManager::sc_mine_buff);
    on(13730, &ZR_MiningDataManager::sc_mine_dig);
    on(13733, &ZR_MiningDataManager::sc_mine_hist);
    on(13736, &ZR_MiningDataManager::sc_mine_replay);
    on(13737, [this](SerBuffer&) { cs_mine_unread_hist_num(); });
    on(13739, &ZR_MiningDataManager::sc_mine_detail);
    on(13741, [this](SerBuffer& reply) { NewHistNum = int(reply.u32()); });
    on(13742, &ZR_MiningDataManager::sc_mine_partner_invite);
    on(13743, [this](SerBuffer& reply) { BufFinishTime = readMoment(reply); });
}

const ZR_MineTemplete* ZR_MiningDataManager::GetMineTemplete(int id) const
{
    const auto found = m_kinds.find(id);
    return found == m_kinds.end() ? nullptr : &found->second;
}

ZR_MineDataUnit* ZR_MiningDataManager::find(uint32_t owner)
{
    const auto found = std::ranges::find(mines, owner, &ZR_MineDataUnit::OwnerID);
    return found == mines.end() ? nullptr : &*found;
}

const ZR_MineDataUnit* ZR_MiningDataManager::GetMineData(uint32_t owner) const
{
    return const_cast<ZR_MiningDataManager*>(this)->find(owner);
}

// ---- The mountain.

void ZR_MiningDataManager::cs_mine_info() { Request(13701).send(); }

void ZR_MiningDataManager::sc_mine_info(SerBuffer& reply)
{
    if (reply.u8() != 1) return;
    BufFinishTime = readMoment(reply);
    DigFinishTime = readMoment(reply);
    const int attacks = reply.u8();
    AttackTimes = attacks - reply.u8();
    const int digs = reply.u8();
    DigTimes = digs - reply.u8();
}

void ZR_MiningDataManager::cs_mine_explore() { Request(13703).send(); }

void ZR_MiningDataManager::sc_mine_explore(SerBuffer& reply)
{
    mines = reply.list(reply.u16(), readMine);
    if (std::exchange(m_isRefreshing, false)) ZR_Message::toast(getText(80000019));
}

void ZR_MiningDataManager::cs_mine_refresh_map()
{
    constexpr uint32_t pause = 30;
    ExplodeFinishTime = SocketClient::getInstance()->getServerTime() + pause;
    m_isRefreshing = true;
    cs_mine_explore();
}

void ZR_MiningDataManager::cs_mine_detail(uint32_t owner) { Request(13738).u32(owner).send(); }

void ZR_MiningDataManager::sc_mine_detail(SerBuffer& reply)
{
    const bool isThere = reply.u8() == 1;
    if (!isThere) { // worked out
        if (auto* mine = find(reply.u32()))
            mine->MineFinishTime = SocketClient::getInstance()->getServerTime();
        return;
    }
    auto told = readMine(reply);
    if (auto* mine = find(told.OwnerID); mine && reply.ok()) *mine = std::move(told);
}

void ZR_MiningDataManager::cs_mine_attack(uint32_t owner)
{
    m_attacked = owner;
    Request(13706).u32(owner).sendAndWait(patience);
}

void ZR_MiningDataManager::sc_mine_attack(SerBuffer& reply)
{
    enum { Fought = 1, FoughtForFree = 2 };
    ZR_Message::removeWait();
    const int result = reply.u8();
    cs_mine_detail(m_attacked);
    if (result != Fought && result != FoughtForFree) return ZR_Message::toast(getText(80000020));

    auto* mine = find(m_attacked);
    if (result == Fought) {
        AttackTimes = std::max(AttackTimes - 1, 0);
        if (mine) mine->AttackedTimes = std::max(mine->AttackedTimes - 1, 0);
    }
    const uint32_t coin = reply.u32();
    if (reply.u16() == 0) return;
    auto fight = sc_fight::read(reply);
    if (!fight) return;
    playBattle({.fight = std::move(*fight),
                .outcome = outcome::Mining{int(coin)},
                .ownName = ZR_RoleData::getInstance()->name,
                .otherName = mine ? mine->defender() : "",
                .map = mountains});
}

// ---- The lord's own mine.

void ZR_MiningDataManager::cs_mine_self() { Request(13708).sendAndWait(patience); }

void ZR_MiningDataManager::cs_mine_look()
{
    Request(13708).send();
    cs_mine_info();
}

void ZR_MiningDataManager::sc_mine_self(SerBuffer& reply)
{
    ZR_Message::removeWait();
    self.MineTypeID = int(reply.u32());
    self.MineLifetime = reply.u32();
    self.BaseRewardCoin = reply.u32();
    self.PromiseGain = reply.u8();
    self.GuardID = int32_t(reply.u32());
    self.RefreshCost = reply.u32();
    const uint32_t freeOnes = reply.u32();
    self.FreeRefTimes = int(freeOnes - std::min(freeOnes, reply.u32()));
    self.minePrices = reply.list(reply.u16(), &SerBuffer::u32);
}

void ZR_MiningDataManager::cs_mine_refresh() { Request(13710).sendAndWait(patience); }
void ZR_MiningDataManager::cs_mine_buy(int kind) { Request(13712).u32(uint32_t(kind)).sendAndWait(patience); }

void ZR_MiningDataManager::cs_mine_dig()
{
    if (self.GuardID < 0) return ZR_Message::toast(getText(80000025)); // he may still say yes
    if (DigTimes <= 0) return ZR_Message::toast(getText(80000026));
    Request(13729).sendAndWait(patience);
}

void ZR_MiningDataManager::sc_mine_dig(SerBuffer& reply)
{
    const bool digs = told(reply, 80000030, DigTimes > 0 ? 80000032 : 80000031);
    cs_mine_info();
    if (digs) cs_mine_explore(); // his own can be seen now
}

void ZR_MiningDataManager::cs_mine_buff_info() { Request(13725).sendAndWait(patience); }

void ZR_MiningDataManager::sc_mine_buff_info(SerBuffer& reply)
{
    ZR_Message::removeWait();
    buff.useLimit = reply.u8();
    buff.useCount = reply.u8();
    buff.goldCost = reply.u32();
    buff.value1 = reply.u32();
    buff.value2 = reply.u32();
    buff.durationSec = reply.u32();
    buff.value3 = reply.u8();
}

void ZR_MiningDataManager::cs_mine_buff()
{
    if (buff.useCount >= buff.useLimit) return ZR_Message::toast(getText(80000033));
    if (ZR_RoleData::getInstance()->allGold() < buff.goldCost) return ZR_Message::toast(getText(80000028));
    Request(13727).sendAndWait(patience);
}

void ZR_MiningDataManager::sc_mine_buff(SerBuffer& reply)
{
    if (!told(reply, 80000027, 80000028)) return;
    ++buff.useCount;
    cs_mine_info();
}

// ---- Those who guard each other's mines.

void ZR_MiningDataManager::cs_mine_partners() { Request(13714).sendAndWait(patience); }

void ZR_MiningDataManager::sc_mine_partners(SerBuffer& reply)
{
    ZR_Message::removeWait();
    partners = reply.list(reply.u16(), readFriend);
}

void ZR_MiningDataManager::cs_mine_invite_guard(const ZR_MineFriendData& guard)
{
    Request(13717).u32(guard.roleId).u8(guard.relation).sendAndWait(patience);
}

void ZR_MiningDataManager::cs_mine_cancel_invite()
{
    Request(13723).u32(uint32_t(-self.GuardID)).sendAndWait(patience);
}

void ZR_MiningDataManager::sc_mine_cancel_invite(SerBuffer& reply)
{
    if (accepted(reply)) ZR_Message::toast(getText(80000021));
    cs_mine_self();
}

void ZR_MiningDataManager::sc_mine_partner_invite_tip(SerBuffer& reply)
{
    enum { Came = 1, Went };
    const int kind = reply.u8();
    if (kind == Came) ++m_newInvitations;
    if (kind == Went && openInvitations() > 0) --m_newInvitations;
}

void ZR_MiningDataManager::cs_mine_partner_invite_list() { Request(13720).sendAndWait(patience); }
void ZR_MiningDataManager::cs_mine_count_invitations() { Request(13720).send(); }

void ZR_MiningDataManager::sc_mine_partner_invite_list(SerBuffer& reply)
{
    ZR_Message::removeWait();
    invitations = reply.list(reply.u16(), readFriend);
    m_newInvitations = 0;
}

void ZR_MiningDataManager::cs_mine_partner_invite(bool agree, const ZR_MineFriendData& owner)
{
    Request(13722).u8(agree ? 1 : 2).u32(owner.roleId).send();
    std::erase_if(invitations, [id = owner.roleId, relation = owner.relation](auto& invitation) {
        return invitation.roleId == id && invitation.relation == relation;
    });
}

// The invitation has left the list, and 13719 is still to come and take it away once more.
void ZR_MiningDataManager::sc_mine_partner_invite(SerBuffer& reply)
{
    if (reply.u8() == 1) ++m_newInvitations;
}

// ---- Reports of fights.

void ZR_MiningDataManager::cs_mine_hist() { Request(13732).sendAndWait(patience); }

void ZR_MiningDataManager::sc_mine_hist(SerBuffer& reply)
{
    ZR_Message::removeWait();
    reports = reply.list(reply.u16(), readReport);
    std::ranges::sort(reports, std::greater(), &ZR_MineReportData::reportId);
    NewHistNum = 0;
    if (reports.empty()) return;
    settings::set(seenReportKey(), std::to_string(reports.front().reportId));
    settings::flush();
}

void ZR_MiningDataManager::cs_mine_unread_hist_num()
{
    const std::string seen = settings::getText(seenReportKey());
    uint64_t report = 0;
    std::from_chars(seen.data(), seen.data() + seen.size(), report);
    Request(13740).u64(report).send();
}

void ZR_MiningDataManager::cs_mine_replay(const ZR_MineReportData& report)
{
    m_replay = report;
    Request(13735).u64(report.reportId).sendAndWait(patience);
}

void ZR_MiningDataManager::sc_mine_replay(SerBuffer& reply)
{
    ZR_Message::removeWait();
    if (reply.u16() == 0) return ZR_Message::toast(getText(80000022));
    const auto again = [this] { cs_mine_replay(m_replay); };
    playReplay(reply, m_replay.attackerName, m_replay.defender(), again, mountains);
}
