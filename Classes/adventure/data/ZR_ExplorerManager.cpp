/*
 * Keeps what the lord has found while exploring, in step with the server. The constructor loads
 * the table of everything that can be found and registers handlers for what the server sends.
 * Replies name a find by its id; readFound joins the table's row with the times from the reply,
 * and add puts the result into m_found. Finds leave through removeExplorerByChapterId, which also
 * drops their battles and their reminder. Levies and hunts of an earlier session wait in m_left
 * until cs_explore_collect_left asks for them.
 */
#include "adventure/data/ZR_ExplorerManager.h"

#include "adventure/data/Messages.h"
#include "events/data/Messages.h"
#include "events/data/ZR_TaskManager.h"
#include "items/data/ItemManager.h"
#include "player/data/ZR_NotificationManager.h"
#include "player/data/ZR_RoleData.h"

#include "core/net/SocketClient.h"
#include "core/text/Tables.h"
#include "core/text/Text.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>
#include <functional>

namespace {

// Given to ask by requests that the player waits for; those that shouldn't cover the screen give 0
// instead.
constexpr float patience = 15;

uint32_t now() { return SocketClient::getInstance()->getServerTime(); }

// The key under which a reminder is set and later removed, so both sides must build it here. Id 12
// of type 2 gives "chapter12type2closetime".
std::string reminderOf(const ZR_ExplorerData& found)
{
    return fillIn("chapter%dtype%dclosetime", found.id, found.type);
}

// Tells a player who is away that something he has found closes soon. High VIPs want no such reminders.
void addTip(const ZR_ExplorerData& found)
{
    // VIP 5 is still reminded, VIP 6 isn't. The reminder comes 180 ahead of the closing if there
    // is that much time: with 600 left it is set for 420, with only 100 left for 100, the closing
    // itself.
    constexpr int lastReminded = 5, ahead = 180;
    if (found.hasYield() || found.closeTime == 0 || ZR_RoleData::getInstance()->vipLevel > lastReminded)
        return;
    // Widened before subtracting: in unsigned arithmetic a closing time already past would wrap to
    // a huge delay instead of going below 0.
    const int64_t left = int64_t(found.closeTime) - now();
    if (left < 0) return;
    ZR_NotificationManager::getInstance()->setLocalTips(
        getText(10000855), int(left < ahead ? left : left - ahead), reminderOf(found));
}

}

bool ZR_ExplorerData::isCollecting() const { return hasYield() && now() < collectEndTime; }
// The closing moment itself counts as closed. Without the test for 0, a find that never closes
// would count as closed at once.
bool ZR_ExplorerData::isClosed() const { return closeTime != 0 && now() >= closeTime; }
bool ZR_ExplorerData::isShop() const { return std::ranges::count(shops, id) > 0; }

ZR_ExplorerManager::ZR_ExplorerManager()
{
    // Only the fixed part of a find comes from the table. Its times and isShow keep their defaults
    // until it is found.
    eachRow("xml/chapter/adventurelist.xml", [this](Row row) {
        m_all.push_back(
            {.id = uint16_t(row.number("id")),
             .type = int(row.number("type")),
             .name = std::string(row["name"]),
             .description = std::string(row["description"]),
             .icon = std::string(row["icon"]),
             .chapterCard = std::string(row["chaptercard"]),
             .chapterrate = int(row.number("chapterrate")),
             .needLevel = int(row.number("activeneedlevel")),
             .canGiveUp = row["Chapter_IsGiveup"] == "true",
             .shop = uint16_t(row.number("shopid")),
             .yield = {uint8_t(row.number("collectype")), uint16_t(row.number("collectvalue")),
                       uint32_t(row.number("clollectnum"))},
             .costs = {int(row.number("costype1")), int(row.number("costype2")), int(row.number("costype3"))},
             .goods = {}});
    });

    on(message::finds, &ZR_ExplorerManager::sc_explore_list);
    on(message::findGone, [this](SerBuffer& reply) { removeExplorerByChapterId(reply.u16()); });
    on(message::findBattles, &ZR_ExplorerManager::sc_explore_dungeons);
    on(message::autoExploreLevel, keep(autoExplorerVipLimit, &SerBuffer::u8));
    on(message::findReward, [](SerBuffer& reply) { // for an encounter's battles
        static constexpr Refusal why[] = {{2, 10000282}, {Refusal::Other, 10000283}};
        accepted(reply, why, {.boxTitle = 10000162});
    });

    on(message::hiddenShops, [this](SerBuffer& reply) {
        reply.each(reply.u16(), [this](SerBuffer& reply) { readShop(reply, ShopNews::Listed); });
    });
    on(message::hiddenShopFound, [this](SerBuffer& reply) { readShop(reply, ShopNews::Found); });
    on(message::hiddenShopRestocked, [this](SerBuffer& reply) { readShop(reply, ShopNews::Restocked); });
    // This message carries the shop's number, not the encounter's id; openShop translates one into
    // the other.
    on(message::hiddenShopClosed, [this](SerBuffer& reply) {
        if (const auto* shop = openShop(reply.u16())) removeExplorerByChapterId(shop->id);
    });
    on(message::goodsBought, &ZR_ExplorerManager::sc_shop_buy_num);
}

const ZR_ExplorerData* ZR_ExplorerManager::getExplorerDataByID(uint16_t id) const
{
    // The pointer leads into m_found and holds only until something is added or removed. Callers
    // that remove the find must copy what they still need first.
    const auto found = std::ranges::find(m_found, id, &ZR_ExplorerData::id);
    return found == m_found.end() ? nullptr : std::to_address(found);
}

const ZR_ExplorerData* ZR_ExplorerManager::getExplorerInAllDataByID(uint16_t id) const
{
    const auto known = std::ranges::find(m_all, id, &ZR_ExplorerData::id);
    return known == m_all.end() ? nullptr : std::to_address(known);
}

bool ZR_ExplorerManager::canBring(const RewardTempleteValue& thing) const
{
    // Searches the whole table, not just what has been found, so it answers whether the lord could
    // come upon such a yield at all.
    return std::ranges::any_of(m_all, [&thing](const ZR_ExplorerData& each) {
        return each.yield.type == thing.type && each.yield.valueID == thing.valueID &&
               each.needLevel <= ZR_RoleData::getInstance()->level;
    });
}

std::optional<ZR_ExplorerData> ZR_ExplorerManager::takeNews()
{
    const auto news = std::ranges::find_if(m_found, &ZR_ExplorerData::isNews);
    if (news == m_found.end()) return {};
    // Marked before the copy is returned, so the next call goes on to the next find and none is
    // announced twice.
    news->isShow = true;
    return *news;
}

void ZR_ExplorerManager::visited(uint16_t id)
{
    for (auto& found : m_found)
        if (found.id == id) found.isShow = true;
}

void ZR_ExplorerManager::add(ZR_ExplorerData found)
{
    // A shop already listed stays, because the new entry comes from the table without goods and
    // would replace a stocked one.
    if (found.isShop() && getExplorerDataByID(found.id)) return; // two messages may tell of it
    // Must come before addTip: the old entry has the same reminder key, so removing it afterwards
    // would take the new reminder away. It also moves the find to the end, where the newest
    // belongs.
    removeExplorerByChapterId(found.id);                         // it has closed, and is there again
    addTip(found);
    m_found.push_back(std::move(found));
}

void ZR_ExplorerManager::removeExplorerByChapterId(uint16_t id)
{
    // Done before the search, so battles are forgotten even if the encounter isn't in m_found.
    m_dungeons.erase(id);
    const auto gone = std::ranges::find(m_found, id, &ZR_ExplorerData::id);
    if (gone == m_found.end()) return;
    // The key is built from the entry, so this has to happen before it is erased.
    ZR_NotificationManager::getInstance()->removeTipsByName(reminderOf(*gone));
    m_found.erase(gone);
}

// ---- Exploring.

void ZR_ExplorerManager::cs_explore_list() { Request(message::finds).send(); }
void ZR_ExplorerManager::cs_explore_auto_explore_check() { Request(message::autoExploreLevel).send(); }

std::vector<ZR_ExplorerData> ZR_ExplorerManager::readFound(SerBuffer& reply) const
{
    std::vector<ZR_ExplorerData> all;
    reply.each(reply.u16(), [&](SerBuffer& reply) {
        // Every field of a record is read before it may be skipped. Leaving early for an unknown
        // id would make the next record start in the wrong place.
        const auto* kind = getExplorerInAllDataByID(reply.u16());
        const uint32_t closeTime = reply.u32(), collectEndTime = reply.u32();
        reply.u8(); // whether it has been collected: then it isn't told of any more
        if (!kind || !reply.ok()) return;
        all.push_back(*kind);
        all.back().foundTime = now();
        all.back().closeTime = closeTime;
        all.back().collectEndTime = collectEndTime;
    });
    return all;
}

// Keeps what has been found, and says which levy or hunt is the newest; 0 = none.
uint16_t ZR_ExplorerManager::take(std::vector<ZR_ExplorerData> found)
{
    uint16_t newest = 0;
    for (auto& each : found) {
        // The id is read before the entry is moved away. With several levies or hunts in one
        // reply, the last one wins.
        if (each.hasYield()) newest = each.id;
        add(std::move(each));
    }
    return newest;
}

// Until the server has answered, what he finds is hidden.
void ZR_ExplorerManager::explore(const Question& question, Heard heard)
{
    isExploring = true;
    ask(
        Request(question), 60,
        [this, heard = std::move(heard)](SerBuffer& reply) {
            // Cleared before the reply is handled, so whoever reacts to the result already sees
            // exploring as over. The failure callback clears it too, else a lost reply would leave
            // finds hidden.
            isExploring = false;
            heard(reply);
        },
        [this] { isExploring = false; });
}

void ZR_ExplorerManager::cs_explore_one()
{
    static constexpr Refusal why[] = {{2, 10000272}, {3, 10000273}, {4, 10000274}, {5, 10000030}};
    explore(message::explore, [this](SerBuffer& reply) {
        // Both count as success. With 6 there was no room for a find, and a single number stands
        // where the list would be; it is read and dropped so that the experience after it is read
        // correctly.
        constexpr int found = 1, full = 6;
        const int result = readResult(reply, {found, full});
        if (reply.isRefusal) return tell(result, why, 10000271);

        Explored brought{.isFull = result == full};
        if (brought.isFull)
            reply.u16();
        else
            brought.yield = take(readFound(reply));
        brought.roleExp = reply.u32();
        reply.u32(); // what the generals learn isn't shown
        brought.coin = reply.u32();
        brought.crit = reply.u8();
        if (!reply.ok()) return;
        // Only a step that had room for a find counts towards the task.
        if (!brought.isFull) ZR_TaskManager::getInstance()->addTime(kTaskExplore);
        say(brought);
    });
}

void ZR_ExplorerManager::cs_explore_auto()
{
    static constexpr Refusal why[] = {{2, "探索次数不足"}, {Refusal::Other, "未知错误"}};
    // Taken before the request goes out, as the count may be lower by the time the reply comes.
    // With 8 left, the task advances by 8.
    const int steps = ZR_RoleData::getInstance()->discovery.left;
    explore(message::exploreOften, [this, steps](SerBuffer& reply) {
        if (!accepted(reply, why, {.boxTitle = "探索"})) return;
        Explored brought{.isAuto = true, .yield = take(readFound(reply))};
        brought.roleExp = reply.u32();
        reply.u32(); // what the generals learn isn't shown
        brought.coin = reply.u32();
        if (!reply.ok()) return;
        ZR_TaskManager::getInstance()->addTime(kTaskExplore, steps);
        say(brought);
    });
}

// At the start of the game. Levies and hunts of the last time wait for the lord to come home.
void ZR_ExplorerManager::sc_explore_list(SerBuffer& reply)
{
    m_found.clear();
    m_dungeons.clear();
    m_left.clear();
    // Finds from this list are marked as told, so takeNews doesn't announce them again. Levies and
    // hunts stay out of m_found for now, and so off the map, until cs_explore_collect_left has
    // learnt which of them are done.
    for (auto& found : readFound(reply)) {
        found.isShow = true;
        found.hasYield() ? m_left.push_back(std::move(found)) : add(std::move(found));
    }
}

// ---- Levies and treasure hunts.

// `then` hears which of them stay and which have been collected.
void ZR_ExplorerManager::collect(std::vector<ZR_ExplorerData> wanted, float patience, Collected then)
{
    // With nothing to collect no request goes out, and `then` is never called.
    if (wanted.empty()) return;
    Request request(message::collectAllFinds);
    request.u16(uint16_t(wanted.size()));
    for (const auto& each : wanted) request.u16(each.id);
    // The request is filled before `wanted` moves into the callback, which needs it to match the
    // ids. An id may come back more than once, and each time counts: if A and B were asked for and
    // the reply holds A, A, then B stays and A is collected twice.
    ask(request, patience, [wanted = std::move(wanted), then = std::move(then)](SerBuffer& reply) {
        const auto ids = reply.list(reply.u16(), &SerBuffer::u16);
        std::vector<ZR_ExplorerData> stay, collected;
        for (const auto& each : wanted) {
            const auto times = size_t(std::ranges::count(ids, each.id)); // he has come upon it
            if (times == 0) stay.push_back(each);
            collected.insert(collected.end(), times, each);
        }
        then(stay, collected);
    });
}

void ZR_ExplorerManager::cs_explore_collect_left()
{
    // The exchange empties m_left at once, so a second call finds nothing to ask for. What isn't
    // finished yet goes onto the map through add.
    collect(std::exchange(m_left, {}), 0, [this](const auto& stay, const auto& collected) {
        for (const auto& each : stay) add(each);
        std::vector<RewardTempleteValue> brought;
        for (const auto& each : collected) addReward(brought, each.yield);
        showRewards(std::move(brought), "奇遇所得");
    });
}

void ZR_ExplorerManager::cs_explore_auto_collect(
    std::function<void(const std::vector<ZR_ExplorerData>& collected)> then)
{
    // Works on a copy, so finds that aren't ready simply remain in m_found and the list of those
    // that stay can be ignored.
    auto wanted = m_found;
    std::erase_if(wanted, std::not_fn(&ZR_ExplorerData::hasYield));
    collect(std::move(wanted), patience, [this, then = std::move(then)](const auto&, const auto& collected) {
        for (const auto& each : collected) removeExplorerByChapterId(each.id);
        then(collected);
    });
}

// Whatever is answered about something that has gone meanwhile: the lord has heard of it. What the server has closed, or
// given already, leaves the map with its refusal.
void ZR_ExplorerManager::cs_explore_collect(uint16_t id, std::function<void(bool isCollected)> then)
{
    static constexpr Refusal why[] = {
        {2, "时间未到"}, {3, "此奇遇已经关闭"}, {4, "未知原因"}, {5, "已领取过"}};
    const float waits = then ? 0 : patience; // no wheel covers what he is reading about it
    ask(Request(message::collectFind).u16(id), waits, [=, this](SerBuffer& reply) {
        reply.u16(); // which find
        reply.u8();
        constexpr int done = 1, closed = 3, taken = 5;
        const int result = reply.u16();
        reply.isRefusal = result != done;
        if (!getExplorerDataByID(id)) return;
        if (result == done && !then) return collected(id);
        // Results 2 and 4 leave the find on the map, to be tried again. With 5, for example, it is
        // removed and the caller's `then` hears false, or without one the lord reads the refusal.
        if (result == done || result == closed || result == taken) removeExplorerByChapterId(id);
        then ? then(result == done) : tell(result, why, "失败");
    });
}

void ZR_ExplorerManager::collected(uint16_t id)
{
    // Copied because the removal below destroys the entry. The id must still be in m_found; both
    // callers check that first.
    const auto found = *getExplorerDataByID(id);
    removeExplorerByChapterId(id);
    if (found.type == ZR_ExplorerData::Levy)
        ZR_Message::toast(fillIn("恭喜主公，成功征收到银两：%d", found.yield.number));
    else
        showRewards({found.yield});
}

void ZR_ExplorerManager::cs_explore_finish(uint16_t id, Way way)
{
    static constexpr Refusal why[] = {
        {2, "时间未到"}, {3, "此奇遇已经关闭"}, {4, "资源不足"}, {5, "未知原因"}, {6, "已领取过"}};
    ask(Request(message::finishFind).u16(id).u8(way), patience, [=, this](SerBuffer& reply) {
        reply.u16(); // which find
        reply.u8();  // in which way
        constexpr int done = 1, closed = 3, taken = 6;
        const int result = readResult(reply, {done});
        const auto* found = getExplorerDataByID(id);
        if (!found) return;
        // This may erase the entry that `found` points to. That holds only because such results
        // leave on the next line, before `found` is used again.
        if (result == closed || result == taken) removeExplorerByChapterId(id);
        if (result != done) return tell(result, why, "失败");
        // Tokens and reputation are taken off the local records here; for gold nothing is changed.
        // Reputation stops at 0: 30 less a cost of 50 gives 0.
        if (way == Token) ItemManager::getInstance()->removeItemByTypeID(found->token(), found->costs[0]);
        if (way == Reputation) {
            auto* role = ZR_RoleData::getInstance();
            role->reputation = std::max(0, role->reputation - found->costs[1]);
            role->changed();
        }
        // Last, since it erases the entry from which the costs were just read.
        collected(id);
    });
}

void ZR_ExplorerManager::cs_explore_giveup(uint16_t id)
{
    static constexpr Refusal why[] = {{2, "失败"}, {3, "不能放弃"}};
    ask(Request(message::giveUpFind).u16(id), patience, [this, id](SerBuffer& reply) {
        if (accepted(reply, why, {.boxTitle = "放弃"})) removeExplorerByChapterId(id);
    });
}

// ---- Encounters with battles of their own.

const std::vector<ZR_ExpDungeonData>* ZR_ExplorerManager::getDungeonArrayByChapterID(uint16_t id) const
{
    const auto known = m_dungeons.find(id);
    return known == m_dungeons.end() ? nullptr : &known->second;
}

void ZR_ExplorerManager::cs_explore_dungeons(uint16_t id)
{
    // The names are read from the table once and kept. They must be there before the reply, which
    // sc_explore_dungeons drops if it knows no battles for this encounter.
    if (auto& dungeons = m_dungeons[id]; dungeons.empty())
        eachRow(fillIn("xml/chapter/chapter_%d.xml", id), [&](Row row) {
            dungeons.push_back({.id = uint16_t(row.number("ID")), .name = std::string(row["Name"])});
        });
    ask(Request(message::findBattles).u16(id), patience);
}

void ZR_ExplorerManager::sc_explore_dungeons(SerBuffer& reply)
{
    const auto known = m_dungeons.find(reply.u16());
    if (known == m_dungeons.end() || known->second.empty()) return;
    auto& dungeons = known->second;
    dungeons.front().isCanTouch = true;

    // `next` ends up as the place after the last battle won, counted in the reply's order, which
    // has to match the table's. Scores 3, 2, 0 give next = 2, so the third battle gets the state
    // sent at the end. If none is won it is the first; if all are won, next equals the size and
    // nothing is written.
    size_t index = 0, next = 0;
    reply.each(reply.u16(), [&](SerBuffer& reply) {
        const auto dungeon = std::ranges::find(dungeons, reply.u16(), &ZR_ExpDungeonData::id);
        const int score = reply.u8();
        // Counted before the skip, so a battle that isn't in the table still takes up its place.
        ++index;
        if (dungeon == dungeons.end() || !reply.ok()) return;
        dungeon->bestScore = score;
        if (score == 0) return;
        dungeon->state = 0;
        next = index;
    });
    const int state = reply.u8();
    if (reply.ok() && next < dungeons.size()) dungeons[next].state = state;
}
