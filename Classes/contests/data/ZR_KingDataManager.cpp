#include "contests/data/ZR_KingDataManager.h"

#include "battle/data/Replay.h"
#include "core/text/Tables.h"
#include "core/text/Text.h"
#include "player/data/Pages.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>
#include <bit>
#include <tuple>

namespace {

std::string stageName(int stage) { return ::stageName(stage, {10000357, 10000356, 10000358}); }

struct StagedFight : ZR_KingFightUnit {
    int stage;

    explicit StagedFight(SerBuffer& reply)
    {
        first = reply.text();
        second = reply.text();
        const uint8_t type = reply.u8();
        stage = type & 0x7f;
        isFirstWinner = type & 0x80;
        replay = reply.u64();
    }
};

ZR_KingRankUnit readLord(SerBuffer& reply)
{
    ZR_KingRankUnit lord;
    lord.totalScore = reply.u32();
    const auto scores = reply.list(reply.u16(), [](SerBuffer& reply) { return int16_t(reply.u16()); });
    std::copy_n(scores.begin(), std::min(scores.size(), lord.scores.size()), lord.scores.begin());
    lord.name = reply.text();
    return lord;
}

}

ZR_KingDataManager::ZR_KingDataManager()
{
    on(12102, &ZR_KingDataManager::sc_king_enter);
    on(12103, [this](SerBuffer& reply) {
        firstSignTime = reply.u32();
        if (!std::exchange(m_goesThere, false)) return;
        ZR_Message::removeWait();
        ZR_Message::toast("活动未开启");
    });
    on(12111, &ZR_KingDataManager::sc_king_sign);
    on(12121, &ZR_KingDataManager::sc_king_buff);
    on(12130, &ZR_KingDataManager::sc_king_new_fight);
    on(12141, [this](SerBuffer& reply) {
        ZR_Message::removeWait();
        if (!m_replay.replay) return; // nobody has asked
        playReplay(reply, m_replay.first, m_replay.second, [this] { cs_king_replay(m_replay); });
    });
    on(12151, &ZR_KingDataManager::sc_king_history);
    on(12161, &ZR_KingDataManager::sc_king_rank);
}

std::string ZR_KingDataManager::standing(int rank)
{
    if (rank == 1) return "冠军";
    if (rank == 2) return "亚军";
    const bool isPlaced = rank > 0 && rank <= 512;
    return isPlaced ? fillIn("%d强", std::bit_ceil(unsigned(rank))) : "--";
}

std::string ZR_KingDataManager::courage() const
{
    std::string words;
    eachRow("xml/king_buff.xml", [&](Row row) {
        if (words.empty() && row.number("value") == bufferLevel) words = row["buffdiscrble"];
    });
    return words;
}

// ---- The contest.

void ZR_KingDataManager::goToContest()
{
    m_goesThere = true;
    Request(12101).sendAndWait(30, bound(this, [this] { m_goesThere = false; })); // too late leads nowhere
}

void ZR_KingDataManager::cs_king_enter() { Request(12101).send(); }
void ZR_KingDataManager::cs_king_quit() { Request(12106).send(); }

void ZR_KingDataManager::sc_king_enter(SerBuffer& reply)
{
    const auto phase = [this] { return std::tuple(lastPeriodId, round, state); };
    const auto before = phase();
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
    if (!std::exchange(m_goesThere, false)) return;
    ZR_Message::removeWait();
    showPage(page::king);
}

void ZR_KingDataManager::cs_king_sign() { Request(12110).sendAndWait(60); }

void ZR_KingDataManager::sc_king_sign(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{2, 10000351}, {3, 10000352}};
    if (!accepted(reply, why)) return;
    isJoin = true;
    ZR_Message::toast(getText(10000350));
}

void ZR_KingDataManager::cs_king_buff(Price price) { Request(12120).u8(price).sendAndWait(60); }

void ZR_KingDataManager::sc_king_buff(SerBuffer& reply)
{
    static constexpr Refusal why[] = {
        {2, 10000353}, {3, 10000278}, {4, 10000354}, {Refusal::Other, 10000355}};
    if (!accepted(reply, why)) return;
    reply.u8();
    const int level = reply.u8();
    if (!reply.ok()) return;
    const bool hasGrown = std::exchange(bufferLevel, level) != level;
    ZR_Message::toast(hasGrown ? courage() : "声望激励失败。"); // reputation may be spent in vain
}

void ZR_KingDataManager::sc_king_new_fight(SerBuffer& reply)
{
    const StagedFight fight(reply);
    const auto isTheSame = [&fight](auto& line) {
        const auto* known = std::get_if<ZR_KingFightUnit>(&line);
        return known && known->replay && known->replay == fight.replay;
    };
    if (!reply.ok() || std::ranges::any_of(fights, isTheSame)) return; // who looks in again is told anew
    const bool begins = addFight(fights, fight, stageName(fight.stage));
    if (begins && fight.stage == 1)
        fights.push_back(ZR_KingFightUnitDescrible{fillIn(getText(10000359), fight.winner()), true, true});
}

bool ZR_KingDataManager::isRoundOver() const
{
    const auto* last = fights.empty() ? nullptr : std::get_if<ZR_KingFightUnitDescrible>(&fights.back());
    return last && last->isChampion;
}

// ---- Past fights, and places.

void ZR_KingDataManager::cs_king_replay(const ZR_KingFightUnit& fight)
{
    m_replay = fight;
    Request(12140).u64(fight.replay).sendAndWait(60);
}

void ZR_KingDataManager::cs_king_history(Edition edition, uint8_t round, uint16_t start)
{
    m_askedReport = {{start}, edition, round, 0, {}};
    Request(12150).u8(edition).u8(round).u16(start).u8(linesPerPage).sendAndWait(60);
}

// The last stage comes first. A heading follows its fights, and the champion goes before the final.
void ZR_KingDataManager::sc_king_history(SerBuffer& reply)
{
    ZR_Message::removeWait();
    const auto fights = reply.list(reply.u16(), [](SerBuffer& reply) { return StagedFight(reply); });
    if (fights.empty()) return ZR_Message::toast("没有更多战报信息");

    m_askedReport.number = report.number + 1;
    report = m_askedReport;
    report.count = int(fights.size());
    const auto addHeading = [this](std::string text, bool isChampion = false) {
        if (!text.empty()) report.lines.push_back(ZR_KingFightUnitDescrible{std::move(text), isChampion});
    };
    int stage = -1;
    for (const auto& fight : fights) {
        const bool begins = std::exchange(stage, fight.stage) != fight.stage;
        if (begins && stage == 1)
            addHeading(fillIn("经过一场大战，本轮的冠军得主是%s", fight.winner()), true);
        else if (begins)
            addHeading(stageName(stage - 1));
        report.lines.push_back(fight);
    }
    addHeading(stageName(stage));
}

void ZR_KingDataManager::cs_king_rank(Edition edition, uint16_t start)
{
    m_askedRanking = {{start}, edition, {}};
    Request(12160).u8(edition).u16(start).u8(linesPerPage).sendAndWait(60);
}

void ZR_KingDataManager::sc_king_rank(SerBuffer& reply)
{
    ZR_Message::removeWait();
    reply.u8();
    auto lords = reply.list(reply.u16(), readLord);
    const bool isUndecided = reply.ok() && m_askedRanking.start == 0; // nobody has fought yet
    if (lords.empty() && !isUndecided) return ZR_Message::toast("没有更多排名信息");
    m_askedRanking.number = ranking.number + 1;
    ranking = m_askedRanking;
    ranking.lords = std::move(lords);
}
