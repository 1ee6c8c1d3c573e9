#pragma once

#include "core/RewardTempleteValue.h"
#include "ui/ZR_LayerWindow.h"

class List;

// What ten firecrackers have brought, one after the other.
class ZR_LayerBlessTenTimes : public ZR_LayerWindow
{
public:
    explicit ZR_LayerBlessTenTimes(std::vector<std::vector<RewardTempleteValue>> rewards);

private:
    void showNext();

    std::vector<std::vector<RewardTempleteValue>> m_rewards;
    Ref<List> node_scrollview;
    Ref<Node> NodeClickOk;
};
