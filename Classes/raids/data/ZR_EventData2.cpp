#include "raids/data/ZR_EventManager.h"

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

void ZR_EventManager::hearOfHuaRong()
{
    on(11302, &ZR_EventManager::sc_hron_info_wait);
    on(11303, &ZR_EventManager::sc_hron_info_stop);
    on(11305, &ZR_EventManager::sc_hron_info_on);
    on(11306, &ZR_EventManager::sc_hron_refused);
    on({11312, 11314}, &ZR_EventManager::sc_hron_rank_list);
    on(11322, &ZR_EventManager::sc_hron_buy);
    on(11332, &ZR_EventManager::sc_hron_fight);
    on(newDay, [this](SerBuffer&) {
        if (!ZR_RoleData::getInstance()->isOpen(Feature::HuaRong)) return;
        cs_hron_open_time();
        cs_hron_info(); // how often he may ride out today
    });
    on({11341, 11352}, &ZR_EventManager::sc_hron_rank);
    on(11361, &ZR_EventManager::sc_hron_open_time);
    on(11371, &ZR_EventManager::sc_hron_succ_reward);
}

// ---- When it is open.

bool ZR_EventManager::huarongWaits() const
{
    const auto* client = SocketClient::getInstance();
    return huarong.beginTime <= client->getServerTime() && client->isToday(huarong.beginTime) &&
           huarong.challengeTimes > 0;
}

void ZR_EventManager::cs_hron_open_time() { Request(11360).send(); }

void ZR_EventManager::sc_hron_open_time(SerBuffer& reply)
{
    const auto beginTime = reply.u32();
    const int star = reply.u8();
    if (!reply.ok()) return;
    huarong.beginTime = beginTime;
    huarong.star = star;
}

void ZR_EventManager::cs_hron_info() { Request(11301).send(); }

// It is open, and he isn't on the road.
void ZR_EventManager::sc_hron_info_wait(SerBuffer& reply)
{
    const int times = reply.u8(), best = int16_t(reply.u16()), star = reply.u8();
    if (!reply.ok()) return;
    ZR_Message::removeWait();
    huarong.challengeTimes = times;
    huarong.bestScore = best;
    huarong.star = star;
    huarong.beginTime = SocketClient::getInstance()->getServerTime();
    if (!huarong.isBeaten) huarong.curDungeonNum = 0; // else he still has to hear how far he has come
}

void ZR_EventManager::sc_hron_info_stop(SerBuffer& reply)
{
    const auto beginTime = reply.u32();
    if (!reply.ok()) return;
    ZR_Message::removeWait();
    huarong.beginTime = beginTime;
    huarong.curDungeonNum = 0;
}

// ---- On the road.

void ZR_EventManager::cs_hron_info_on() { Request(11304).sendAndWait(15); }

void ZR_EventManager::sc_hron_refused(SerBuffer& reply)
{
    static constexpr Refusal why[] = {
        {1, "活动未开始"}, {2, "你闯关次数不够"}, {3, "你正在进行活动中，请继续上一次闯关"}};
    ZR_Message::removeWait();
    tell(reply.u8(), why, "闯关失败");
}

void ZR_EventManager::sc_hron_info_on(SerBuffer& reply)
{
    constexpr int lost = 2;
    ZR_Message::removeWait();
    huarong.curDungeonNum = reply.u16();
    huarong.attackAdd = reply.u16();
    huarong.hpAdd = reply.u16();
    huarong.morale = reply.u32();
    for (auto& way : huarong.ways) way = reply.u16();
    huarong.isHaveSyccReward = reply.u16() != 0;
    huarong.challengeTimes = reply.u8();
    huarong.isLost = reply.u8() == lost;
}

void ZR_EventManager::cs_hron_fight(size_t way)
{
    m_way = huarong.ways[way];
    Request(11331).u8(uint8_t(way + 1)).sendAndWait(30);
}

void ZR_EventManager::sc_hron_fight(SerBuffer& reply)
{
    constexpr int ravine = 7; // of maps.xml
    static constexpr Refusal why[] = {
        {2, "活动结束了"}, {3, "当前不拥有该关卡"}, {4, "你今天挑战次数没有了"}, {5, "未知原因"}};
    if (!accepted(reply, why, {.boxTitle = "闯关失败"})) return;
    reply.u16();
    const auto* way = huarong.getDungeonByID(m_way);
    auto fight = sc_fight::read(reply, way ? way->bossPosition : "");
    if (!fight) return tell(5, why, "闯关失败");

    const outcome::HuaRong outcome{p_reward::read(reply), way ? way->addMorale : 0};
    huarong.isBeaten = !fight->isWon;
    if (huarong.isBeaten) Request(11351).send(); // how far he has come among the others
    if (isJumpFight())
        huarong.quickFight = {fight->isWon, huarong.curDungeonNum, outcome};
    else
        playBattle({.fight = std::move(*fight), .outcome = outcome, .map = ravine});
}

// His best run and its place. The server tells it unasked when its time is over for everybody.
void ZR_EventManager::sc_hron_rank(SerBuffer& reply)
{
    huarong.bestScore = int16_t(reply.u16());
    huarong.rank = int16_t(reply.u16());
    huarong.isOver |= reply.id() == 11341;
}

constexpr auto jumpFight = "huarongJumpFight";
bool ZR_EventManager::canJumpFight() { return ZR_RoleData::getInstance()->level >= 25; }
bool ZR_EventManager::isJumpFight()
{
    return canJumpFight() && ZR_RoleData::getInstance()->monthCard.isActive() && settings::getBool(jumpFight);
}
void ZR_EventManager::setJumpFight(bool on) { settings::set(jumpFight, on); }

void ZR_EventManager::cs_hron_buy(uint8_t buff) { Request(11321).u8(buff).sendAndWait(15); }

void ZR_EventManager::sc_hron_buy(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{2, 10000289}, {3, 10000290}, {4, 10000291}};
    if (!accepted(reply, why, {.boxTitle = 10000115})) return;
    reply.u8();
    huarong.morale = reply.u32();
    huarong.attackAdd = reply.u16();
    huarong.hpAdd = reply.u16();
}

void ZR_EventManager::cs_hron_succ_reward(std::function<void()> timedOut)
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

void ZR_EventManager::sc_hron_succ_reward(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{Refusal::Other, 10000834}};
    huarong.cards.clear();
    if (!accepted(reply, why, {.yes = 0})) return;
    huarong.isHaveSyccReward = false;
    huarong.cards = reply.list(reply.u16(), readPassReward);
}

// ---- Who has come furthest.

void ZR_EventManager::cs_hron_rank_list(bool ofYesterday, int star)
{
    Request(ofYesterday ? 11311 : 11313).u8(uint8_t(star)).sendAndWait(15);
}

void ZR_EventManager::sc_hron_rank_list(SerBuffer& reply)
{
    ZR_Message::removeWait();
    auto& ranking = reply.id() == 11312 ? huarong.yesterday : huarong.today;
    ranking.star = reply.u8();
    ranking.roles = reply.list(reply.u16(), [](SerBuffer& reply) {
        ZR_EventRole role{reply.text(), reply.u16()};
        reply.u32(); // his number, which nobody asks for
        return role;
    });
}
