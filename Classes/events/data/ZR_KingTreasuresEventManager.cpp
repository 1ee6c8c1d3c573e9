/*
 * Plays the treasure house from the server's messages: a ring of 16 places, five chests and a
 * ranking. Hearing that the house is open sets off three further questions, for the ring, the
 * ranking and the chests. Search answers don't change the board at once; they wait in searches
 * until takeSearch() hands them out one by one and lays what they leave. Score and free searches
 * are counted on locally after a search, until the server's ranking and list replace them.
 */
#include "events/data/ZR_KingTreasuresEventManager.h"

#include "events/data/Messages.h"

#include "core/net/SocketClient.h"
#include "player/data/ZR_RoleData.h"

#include <algorithm>

namespace {

constexpr float patience = 15;

EventRanker readRanker(SerBuffer& reply)
{
    EventRanker lord;
    reply.u8(); // unused
    lord.rank = reply.u16();
    lord.score = reply.u32();
    lord.name = reply.text();
    lord.rewards = readRewards(reply);
    return lord;
}

}

p_treaHouse_card p_treaHouse_card::read(SerBuffer& reply)
{
    constexpr uint16_t currencies[] = {currency::gold, currency::silver, currency::reputation,
                                       currency::lordExp, currency::generalExp};
    p_treaHouse_card card{reply.u8(), reply.u8(), {}};
    const int kind = reply.u8(), count = reply.u8();
    const uint32_t value = reply.u32();
    // For a general or an item, value is its id and count the number. For a currency, value is the
    // amount and count isn't used: kind 4 with value 5000 is 5000 silver. Another kind leaves the
    // reward at its default, but all fields have been read by then, so the next card starts in the
    // right place.
    if (kind == 1 || kind == 2)
        card.reward = {kind == 1 ? RewardTempleteValue::General : RewardTempleteValue::Item, uint16_t(value),
                       uint32_t(count)};
    else if (kind >= 3 && kind <= 7)
        card.reward = {RewardTempleteValue::Item, currencies[kind - 3], value};
    return card;
}

ZR_KingTreasuresEventManager::ZR_KingTreasuresEventManager()
{
    using Self = ZR_KingTreasuresEventManager;
    on(newDay, [this] {
        if (getIsOpen()) Request(message::treasures).send(); // there may be free searches again
    });
    on(message::treasures, &Self::sc_treaHouse_get_list);
    on(message::treasureHouse, &Self::sc_treaHouse_is_open);
    on(message::searchRanking, &Self::sc_treaHouse_get_rankInfo);
    on(message::chestRewards, &Self::sc_treaHouse_get_baseBoxRewardInfo);
    on(message::searchOver, [] { Request(message::searchRanking).send(); }); // which is settled now
}

void ZR_KingTreasuresEventManager::cs_treaHouse_is_open() { Request(message::treasureHouse).send(); }
void ZR_KingTreasuresEventManager::cs_treaHouse_get_rankInfo()
{
    ask(Request(message::searchRanking), patience);
}

bool ZR_KingTreasuresEventManager::getIsOpen() const
{
    return m_isOpen && SocketClient::getInstance()->getServerTime() < endTime;
}

bool ZR_KingTreasuresEventManager::getRewardStage() const
{
    // Stays true after endTime as well; whether the house is still open is for getIsOpen() to say.
    return stopTime <= SocketClient::getInstance()->getServerTime();
}

float ZR_KingTreasuresEventManager::progress() const
{
    const size_t reached = std::min(boxProgress, chests.size());
    float chestsPassed = float(reached);
    // With chests at 10, 30, 60, 100 and 150 points, two reached and a score of 45, this adds 15 /
    // 30 to 2, and 2.5 of 5 is 50 percent.
    if (reached < chests.size()) {
        const uint32_t from = reached > 0 ? chests[reached - 1].score : 0, to = chests[reached].score;
        // A chest not told yet has score 0; to > from then keeps the subtraction from wrapping and
        // the divisor from being 0.
        if (self.score > from && to > from)
            chestsPassed += std::min(float(self.score - from) / float(to - from), 1.f);
    }
    return chestsPassed * 100 / float(chests.size());
}

void ZR_KingTreasuresEventManager::lay(const p_treaHouse_card& card)
{
    // For pos 0 place() would wrap to a huge index, so pos is checked before it is used.
    if (card.pos >= 1 && card.pos <= board.size()) board[card.place()] = card;
}

std::vector<p_treaHouse_card> ZR_KingTreasuresEventManager::takeSearch()
{
    if (searches.empty()) return {};
    const auto search = std::move(searches.front());
    searches.pop_front();
    // Laid out only now, so the board doesn't give away what a search leaves before someone takes
    // it.
    for (const auto& card : search.laid) lay(card);
    return search.gained;
}

void ZR_KingTreasuresEventManager::readOpened(SerBuffer& reply)
{
    // The message names just the opened chests, so the others must be cleared first.
    for (auto& chest : chests) chest.isOpened = false;
    reply.each(reply.u16(), [this](SerBuffer& reply) {
        const size_t number = reply.u8();
        reply.u8(); // unused
        if (number >= 1 && number <= chests.size()) chests[number - 1].isOpened = true;
    });
}

// Nothing lies or is won outside the ring.
void ZR_KingTreasuresEventManager::readSearches(SerBuffer& reply)
{
    boxProgress = reply.u8();
    reply.each(reply.u16(), [this](SerBuffer& reply) {
        p_treaHouse_card_oneTime search;
        search.gained = reply.list(reply.u16(), p_treaHouse_card::read);
        search.laid = reply.list(reply.u16(), p_treaHouse_card::read);
        // A search left with nothing gained isn't queued, and what it would have laid is dropped
        // with it. Laid cards are checked later, in lay().
        std::erase_if(search.gained, [this](auto& card) { return card.pos < 1 || card.pos > board.size(); });
        if (!search.gained.empty()) searches.push_back(std::move(search));
    });
}

void ZR_KingTreasuresEventManager::sc_treaHouse_is_open(SerBuffer& reply)
{
    m_isOpen = reply.u8() == 1;
    if (!m_isOpen) return;
    for (const auto& question : {message::treasures, message::searchRanking, message::chestRewards})
        Request(question).send();
}

void ZR_KingTreasuresEventManager::sc_treaHouse_get_list(SerBuffer& reply)
{
    enum { Searching = 1, Closed, Rewarding };
    const int state = reply.u8();
    // Rewarding counts as open too; an unknown state leaves the flag alone.
    if (state == Searching || state == Rewarding) m_isOpen = true;
    if (state == Closed) m_isOpen = false;
    freeTimes = reply.u8();
    boxProgress = reply.u8();
    readOpened(reply);
    endTime = reply.u32();
    for (const auto& card : reply.list(reply.u16(), p_treaHouse_card::read)) lay(card);
    oneTimeNeedGold = reply.u16();
    refreshNeedCoin = reply.u16();
    stopTime = reply.u32();
}

void ZR_KingTreasuresEventManager::cs_treaHouse_explore_one()
{
    static constexpr Refusal why[] = {{2, "活动未开启"}, {3, "元宝不足或次数不足"}, {4, "不是活动时间"}};
    ask(Request(message::search), patience, [this](SerBuffer& reply) {
        if (!accepted(reply, why)) return;
        readSearches(reply);
        freeTimes = std::max(freeTimes - 1, 0);
        // One search adds one point, free or not, and no ranking is asked for here.
        ++self.score;
    });
}

// Free ones are used up first; the others count as many points as the gold pays for.
void ZR_KingTreasuresEventManager::cs_treaHouse_explore_ten()
{
    static constexpr Refusal why[] = {{2, "活动未开启"}, {3, "元宝不足"}, {4, "不是活动时间"}};
    const int gold = ZR_RoleData::getInstance()->gold;
    // Taken from the gold before the question goes out: 350 gold at 50 each pays for 7, 1000 for
    // the full 10. A price of 0, not told yet, gives 0 instead of a division by it.
    const int paid = oneTimeNeedGold > 0 ? std::min(10, gold / oneTimeNeedGold) : 0;
    ask(Request(message::searchTen), patience, [this, paid](SerBuffer& reply) {
        if (!accepted(reply, why)) return;
        reply.u8(); // unused
        readSearches(reply);
        freeTimes = std::max(freeTimes - 10, 0);
        // Provisional: the ranking asked for next brings the server's own score.
        self.score += uint32_t(paid);
        Request(message::searchRanking).send(); // he may have passed others
    });
}

void ZR_KingTreasuresEventManager::cs_treaHouse_refresh()
{
    static constexpr Refusal why[] = {{2, "活动未开启"}, {3, "银两不足"}, {4, "不是活动时间"}};
    ask(Request(message::newTreasures), patience, [this](SerBuffer& reply) {
        if (!accepted(reply, why)) return;
        const size_t count = reply.u16();
        // With more cards than places the whole answer is left unread and the board stays.
        if (count > board.size()) return;
        for (const auto& card : reply.list(count, p_treaHouse_card::read)) lay(card);
    });
}

void ZR_KingTreasuresEventManager::cs_treaHouse_open_base_box(size_t chest)
{
    static constexpr Refusal why[] = {{2, "活动未开启"}, {3, "不满足打开下一个箱子的条件"}};
    // Callers count chests from 0, the server from 1. The number must be below 5, as it indexes
    // chests when the answer comes.
    ask(Request(message::openChest).u8(uint8_t(chest + 1)), patience, [this, chest](SerBuffer& reply) {
        if (!accepted(reply, why)) return;
        readOpened(reply);
        // The prize shown is the one heard earlier through chestRewards, not a part of this
        // answer.
        showRewards(chests[chest].prize);
    });
}

void ZR_KingTreasuresEventManager::cs_treaHouse_get_rank_Reward()
{
    static constexpr Refusal why[] = {
        {2, "未到领奖时间"}, {3, "活动未开启"}, {4, "不满足领奖条件"}, {5, "奖励已领取"}};
    ask(Request(message::takeSearchReward), patience, [this](SerBuffer& reply) {
        if (!accepted(reply, why)) return;
        self.rank = reply.u8();
        isPrizeTaken = true;
        showRewards(readRewards(reply));
    });
}

void ZR_KingTreasuresEventManager::sc_treaHouse_get_rankInfo(SerBuffer& reply)
{
    if (readResult(reply) != 1) return;
    isPrizeTaken = reply.u8() == 1;
    self = readRanker(reply);
    constexpr size_t most = 20;
    const size_t count = reply.u16();
    // A longer list is ignored and the old leaders stay, while self is already new.
    if (count <= most) leaders = reply.list(count, readRanker);
}

void ZR_KingTreasuresEventManager::sc_treaHouse_get_baseBoxRewardInfo(SerBuffer& reply)
{
    reply.each(reply.u16(), [this](SerBuffer& reply) {
        const size_t number = reply.u8();
        const uint32_t score = reply.u32();
        auto prize = readRewards(reply);
        // Checked after the prize is read, so that a wrong number doesn't shift the entries behind
        // it.
        if (number < 1 || number > chests.size()) return;
        chests[number - 1].score = score;
        chests[number - 1].prize = std::move(prize);
    });
}
