/*
 * Lets the player settle on a number of boxes and sends it off; when BoxesOpened arrives, a second
 * window with the rewards takes the place of this one. The table of steps serves the click
 * handlers and the enabling of the buttons alike, so its order must match that of m_steps.
 * onResetWnd pulls the count back into range before it shows it.
 */
#include "items/ZR_LayerItemUseMore.h"

#include "events/shop/data/ZR_ShopManager.h"
#include "items/data/ItemManager.h"
#include "items/widgets/Reward.h"
#include "items/widgets/ZR_NodeItem.h"

#include "core/ZR_Audio.h"
#include "core/text/Grade.h"
#include "core/text/Text.h"

#include "engine/nodes/List.h"

#include <algorithm>

static constexpr std::pair<const char*, int> steps[] = {
    {"onReduce10Click", -10}, {"onReduce1Click", -1}, {"onAdd1Click", 1}, {"onAdd10Click", 10}};

// The count starts at the highest number allowed: 12 boxes give 12, 73 give 50. most() reads
// m_box, which therefore has to be declared before m_count.
ZR_LayerItemUseMore::ZR_LayerItemUseMore(uint16_t box) : m_box(box), m_count(most())
{
    const auto* kind = ItemManager::getInstance()->getItemTempleteByID(box);
    if (!kind || m_count == 0) {
        fail();
        return;
    }

    Ref<Node> m_ItemNode;
    Ref<Label> m_pNameNode;
    BIND(m_ItemNode, m_pNameNode);
    bind("m_step", m_steps);
    BIND(m_pShowAmount1, m_pShowAmount2);
    for (const auto& [button, step] : steps)
        click(button, [this, step] {
            // A step that would leave the range is dropped whole, not shortened: at 45 of 50, a
            // step of 10 changes nothing.
            if (allows(step)) m_count += step;
            onResetWnd();
        });
    click("onOpenClick", [this] { ZR_ShopManager::getInstance()->cs_box_items(m_box, uint16_t(m_count)); });
    click("onCloseClick", [this] { popLayer(); });
    on<BoxesOpened>(
        [this](const BoxesOpened& boxes) { replaceLayer(make<ZR_LayerRewardItemMore>(boxes.rewards)); });
    open("ccbfiles/gui_item_choose.ccbi");
    follow<ItemManager>();

    m_ItemNode->setContent(make<ZR_NodeItem>(box));
    m_pNameNode->setText(kind->name, gradeColor(kind->star));
    play("shine");
}

int ZR_LayerItemUseMore::most() const
{
    return std::min(ItemManager::getInstance()->getItemEntityCount(m_box), 50);
}

bool ZR_LayerItemUseMore::allows(int step) const
{
    const int count = m_count + step;
    return count >= 1 && count <= most();
}

void ZR_LayerItemUseMore::onResetWnd()
{
    // The inner max keeps the upper bound at 1 when no box is left; std::clamp is undefined if the
    // upper bound lies below the lower one.
    m_count = std::clamp(m_count, 1, std::max(most(), 1));
    for (size_t i = 0; i < m_steps.size(); ++i) m_steps[i]->setEnabled(allows(steps[i].second));
    m_pShowAmount1->setText(std::to_string(m_count));
    m_pShowAmount2->setText(fillIn("开启%d个", m_count));
}

ZR_LayerRewardItemMore::ZR_LayerRewardItemMore(const std::vector<RewardTempleteValue>& rewards)
{
    Ref<List> m_pContain;
    BIND(m_pContain);
    click("onCloseClicked", [this] { popLayer(); });
    open("ccbfiles/gui_reward_open_more.ccbi");
    std::vector<RewardTempleteValue> finds;
    for (const auto& find : rewards) addReward(finds, find);
    m_pContain->show(finds, [](auto& find, int) { return rewardCell(find); });
    ZR_Audio::getInstance()->playSound(ZR_Audio::Reward);
}
