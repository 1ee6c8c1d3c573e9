#pragma once

#include "team/DrillWindow.h"

// Several drills at once, for lords of VIP 5 and above: of the sets that they bring, one can be kept. While some wait, it
// opens for the place that they are for.
class ZR_LayerAidGerBatBox : public DrillWindow
{
public:
    explicit ZR_LayerAidGerBatBox(int place); // 0 to 5, as in ZR_TeamData::aides

    void onResetWnd() override;

private:
    static constexpr int nothing = -1;

    void showSet(size_t row);
    void choose(int set);
    void reroll();
    void keep() const;
    void leave();

    struct Set {
        Ref<Node> row;
        std::array<Ref<Label>, LiBox::Kinds> values, better;
        Ref<Button> use;
    };
    std::array<Set, 10> m_sets;
    int m_chosen = nothing;
    size_t m_rows = 0; // that the player has seen
    Ref<Node> m_pNode0;
    Ref<Node> m_none, m_first, m_next; // while no sets wait, and while some do
};
