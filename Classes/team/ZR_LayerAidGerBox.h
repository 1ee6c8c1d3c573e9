#pragma once

#include "team/DrillWindow.h"

#include "engine/nodes/Sprite.h"

// Drills for one who helps from behind the lineup, opened from his page: what his place brings, and a press that rolls it
// anew.
class ZR_LayerAidGerBox : public DrillWindow
{
public:
    explicit ZR_LayerAidGerBox(int place); // 0 to 5, as in ZR_TeamData::aides

    void onResetWnd() override;

private:
    void askAndDrill();
    void openBatch();

    std::array<std::array<Ref<Sprite>, 5>, LiBox::Kinds> m_stars;
    Ref<Node> m_pFree, moneyRefresh;
    Ref<Label> m_pFreeTimes;
};
