#pragma once

#include "social/data/Invitation.h"
#include "ui/ZR_LayerWindow.h"

// Those who have come by the lord's invitation, with a way to write to each.
class ZR_LayerInvite : public ZR_LayerWindow
{
public:
    explicit ZR_LayerInvite(std::vector<inviteData> invited);
};
