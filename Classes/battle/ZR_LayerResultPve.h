#pragma once

#include "battle/ZR_LayerResult.h"

// The end of a fight against the game's own armies. A victory is celebrated first: its stars fall, then the lord's new
// level is hailed, then those of his generals, and at last the booty is dealt out. After a defeat he is told what would
// help.
class ZR_LayerResultPve : public ZR_LayerResult
{
public:
    ZR_LayerResultPve(const Battle& battle, const outcome::Pve& outcome);

private:
    void showStars();
    void hailLord();
    void hailGenerals();
    void showBooty();

    const p_reward m_reward;
    int m_levelBefore = 0; // of the lord
    Ref<Node> star, m_pNodeFinalResult;
};
