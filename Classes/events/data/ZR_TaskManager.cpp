/*
 * Joins two sources: the table says what each task asks and gives, the server says how far the
 * lord is. Both meet by id, and a task whose id the table lacks is neither shown nor counted.
 * Between two lists from the server, addTime and cs_task_reward change the numbers here.
 */
#include "events/data/ZR_TaskManager.h"

#include "events/data/Messages.h"

#include "core/text/Tables.h"
#include "player/data/ZR_RoleData.h"
#include "ui/message/ZR_Message.h"

#include <algorithm>

ZR_TaskManager::ZR_TaskManager()
{
    eachRow("xml/mission.xml", [this](Row row) {
        ZR_TaskTemplete task{int(row.number("missionstype")),  int(row.number("missionstimes")),
                             std::string(row["missionsname"]), std::string(row["missionsdec"]),
                             std::string(row["missionsicon"]), {}};
        // Rewards lie one level deeper, in groups; all groups end up in one list.
        for (const Row group : row)
            for (const Row reward : group)
                task.rewards.push_back({uint8_t(reward.number("type")), uint16_t(reward.number("tempid")),
                                        uint32_t(reward.number("num"))});
        // When an id appears twice, the first row stays.
        m_templetes.try_emplace(uint16_t(row.number("missionsid")), std::move(task));
    });

    on(newDay, [this] {
        if (ZR_RoleData::getInstance()->isOpen(Feature::Tasks)) cs_task_info();
    });
    on(message::tasks, [this](SerBuffer& reply) {
        tasks = reply.list(reply.u16(), [](SerBuffer& reply) {
            // The cast brings back the sign: 65535 on the wire becomes -1, a reward already taken.
            return ZR_TaskData{reply.u16(), int16_t(reply.u16())};
        });
    });
}

const ZR_TaskTemplete* ZR_TaskManager::getTempleteByMessionsID(uint16_t id) const
{
    const auto found = m_templetes.find(id);
    return found == m_templetes.end() ? nullptr : &found->second;
}

bool ZR_TaskManager::isFinished(const ZR_TaskData& task) const
{
    const ZR_TaskTemplete* templete = getTempleteByMessionsID(task.id);
    return templete && task.done >= templete->times;
}

int ZR_TaskManager::waiting() const
{
    return int(std::ranges::count_if(tasks, [this](auto& task) { return isFinished(task); }));
}

// Finished tasks are swapped forward and keep their order, but the others may change theirs: with
// a and c unfinished, a B c D becomes B a c D, then B D c a.
std::vector<ZR_TaskData> ZR_TaskManager::openTasks() const
{
    std::vector<ZR_TaskData> open;
    std::ranges::copy_if(tasks, std::back_inserter(open),
                         [this](auto& task) { return task.done >= 0 && getTempleteByMessionsID(task.id); });
    const auto finished = [this](auto& task) { return isFinished(task); };
    for (auto task = open.begin(); task != open.end(); ++task) {
        if (finished(*task)) continue;
        const auto next = std::find_if(task, open.end(), finished);
        // No finished task is left from here on, so the rest can stay as it is.
        if (next == open.end()) break;
        std::iter_swap(task, next);
    }
    return open;
}

void ZR_TaskManager::addTime(TaskType type, int times)
{
    for (auto& task : tasks) {
        const ZR_TaskTemplete* templete = getTempleteByMessionsID(task.id);
        // A taken task must stay negative: counting 1 onto -1 would make it 0 and open it again.
        if (templete && templete->type == type && task.done >= 0) task.done += times;
    }
    changed();
}

void ZR_TaskManager::cs_task_info() { Request(message::tasks).send(); }

// This reply has no result: a no is an id that no task has.
void ZR_TaskManager::cs_task_reward(uint16_t id)
{
    ask(Request(message::takeTaskReward).u16(id), 15, [this, id](SerBuffer& reply) {
        const ZR_TaskTemplete* templete = getTempleteByMessionsID(reply.u16());
        // The refusal is set by hand, because this reply carries only an id and no result to test.
        reply.isRefusal = !templete;
        if (reply.isRefusal) return ZR_Message::toast("未达到领取条件");
        // Below 0 the task drops out of openTasks and waiting without a new list.
        for (auto& task : tasks)
            if (task.id == id) task.done = -1;
        showRewards(templete->rewards);
    });
}
