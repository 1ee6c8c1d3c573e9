/*
 * Shows rewards page by page in one window. onResetWnd lays out the front of the list; a click on
 * commit cuts that page off and lays out the next. On the last page the click closes the window
 * and runs the caller's follow-up.
 */
#include "items/widgets/ZR_LayerRewardMore.h"

#include "items/widgets/Reward.h"

#include "core/ZR_Audio.h"

#include <algorithm>

static constexpr size_t most = 12; // at a time

ZR_LayerRewardMore::ZR_LayerRewardMore(std::vector<RewardTempleteValue> rewards, std::string_view title,
                                       std::function<void()> then, RewardManner manner)
    : m_rewards(std::move(rewards)), m_then(std::move(then)), m_opens(manner.opens)
{
    BIND(m_title, m_sparks);
    for (size_t i = 0; i < m_lines.size(); ++i) {
        const auto number = std::to_string(i + 1);
        bind("line" + number, m_lines[i].all);
        bind("node" + number, m_lines[i].places);
        bind("icon" + number, m_lines[i].icons);
        bind("name" + number, m_lines[i].names);
    }
    click("onCommitClicked", [this] { onCommitClicked(); });
    open("ccbfiles/gui_reward_more.ccbi");
    m_title->setText(title);
    spread();
}

void ZR_LayerRewardMore::spread()
{
    ZR_Audio::getInstance()->playSound(ZR_Audio::Reward);
    m_sparks->restart();
    if (m_opens) playOpening();
}

// As many in one line as in the other.
void ZR_LayerRewardMore::onResetWnd()
{
    const size_t shown = std::min(m_rewards.size(), most);
    // Both divisions round up: 5 rewards make 2 lines of 3 places, filled with 3 and 2, and 9 make
    // 3 lines of 3. The list must hold at least one reward, as lines is a divisor.
    const size_t lines = (shown + 3) / 4, inLine = (shown + lines - 1) / lines;
    for (size_t line = 0; line < m_lines.size(); ++line) {
        const auto& [all, places, icons, names] = m_lines[line];
        all->setVisible(line < lines);
        for (size_t i = 0; i < places.size(); ++i) {
            const size_t index = line * inLine + i;
            // Of 5 rewards, index 3 exists, but it belongs to the second line, so the fourth place
            // of the first stays hidden.
            const bool isThere = i < inLine && index < shown;
            places[i]->setVisible(isThere);
            if (!isThere) continue;
            const RewardLook look(m_rewards[index]);
            icons[i]->setContent(rewardIcon(m_rewards[index]));
            names[i]->setText(look.text(), look.color());
        }
    }
}

void ZR_LayerRewardMore::onCommitClicked()
{
    // Exactly 12 rewards are one page; 13 leave a single one for the second.
    if (m_rewards.size() > most) {
        m_rewards.erase(m_rewards.begin(), m_rewards.begin() + most);
        onResetWnd();
        return spread();
    }
    popQuietly();
    if (m_then) m_then();
}
