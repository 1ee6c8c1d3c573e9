#pragma once

#include "player/widgets/LordRow.h"
#include "ui/ZR_LayerWindow.h"

// Somebody who has come by the lord's invitation.
struct inviteData {
    Lord lord;
    bool hasPaid = false;
};

// All of them, with a way to write to each.
class ZR_LayerInvite : public ZR_LayerWindow
{
public:
    explicit ZR_LayerInvite(std::vector<inviteData> invited);
};
