#pragma once

#include "ui/ZR_LayerWindow.h"

#include "engine/nodes/List.h"

// What can be had today for coming, for the title and from the guild, one by one or all with one tap. From the reward
// centre.
class ZR_LayerDailyReward : public ZR_LayerWindow
{
public:
    ZR_LayerDailyReward();

    void onResetWnd() override;

private:
    void onCommitClicked();

    Ref<List> container;
    Ref<Button> fetchAll;
};

// All the rewards of one kind below the one of the moment: ZR_LayerDailyRewardWill, ZR_LayerTitleReward,
// ZR_LayerGuildDailyReward and ZR_LayerLevelReward.
class RewardList : public ZR_LayerWindow
{
public:
    explicit RewardList(int type); // DailyRewardValue::Type

    void onResetWnd() override;

private:
    int m_type;
    Ref<Node> curNode;
    Ref<List> m_pContainer;
};
