#include "events/data/ZR_KingTreasuresEventManager.h"

#include "core/net/SocketClient.h"
#include "player/data/ZR_RoleData.h"

#include <algorithm>

namespace {

void refresh(uint16_t id) { Request(id).send(); }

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
    on(newDay, [this](SerBuffer&) {
        if (getIsOpen()) refresh(13001); // there may be free searches again
    });
    on(13003, &Self::sc_treaHouse_get_list);
    on(13005, &Self::sc_treaHouse_is_open);
    on(13007, &Self::sc_treaHouse_explore_one);
    on(13010, &Self::sc_treaHouse_explore_ten);
    on(13012, &Self::sc_treaHouse_refresh);
    on(13014, &Self::sc_treaHouse_open_base_box);
    on(13017, &Self::sc_treaHouse_get_rankInfo);
    on(13019, &Self::sc_treaHouse_get_rank_Reward);
    on(13021, &Self::sc_treaHouse_get_baseBoxRewardInfo);
    on(13024, [](SerBuffer&) { refresh(13016); }); // searching is over, and the ranking settled
}

void ZR_KingTreasuresEventManager::cs_treaHouse_is_open() { refresh(13004); }
void ZR_KingTreasuresEventManager::cs_treaHouse_explore_one() { Request(13006).sendAndWait(15); }
void ZR_KingTreasuresEventManager::cs_treaHouse_refresh() { Request(13011).sendAndWait(15); }
void ZR_KingTreasuresEventManager::cs_treaHouse_get_rankInfo() { Request(13016).sendAndWait(15); }
void ZR_KingTreasuresEventManager::cs_treaHouse_get_rank_Reward() { Request(13018).sendAndWait(15); }

// Free ones are used up first; the others count as many points as the gold pays for.
void ZR_KingTreasuresEventManager::cs_treaHouse_explore_ten()
{
    m_freeBeforeTen = freeTimes;
    freeTimes = std::max(freeTimes - 10, 0);
    m_paidOfTen = oneTimeNeedGold > 0 ? std::min(10, ZR_RoleData::getInstance()->gold / oneTimeNeedGold) : 0;
    Request(13009).sendAndWait(15);
}

void ZR_KingTreasuresEventManager::cs_treaHouse_open_base_box(size_t chest)
{
    m_askedChest = chest;
    Request(13013).u8(uint8_t(chest + 1)).sendAndWait(15);
}

bool ZR_KingTreasuresEventManager::getIsOpen() const
{
    return m_isOpen && SocketClient::getInstance()->getServerTime() < endTime;
}

bool ZR_KingTreasuresEventManager::getRewardStage() const
{
    return stopTime <= SocketClient::getInstance()->getServerTime();
}

float ZR_KingTreasuresEventManager::progress() const
{
    const size_t reached = std::min(boxProgress, chests.size());
    float chestsPassed = float(reached);
    if (reached < chests.size()) {
        const uint32_t from = reached > 0 ? chests[reached - 1].score : 0, to = chests[reached].score;
        if (self.score > from && to > from)
            chestsPassed += std::min(float(self.score - from) / float(to - from), 1.f);
    }
    return chestsPassed * 100 / float(chests.size());
}

void ZR_KingTreasuresEventManager::lay(const p_treaHouse_card& card)
{
    if (card.pos >= 1 && card.pos <= board.size()) board[card.place()] = card;
}

std::vector<p_treaHouse_card> ZR_KingTreasuresEventManager::takeSearch()
{
    if (searches.empty()) return {};
    const auto search = std::move(searches.front());
    searches.pop_front();
    for (const auto& card : search.laid) lay(card);
    return search.gained;
}

void ZR_KingTreasuresEventManager::readOpened(SerBuffer& reply)
{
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
        std::erase_if(search.gained, [this](auto& card) { return card.pos < 1 || card.pos > board.size(); });
        if (!search.gained.empty()) searches.push_back(std::move(search));
    });
}

void ZR_KingTreasuresEventManager::sc_treaHouse_is_open(SerBuffer& reply)
{
    m_isOpen = reply.u8() == 1;
    if (!m_isOpen) return;
    for (const uint16_t id : {13001, 13016, 13020}) refresh(id);
}

void ZR_KingTreasuresEventManager::sc_treaHouse_get_list(SerBuffer& reply)
{
    enum { Searching = 1, Closed, Rewarding };
    const int state = reply.u8();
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

void ZR_KingTreasuresEventManager::sc_treaHouse_explore_one(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{2, "活动未开启"}, {3, "元宝不足或次数不足"}, {4, "不是活动时间"}};
    if (!accepted(reply, why)) return;
    readSearches(reply);
    freeTimes = std::max(freeTimes - 1, 0);
    ++self.score;
}

void ZR_KingTreasuresEventManager::sc_treaHouse_explore_ten(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{2, "活动未开启"}, {3, "元宝不足"}, {4, "不是活动时间"}};
    if (!accepted(reply, why)) {
        freeTimes = m_freeBeforeTen;
        return;
    }
    reply.u8(); // unused
    readSearches(reply);
    self.score += uint32_t(m_paidOfTen);
    refresh(13016); // he may have passed others
}

void ZR_KingTreasuresEventManager::sc_treaHouse_refresh(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{2, "活动未开启"}, {3, "银两不足"}, {4, "不是活动时间"}};
    if (!accepted(reply, why)) return;
    const size_t count = reply.u16();
    if (count > board.size()) return;
    for (const auto& card : reply.list(count, p_treaHouse_card::read)) lay(card);
}

void ZR_KingTreasuresEventManager::sc_treaHouse_open_base_box(SerBuffer& reply)
{
    static constexpr Refusal why[] = {{2, "活动未开启"}, {3, "不满足打开下一个箱子的条件"}};
    if (!accepted(reply, why)) return;
    readOpened(reply);
    showRewards(chests[m_askedChest].prize);
}

void ZR_KingTreasuresEventManager::sc_treaHouse_get_rankInfo(SerBuffer& reply)
{
    if (!accepted(reply)) return;
    isPrizeTaken = reply.u8() == 1;
    self = readRanker(reply);
    constexpr size_t most = 20;
    const size_t count = reply.u16();
    if (count <= most) leaders = reply.list(count, readRanker);
}

void ZR_KingTreasuresEventManager::sc_treaHouse_get_rank_Reward(SerBuffer& reply)
{
    static constexpr Refusal why[] = {
        {2, "未到领奖时间"}, {3, "活动未开启"}, {4, "不满足领奖条件"}, {5, "奖励已领取"}};
    if (!accepted(reply, why)) return;
    self.rank = reply.u8();
    isPrizeTaken = true;
    showRewards(readRewards(reply));
}

void ZR_KingTreasuresEventManager::sc_treaHouse_get_baseBoxRewardInfo(SerBuffer& reply)
{
    reply.each(reply.u16(), [this](SerBuffer& reply) {
        const size_t number = reply.u8();
        const uint32_t score = reply.u32();
        auto prize = readRewards(reply);
        if (number < 1 || number > chests.size()) return;
        chests[number - 1].score = score;
        chests[number - 1].prize = std::move(prize);
    });
}
