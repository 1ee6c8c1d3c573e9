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
    enum Type : uint8_t { Title = 1, Daily = 2, Level = 3, Guild = 4 };

    uint8_t type = 0;
    uint8_t value = 0; // the number of the reward
    uint8_t isGet = 0; // 0: it waits to be fetched
};

// The rewards that the lord can fetch: for each day, for his title and his level, and from his guild.
class DailyRewards : public Store<DailyRewards>
{
public:
    DailyRewards();

    int waiting() const; // for the day, the title and from the guild
    bool levelRewardWaits() const;
    bool newcomerRewardWaits = false;
    bool fetchesAll = false; // with one tap; the main scene tells of them together

    const RewardTemplete* find(int type, int id) const; // null when there is none

    void cs_daily_get_list();
    void cs_daily_draw(uint8_t type);

private:
    void sc_daily_get_list(SerBuffer& reply);
    void sc_daily_draw(SerBuffer& reply);
    bool guildRewardWaits() const;

    std::vector<DailyRewardValue> m_states;
    int m_guildState = 0, m_guildLevel = 0;
    std::map<int, std::vector<RewardTemplete>> m_rewards; // by type
};
