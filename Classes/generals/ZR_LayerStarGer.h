#pragma once

#include "generals/data/ZR_GerManager.h"

#include "ui/Show.h"
#include "ui/ZR_LayerWindow.h"

struct ZR_GerStarDel;

// A general's stars of fate: what they give him, and a roll of the one that shines now, for star souls and reputation.
class ZR_LayerStarGer : public ZR_LayerWindow
{
public:
    explicit ZR_LayerStarGer(uint64_t uid);
    void onResetWnd() override;

private:
    void showGift(const ZR_GerStarDel& star, const GerTemplete* kind);
    void onBtClicked();
    void showRoll();

    uint64_t m_uid;
    Show m_show;
    size_t m_turn = 1; // how the two signs beside that of his gift lie
    Ref<Node> m_pNodeIcon, m_pSpriteBack;
    Ref<Label> m_pGerName, m_pStarNum, m_pCostDetail, m_pCostReDetail, m_pGetStarName, m_pGetStarAttri;
    std::array<Ref<Label>, 10> m_sums; // as the layout names them, from attack and HP on
    std::array<Ref<Sprite>, 3> m_pIcon;
    std::array<Ref<Picture>, 3> m_signs; // for attack, HP and all others, as the layout gives them
};
