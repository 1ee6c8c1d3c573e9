#pragma once

#include "events/data/ZR_FireCrackerManager.h"
#include "ui/Visit.h"
#include "ui/ZR_LayerWindow.h"

class ProgressBar;

// Firecrackers among the events: what one costs and how far the next discount is, then what the busiest have won.
class ZR_MainLayerFireCracker : public ZR_LayerWindow
{
public:
    ZR_MainLayerFireCracker();

    void onResetWnd() override;

private:
    void showPrice();
    void showDiscounts();
    void showPeriod();
    void showRanks();

    Visit<&ZR_FireCrackerManager::cs_firecracker_close> m_visit;
    static constexpr size_t discounts = 3;
    struct Discount {
        Ref<Node> open, close;
        Ref<Label> tenths, from;
    };
    std::array<Discount, discounts> m_discounts;
    Ref<Label> label_server_setoff_times, self_setoff_times, return_gold;
    Ref<Label> label_original_price, label_current_price, time_desc, label_time_left, m_pNoReward;
    Ref<Node> sprite_firecracker, price_cost_node, node_original_price;
    Ref<Node> node_get_reward, ger_reward_btn;
    Ref<ProgressBar> progress_bar;
};
