#pragma once

#include "ui/ZR_LayerWindow.h"

// A mine on the mountain: what it yields, who defends it, and the attack.
class ZR_LayerMineAttack : public ZR_LayerWindow
{
public:
    explicit ZR_LayerMineAttack(uint32_t owner);
    void onResetWnd() override;

private:
    uint32_t m_owner;
    Ref<Sprite> m_pMine;
    std::array<Ref<Node>, 6> m_pStar;
    Ref<Button> m_pAttackBtn;
    Ref<Label> m_pLabelMineName, m_pLabelAttackNum, m_pLabelBenefit, m_pLabelDigTime;
    Ref<Node> m_pNodeOwner;
    Ref<Label> m_pLabelOwner, m_pLabelGuard; // what the defender is
    Ref<Label> m_pLabelGuardName, m_pLabelGuardLv, m_pLabelGuardFight;
};
