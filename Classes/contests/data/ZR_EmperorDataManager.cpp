/*
 * Follows a contest of eight lords from the server's messages: its state, the games as they are
 * fought, replays and the player's bets. sc_emperor_enter takes over the whole state, and
 * sc_emperor_broadcast_fightinfo adds one game at a time to live; both keep game and isLiveOver up
 * to date. closeLive empties live and asks for the state again. For a bet, cs_emperor_bet_info
 * first fills offer with the sides and stakes of a place, and cs_emperor_role_bet then takes one
 * of each kind and notes the bet once it is accepted.
 */
#include "contests/data/ZR_EmperorDataManager.h"

#include "battle/data/Replay.h"
#include "contests/data/Messages.h"
#include "core/net/Questions.h"
#include "core/net/SocketClient.h"
#include "core/text/Text.h"
#include "player/data/Pages.h"
#include "player/data/ZR_RoleData.h"
#include "ui/message/ZR_Message.h"

namespace {

ZR_EmperorData readLord(SerBuffer& reply)
{
    ZR_EmperorData lord;
    lord.uid = reply.u32();
    lord.name = reply.text();
    lord.title = reply.u8();
    lord.roundNum = reply.u8();
    lord.sex = reply.u8();
    return lord;
}

// Leaves the replay number to the callers: in a list it follows at once, but in the message of a
// live game the place and the number of the game stand between.
ZR_KingFightUnit readFight(SerBuffer& reply)
{
    ZR_KingFightUnit fight;
    fight.first = reply.text();
    fight.second = reply.text();
    fight.isFirstWinner = reply.u8() == 1;
    return fight;
}

ZR_EmperorBetInfoData readBet(SerBuffer& reply)
{
    ZR_EmperorBetInfoData bet;
    bet.first = reply.text();
    bet.second = reply.text();
    bet.chosen = reply.text();
    bet.betMoney = reply.u32();
    bet.isRight = reply.u8();
    return bet;
}

}

ZR_EmperorDataManager::ZR_EmperorDataManager()
{
    on(message::emperorTime, keep(firstStartTime, &SerBuffer::u64));
    on(message::enterEmperor, &ZR_EmperorDataManager::sc_emperor_enter);
    on(message::emperorFight, &ZR_EmperorDataManager::sc_emperor_broadcast_fightinfo);
    // Without lines there is nothing to close, so the end of fights that he hasn't watched is
    // passed over.
    on(message::emperorFightsOver, [this] { isLiveOver = !live.empty(); });
}

// ---- The contest.

void ZR_EmperorDataManager::cs_emperor_get_open_time() { Request(message::emperorTime).send(); }

bool ZR_EmperorDataManager::hasBegun() const
{
    // The test for 0 is needed, as 0 would otherwise lie before any server time and a contest
    // without a date would count as begun.
    return firstStartTime != 0 && firstStartTime < SocketClient::getInstance()->getServerTime();
}

void ZR_EmperorDataManager::goToContest()
{
    ask(Request(message::enterEmperor), 30, [](SerBuffer& reply) {
        const int result = readResult(reply, {Open});
        if (result != Open && result != Closed) tell(result, {}); // the page itself asks again
    });
    questions::leadOn(message::enterEmperor, [] { showPage(page::emperor); });
}

void ZR_EmperorDataManager::cs_emperor_enter() { ask(Request(message::enterEmperor)); }
void ZR_EmperorDataManager::cs_emperor_quit() { Request(message::leaveEmperor).send(); }

void ZR_EmperorDataManager::sc_emperor_enter(SerBuffer& reply)
{
    const int result = readResult(reply, {Open});
    isClosed = result == Closed;
    if (isClosed) ZR_Message::toast(getText(10000510));
    if (result != Open) return;
    // The argument is read before the body runs, so ok() already covers that very value. If the
    // message ends after betMoney, then betRoleID, emperorID and lords keep their old values, and
    // game isn't touched either.
    const auto take = [&reply](auto& field, auto value) { // what is missing stays as it was
        if (reply.ok()) field = value;
    };
    take(session, reply.u8());
    take(stage, reply.u8());
    // Kept apart because game also depends on nextFightTime, which comes later in the message.
    const int begun = reply.u8();
    take(isBet, reply.u16());
    take(betMoney, reply.u32());
    take(betRoleID, reply.u32());
    take(emperorID, reply.u32());
    take(lords, reply.list(reply.u16(), readLord));
    take(nextFightTime, reply.u64());
    if (!reply.ok()) return;
    const bool waits = nextFightTime > SocketClient::getInstance()->getServerTime();
    // With 2 games begun and the next time still ahead, game is 3, the one to come; with that time
    // past it is 2, which goes on. With none begun it is 1 either way.
    game = begun + (waits || begun == 0);
    // If the next game is awaited while live still has lines, the game he watched must have ended.
    // An end that is already noted stays noted.
    isLiveOver |= waits && !live.empty(); // nobody has told him
}

// uid 0 finds nobody, even if an entry has it. The pointer leads into lords and is stale once
// sc_emperor_enter replaces them, so it shouldn't be kept.
const ZR_EmperorData* ZR_EmperorDataManager::lord(uint32_t uid) const
{
    const auto found = std::ranges::find(lords, uid, &ZR_EmperorData::uid);
    return uid && found != lords.end() ? &*found : nullptr;
}

int ZR_EmperorDataManager::lastReplay() const
{
    // A stage's places count from its second game on, when one game of them is over. In the
    // semi-finals game 1 gives lastPlaces[1], 4, and game 2 gives lastPlaces[2], 6. The two
    // returns keep the index between 0 and 3.
    constexpr int lastPlaces[] = {0, 4, 6, 7}; // of each stage
    if (stage < QuarterFinals) return 0;
    if (stage >= Over) return 7;
    return lastPlaces[game > 1 ? stage : stage - 1];
}

// ---- Fights, as they are fought and afterwards.

void ZR_EmperorDataManager::sc_emperor_broadcast_fightinfo(SerBuffer& reply)
{
    auto fight = readFight(reply);
    const int place = reply.u8(), number = reply.u8();
    fight.replay = reply.u64();
    if (!reply.ok()) return;
    const char* duels = place < 5 ? "8进4  第%d局" : place < 7 ? "半决赛  第%d局" : "决赛  第%d局";
    // Must be worked out before live and m_liveGame change below. Duels that share a game number
    // share a heading; the test for an empty live is needed since closeLive leaves m_liveGame as
    // it was.
    const bool begins = live.empty() || m_liveGame != number;
    addFight(live, std::move(fight), begins ? fillIn(duels, number) : "");
    game = m_liveGame = number;
    isLiveOver = false;
}

void ZR_EmperorDataManager::closeLive()
{
    if (live.empty()) return;
    // Cleared before the state is asked for: sc_emperor_enter would otherwise find lines while the
    // next game is awaited and set isLiveOver again.
    live.clear();
    isLiveOver = false;
    cs_emperor_enter();
}

void ZR_EmperorDataManager::cs_emperor_replay(int place)
{
    ask(Request(message::emperorFights).u8(uint8_t(place)), 15, [this](SerBuffer& reply) {
        const auto fights = reply.list(reply.u16(), [](SerBuffer& reply) {
            auto fight = readFight(reply);
            fight.replay = reply.u64();
            return fight;
        });
        // The old replays go even if the new list is empty.
        replays.assign(fights.begin(), fights.end());
        if (replays.empty()) ZR_Message::toast("本轮尚未结束");
    });
}

void ZR_EmperorDataManager::cs_emperor_get_replay(const ZR_KingFightUnit& fight)
{
    ask(Request(message::emperorReplay).u64(fight.replay), 60, [this, fight](SerBuffer& reply) {
        playReplay(reply, fight.first, fight.second,
                   bound(this, [this, fight] { cs_emperor_get_replay(fight); }));
    });
}

// ---- Bets.

ZR_EmperorDataManager::Places ZR_EmperorDataManager::openForBets(uint32_t now)
{
    const tm there = SocketClient::getInstance()->calendar(now);
    // Hour 19 still passes, so bets are open until 19:59 and closed from 20:00. The empty answer
    // runs from 1 to 0, so a loop over its places does nothing.
    if (there.tm_hour > 19) return {};
    switch (there.tm_wday) {
    case 4: return {1, 4};
    case 5: return {5, 6};
    case 6: return {7, 7};
    default: return {};
    }
}

void ZR_EmperorDataManager::cs_emperor_get_bet_info()
{
    // Static, so that the callback can use the table after this method has returned.
    static constexpr Refusal why[] = {{Refusal::Other, "主公您尚未参与竞猜"}};
    if (isBet == 0) return tell(Refusal::Other, why);
    ask(Request(message::emperorBets), 15, [this](SerBuffer& reply) {
        // Cleared first, so that a refusal doesn't leave an older list standing.
        bets.clear();
        if (accepted(reply, why)) bets = reply.list(reply.u16(), readBet);
    });
}

void ZR_EmperorDataManager::cs_emperor_bet_info(int place)
{
    static constexpr Refusal why[] = {
        {2, "该位置不存在"}, {3, "已下过注"}, {4, "不在下注时间内"}, {Refusal::Other, 10000030}};
    ask(Request(message::emperorBetPlace).u8(uint8_t(place)), 15, [this, place](SerBuffer& reply) {
        // Emptied at once: after a refusal or a message cut short, place stays 0. The new offer is
        // put together in told and takes over only when it has been read whole.
        offer = {};
        if (!accepted(reply, why)) return;
        Offer told{.place = place, .stakes = {}, .sides = {}};
        for (auto& stake : told.stakes) {
            stake.id = reply.u8();
            stake.money = reply.u32();
        }
        for (auto& side : told.sides) {
            side.uid = reply.u32();
            side.money = reply.u32();
        }
        if (reply.ok()) offer = told;
    });
}

void ZR_EmperorDataManager::cs_emperor_role_bet(int place, Offer::Side side, Offer::Stake stake)
{
    constexpr uint64_t mostOnOne = 2000000000;
    static constexpr Refusal why[] = {{2, 10000499}, {3, 10000500}, {Refusal::Other, 10000030}};
    // Added in 64 bits, because 4000000000 and 1000000000 would wrap to 705032704 in 32 bits and
    // pass. Exactly 2000000000 is still allowed.
    if (uint64_t{side.money} + stake.money > mostOnOne)
        return ZR_Message::toast("此身价已达上限，请选择其他主公");
    if (ZR_RoleData::getInstance()->coin < int64_t{stake.money})
        return ZR_Message::toast("银两不足，选择其他档位");
    const auto bet = Request(message::betOnEmperor).u8(uint8_t(place)).u8(stake.id).u32(side.uid);
    ask(bet, 15, [=, this](SerBuffer& reply) {
        if (!accepted(reply, why)) return;
        // Makes canBet false right away, without waiting for the next state from the server.
        isBet = 1;
        betMoney = stake.money;
        betRoleID = side.uid;
        ZR_Message::toast(fillIn("竞猜完成，扣除%s银两", std::to_string(betMoney)));
    });
}
