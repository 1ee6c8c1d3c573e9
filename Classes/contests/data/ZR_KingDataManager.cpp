/*
 * Follows a contest fought in editions and rounds: its state, the fights as they come in, and
 * pages of past fights and places. sc_king_enter takes over the state and empties fights when
 * edition, round or state has changed. sc_king_new_fight then adds fights one by one and puts a
 * champion's line after the final, by which isRoundOver knows the end. Reports and rankings come a
 * page at a time, and an accepted page replaces the one before under a higher number.
 */
#include "contests/data/ZR_KingDataManager.h"

#include "battle/data/Replay.h"
#include "contests/data/Messages.h"
#include "core/net/Questions.h"
#include "core/net/SocketClient.h"
#include "core/text/Tables.h"
#include "core/text/Text.h"
#include "player/data/Pages.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>
#include <bit>
#include <tuple>

namespace {

// The :: is needed: this function hides the shared one of the same name, which takes the text
// numbers as well.
std::string stageName(int stage) { return ::stageName(stage, {10000357, 10000356, 10000358}); }

ZR_KingFightUnit readFight(SerBuffer& reply)
{
    ZR_KingFightUnit fight;
    fight.first = reply.text();
    fight.second = reply.text();
    // One byte holds two things: the stage in the lower seven bits, and in the top bit whether the
    // first lord has won. 0x83 is a fight of stage 3 won by the first, 0x03 one won by the second.
    const uint8_t type = reply.u8();
    fight.stage = type & 0x7f;
    fight.isFirstWinner = type & 0x80;
    fight.replay = reply.u64();
    return fight;
}

ZR_KingRankUnit readLord(SerBuffer& reply)
{
    ZR_KingRankUnit lord;
    lord.totalScore = reply.u32();
    // Scores are signed: 0xffff becomes -1, the mark of a round without a score. At most three are
    // copied, and where fewer come, the rest keep their -1.
    const auto scores = reply.list(reply.u16(), [](SerBuffer& reply) { return int16_t(reply.u16()); });
    std::copy_n(scores.begin(), std::min(scores.size(), lord.scores.size()), lord.scores.begin());
    lord.name = reply.text();
    return lord;
}

// The last stage comes first. A heading follows its fights, and the champion goes before the final.
FightLines linesOf(const std::vector<ZR_KingFightUnit>& fights)
{
    FightLines lines;
    const auto addHeading = [&lines](std::string text, bool isChampion = false) {
        if (!text.empty()) lines.push_back(ZR_KingFightUnitDescrible{std::move(text), isChampion});
    };
    // No stage yet, so the first fight always counts as a beginning.
    int stage = -1;
    for (const auto& fight : fights) {
        // Stages are taken to rise by one, so a new one puts the heading of stage - 1 below the
        // fights just listed. Stages 1, 2, 2 give: champion, fight, heading of 1, fight, fight,
        // heading of 2. The last heading has no fight after it to bring it in and is added behind
        // the loop.
        const bool begins = std::exchange(stage, fight.stage) != fight.stage;
        if (begins && stage == 1)
            addHeading(fillIn("经过一场大战，本轮的冠军得主是%s", fight.winner()), true);
        else if (begins)
            addHeading(stageName(stage - 1));
        lines.push_back(fight);
    }
    addHeading(stageName(stage));
    return lines;
}

}

ZR_KingDataManager::ZR_KingDataManager()
{
    on(message::kingContest, &ZR_KingDataManager::sc_king_enter);
    on(message::kingContestWaits, keep(firstSignTime, &SerBuffer::u32));
    on(message::kingFight, &ZR_KingDataManager::sc_king_new_fight);
}

std::string ZR_KingDataManager::standing(int rank)
{
    if (rank == 1) return "冠军";
    if (rank == 2) return "亚军";
    const bool isPlaced = rank > 0 && rank <= 512;
    // Rounded up to a power of two: 3 and 4 give 4, 5 to 8 give 8, 300 gives 512. Places of 0 or
    // less, or beyond 512, have no standing.
    return isPlaced ? fillIn("%d强", std::bit_ceil(unsigned(rank))) : "--";
}

std::string ZR_KingDataManager::courage() const
{
    std::string words;
    eachRow("xml/king_buff.xml", [&](Row row) {
        // The first row with this level counts, though the remaining rows are still gone through.
        // If none has it, the text is empty.
        if (words.empty() && row.number("value") == bufferLevel) words = row["buffdiscrble"];
    });
    return words;
}

// ---- The contest.

bool ZR_KingDataManager::hasBegun() const
{
    return firstSignTime <= SocketClient::getInstance()->getServerTime();
}

void ZR_KingDataManager::goToContest()
{
    ask(Request(message::enterKing), 30, [](SerBuffer& reply) {
        // This answer is judged by which message it is, not by a result within it: the waiting
        // message stands for a refusal.
        reply.isRefusal = reply.id() == message::kingContestWaits;
        if (reply.isRefusal) ZR_Message::toast("活动未开启");
    });
    questions::leadOn(message::enterKing, [] { showPage(page::king); });
}

void ZR_KingDataManager::cs_king_enter() { ask(Request(message::enterKing)); }
void ZR_KingDataManager::cs_king_quit() { Request(message::leaveKing).send(); }

void ZR_KingDataManager::sc_king_enter(SerBuffer& reply)
{
    // A tuple of copies. With std::tie it would hold references, before would change along with
    // the members, and the comparison below would never find a difference.
    const auto phase = [this] { return std::tuple(lastPeriodId, round, state); };
    const auto before = phase();
    // With 0, hasBegun is true at any time; a later waiting message puts a date here again.
    firstSignTime = 0;
    beginTime = reply.u32();
    state = reply.u8();
    round = reply.u8();
    score = reply.u16();
    lastPeriodId = int(reply.u32());
    lastChampion = reply.text();
    myLastRank = reply.u16();
    bufferLevel = reply.u8();
    isJoin = reply.u8() == 1;
    myCurRank = reply.u16();
    if (phase() != before) fights.clear(); // else they go on, and he has seen these
}

void ZR_KingDataManager::cs_king_sign()
{
    static constexpr Refusal why[] = {{2, 10000351}, {3, 10000352}};
    ask(Request(message::signUpForKing), 60, [this](SerBuffer& reply) {
        if (!accepted(reply, why)) return;
        isJoin = true;
        ZR_Message::toast(getText(10000350));
    });
}

void ZR_KingDataManager::cs_king_buff(Price price)
{
    static constexpr Refusal why[] = {
        {2, 10000353}, {3, 10000278}, {4, 10000354}, {Refusal::Other, 10000355}};
    ask(Request(message::encourageForKing).u8(price), 60, [this](SerBuffer& reply) {
        if (!accepted(reply, why)) return;
        reply.u8();
        const int level = reply.u8();
        if (!reply.ok()) return;
        // The new level must be stored before courage() looks up its words. From 2 to 3 he is told
        // the words of level 3; if 2 comes back, he is told that it has failed. The check above
        // keeps a message cut short from setting a wrong level.
        const bool hasGrown = std::exchange(bufferLevel, level) != level;
        ZR_Message::toast(hasGrown ? courage() : "声望激励失败。"); // reputation may be spent in vain
    });
}

void ZR_KingDataManager::sc_king_new_fight(SerBuffer& reply)
{
    const auto fight = readFight(reply);
    // Headings are no fights and never match. Stage and names are compared along with the replay
    // number, as several fights may have none.
    const auto isTheSame = [&fight](auto& line) {
        const auto* known = std::get_if<ZR_KingFightUnit>(&line);
        const auto which = [](auto& each) {
            return std::tie(each.replay, each.stage, each.first, each.second);
        };
        return known && which(*known) == which(fight); // without a rival there is no replay
    };
    if (!reply.ok() || std::ranges::any_of(fights, isTheSame)) return; // who looks in again is told anew
    const bool begins = addFight(fights, fight, stageName(fight.stage));
    // This line has to stay the last for isRoundOver to see it; any fight added afterwards makes
    // the round count as going on again.
    if (begins && fight.stage == 1)
        fights.push_back(ZR_KingFightUnitDescrible{fillIn(getText(10000359), fight.winner()), true, true});
}

bool ZR_KingDataManager::isRoundOver() const
{
    // back() needs at least one line, hence the test. Null, from no lines or from a last line that
    // is a fight, means that the round isn't over.
    const auto* last = fights.empty() ? nullptr : std::get_if<ZR_KingFightUnitDescrible>(&fights.back());
    return last && last->isChampion;
}

// ---- Past fights, and places.

void ZR_KingDataManager::cs_king_replay(const ZR_KingFightUnit& fight)
{
    ask(Request(message::kingReplay).u64(fight.replay), 60, [this, fight](SerBuffer& reply) {
        playReplay(reply, fight.first, fight.second, bound(this, [this, fight] { cs_king_replay(fight); }));
    });
}

// As the server calls it. It has forgotten those before the last one.
uint8_t ZR_KingDataManager::editionOf(int period) const { return period > lastPeriodId ? 2 : 1; }

void ZR_KingDataManager::cs_king_history(int period, uint8_t round, uint16_t start)
{
    // Older editions are raised to the last one, which the server still knows. With lastPeriodId
    // 7, a request for 5 becomes 7 and is sent as 1, while 8 is sent as 2.
    period = std::max(period, lastPeriodId);
    ask(Request(message::kingFights).u8(editionOf(period)).u8(round).u16(start).u8(linesPerPage), 60,
        [=, this](SerBuffer& reply) {
            const auto fights = reply.list(reply.u16(), readFight);
            if (fights.empty()) return ZR_Message::toast("没有更多战报信息");
            // The period is kept as a full number, not as the 1 or 2 that was sent, so the page
            // stays right when the next edition begins. lines also holds headings, so the fights
            // are counted apart. An empty answer leaves the old report.
            report = {{start, report.number + 1}, period, round, int(fights.size()), linesOf(fights)};
        });
}

void ZR_KingDataManager::cs_king_rank(int period, uint16_t start)
{
    period = std::max(period, lastPeriodId);
    ask(Request(message::kingRanking).u8(editionOf(period)).u16(start).u8(linesPerPage), 60,
        [=, this](SerBuffer& reply) {
            reply.u8();
            auto lords = reply.list(reply.u16(), readLord);
            // An empty first page is a valid ranking and is stored. An empty later page means that
            // the list has ended, and the page he sees stays.
            const bool isUndecided = reply.ok() && start == 0; // nobody has fought yet
            if (lords.empty() && !isUndecided) return ZR_Message::toast("没有更多排名信息");
            ranking = {{start, ranking.number + 1}, period, std::move(lords)};
        });
}
