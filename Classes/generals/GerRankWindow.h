#pragma once

#include "generals/GerWindow.h"

#include "engine/nodes/Sprite.h"

// What both windows that raise a general's rank show of him: the ten ranks of his grade as a bar, his strength before and
// after, and the way to his next rank.
class GerRankWindow : public GerWindow
{
protected:
    GerRankWindow(uint64_t uid, GerCarousel::Who who);

    void showRise(const GerData& general, int nextQuality, int nextLevel);

private:
    void hailNewTier(int quality); // if one begins there

    std::pair<uint64_t, int> m_shown;                      // whom, and his quality
    Ref<Node> m_pNodeRank, m_pNodeTier, m_pNodeRankMaxTip; // by a card, by materials, none is left
    Ref<Node> m_pNoRank;                                   // his kind has none
    Ref<Sprite> m_pNewTier;
};
