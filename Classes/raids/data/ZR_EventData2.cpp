#include "raids/data/ZR_EventData2.h"

#include "player/data/MonthCard.h"

#include "core/net/Refusal.h"
#include "core/net/Request.h"
#include "core/net/SocketClient.h"
#include "core/text/Tables.h"
#include "engine/files/Settings.h"
#include "player/data/ZR_RoleData.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

ZR_EventData2::ZR_EventData2()
{
    eachRow("xml/huarong_dungeon.xml", [this](Row row) {
        m_dungeons[uint16_t(row.number("ID"))] = {
            uint16_t(row.number("dropitem1")), uint16_t(row.number("dungeon_icon")),
            int(row.number("addMorale")), std::string(row["boss_postion"])};
    });
    eachRow("xml/huarong_star_reward.xml", [this](Row star) {
        for (const Row place : star)
            if (place.number("rank") > 0)
                m_starRewards[{int(star.number("num")), size_t(place.number("rank")) - 1}] = place["gold"];
    });
    eachRow("xml/huarong_pass_reward.xml",
            [this](Row row) { m_passRewards.push_back(int(row.number("levelreward"))); });
}

const HuaRongFoe* ZR_EventData2::getDungeonByID(uint16_t id) const
{
    const auto found = m_dungeons.find(id);
    return found == m_dungeons.end() ? nullptr : &found->second;
}

std::string ZR_EventData2::getReward(int star, size_t place) const
{
    const auto found = m_starRewards.find({star, place});
    return found == m_starRewards.end() ? "" : found->second;
}

int ZR_EventData2::nextPassReward() const
{
    const auto next =
        std::ranges::find_if(m_passRewards, [this](int stage) { return stage > curDungeonNum; });
    return next == m_passRewards.end() ? 0 : *next;
}

// ---- When it is open.

bool ZR_EventData2::waits() const
{
    const auto* client = SocketClient::getInstance();
    return beginTime <= client->getServerTime() && client->isToday(beginTime) && challengeTimes > 0;
}

void ZR_EventData2::cs_hron_open_time() const { Request(11360).send(); }

void ZR_EventData2::sc_hron_open_time(SerBuffer& reply)
{
    const auto begin = reply.u32();
    const int ownStar = reply.u8();
    if (!reply.ok()) return;
    beginTime = begin;
    star = ownStar;
}

void ZR_EventData2::cs_hron_info() const { Request(11301).send(); }

// It is open, and he isn't on the road.
void ZR_EventData2::sc_hron_info_wait(SerBuffer& reply)
{
    const int times = reply.u8(), best = int16_t(reply.u16()), ownStar = reply.u8();
    if (!reply.ok()) return;
    ZR_Message::removeWait();
    challengeTimes = times;
    bestScore = best;
    star = ownStar;
    beginTime = SocketClient::getInstance()->getServerTime();
    if (!isBeaten) curDungeonNum = 0; // else he still has to hear how far he has come
}

void ZR_EventData2::sc_hron_info_stop(SerBuffer& reply)
{
    const auto begin = reply.u32();
    if (!reply.ok()) return;
    ZR_Message::removeWait();
    beginTime = begin;
    if (!isBeaten) curDungeonNum = 0;
}

// ---- On the road.

void ZR_EventData2::cs_hron_info_on() const { Request(11304).sendAndWait(15); }

void ZR_EventData2::sc_hron_refused(SerBuffer& reply)
{
    static constexpr Refusal why[] = {
        {1, "活动未开始"}, {2, "你闯关次数不够"}, {3, "你正在进行活动中，请继续上一次闯关"}};
    ZR_Message::removeWait();
    tell(reply.u8(), why, "闯关失败");
}

void ZR_EventData2::sc_hron_info_on(SerBuffer& reply)
{
    constexpr int lost = 2;
    ZR_Message::removeWait();
    curDungeonNum = reply.u16();
    attackAdd = reply.u16();
    hpAdd = reply.u16();
    morale = reply.u32();
    for (auto& way : ways) way = reply.u16();
    isHaveSyccReward = reply.u16() != 0;
    challengeTimes = reply.u8();
    isLost = reply.u8() == lost;
}

void ZR_EventData2::cs_hron_fight(size_t way)
{
    m_way = ways[way];
    Request(11331).u8(uint8_t(way + 1)).sendAndWait(30);
}

void ZR_EventData2::sc_hron_fight(SerBuffer& reply)
{
    constexpr int ravine = 7; // of maps.xml
    static constexpr Refusal why[] = {
        {2, "活动结束了"}, {3, "当前不拥有该关卡"}, {4, "你今天挑战次数没有了"}, {5, "未知原因"}};
    if (!accepted(reply, why, {.boxTitle = "闯关失败"})) return;
    reply.u16();
    const auto* way = getDungeonByID(m_way);
    auto fight = sc_fight::read(reply, way ? way->bossPosition : "");
    if (!fight) return tell(5, why, "闯关失败");

    const outcome::HuaRong outcome{p_reward::read(reply), way ? way->addMorale : 0};
    isBeaten = !fight->isWon;
    if (isBeaten) Request(11351).send(); // how far he has come among the others
    if (isJumpFight())
        quickFight = {fight->isWon, curDungeonNum, outcome};
    else
        playBattle({.fight = std::move(*fight), .outcome = outcome, .map = ravine});
}

// His best run and its place.
void ZR_EventData2::sc_hron_rank(SerBuffer& reply)
{
    ZR_Message::removeWait();
    bestScore = int16_t(reply.u16());
    rank = int16_t(reply.u16());
}

// The same, unasked: its time is over for everybody.
void ZR_EventData2::sc_hron_stop(SerBuffer& reply)
{
    sc_hron_rank(reply);
    isOver = true;
    challengeTimes = 0;
    cs_hron_open_time(); // the next one
}

constexpr auto jumpFight = "huarongJumpFight";
bool ZR_EventData2::canJumpFight() { return ZR_RoleData::getInstance()->level >= 25; }
bool ZR_EventData2::isJumpFight()
{
    return canJumpFight() && MonthCard::getInstance()->isActive() && settings::getBool(jumpFight);
}
void ZR_EventData2::setJumpFight(bool on) { settings::set(jumpFight, on); }

void ZR_EventData2::cs_hron_buy(uint8_t buff) const { Request(11321).u8(buff).sendAndWait(15); }

void ZR_EventData2::sc_hron_buy(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{2, 10000289}, {3, 10000290}, {4, 10000291}};
    if (!accepted(reply, why, {.boxTitle = 10000115})) return;
    reply.u8();
    morale = reply.u32();
    attackAdd = reply.u16();
    hpAdd = reply.u16();
}

void ZR_EventData2::cs_hron_succ_reward(std::function<void()> timedOut) const
{
    Request(11370).sendAndWait(15, std::move(timedOut));
}

static ZR_EventData2::PassReward readPassReward(SerBuffer& reply)
{
    constexpr int general = 1;
    constexpr std::pair<int, uint16_t> currencies[] = {
        {3, currency::gold}, {4, currency::silver}, {5, currency::reputation}};
    const int kind = reply.u16();
    auto id = uint16_t(reply.u32());
    for (const auto& [number, item] : currencies)
        if (kind == number) id = item;
    const auto type = kind == general ? RewardTempleteValue::General : RewardTempleteValue::Item;
    const uint32_t amount = reply.u16();
    return {{type, id, amount}, reply.u8() != 0};
}

void ZR_EventData2::sc_hron_succ_reward(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{Refusal::Other, 10000834}};
    cards.clear();
    if (!accepted(reply, why, {.yes = 0})) return;
    isHaveSyccReward = false;
    cards = reply.list(reply.u16(), readPassReward);
}

// ---- Who has come furthest.

void ZR_EventData2::cs_hron_rank_list(bool ofYesterday, int star) const
{
    Request(ofYesterday ? 11311 : 11313).u8(uint8_t(star)).sendAndWait(15);
}

void ZR_EventData2::sc_hron_rank_list(SerBuffer& reply)
{
    ZR_Message::removeWait();
    auto& ranking = reply.id() == 11312 ? yesterday : today;
    ranking.star = reply.u8();
    ranking.roles = reply.list(reply.u16(), [](SerBuffer& reply) {
        ZR_EventRole role{reply.text(), reply.u16()};
        reply.u32(); // his number, which nobody asks for
        return role;
    });
}
