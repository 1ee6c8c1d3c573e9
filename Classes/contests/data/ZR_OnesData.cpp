/*
 * Follows a contest between lords of several servers: its state, the first fights as they come in,
 * lists of names, past duels, and the lord whom the player supports. sc_cross_info replaces the
 * state, sc_cross_new_fight adds to live, and sc_cross_fight_list ends the first fights and
 * empties it. OnesBracket works on finished duels and finds out where each belongs in a tree of
 * eight. cs_cross_price_list has to fill candidates before cs_cross_support, which looks up the
 * supported lord there for his name, price and server.
 */
#include "contests/data/ZR_OnesData.h"

#include "battle/data/Replay.h"
#include "contests/data/Messages.h"
#include "core/text/Tables.h"
#include "core/text/Text.h"
#include "player/data/ZR_RoleData.h"
#include "player/data/ZR_ServerList.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>
#include <span>

static std::string roundName(int round) { return stageName(round, {10000256, 10000257, 10000258}); }

std::string serverMark(int server)
{
    // A server that isn't in the list gives an empty mark, so the result can be put beside a name
    // without a test.
    const auto* known = ZR_ServerList::getInstance()->getServerListByID(server);
    return known ? fillIn("[%s]", known->name) : "";
}

// ---- Duels.

ZR_OnesRec ZR_OnesRec::create(SerBuffer& reply)
{
    ZR_OnesRec duel;
    auto &first = duel.first, &second = duel.second;
    first.name = reply.text();
    second.name = reply.text();
    // At first a game is no more than a replay number; who has won it comes in a list of its own
    // at the end of the message.
    duel.games = reply.list(reply.u16(), [](SerBuffer& reply) { return Game{reply.u64()}; });
    first.uid = reply.u32();
    second.uid = reply.u32();
    first.power = reply.u64();
    second.power = reply.u64();
    duel.round = reply.u8();
    first.sex = reply.u8();
    second.sex = reply.u8();
    first.title = reply.u8();
    second.title = reply.u8();
    first.server = reply.u16();
    second.server = reply.u16();

    // A result says whether the attacker has won, and they take turns.
    const auto results = reply.list(reply.u16(), &SerBuffer::u8);
    // The first lord attacks in games 0, 2 and so on, the second in those between. Results 1, 1, 0
    // mean: the first wins, the second wins as attacker, the second wins as defender, so 1 to 2.
    // If the two lists differ in length, the shorter one sets the end.
    for (size_t i = 0; i < std::min(results.size(), duel.games.size()); ++i) {
        const bool isFirst = i % 2 == 0 ? results[i] == 1 : results[i] == 0;
        duel.games[i].isFirstWinner = isFirst;
        ++(isFirst ? first : second).winCount;
    }
    return duel;
}

const ZR_OnesRole* ZR_OnesRec::getWinner() const
{
    // A side with uid 0 is empty, and the other wins without a game. If both are empty the answer
    // is second, whose uid is 0, so callers have to look at the uid. A tie gives null. The pointer
    // leads into this duel and lasts no longer than it does.
    if (first.uid == 0 || second.uid == 0) return first.uid == 0 ? &second : &first;
    if (first.winCount == second.winCount) return nullptr;
    return first.winCount > second.winCount ? &first : &second;
}

ZR_KingFightUnit ZR_OnesRec::asFight() const
{
    // A duel that is still tied is shown as not won by the first. The replay is that of the first
    // game, or 0 when there are no games.
    return {first.name, second.name, getWinner() == &first, games.empty() ? 0 : games.front().replay};
}

// Works out the seven duels among the last eight lords and how far each has come. heads and duels
// keep pointers into fights, so the vector must outlive the bracket and stay unchanged. The
// winners of round 4 become the heads in the order of the list, and that order decides who stands
// where in the tree.
OnesBracket::OnesBracket(const std::vector<ZR_OnesRec>& fights)
{
    constexpr int findsEight = 4;
    for (const auto& duel : fights)
        if (const auto* lord = duel.getWinner(); lord && duel.round == findsEight && heads.size() < 8)
            heads.push_back({lord});

    // Their places say where a duel belongs. One that doesn't follow from them takes the first place that is left.
    for (const int round : {3, 2, 1}) {
        // Lords under one duel, and where its round starts in duels: round 3 has 2 and starts at
        // 0, round 2 has 4 and starts at 4, round 1 has 8 and starts at 6. That makes 4, 2 and 1
        // places. The head at 5 belongs in round 2 to place 5 / 4 = 1, which is duels[5].
        const size_t lordsEach = 16u >> round, first = round == 3 ? 0 : round == 2 ? 4 : 6;
        const std::span places(&duels[first], 8 / lordsEach);
        std::vector<const ZR_OnesRec*> others;
        for (const auto& duel : fights) {
            if (duel.round != round) continue;
            // Either side may lead to the place, as both stand under the same duel. Heads with uid
            // 0 are passed over, or an empty seat would match any missing rival.
            const auto head = std::ranges::find_if(heads, [&duel](auto& head) {
                const uint32_t uid = head.lord->uid;
                return uid && (uid == duel.first.uid || uid == duel.second.uid);
            });
            // There are at most eight heads, so the index stays within places: the last head, 7,
            // gives 3 in round 3.
            auto* place = head == heads.end() ? nullptr : &places[size_t(head - heads.begin()) / lordsEach];
            if (place && !*place)
                *place = &duel;
            else
                others.push_back(&duel);
        }
        // Duels left over fill the gaps in their order; those for which no gap remains are
        // dropped.
        for (size_t i = 0, next = 0; i < places.size() && next < others.size(); ++i)
            if (!places[i]) places[i] = others[next++];

        // Static, because heads keeps its address after the constructor has ended.
        static const ZR_OnesRole nobody;
        // Without winners of round 4 the sides of the round 3 duels become the heads. Empty places
        // add nobody twice, so that heads 2 and 3 still belong to places[1]. It must happen in
        // round 3, the first of the loop, since rounds 2 and 1 find their places by the heads.
        if (round == 3 && heads.empty() && places[0]) // how they have come here isn't told
            for (const auto* duel : places)
                for (const auto& lord : {duel ? &duel->first : &nobody, duel ? &duel->second : &nobody})
                    heads.push_back({lord});
    }
    // A win in round 3 counts 1, in round 2 it counts 2, in round 1 it counts 3, and the highest
    // stays. The uid test keeps empty seats from winning against each other.
    for (const auto* duel : duels)
        for (auto& [lord, wins] : heads)
            if (const auto* winner = duel ? duel->getWinner() : nullptr;
                winner && winner->uid && winner->uid == lord->uid)
                wins = std::max(wins, findsEight - duel->round);
}

// ---- The contest.

ZR_OnesData::ZR_OnesData()
{
    on(message::onesContest, &ZR_OnesData::sc_cross_info);
    on(message::onesFight, &ZR_OnesData::sc_cross_new_fight);
    on(message::onesLastFights, &ZR_OnesData::sc_cross_fight_list);
}

void ZR_OnesData::cs_cross_info(uint8_t list, float patience)
{
    ask(Request(message::onesContest).u8(list), patience);
}
void ZR_OnesData::cs_cross_enter(uint8_t list) { Request(message::enterOnes).u8(list).send(); }
void ZR_OnesData::cs_cross_leave() { Request(message::leaveOnes).send(); }

// Lords of whom only the names are told, and perhaps their servers.
static std::vector<Lord> readNames(SerBuffer& reply, bool hasServers = false)
{
    // hasServers has to fit the message, as a server too many or too few would shift whatever is
    // read next. Nameless entries are dropped afterwards, since their bytes must be read all the
    // same.
    auto lords = reply.list(reply.u16(), [hasServers](SerBuffer& reply) {
        Lord lord{.name = reply.text()};
        if (hasServers) lord.server = reply.u16();
        return lord;
    });
    std::erase_if(lords, [](auto& lord) { return lord.name.empty(); });
    return lords;
}

void ZR_OnesData::sc_cross_info(SerBuffer& reply)
{
    status = reply.u8();
    phaseEnd = reply.u32();
    if (phaseEnd) ++phaseEnd; // a moment later it is over for sure
    sessionID = reply.u16();
    isSign = reply.u8() == 1;
    fights = reply.list(reply.u16(), ZR_OnesRec::create);
    supportName = reply.text();
    supportPrice = reply.u32();
    supportServerID = reply.u32();
    lastType = reply.u8();
    isPreOver = reply.u8() == 1;
    isAllServerOK = reply.u8();
    sky = readNames(reply);
    earth = readNames(reply);
    // While the first fights go on, the lines he has seen are kept, even if the state is asked for
    // again.
    if (status != FirstFights || isPreOver) live.clear();
}

void ZR_OnesData::sc_cross_new_fight(SerBuffer& reply)
{
    const auto duel = ZR_OnesRec::create(reply);
    if (reply.ok()) addFight(live, duel.asFight(), roundName(duel.round));
}

// The first fights are over.
void ZR_OnesData::sc_cross_fight_list(SerBuffer& reply)
{
    sky = readNames(reply);
    earth = readNames(reply);
    // Brings about what sc_cross_info would report, so nothing has to be asked for.
    isPreOver = true;
    live.clear();
}

void ZR_OnesData::cs_cross_sign()
{
    static constexpr Refusal why[] = {{1, 10000260}, {2, 10000261}, {3, 10000262}, {4, 10000263},
                                      {5, 10000264}, {6, 10000265}, {7, 10000267}, {8, 10000266}};
    ask(Request(message::signUpForOnes), 15, [this](SerBuffer& reply) {
        // Here 0 means yes, since 1 is already a refusal in the table.
        if (accepted(reply, why, {.yes = 0})) isSign = true;
    });
}

void ZR_OnesData::cs_cross_view_list(NameList list)
{
    ask(Request(message::onesNames).u8(list), 15, [this, list](SerBuffer& reply) {
        reply.u8(); // which list
        names = {list == LastSky || list == ThisSky, readNames(reply, true)};
        if (names.lords.empty()) ZR_Message::toast("还没有榜单信息");
    });
}

// ---- Past fights.

void ZR_OnesData::cs_cross_history(uint8_t kind, uint16_t start)
{
    ask(Request(message::onesFights).u8(kind).u16(start).u16(linesPerPage), 15, [=, this](SerBuffer& reply) {
        reply.u8(); // of what kind
        auto fights = reply.list(reply.u16(), ZR_OnesRec::create);
        // After the last page the one he sees stays, with its number unchanged.
        if (fights.empty()) return ZR_Message::toast("没有更多战报了");
        history = {{start, history.number + 1}, kind, std::move(fights)};
    });
}

FightLines ZR_OnesData::historyLines() const
{
    FightLines lines;
    // No round yet, so the first duel gets a heading too. Headings stand above their duels here.
    int round = -1;
    for (const auto& duel : history.fights) {
        if (std::exchange(round, duel.round) != duel.round)
            lines.push_back(ZR_KingFightUnitDescrible{roundName(duel.round)});
        lines.push_back(duel.asFight());
    }
    return lines;
}

void ZR_OnesData::cs_cross_replay(const ZR_KingFightUnit& fight, bool isPre)
{
    static constexpr Refusal why[] = {{Refusal::Other, 10000259}};
    ask(Request(message::onesReplay).u64(fight.replay).u8(isPre), 60, [=, this](SerBuffer& reply) {
        if (accepted(reply, why))
            playReplay(reply, fight.first, fight.second,
                       bound(this, [=, this] { cs_cross_replay(fight, isPre); }));
    });
}

// ---- Whom he stands by.

uint64_t ZR_OnesData::priceOf(uint8_t list)
{
    uint64_t price = 0;
    eachRow("xml/support_cross.xml", [&, level = ZR_RoleData::getInstance()->level](Row row) {
        // The last row that he has reached sets the price, so the rows must be sorted by level.
        // With rows for 10, 30 and 60, level 45 pays the price of 30; below the first row the
        // price is 0.
        if (row.number("rolelevel") <= level)
            price = uint64_t(row.number(list == Sky ? "moneysky" : "moneyearth"));
    });
    return price;
}

void ZR_OnesData::cs_cross_price_list()
{
    ask(Request(message::onesSupporters).u16(0).u16(linesPerPage).u8(lastType), 15, [this](SerBuffer& reply) {
        candidates = reply.list(reply.u16(), [](SerBuffer& reply) {
            ZR_OnesSupport lord;
            lord.uid = reply.u32();
            lord.name = reply.text();
            lord.sex = reply.u8();
            lord.level = reply.u16();
            lord.power = reply.u64();
            lord.price = reply.amount();
            lord.title = reply.u8();
            lord.server = reply.u16();
            return lord;
        });
        // Comes after the list, so the lords before it have to be read in full.
        supported = reply.u32();
    });
}

void ZR_OnesData::cs_cross_support(uint32_t uid)
{
    static constexpr Refusal why[] = {
        {1, "已经支持过主公"}, {2, "已经支持过榜单"},   {3, "所选主公不存在"},
        {4, "银两不足"},       {5, "本服问鼎关闭"},     {6, "主问鼎服务器关闭"},
        {7, "服务器配置错误"}, {8, "所选主公信息错误"}, {9, "已经过了可以支持主公的时间"}};
    // The list is noted when the request is sent, as sc_cross_info may change lastType before the
    // answer comes, and the price depends on it.
    ask(Request(message::supportOne).u32(uid).u8(lastType), 16, [this, list = lastType](SerBuffer& reply) {
        if (!accepted(reply, why, {.yes = 0})) return;
        supported = reply.u32();
        // Looked up by the uid that the server confirms, not by the one asked for. If he isn't
        // among the candidates, supported is set but price, name and server stay as they were.
        const auto lord = std::ranges::find(candidates, supported, &ZR_OnesSupport::uid);
        if (lord == candidates.end()) return;
        supportPrice = priceOf(list);
        // Added here, so that the list shows his support without being loaded again.
        lord->price += supportPrice;
        supportName = lord->name;
        supportServerID = lord->server;
    });
}
