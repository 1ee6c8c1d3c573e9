/*
 * Follows the lord's daily run from the hour it opens to his place among the others. Requests go
 * out through the cs_ methods; what comes back is heard by the sc_ handlers or by a callback
 * beside the request, and lands in the public fields. Three messages say where he stands: waiting,
 * closed or on the road. The last one fills the ways that cs_hron_fight picks from, so it has to
 * be heard before a fight. A lost fight marks the run as ended and asks for his rank.
 */
#include "raids/data/ZR_EventData2.h"

#include "core/net/SocketClient.h"
#include "core/text/Tables.h"
#include "engine/Scheduler.h"
#include "engine/files/Settings.h"
#include "player/data/MonthCard.h"
#include "player/data/ZR_RoleData.h"
#include "raids/data/Messages.h"

#include <algorithm>

ZR_EventData2::ZR_EventData2()
{
    loadTables();

    on(message::huarongWaits, &ZR_EventData2::sc_hron_info_wait);
    on(message::huarongClosed, &ZR_EventData2::sc_hron_info_stop);
    on(message::huarongTime, &ZR_EventData2::sc_hron_open_time);
    on(message::huarongRoad, &ZR_EventData2::sc_hron_info_on);
    on(message::huarongOver, &ZR_EventData2::sc_hron_stop);
    on(newDay, [this] {
        if (!ZR_RoleData::getInstance()->isOpen(Feature::HuaRong)) return;
        cs_hron_open_time();
        cs_hron_info(); // how often he may ride out today
    });
}

void ZR_EventData2::loadTables()
{
    eachRow("xml/huarong_dungeon.xml", [this](Row row) {
        m_dungeons[uint16_t(row.number("ID"))] = {
            uint16_t(row.number("dropitem1")), uint16_t(row.number("dungeon_icon")),
            int(row.number("addMorale")), std::string(row["boss_postion"])};
    });
    // The table counts places from 1, the keys from 0: rank 1 under num 2 is kept as {2, 0}.
    // Entries without a positive rank are passed over, as the subtraction would wrap an unsigned
    // zero round to a huge place.
    eachRow("xml/huarong_star_reward.xml", [this](Row star) {
        for (const Row place : star)
            if (place.number("rank") > 0)
                m_starRewards[{int(star.number("num")), size_t(place.number("rank")) - 1}] = place["gold"];
    });
    // Kept in the order of the table; nextPassReward takes the first match, so the stages have to
    // rise from row to row.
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

void ZR_EventData2::cs_hron_open_time() { Request(message::huarongTime).send(); }

void ZR_EventData2::sc_hron_open_time(SerBuffer& reply)
{
    const auto begin = reply.u32();
    const int ownStar = reply.u8();
    // Both values are read before either is kept, so a message that is cut short leaves the old
    // ones standing.
    if (!reply.ok()) return;
    beginTime = begin;
    star = ownStar;
    waitForOpening();
}

// It opens without a word from the server.
void ZR_EventData2::waitForOpening()
{
    // Signed and wide, because an unsigned difference would turn an hour already past into a huge
    // wait. The question goes out a second after the opening: 90 seconds left make 91.
    const int64_t left = int64_t(beginTime) - SocketClient::getInstance()->getServerTime();
    if (left > 0) scheduler::once(this, "opening", float(left + 1), [this](float) { cs_hron_info(); });
}

void ZR_EventData2::cs_hron_info(float patience) { ask(Request(message::huarong), patience); }

// It is open, and he isn't on the road.
void ZR_EventData2::sc_hron_info_wait(SerBuffer& reply)
{
    const int times = reply.u8(), best = int16_t(reply.u16()), ownStar = reply.u8();
    if (!reply.ok()) return;
    challengeTimes = times;
    bestScore = best;
    star = ownStar;
    // The message brings no hour of its own; taking the present one makes waits() true while he
    // has tries left.
    beginTime = SocketClient::getInstance()->getServerTime();
    if (!isBeaten) curDungeonNum = 0; // else he still has to hear how far he has come
}

void ZR_EventData2::sc_hron_info_stop(SerBuffer& reply)
{
    const auto begin = reply.u32();
    if (!reply.ok()) return;
    beginTime = begin;
    if (!isBeaten) curDungeonNum = 0;
    waitForOpening();
}

// ---- On the road.

void ZR_EventData2::cs_hron_info_on()
{
    ask(Request(message::rideOut), 15, [this](SerBuffer& reply) {
        constexpr int isOnRoad = 3;
        static constexpr Refusal why[] = {
            {1, "活动未开始"}, {2, "你闯关次数不够"}, {isOnRoad, "你正在进行活动中，请继续上一次闯关"}};
        if (reply.id() != message::huarongRefused) return; // the road is told unasked, too
        const int result = readResult(reply, {});
        tell(result, why, "闯关失败");
        // The server already has him on the road, so the run it remembers is fetched instead of a
        // new one.
        if (result == isOnRoad) cs_hron_info();
    });
}

void ZR_EventData2::sc_hron_info_on(SerBuffer& reply)
{
    constexpr int lost = 2;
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
    // Ways count from 0 here and from 1 for the server: the last is 2 and goes out as 3. The foe's
    // ID is copied at once, since news of the road may replace ways before the answer comes.
    ask(Request(message::fightOnRoad).u8(uint8_t(way + 1)), 30,
        [this, where = ways[way]](SerBuffer& reply) { hearFight(reply, where); });
}

void ZR_EventData2::hearFight(SerBuffer& reply, uint16_t where)
{
    constexpr int ravine = 7; // of maps.xml
    static constexpr Refusal why[] = {
        {2, "活动结束了"}, {3, "当前不拥有该关卡"}, {4, "你今天挑战次数没有了"}, {5, "未知原因"}};
    if (!accepted(reply, why, {.boxTitle = "闯关失败"})) return;
    reply.u16();
    const auto* way = getDungeonByID(where);
    auto fight = sc_fight::read(reply, way ? way->bossPosition : "");
    if (!fight) return tell(5, why, "闯关失败");

    const outcome::HuaRong outcome{p_reward::read(reply), way ? way->addMorale : 0};
    isBeaten = !fight->isWon;
    // Emptying rank first lets a reader tell a place still being asked for from having none.
    // isBeaten also keeps the handlers for waiting and closed from setting the stage to 0.
    if (isBeaten) {
        rank.reset();
        ask(Request(message::huarongRank), 0, [this](SerBuffer& reply) { sc_hron_rank(reply); });
    }
    if (isJumpFight())
        quickFight = {fight->isWon, curDungeonNum, outcome};
    else
        playBattle({.fight = std::move(*fight), .outcome = outcome, .map = ravine});
}

// His best run and its place.
void ZR_EventData2::sc_hron_rank(SerBuffer& reply)
{
    // Sent unsigned but read with a sign: 65535 becomes -1.
    bestScore = int16_t(reply.u16());
    rank = int16_t(reply.u16());
}

// The same, unasked: its time is over for everybody.
void ZR_EventData2::sc_hron_stop(SerBuffer& reply)
{
    sc_hron_rank(reply);
    isOver = true;
    // Without tries waits() is false at once, before the next beginning is known.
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

void ZR_EventData2::cs_hron_buy(uint8_t buff)
{
    static constexpr Refusal why[] = {{2, 10000289}, {3, 10000290}, {4, 10000291}};
    ask(Request(message::buyCourage).u8(buff), 15, [this](SerBuffer& reply) {
        if (!accepted(reply, why, {.boxTitle = 10000115})) return;
        reply.u8();
        morale = reply.u32();
        attackAdd = reply.u16();
        hpAdd = reply.u16();
    });
}

static ZR_EventData2::PassReward readPassReward(SerBuffer& reply)
{
    constexpr int general = 1;
    constexpr std::pair<int, uint16_t> currencies[] = {
        {3, currency::gold}, {4, currency::silver}, {5, currency::reputation}};
    const int kind = reply.u16();
    auto id = uint16_t(reply.u32());
    // A currency goes by its kind, whatever ID came along: kind 4 with 500 becomes 500 of
    // currency::silver. Other kinds keep their ID.
    for (const auto& [number, item] : currencies)
        if (kind == number) id = item;
    const auto type = kind == general ? RewardTempleteValue::General : RewardTempleteValue::Item;
    const uint32_t amount = reply.u16();
    return {{type, id, amount}, reply.u8() != 0};
}

// A refusal calls failed directly, so it must not be empty.
void ZR_EventData2::cs_hron_succ_reward(std::function<void()> failed)
{
    static constexpr Refusal why[] = {{Refusal::Other, 10000834}};
    const auto turned = [this, failed](SerBuffer& reply) {
        if (!accepted(reply, why, {.yes = 0})) return failed();
        isHaveSyccReward = false;
        cards = reply.list(reply.u16(), readPassReward);
        RoadCardTurned news;
        for (const auto& [prize, isChosen] : cards)
            if (isChosen) news.prizes.push_back(prize);
        say(std::move(news));
    };
    ask(Request(message::turnCard), 15, turned, failed);
}

// ---- Who has come furthest.

void ZR_EventData2::cs_hron_rank_list(bool ofYesterday, int star)
{
    const auto& question = ofYesterday ? message::huarongYesterday : message::huarongToday;
    // The braces of ZR_EventRole fix the order of reading, the name before the stages. The number
    // behind them has to be read though it is dropped, or the next entry would begin in the wrong
    // place.
    ask(Request(question).u8(uint8_t(star)), 15, [this, ofYesterday](SerBuffer& reply) {
        auto& ranking = ofYesterday ? yesterday : today;
        ranking.star = reply.u8();
        ranking.roles = reply.list(reply.u16(), [](SerBuffer& reply) {
            ZR_EventRole role{reply.text(), reply.u16()};
            reply.u32(); // his number, which nobody asks for
            return role;
        });
    });
}
