/*
 * Draws an achievement as a row with its reward icon, and can play the same row as a passing
 * announcement. The state in AchieveData decides what is seen: the progress while it runs, a
 * button when it is finished, a mark once the reward is fetched. Title, goal and reward come from
 * the static data, and question marks or the bare id stand in where an achievement isn't known
 * there.
 */
#include "events/rewards/ZR_NodeAchieveCell.h"

#include "events/data/AchieveManager.h"
#include "items/widgets/Reward.h"

#include "core/text/Text.h"

#include "engine/nodes/Particles.h"

namespace {

class ZR_NodeAchieveCellIcon : public View
{
public:
    explicit ZR_NodeAchieveCellIcon(const AchieveData& achieve)
        : m_waits(achieve.state == AchieveData::Finished)
    {
        Ref<Sprite> m_pItemIcon;
        Ref<Node> m_pFinishIcon;
        Ref<Label> m_pNumber;
        BIND(m_pItemIcon, m_pFinishIcon, m_pNumber, m_pPa);
        open("ccbfiles/obj_achieve_icon.ccbi");

        const auto* known = AchieveManager::getInstance()->getStaticData(achieve.id);
        // An unknown achievement asks for item 0. Should a look have no icon, the sprite is hidden
        // instead of being given an empty picture name.
        const RewardLook look({RewardTempleteValue::Item, known ? known->reward : uint16_t(0), 1});
        m_pItemIcon->setVisible(!look.icon.empty());
        if (!look.icon.empty()) m_pItemIcon->setPicture(look.icon);
        m_pFinishIcon->setVisible(m_waits);
        m_pNumber->setText(known ? std::to_string(known->rewardnum) : "??");
    }

    // The effects start here and not in the constructor, so they run again each time the icon
    // enters the scene.
    void onEnter() override
    {
        View::onEnter();
        if (!m_waits) return;
        for (const auto& particles : m_pPa) particles->restart();
        play("reward_show");
    }

private:
    bool m_waits;
    std::array<Ref<Particles>, 2> m_pPa;
};

}

ZR_NodeAchieveCell::ZR_NodeAchieveCell(const AchieveData& achieve)
{
    Ref<Label> m_pTitle, m_pDescription, m_pProgressText;
    Ref<ProgressBar> m_pProgressFront;
    Ref<Node> m_pNodeRewardIcon;
    BIND(m_pTitle, m_pDescription, m_pProgressText, m_pProgressFront, m_pNodeRewardIcon, m_pFinished,
         m_pTake);
    open("ccbfiles/obj_achieve_unit2.ccbi");

    const auto* known = AchieveManager::getInstance()->getStaticData(achieve.id);
    const int64_t goal = known ? known->score : 0;
    // Past the running state the goal itself is shown, whatever the progress says: with a goal of
    // 100, a running 40 reads "40/100" and a finished one "100/100".
    const int64_t shown = achieve.state == AchieveData::InProgress ? achieve.progress : goal;
    m_pTitle->setText(known ? known->title : std::to_string(achieve.id));
    m_pDescription->setText(known ? known->detail : "???");
    m_pProgressText->setText(known ? fillIn("%s/%s", formatBigNumber(shown), formatBigNumber(goal))
                                   : fillIn("%d/??", achieve.progress));
    // A goal of 0, which an unknown achievement also has, would divide by zero and leaves the bar
    // empty.
    m_pProgressFront->setPercent(goal > 0 ? 100.f * float(achieve.progress) / float(goal) : 0);
    m_pNodeRewardIcon->setContent(make<ZR_NodeAchieveCellIcon>(achieve));
    m_pTake->setVisible(achieve.state == AchieveData::Finished); // the whole row is the button
    m_pFinished->setVisible(achieve.state == AchieveData::Rewarded);
}

void ZR_NodeAchieveCell::popupAsAchieve(std::function<void()> then)
{
    // The announcement shows the row as achieved, without the button, even though the reward may
    // still be waiting.
    m_pTake->setVisible(false);
    m_pFinished->setVisible(true);
    // Only a "hide" that ran to its end calls then, and "hide" only follows a completed "show"; an
    // animation cut short ends the chain silently. The caller must pass a real function, since it
    // is called unchecked.
    const auto leave = [then = std::move(then)](bool finished) {
        if (finished) then();
    };
    play("show", [this, leave](bool finished) {
        if (finished) play("hide", leave);
    });
}
