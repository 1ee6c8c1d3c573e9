/*
 * Lists the open tasks of ZR_TaskManager, a row for each, and rebuilds the rows whenever that
 * store changes. A row keeps no state of its own: it is filled once from the progress and the
 * template, and its buttons either ask the server for the reward or lead to the page where the
 * task is done.
 */
#include "events/rewards/ZR_LayerTask.h"

#include "events/data/ZR_TaskManager.h"
#include "items/widgets/Reward.h"
#include "player/data/Pages.h"

#include "core/text/Text.h"

#include "engine/nodes/Sprite.h"

#include <algorithm>
#include <map>

namespace {

// Where the deeds are done.
void goTask(int type)
{
    // A type without an entry here is no error: its button simply does nothing.
    static const std::map<int, Page> places{{kTaskDungeon, page::campaign},
                                            {kTaskExplore, page::adventure},
                                            {kTaskPvp, page::ladder},
                                            {kTaskPlunder, page::robbery},
                                            {kTaskChallengeGod, page::challengeGod},
                                            {kTaskLieuRefresh, page::general},
                                            {kTaskBuyCoin, page::coinExchange},
                                            {kTaskChangban, page::changBan},
                                            {kTaskHuLao, page::huLao},
                                            {kTaskNanMan, page::nanMan},
                                            {kTaskGerEat, page::generals},
                                            {kTaskReinforce, page::equipment}};
    if (const auto place = places.find(type); place != places.end()) goTo(place->second);
}

class ZR_NodeTaskUnit : public View
{
public:
    ZR_NodeTaskUnit(uint16_t id, int done, const ZR_TaskTemplete& task)
    {
        Ref<Node> m_pNodeFinish, m_pNodeGo;
        Ref<Sprite> node_icon;
        Ref<Label> m_pTaskTimes, m_pTaskReward, m_pTaskName, m_pTaskDes;
        Ref<ProgressBar> m_pTaskBar;
        BIND(m_pNodeFinish, m_pNodeGo, node_icon, m_pTaskTimes, m_pTaskReward, m_pTaskName, m_pTaskDes,
             m_pTaskBar);
        // The handlers copy the id and the type, because they run long after the constructor's
        // references are gone.
        click("onGetRewardClick", [id] { ZR_TaskManager::getInstance()->cs_task_reward(id); });
        click("onGoTaskClick", [type = task.type] { goTask(type); });
        open("ccbfiles/obj_mission_unit.ccbi");

        // Progress beyond the goal is cut off, so 7 of 5 reads "5/5" and counts as finished, while
        // 2 of 5 reads "2/5" with the bar at 40. The two nodes below exclude each other, as shown
        // can never exceed task.times.
        const int shown = std::min(done, task.times);
        m_pNodeFinish->setVisible(shown == task.times);
        m_pNodeGo->setVisible(shown < task.times);
        m_pTaskTimes->setText(fillIn("%d/%d", shown, task.times));
        // A task that asks for 0 times would divide by zero; it gets a full bar, which agrees with
        // its finished node, since 0 equals 0 above.
        m_pTaskBar->setPercent(task.times > 0 ? 100.f * float(shown) / float(task.times) : 100);
        m_pTaskName->setText(task.name);
        m_pTaskDes->setText(fillIn("%s\n%s", task.description, getText(50000081)));
        node_icon->setPicture(task.icon);
        // Only the first reward finds room in the row. A task without rewards leaves the label as
        // the layout has it.
        if (!task.rewards.empty()) {
            const RewardLook look(task.rewards.front());
            m_pTaskReward->setText(look.text(), look.color());
        }
    }
};

}

ZR_LayerTask::ZR_LayerTask()
{
    BIND(m_pNode);
    click("onCloseClick", [this] { popLayer(); });
    open("ccbfiles/gui_main_mission.ccbi");
    follow<ZR_TaskManager>();
    ZR_TaskManager::getInstance()->cs_task_info(); // a new day may have begun
}

void ZR_LayerTask::onResetWnd()
{
    m_pNode->show(ZR_TaskManager::getInstance()->openTasks(), [](auto& task, int) {
        return make<ZR_NodeTaskUnit>(task.id, task.done,
                                     *ZR_TaskManager::getInstance()->getTempleteByMessionsID(task.id));
    });
}
