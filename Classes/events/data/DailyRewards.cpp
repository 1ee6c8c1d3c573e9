/*
 * Keeps the reward tables of five kinds and works out for each kind what the player can fetch now.
 * Title, day and level rest on the states in m_states, while guild and newcomer have members of
 * their own, set by separate messages; now() brings them together. The other queries build on
 * now() and find(). Fetching goes through draw(), which updates the state from the reply and hands
 * the rewards from the table to its caller.
 */
#include "events/data/DailyRewards.h"

#include "events/data/Messages.h"
#include "player/data/ZR_RoleData.h"
#include "raids/data/Messages.h"

#include "core/text/Tables.h"

#include <algorithm>

// How it stands with his guild's, as the server tells it.
enum { GuildWaits = 1, GuildTaken, NoGuild };

// Each row becomes one reward and its child rows the parts of it. The key is passed in because the
// tables name their number differently.
static std::vector<RewardTemplete> rewardsOf(std::string_view table, std::string_view key)
{
    std::vector<RewardTemplete> rewards;
    eachRow(table, [&](Row row) {
        RewardTemplete& reward = rewards.emplace_back();
        reward.id = uint8_t(row.number(key));
        for (Row part : row)
            reward.rewards.push_back({uint8_t(part.number("type")), uint16_t(part.number("value")),
                                      uint32_t(part.number("number"))});
    });
    return rewards;
}

DailyRewards::DailyRewards()
    : m_rewards{{DailyRewardValue::Title, rewardsOf("xml/item/reward_title.xml", "Id")},
                {DailyRewardValue::Daily, rewardsOf("xml/item/reward_daily.xml", "id")},
                {DailyRewardValue::Level, rewardsOf("xml/item/reward_level.xml", "Id")},
                {DailyRewardValue::Guild, rewardsOf("xml/item/reward_family.xml", "level")},
                {DailyRewardValue::Newcomer, rewardsOf("xml/item/reward_newhand.xml", "day")}}
{
    on(newDay, &DailyRewards::cs_daily_get_list);
    on(message::dailyRewards, &DailyRewards::sc_daily_get_list);
    on(message::dailyRewardsChanged, [this](SerBuffer& reply) {
        m_guildState = reply.u8();
        m_guildLevel = reply.u8();
    });
    on(message::dailyRewardReady, [this](SerBuffer& reply) {
        m_newcomerWaits = reply.u8() == 1;
        m_newcomerDay = reply.u8();
    });
}

const std::vector<RewardTemplete>& DailyRewards::all(int type) const
{
    // Static, so that the reference returned for an unknown type stays valid.
    static const std::vector<RewardTemplete> none;
    const auto rewards = m_rewards.find(type);
    return rewards == m_rewards.end() ? none : rewards->second;
}

const RewardTemplete* DailyRewards::find(int type, int id) const
{
    if (type == DailyRewardValue::Daily) return ofDay(id);
    const auto& rewards = all(type);
    const auto found = std::ranges::find(rewards, id, &RewardTemplete::id);
    if (found != rewards.end()) return &*found;
    // With a table that ends at 10, a guild of level 12 gets the reward of 10. This relies on the
    // last row having the highest number.
    const bool isBeyond = type == DailyRewardValue::Guild && !rewards.empty() && id > rewards.back().id;
    return isBeyond ? &rewards.back() : nullptr;
}

// His pay may still be that of an older title.
const RewardTemplete* DailyRewards::next(int type) const
{
    if (type == DailyRewardValue::Daily) return ofDay(now(type).value + 1);
    // Looks for exactly the following number: at 4 it wants 5, and a table without a 5 gives null.
    const int reached = type == DailyRewardValue::Title ? ZR_RoleData::getInstance()->title : now(type).value;
    const auto& rewards = all(type);
    const auto next = std::ranges::find(rewards, reached + 1, &RewardTemplete::id);
    return next == rewards.end() ? nullptr : &*next;
}

// Whoever has come for thirty days goes round and round through the rewards that follow.
const RewardTemplete* DailyRewards::ofDay(int day) const
{
    constexpr int once = 30;
    const auto& days = all(DailyRewardValue::Daily);
    const int count = int(days.size());
    if (count == 0) return nullptr;
    int place = std::max(day - 1, 0);
    // With 40 rows, day 45 has place 44, which becomes 30 + 14 % 10 = 34, the 35th row. A table of
    // thirty rows or fewer has nothing to go round in, and the count there must not become a
    // divisor of zero or less; later days then stay at the last row.
    if (place >= count && count > once) place = once + (place - once) % (count - once);
    return &days[size_t(std::min(place, count - 1))];
}

bool DailyRewards::hasGuild() const { return m_guildLevel != 0 && m_guildState != NoGuild; }

bool DailyRewards::isNewcomer() const { return m_newcomerDay <= 10; }

int DailyRewards::waiting() const
{
    return int(std::ranges::count_if(m_rewards, [this](auto& kind) { return waits(kind.first); }));
}

bool DailyRewards::waits(int type) const
{
    const DailyRewardValue reward = now(type);
    // The table must have the reward too, so a number it doesn't know isn't announced as waiting.
    return reward.isGet == DailyRewardValue::Waits && find(type, reward.value);
}

DailyRewardValue DailyRewards::now(int type) const
{
    using enum DailyRewardValue::State;
    const auto kind = uint8_t(type);
    if (type == DailyRewardValue::Guild)
        return {kind, uint8_t(m_guildLevel), m_guildState == GuildWaits ? Waits : Taken};
    if (type == DailyRewardValue::Newcomer)
        return {kind, uint8_t(m_newcomerDay), m_newcomerWaits ? Waits : Taken};

    // Until the server has named this kind, it counts as still to come and points to the first
    // reward of its table.
    DailyRewardValue reward{kind};
    const auto told = std::ranges::find(m_states, kind, &DailyRewardValue::type);
    if (told != m_states.end())
        reward = *told;
    else if (!all(type).empty())
        reward.value = all(type).front().id;
    return type == DailyRewardValue::Level ? nextLevel(reward) : reward;
}

// The server names the last one that he has fetched, or the next one, and doesn't know when he reaches it.
DailyRewardValue DailyRewards::nextLevel(DailyRewardValue level) const
{
    using enum DailyRewardValue::State;
    if (level.isGet == Waits) return level;
    const auto& rewards = all(DailyRewardValue::Level);
    // After a taken one the first higher number is wanted, otherwise the same number. With rewards
    // at 10, 20 and 30, and 10 taken, a lord of level 25 has 20 waiting; at level 15 it is still
    // to come. The rows must ascend for the first match to be the nearest.
    const auto next = std::ranges::find_if(rewards, [&](auto& reward) {
        return level.isGet == Taken ? reward.id > level.value : reward.id == level.value;
    });
    // Nothing follows, so the last one stays as it is, still marked as taken.
    if (next == rewards.end()) return level;
    level.value = next->id;
    level.isGet = next->id <= ZR_RoleData::getInstance()->level ? Waits : ToCome;
    return level;
}

bool DailyRewards::isTaken(int level) const
{
    const DailyRewardValue next = now(DailyRewardValue::Level);
    // While a further reward exists, now() names that one, so just the levels below it are taken.
    // When the last has been fetched, now() names the last itself, and it counts as well.
    return next.isGet == DailyRewardValue::Taken ? level <= next.value : level < next.value;
}

void DailyRewards::cs_daily_get_list() { Request(message::dailyRewards).send(); }

static DailyRewardValue readState(SerBuffer& reply) { return {reply.u8(), reply.u8(), reply.u8()}; }

void DailyRewards::sc_daily_get_list(SerBuffer& reply)
{
    m_states = reply.list(reply.u16(), readState);
    const bool isOpen = ZR_RoleData::getInstance()->isOpen(Feature::ChangBan);
    if (!m_states.empty() && isOpen) Request(message::changban).send(); // how he stands at Changban
}

void DailyRewards::cs_daily_draw(uint8_t type)
{
    draw(type, [](const auto& rewards) { showRewards(rewards); });
}

std::vector<uint8_t> DailyRewards::today() const
{
    // Level and newcomer rewards are left out here and have to be fetched one by one with
    // cs_daily_draw().
    std::vector<uint8_t> kinds{DailyRewardValue::Title, DailyRewardValue::Daily, DailyRewardValue::Guild};
    std::erase_if(kinds, [this](uint8_t type) { return !waits(type); });
    return kinds;
}

bool DailyRewards::cs_daily_draw_all()
{
    const auto kinds = today();
    if (!kinds.empty()) drawAll(kinds);
    // Tells whether requests were begun, not whether they succeeded; the answers come later.
    return !kinds.empty();
}

// One after the other, and then he hears of them all. When one isn't answered in time he hears of those before it, and of
// the others when they come.
void DailyRewards::drawAll(std::vector<uint8_t> kinds)
{
    // The exchange empties m_fetched while telling, so the next round doesn't repeat these
    // rewards.
    const auto tell = [this] { say(std::exchange(m_fetched, {})); };
    if (kinds.empty()) return tell();
    const uint8_t type = kinds.front();
    kinds.erase(kinds.begin());
    // Holds its own copy of the kinds that remain. From title, day and guild, the title's answer
    // starts day and guild, the day's answer starts the guild, and the guild's finds the list
    // empty and tells of all.
    const auto drawn = [this, kinds](const auto& rewards) {
        m_fetched.rewards.insert(m_fetched.rewards.end(), rewards.begin(), rewards.end());
        drawAll(kinds);
    };
    draw(type, drawn, tell);
}

void DailyRewards::draw(uint8_t type, Drawn drawn, std::function<void()> givenUp)
{
    static constexpr Refusal why[] = {{Refusal::Other, "领取失败"}};
    const auto answered = [this, drawn = std::move(drawn)](SerBuffer& reply) {
        // A refusal leaves type 0, which no kind uses. The callback still runs, with no rewards,
        // because drawAll() goes on to the next kind from there.
        const DailyRewardValue state = accepted(reply, why) ? readState(reply) : DailyRewardValue{};
        if (!reply.ok() || state.type == 0) return drawn({});
        // The old entry goes first, so that the kind has one state and now() can't find an
        // outdated one.
        std::erase_if(m_states, [&](auto& old) { return old.type == state.type; });
        m_states.push_back(state);
        // now() doesn't look into m_states for these two kinds, so their own members must change
        // too, or they would go on waiting.
        if (state.type == DailyRewardValue::Guild) m_guildState = GuildTaken;
        if (state.type == DailyRewardValue::Newcomer) m_newcomerWaits = false;
        // The reply names the reward by number; what it contains comes from the table. A number
        // that isn't there gives an empty list.
        const RewardTemplete* reward = find(state.type, state.value);
        drawn(reward ? reward->rewards : std::vector<RewardTempleteValue>());
    };
    ask(Request(message::takeDailyReward).u8(type), 30, answered, std::move(givenUp));
}
