/*
 * Shows what exploring has brought and closes at a tap. The shared base fills in experience and
 * coins, lets them count up and hands over to `read` when it goes; the two pop-ups built on it
 * differ in what they collect. One step has at most one yield, collected by its id, while many
 * steps have a list that is collected and summed up together. Both collect without being asked and
 * change what they show when the answer comes.
 */
#include "adventure/ZR_LayerAdventureReward.h"

#include "core/ZR_Audio.h"
#include "core/text/Text.h"
#include "items/widgets/Reward.h"

#include "engine/nodes/List.h"

#include <algorithm>

// Takes the taps on a pop-up that none of its buttons wants.
class Tapped : public Layer
{
public:
    explicit Tapped(std::function<void()> then) : m_then(std::move(then)) { setTouchEnabled(true, 0, true); }
    // It borrows the area of the node it is added to, here m_pSize, and needs no size of its own.
    bool hit(Point world) const override { return parent()->hit(world); }
    void touchEnded(const Touch& touch) override
    {
        constexpr float finger = 10;
        // Tells a tap from a drag, so that scrolling the list doesn't close the pop-up. A finger
        // that moved by (3, 4) has gone 5 and counts as a tap; at (6, 8) it has gone 10 and no
        // longer does.
        if ((touch.position - touch.start).length() < finger) m_then();
    }

private:
    std::function<void()> m_then;
};

static void countUp(Label& label, uint32_t value)
{
    // `way` runs from 0 to 1 and the number follows it: of 200, half way shows 100. At 1 the full
    // value stands.
    label.run(tween(0.35f, 0, 1, [value](Node& label, float way) {
        static_cast<Label&>(label).setText(formatBigNumber(std::llround(way * float(value))));
    }));
}

ExploreGains::ExploreGains(std::function<bool()> read) : m_read(std::move(read))
{
    BIND(m_pRoleExp, m_pCoin, m_pSize);
    touch.enabled = touch.swallows = true;
}

void ExploreGains::present(std::string_view file, const Explored& gains)
{
    if (!open(file)) return;
    m_pSize->add(make<Tapped>([this] { close(); }));
    m_pRoleExp->setText(formatBigNumber(gains.roleExp));
    m_pCoin->setText(formatBigNumber(gains.coin));
    countUp(*m_pRoleExp, gains.roleExp);
    countUp(*m_pCoin, gains.coin);
    play("open");
    // Until then close() turns taps down, so quick tapping on the compass doesn't take the gains
    // away before they are seen.
    after(0.25f, [this] { m_isOpen = true; });
    ZR_Audio::getInstance()->playEffect("coin.ogg");
}

bool ExploreGains::close()
{
    // Both cases use up the tap: one that comes too early, and one that comes when the pop-up is
    // already gone. The second also keeps `read` from running twice.
    if (!m_isOpen || !parent()) return true;
    // The parent may hold the last reference. Without this one, m_read could be destroyed with the
    // pop-up before it is called.
    const Ref<ExploreGains> alive(this);
    removeFromParent();
    return m_read();
}

// ---- One step.

static const char* whyNothing(bool isFull)
{
    const auto& found = ZR_ExplorerManager::getInstance()->getExplorerArray();
    // An encounter that is about to tell of itself goes before the note that all places are taken,
    // even if both are true.
    if (std::ranges::any_of(found, &ZR_ExplorerData::isNews)) return "前方人声隐隐，似有奇遇……";
    return isFull ? "奇遇空位已满，先去处理眼前的奇遇吧" : "这一带暂无奇遇";
}

ZR_LayerAdventureReward::ZR_LayerAdventureReward(const Explored& gains, std::function<bool()> read)
    : ExploreGains(std::move(read))
{
    BIND(m_pNodeFull, m_pItem, m_pItemNode, m_pItemName, m_pItemNote, m_pGetWords, m_pNodeCrit, m_pCrit);
    auto* explorer = ZR_ExplorerManager::getInstance();
    const auto* found = explorer->getExplorerDataByID(gains.yield);
    // A copy, as the handler below may run long after the manager's entry has gone. With nothing
    // found it is an empty reward.
    const auto yield = found ? found->yield : RewardTempleteValue();
    click("onItemClick", [yield] { showRewardKind(yield); });
    present("ccbfiles/gui_main_adventure_4.ccbi", gains);
    // A factor of 1 is no critical hit: its text is set all the same but stays hidden.
    m_pNodeCrit->setVisible(gains.crit > 1);
    m_pCrit->setText(fillIn("%d倍暴击", gains.crit));

    // A find without a nameable yield, such as a battle, counts as nothing to collect here. The
    // words say why, and no request is sent.
    if (!found || RewardLook(yield).name.empty()) {
        m_pNodeFull->setText(whyNothing(gains.isFull));
        return;
    }
    showYield(*found);
    // The answer decides the note: collected at once, or false for what still takes its time.
    explorer->cs_explore_collect(found->id,
                                 bound(this, [this](bool isCollected) { tellCollected(isCollected); }));
}

void ZR_LayerAdventureReward::showYield(const ZR_ExplorerData& found)
{
    const RewardLook look(found.yield);
    m_pNodeFull->setVisible(false);
    m_pItem->setVisible(true);
    m_pItemNode->setContent(rewardIcon(found.yield));
    m_pItemName->setText(look.text(), look.color());
    m_pItemNote->setText(found.name);
}

void ZR_LayerAdventureReward::tellCollected(bool isCollected)
{
    if (!isCollected) return m_pItemNote->setText("尚需时日，稍后到地图上收取");
    m_pGetWords->setVisible(true);
    arrange(); // it lands in the size that it has there
    const float size = m_pGetWords->scale();
    // The words start at 2.2 times their laid-out size and shrink back to it: from 1.1 to 0.5
    // where the layout gives 0.5.
    m_pGetWords->setScale(size * 2.2f);
    m_pGetWords->run(scaleTo(0.18f, size));
    ZR_Audio::getInstance()->playSound(ZR_Audio::Reward);
}

// ---- Many at once.

ZR_LayerAdventureRewardAll::ZR_LayerAdventureRewardAll(const Explored& gains, std::function<bool()> read)
    : ExploreGains(std::move(read))
{
    BIND(m_pContainer);
    present("ccbfiles/gui_main_adventure_5.ccbi", gains);
    m_pContainer->touch.swallows = false; // a tap on the list goes on, too

    auto* explorer = ZR_ExplorerManager::getInstance();
    auto ready = explorer->getExplorerArray();
    // Leaves what can be collected right now. It is shown while the request is under way and then
    // replaced by what was really collected.
    std::erase_if(ready,
                  [](auto& found) { return !found.hasYield() || found.isCollecting() || found.isClosed(); });
    show(ready);
    // He waits, else he would meet on the map what he is just getting.
    explorer->cs_explore_auto_collect(bound(this, [this](const auto& collected) { show(collected); }));
}

void ZR_LayerAdventureRewardAll::show(const std::vector<ZR_ExplorerData>& found)
{
    std::vector<RewardTempleteValue> sums;
    for (const auto& each : found)
        if (!RewardLook(each.yield).name.empty()) addReward(sums, each.yield);
    // All the sums share a single row, and without any there is none. The row's builder has its
    // own copy, as `sums` ends with this method.
    m_pContainer->showRows(sums.empty() ? 0 : 1, [sums](int) { return rewardRow(sums); });
}
