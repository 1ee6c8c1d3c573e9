#pragma once

#include "core/RewardTempleteValue.h"
#include "core/Store.h"

#include <map>

// The deeds that tasks count. Whoever hears the server's yes to one counts it: addTime(kTaskPvp).
enum TaskType {
    kTaskDungeon = 1, // a won fight of the campaign, or each sweep
    kTaskExplore,
    kTaskPvp,
    kTaskPlunder,
    kTaskChallengeGod,
    kTaskLieuRefresh,
    kTaskBuyCoin,
    kTaskChangban,
    kTaskHuLao,
    kTaskNanMan,
    kTaskGerEat,
    kTaskReinforce
};

// A task as the table has it.
struct ZR_TaskTemplete {
    int type = 0; // TaskType
    int times = 0;
    std::string name, description, icon;
    std::vector<RewardTempleteValue> rewards;
};

struct ZR_TaskData {
    uint16_t id = 0;
    int done = 0; // times; negative: the reward has been taken
};

// The tasks of the day, and how far the lord is with each. It counts along; the server's next list says how it really is.
class ZR_TaskManager : public Store<ZR_TaskManager>
{
public:
    ZR_TaskManager();

    std::vector<ZR_TaskData> tasks;
    std::vector<ZR_TaskData> openTasks() const; // whose reward hasn't been taken, the finished ones first
    int waiting() const;                        // rewards that can be taken
    const ZR_TaskTemplete* getTempleteByMessionsID(uint16_t id) const; // null when there is none
    void addTime(TaskType type, int times = 1);

    void cs_task_info();
    void cs_task_reward(uint16_t id);

private:
    bool isFinished(const ZR_TaskData& task) const;

    std::map<uint16_t, ZR_TaskTemplete> m_templetes;
};
