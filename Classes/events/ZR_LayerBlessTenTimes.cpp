/*
 * Reveals a series of gifts one row at a time. showBlessings gives hail a maker for the window,
 * whose constructor starts showNext; that adds a row and calls itself again through a timed action
 * until the gifts run out. The list's own row count is the record of how far the show has come.
 */
#include "events/ZR_LayerBlessTenTimes.h"

#include "core/text/Text.h"
#include "events/data/ZR_FireCrackerManager.h"
#include "items/widgets/Reward.h"
#include "ui/Hail.h"

#include "engine/nodes/Action.h"
#include "engine/nodes/List.h"

namespace {

class ZR_NodeBlessOnce : public View
{
public:
    ZR_NodeBlessOnce(const std::vector<RewardTempleteValue>& rewards, int index)
    {
        Ref<Label> bless_times;
        Ref<Node> m_pRewards;
        BIND(bless_times, m_pRewards);
        open("ccbfiles/obj_reward_fire.ccbi");
        bless_times->setText(fillIn("第%d次祈福", index + 1));
        m_pRewards->setContent(rewardRow(rewards, 4));
    }
};

}

ZR_LayerBlessTenTimes::ZR_LayerBlessTenTimes(std::vector<std::vector<RewardTempleteValue>> rewards)
    : m_rewards(std::move(rewards))
{
    BIND(node_scrollview, NodeClickOk);
    click("onOverClick", [this] { popLayer(); });
    open("ccbfiles/gui_reward_ten4.ccbi");
    NodeClickOk->setVisible(false);
    showNext();
}

// They rise from below, and the list follows the newest.
void ZR_LayerBlessTenTimes::showNext()
{
    const int last = node_scrollview->count(), count = int(m_rewards.size());
    // Two gifts make last 0, then 1, then 2, and the third call shows the button that the
    // constructor hid. With no gifts at all the first call does so.
    if (last >= count) return NodeClickOk->setVisible(true);
    node_scrollview->showRows(last + 1, [this, last](int index) {
        const auto row = make<ZR_NodeBlessOnce>(m_rewards[size_t(index)], index);
        if (index == last) row->play("rise");
        return row;
    });
    // A player who is dragging the list keeps his place; the new row is added all the same.
    if (!node_scrollview->dragging()) node_scrollview->scrollTo(last, 0.3f);
    run(wait(0.3f) + call([this] { showNext(); }));
}

void showBlessings(std::vector<std::vector<RewardTempleteValue>> gifts)
{
    hail([gifts = std::move(gifts)] { return make<ZR_LayerBlessTenTimes>(gifts); });
}
