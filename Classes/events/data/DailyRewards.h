#pragma once

#include "core/RewardTempleteValue.h"
#include "core/Store.h"

#include <map>

// What there is for one day, title or level, by its number.
struct RewardTemplete {
    uint8_t id = 0;
    std::vector<RewardTempleteValue> rewards;
};

// How it stands with the rewards of one kind.
struct DailyRewardValue {
    enum Type : uint8_t { Title = 1, Daily = 2, Level = 3, Guild = 4, Newcomer = 5 };
    enum State : uint8_t { Waits = 0, Taken = 1, ToCome = 2 };

    uint8_t type = 0;
    uint8_t value = 0; // the number of the reward
    uint8_t isGet = ToCome;
};

// What one tap has fetched: the main scene tells of it.
struct DayFetched {
    std::vector<RewardTempleteValue> rewards;
    auto& gains() const { return rewards; }
};

// The rewards that come again and again: for each day, for the lord's title and his level, from his guild, and for a
// newcomer's first ten days.
class DailyRewards : public Store<DailyRewards>
{
public:
    DailyRewards();

    int waiting() const; // how many kinds have one to fetch
    bool waits(int type) const;
    std::vector<uint8_t> today() const;   // kinds that cs_daily_draw_all() fetches
    DailyRewardValue now(int type) const; // the one that he sees: to be fetched, the next, or the last
    bool isTaken(int level) const;        // its reward
    bool hasGuild() const;
    bool isNewcomer() const;

    const std::vector<RewardTemplete>& all(int type) const;
    // Null when there is none. A day always has one, and a guild beyond the table the last.
    const RewardTemplete* find(int type, int id) const;
    const RewardTemplete* next(int type) const; // for another day, or when he or his guild has risen

    void cs_daily_get_list();
    void cs_daily_draw(uint8_t type);
    bool cs_daily_draw_all(); // for the day, the title and from the guild; false when nothing waits

private:
    void sc_daily_get_list(SerBuffer& reply);
    using Drawn = std::function<void(const std::vector<RewardTempleteValue>& rewards)>;
    void draw(uint8_t type, Drawn drawn, std::function<void()> givenUp = {});
    void drawAll(std::vector<uint8_t> kinds);
    DailyRewardValue nextLevel(DailyRewardValue level) const;
    const RewardTemplete* ofDay(int day) const;

    std::vector<DailyRewardValue> m_states;
    DayFetched m_fetched; // and not told yet
    int m_guildState = 0, m_guildLevel = 0;
    bool m_newcomerWaits = false;
    int m_newcomerDay = 0;
    std::map<int, std::vector<RewardTemplete>> m_rewards; // by type
};
