#pragma once

#include "items/data/ItemManager.h"

#include "ui/Show.h"
#include "ui/ZR_LayerWindow.h"

// Forges a piece of equipment that has reached its highest rank into something greater, for the materials of a recipe.
// The smith works before the player's eyes; then the new piece stands there to be refined.
class ZR_LayerItemForge : public ZR_LayerWindow
{
public:
    explicit ZR_LayerItemForge(uint64_t uid);
    void onResetWnd() override;

private:
    void showHighest(const ItemTemplete& greater, int level);
    void onForgeClicked();
    void playForging(const ItemForged& made);
    void endShow();

    uint64_t m_uid;
    Show m_show;

    Ref<Node> m_pCardPosition, m_pNewCard;
    Ref<Label> m_pTextName, m_pTextLevel;
    std::array<Ref<Sprite>, 7> m_stars;
    std::array<Ref<Label>, 4> m_pTextAttr;
    Ref<Label> m_pTextHighest;
    Ref<Node> m_pMaterials;
    Ref<Node> m_pNodeForge, m_pNodeForgeNo; // one of them is shown
    Ref<Node> m_pNodeParticle1, m_pNodeParticle2;
};
