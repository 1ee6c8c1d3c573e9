/*
 * Keeps the state of the mines for the lord and exchanges it with the server. Methods starting
 * with cs_ send requests; their answers are read either by a callback given to ask() or by the
 * handlers that the constructor registers for a message. The windows read the public fields, so a
 * change shows up there without a direct call. Counts and times are often changed here at once and
 * then corrected by cs_mine_info, and moments are kept in the server's time.
 */
#include "guild/mining/data/ZR_MiningDataManager.h"

#include "battle/data/Battle.h"
#include "battle/data/Replay.h"
#include "guild/data/Messages.h"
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
// Goes with requests that the player sets off and waits for; cs_mine_explore passes 0 instead, as
// it runs on its own.
constexpr float patience = 15;

// A moment comes with the server's own time beside it. 0: it is over.
uint32_t readMoment(SerBuffer& reply)
{
    // Both values are taken from the reply even if the moment is over, so the next field is read
    // from the right spot. What is kept is the time left, laid on this machine's idea of the
    // server's clock: a moment of 1100 sent at 1000 leaves 100, and with the clock at 1003 it
    // becomes 1103.
    const uint32_t moment = reply.u32(), now = reply.u32();
    return moment > now ? moment - now + SocketClient::getInstance()->getServerTime() : 0;
}

// Each read moves on through the reply, so the lines must stay in the order in which the server
// writes the fields.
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
    // The server sends how many attacks were made, but the field holds how many are left: a limit
    // of 5 with 2 made gives 3.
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
    // The limit comes first and needs its own statement, since the two sides of a comparison may
    // be evaluated in either order. With a limit of 2, he is busy from the second mine on.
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
    // Only a result of 1 counts as done. The toast appears in both cases, so callers have just the
    // consequences left to handle.
    const bool isDone = readResult(reply) == 1;
    ZR_Message::toast(getText(isDone ? yes : no));
    return isDone;
}

}

ZR_MiningDataManager::ZR_MiningDataManager()
{
    // The kinds come from the table once, at the start. A second row with the same id would
    // replace the first.
    eachRow("xml/mine.xml", [this](Row row) {
        const int id = int(row.number("id"));
        m_kinds[id] = {id, std::string(row["name"]), std::string(row["icon"]), int(row.number("star")),
                       int(row.number("cost"))};
    });

    // A lord who hasn't opened mining yet sends nothing at the change of day.
    on(newDay, [this] { // digs, robberies and treats are counted anew
        if (!ZR_RoleData::getInstance()->isOpen(Feature::Mining)) return;
        cs_mine_look();
        Request(message::treat).send();
    });
    // Answers to requests without a callback of their own end up in these handlers, as do messages
    // that the server sends unasked. A request such as cs_mine_self therefore relies on its entry
    // here.
    on(message::mines, &ZR_MiningDataManager::sc_mine_info);
    on(message::mine, &ZR_MiningDataManager::sc_mine_detail);
    on(message::ownMine, &ZR_MiningDataManager::sc_mine_self);
    on(message::treat, &ZR_MiningDataManager::sc_mine_buff_info);
    on(message::treatOver, keep(BufFinishTime, readMoment));
    // This message and mineAttacked further down are mere signals: nothing is read from them, and
    // the handler asks the server for the actual list or number.
    on(message::guardInvited, &ZR_MiningDataManager::cs_mine_count_invitations);
    on(message::guardInvitations,
       [this](SerBuffer& reply) { invitations = reply.list(reply.u16(), readFriend); });
    on(message::mineReports, &ZR_MiningDataManager::sc_mine_hist);
    on(message::mineAttacked, &ZR_MiningDataManager::cs_mine_unread_hist_num);
    on(message::unreadMineReports, keep(NewHistNum, &SerBuffer::u32));
}

const ZR_MineTemplete* ZR_MiningDataManager::GetMineTemplete(int id) const
{
    const auto found = m_kinds.find(id);
    return found == m_kinds.end() ? nullptr : &found->second;
}

// The pointer leads into the vector, so it holds only until mines is replaced, added to or thinned
// out. Look it up again after each reply. Null means that no mine of this owner is known.
ZR_MineDataUnit* ZR_MiningDataManager::find(uint32_t owner)
{
    const auto found = std::ranges::find(mines, owner, &ZR_MineDataUnit::OwnerID);
    return found == mines.end() ? nullptr : &*found;
}

const ZR_MineDataUnit* ZR_MiningDataManager::GetMineData(uint32_t owner) const
{
    // Shares the search with find(), which changes nothing; the result turns const again on
    // return, so callers can't write through it.
    return const_cast<ZR_MiningDataManager*>(this)->find(owner);
}

// ---- The mountain.

void ZR_MiningDataManager::cs_mine_info() { Request(message::mines).send(); }

void ZR_MiningDataManager::sc_mine_info(SerBuffer& reply)
{
    // With a first byte other than 1, all times and counts stay as they were.
    if (reply.u8() != 1) return;
    BufFinishTime = readMoment(reply);
    DigFinishTime = readMoment(reply);
    // The total is read in a statement of its own, because the operands of a minus have no fixed
    // order and the two bytes could be swapped. A total of 5 with 2 used leaves 3.
    const int attacks = reply.u8();
    AttackTimes = attacks - reply.u8();
    const int digs = reply.u8();
    DigTimes = digs - reply.u8();
}

// Those that are worked out go; the others stay until he wants to see others.
void ZR_MiningDataManager::cs_mine_explore()
{
    // Mines whose time was over when they were read hold 0 and go here as well.
    std::erase_if(mines, [now = SocketClient::getInstance()->getServerTime()](auto& mine) {
        return mine.MineFinishTime <= now;
    });
    const auto isOwn = [own = ZR_RoleData::getInstance()->uid](auto& mine) { return mine.OwnerID == own; };
    // Also true for an empty list, so the first visit asks too. As long as one mine of another
    // lord is left, no request goes out and the mountain stays as he saw it.
    if (std::ranges::all_of(mines, isOwn))
        ask(Request(message::findMines), 0,
            [this](SerBuffer& reply) { mines = reply.list(reply.u16(), readMine); });
}

void ZR_MiningDataManager::cs_mine_refresh_map()
{
    constexpr uint32_t pause = 30;
    // Set before the answer, and kept if none comes, so the button is off from the click on. At a
    // server time of 1000 it comes back at 1030.
    ExplodeFinishTime = SocketClient::getInstance()->getServerTime() + pause;
    ask(Request(message::findMines), patience, [this](SerBuffer& reply) {
        mines = reply.list(reply.u16(), readMine);
        ZR_Message::toast(getText(80000019));
    });
}

void ZR_MiningDataManager::cs_mine_detail(uint32_t owner) { Request(message::mine).u32(owner).send(); }

void ZR_MiningDataManager::sc_mine_detail(SerBuffer& reply)
{
    const bool isThere = reply.u8() == 1;
    // For a mine that is gone, the reply holds just the owner's id. It is marked as finished now
    // and not erased, so the others keep their places until cs_mine_explore drops it.
    if (!isThere) { // worked out
        if (auto* mine = find(reply.u32()))
            mine->MineFinishTime = SocketClient::getInstance()->getServerTime();
        return;
    }
    auto told = readMine(reply);
    // A record that could not be read properly is thrown away before it can overwrite a good one.
    if (!reply.ok()) return;
    // A known mine is replaced where it stands. One of another lord that is no longer on the list
    // is ignored, as the list may have changed while the request was under way.
    if (auto* mine = find(told.OwnerID))
        *mine = std::move(told);
    else if (told.OwnerID == ZR_RoleData::getInstance()->uid) // his miners have begun to dig
        mines.push_back(std::move(told));
}

void ZR_MiningDataManager::cs_mine_attack(uint32_t owner)
{
    ask(Request(message::robMine).u32(owner), patience,
        [this, owner](SerBuffer& reply) { sc_mine_attack(reply, owner); });
}

void ZR_MiningDataManager::sc_mine_attack(SerBuffer& reply, uint32_t owner)
{
    enum { Fought = 1, FoughtForFree = 2 };
    const int result = readResult(reply, {Fought, FoughtForFree});
    // Asked for before the refusal is looked at, because a refused attack often means that the
    // picture of the mine here is out of date.
    cs_mine_detail(owner);
    if (reply.isRefusal) return ZR_Message::toast(getText(80000020));

    // Null if the list was replaced while he waited; the fight is then still shown, with no name
    // for the other side.
    auto* mine = find(owner);
    // Only a fight that counts lowers both numbers, and neither goes below 0. The detail asked for
    // above later brings the server's own number for the mine.
    if (result == Fought) {
        AttackTimes = std::max(AttackTimes - 1, 0);
        if (mine) mine->AttackedTimes = std::max(mine->AttackedTimes - 1, 0);
    }
    const uint32_t coin = reply.u32();
    // A zero means that no fight follows. The counts changed above stand all the same.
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

void ZR_MiningDataManager::cs_mine_self() { ask(Request(message::ownMine), patience); }

// Renews the lord's mine and his counts without making the player wait, for timers and the change
// of day. Two messages are needed, since the kind and guard come with one and the times with the
// other.
void ZR_MiningDataManager::cs_mine_look()
{
    Request(message::ownMine).send();
    cs_mine_info();
}

void ZR_MiningDataManager::sc_mine_self(SerBuffer& reply)
{
    self.MineTypeID = int(reply.u32());
    self.MineLifetime = reply.u32();
    self.BaseRewardCoin = reply.u32();
    self.PromiseGain = reply.u8();
    // The sign carries meaning, so the unsigned value is turned back into a signed one: 4294967254
    // becomes -42, an open invitation to lord 42.
    self.GuardID = int32_t(reply.u32());
    self.RefreshCost = reply.u32();
    const uint32_t freeOnes = reply.u32();
    // The used ones are capped at the total, or the unsigned difference would wrap: 3 free and 5
    // used give 0, not a number in the billions.
    self.FreeRefTimes = int(freeOnes - std::min(freeOnes, reply.u32()));
    self.minePrices = reply.list(reply.u16(), &SerBuffer::u32);
}

// The wheel turns until he sees what has become of it, and what the next change costs.
void ZR_MiningDataManager::changeMine(const Request& request, int yes, int no)
{
    ask(request, patience, [=, this](SerBuffer& reply) {
        told(reply, yes, no);
        cs_mine_self();
    });
}

void ZR_MiningDataManager::cs_mine_refresh() { changeMine(Request(message::newOwnMine), 80000029, 80000028); }
void ZR_MiningDataManager::cs_mine_buy(int kind)
{
    changeMine(Request(message::buyOwnMine).u32(uint32_t(kind)), 80000027, 80000028);
}

void ZR_MiningDataManager::cs_mine_dig()
{
    if (self.GuardID < 0) return ZR_Message::toast(getText(80000025)); // he may still say yes
    if (DigTimes <= 0) return ZR_Message::toast(getText(80000026));
    // The counts are asked for even after a failure, which may come from numbers that were out of
    // date here.
    ask(Request(message::dig), patience, [this](SerBuffer& reply) {
        cs_mine_info();
        // The text of a failure depends on whether he has digs left by this machine's count, so it
        // must be chosen before that count is lowered.
        if (!told(reply, 80000030, DigTimes > 0 ? 80000032 : 80000031)) return;
        DigTimes = std::max(DigTimes - 1, 0);
        // A first value until the answer to cs_mine_info replaces it: with a lifetime of 3600 the
        // digging ends an hour from now.
        DigFinishTime = SocketClient::getInstance()->getServerTime() + self.MineLifetime;
        cs_mine_detail(ZR_RoleData::getInstance()->uid); // his own can be seen now
    });
}

void ZR_MiningDataManager::cs_mine_buff_info() { ask(Request(message::treat), patience); }

// The fields follow the order of the message, in which value3 comes last, after the duration.
void ZR_MiningDataManager::sc_mine_buff_info(SerBuffer& reply)
{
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
    // Both checks spare a request that is bound to fail by what is known here: no uses left, or
    // too little gold.
    if (buff.useCount >= buff.useLimit) return ZR_Message::toast(getText(80000033));
    if (ZR_RoleData::getInstance()->allGold() < buff.goldCost) return ZR_Message::toast(getText(80000028));
    ask(Request(message::buyTreat), patience, [this](SerBuffer& reply) {
        if (!told(reply, 80000027, 80000028)) return;
        // Counted here because the terms are not asked for again; cs_mine_info brings the time at
        // which the treat ends.
        ++buff.useCount;
        cs_mine_info();
    });
}

// ---- Those who guard each other's mines.

void ZR_MiningDataManager::cs_mine_partners()
{
    ask(Request(message::possibleGuards), patience,
        [this](SerBuffer& reply) { partners = reply.list(reply.u16(), readFriend); });
}

void ZR_MiningDataManager::cs_mine_invite_guard(const ZR_MineFriendData& guard)
{
    changeMine(Request(message::inviteGuard).u32(guard.roleId).u8(guard.relation), 80000023, 80000024);
}

void ZR_MiningDataManager::cs_mine_cancel_invite()
{
    static constexpr Refusal hasAgreed[] = {{Refusal::Other, "对方已答应前来守矿。"}};
    // Must be called only while GuardID is negative, as askGuard does: the minus turns -42 back
    // into the id 42.
    ask(Request(message::takeBackInvitation).u32(uint32_t(-self.GuardID)), patience,
        [this](SerBuffer& reply) {
            if (accepted(reply, hasAgreed)) ZR_Message::toast(getText(80000021));
            // Fetched after a refusal too: the invited lord may have agreed in the meantime, and
            // GuardID has to turn positive for the window to show him.
            cs_mine_self();
        });
}

void ZR_MiningDataManager::cs_mine_partner_invite_list()
{
    ask(Request(message::guardInvitations), patience);
}
// The same request as above without the wait, for news that comes in while the player is busy
// elsewhere. The handler for guardInvitations stores the list in both cases.
void ZR_MiningDataManager::cs_mine_count_invitations() { Request(message::guardInvitations).send(); }

void ZR_MiningDataManager::cs_mine_partner_invite(bool agree, const ZR_MineFriendData& owner)
{
    static constexpr Refusal gone[] = {{Refusal::Other, "这份邀约已经撤回。"}};
    // An agreement is sent as 1, a refusal as 2. The id is copied for the callback, since the
    // owner's record may be gone by the time the answer comes.
    ask(Request(message::answerInvitation).u8(agree ? 1 : 2).u32(owner.roleId), patience,
        [this, id = owner.roleId](SerBuffer& reply) {
            accepted(reply, gone);
            // Removed whatever the answer was: an invitation that was taken back is as useless in
            // the list as one that has been answered.
            std::erase_if(invitations, [id](auto& invitation) { return invitation.roleId == id; });
        });
}

// ---- Reports of fights.

void ZR_MiningDataManager::cs_mine_hist() { ask(Request(message::mineReports), patience); }

void ZR_MiningDataManager::sc_mine_hist(SerBuffer& reply)
{
    reports = reply.list(reply.u16(), readReport);
    // The highest id comes first, and the lines below rely on it: front() has to be the newest
    // report, whose id is then remembered as seen.
    std::ranges::sort(reports, std::greater(), &ZR_MineReportData::reportId);
    NewHistNum = 0;
    // Without reports there is no front(), and the id saved earlier stays.
    if (reports.empty()) return;
    settings::set(seenReportKey(), std::to_string(reports.front().reportId));
    settings::flush();
}

void ZR_MiningDataManager::cs_mine_unread_hist_num()
{
    const std::string seen = settings::getText(seenReportKey());
    uint64_t report = 0;
    // If nothing was saved or it isn't a number, the id stays 0, and the server is asked for what
    // came after report 0. This way of reading throws no exception on bad text.
    std::from_chars(seen.data(), seen.data() + seen.size(), report);
    Request(message::unreadMineReports).u64(report).send();
}

void ZR_MiningDataManager::cs_mine_replay(const ZR_MineReportData& report)
{
    // The report is captured by value, because the list it came from may be replaced before the
    // answer arrives or while the replay runs.
    ask(Request(message::mineReplay).u64(report.reportId), patience, [this, report](SerBuffer& reply) {
        // A zero at the start means that the server has no fight to show for this report.
        if (reply.u16() == 0) return ZR_Message::toast(getText(80000022));
        // Watching it again starts with a new request, as the reply has been read by then and is
        // not kept.
        const auto again = bound(this, [this, report] { cs_mine_replay(report); });
        playReplay(reply, report.attackerName, report.defender(), again, mountains, report.isDefence);
    });
}
