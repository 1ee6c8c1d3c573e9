#pragma once

#include "core/Store.h"

#include <map>

// How far the lord has come with an achievement.
struct AchieveData {
    enum State : uint8_t { InProgress = 0, Finished = 1, Rewarded = 3 };
    uint32_t progress = 0;
    uint8_t state = InProgress;
};

// Long-term goals, and what has been reached of them. Each change posts "RefreshAchieveNumber".
class AchieveManager : public Store<AchieveManager>
{
public:
    AchieveManager();

    int getTotolAchieveNumber() const; // rewards that can be taken

    void getAchieveListsFromServer();
    void loginCheckAchieve(); // the lord has come home

private:
    void sc_achieve_list(SerBuffer& reply);
    void sc_achieve_changed(SerBuffer& reply);

    std::map<int, AchieveData> m_achieves;
};
