#pragma once

#include "ui/ZR_LayerWindow.h"

#include "engine/nodes/List.h"

struct ZR_MineFriendData;

// Friends and members of the guild, in matters of guarding mines.
class MinePartners : public ZR_LayerWindow
{
protected:
    MinePartners();

    Ref<Label> m_pTitle;
    Ref<List> PositionSign;
};

// Who could guard the lord's mine.
class ZR_LayerMineFriendList : public MinePartners
{
public:
    void onResetWnd() override;
};

// Who asks the lord to guard his. Opens from the home screen.
class ZR_LayerMinePartnerInvite : public MinePartners
{
public:
    ZR_LayerMinePartnerInvite();
    void onResetWnd() override;
};

// A friend's or member's portrait.
const std::string& guardFace(uint32_t lord);
