#pragma once

#include "ui/ZR_LayerWindow.h"

// The bar across the top of the game: who the lord is, how far he is within his level, and what he can spend. A touch
// opens all the rest about him.
class ZR_LayerRoleInfoHeader : public ZR_LayerWindow
{
public:
    ZR_LayerRoleInfoHeader();

    void onResetWnd() override;

private:
    void moveExperience();

    Ref<Label> roleName, roleLevel, roleVip, roleEnergy, rolepower, roletotalgold, rolecoin, rolereputation;
    Ref<ProgressBar> spriteExp;
    Ref<Sprite> m_pRoleFace;
    float m_experience = -1; // where its bar moves to
    int m_level = 0;
};
