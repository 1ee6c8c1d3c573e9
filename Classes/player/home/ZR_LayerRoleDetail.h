#pragma once

#include "ui/ZR_LayerWindow.h"

// All about the lord, opened from the bar at the top: his rank, what he owns, what he has left today and when there is
// more.
class ZR_LayerRoleDetail : public ZR_LayerWindow
{
public:
    ZR_LayerRoleDetail();

    void onResetWnd() override;

private:
    Ref<Sprite> m_pRoleCard;
    Ref<ProgressBar> m_experience;
    Ref<Label> roleName, roleTitle, roleLevel, roleExp, roleVip;
    Ref<Label> roleGold, roleGoldUse, roleCoin, roleReputation, m_pttf_zg;
    Ref<Label> roleEnergy, roleDiscoveryTime, rolePVPTimes, rolePlunderTimes, roleSinglePVPTImes;
    Ref<Node> m_crusades;
    Ref<Label> roleEnergyNextRecoryTime, roleDisNextRecoryTime, m_pNextPvp, m_pNextPlunder;
};
