/*
 * Declares a window that works through a list of rewards in pages and then calls back.
 */
#pragma once

#include "core/RewardTempleteValue.h"
#include "ui/ZR_LayerWindow.h"

#include "engine/nodes/Particles.h"

// What a reply has brought the player, up to twelve things at a time.
class ZR_LayerRewardMore : public ZR_LayerWindow
{
public:
    ZR_LayerRewardMore(std::vector<RewardTempleteValue> rewards, std::string_view title,
                       std::function<void()> then, RewardManner manner);

    void onResetWnd() override;

private:
    void spread();
    void onCommitClicked();

    // Those not yet confirmed; the page on show is the front of it.
    std::vector<RewardTempleteValue> m_rewards;
    std::function<void()> m_then;
    bool m_opens;
    Ref<Label> m_title;
    Ref<Particles> m_sparks;
    // One line of the layout, where the same index means the same reward.
    struct Line {
        Ref<Node> all;
        std::array<Ref<Node>, 4> places, icons;
        std::array<Ref<Label>, 4> names;
    };
    std::array<Line, 3> m_lines;
};
