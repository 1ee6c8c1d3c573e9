#pragma once

#include "core/Store.h"

#include <deque>
#include <map>

// An achievement as the table has it.
struct AchieveStaticData {
    std::string title, detail;
    int score = 0;       // what it takes
    int page = 0;        // of the window: all, the lord, fights, things, others
    uint16_t reward = 0; // an item
    int rewardnum = 0;
};

// How far the lord has come with one.
struct AchieveData {
    enum State : uint8_t { InProgress = 0, Finished = 1, Rewarded = 3 };
    int id = 0;
    uint32_t progress = 0;
    uint8_t state = InProgress;
};

// Long-term goals, and what has been reached of them.
class AchieveManager : public Store<AchieveManager>
{
public:
    AchieveManager();

    const AchieveStaticData* getStaticData(int id) const; // null when the table lacks it
    std::vector<AchieveData> ofPage(int page) const;      // rewarded ones first, then those that wait for it
    int getActivedAchieveNumber(int page) const;          // rewards that can be taken there
    int getTotolAchieveNumber() const;                    // and everywhere

    std::deque<AchieveData> news; // what he has achieved and hasn't been told yet

    void getAchieveListsFromServer();
    void loginCheckAchieve(); // the lord has come home
    void getReward(const AchieveData& achieve);

private:
    void sc_achieve_list(SerBuffer& reply);
    void sc_achieve_changed(SerBuffer& reply);
    int pageOf(int id) const;

    std::map<int, AchieveStaticData> m_table;
    std::map<int, AchieveData> m_achieves;
};
