#pragma once

#include "ui/Tabs.h"
#include "ui/ZR_LayerWindow.h"

#include "engine/nodes/List.h"

// The reward centre, from the home screen: what the lord can fetch for coming, for his title, as a newcomer and for his
// level, and below it what is to come.
class ZR_LayerRewardAll : public ZR_LayerWindow
{
public:
    ZR_LayerRewardAll();

    void onResetWnd() override;

private:
    Tabs m_pages;
    std::array<Badge, 4> m_badges;
    Badge m_guild; // its reward has no page here
    Ref<Node> NewHandReward, m_pNodeGet;
    Ref<List> m_pNodescroll;
};
