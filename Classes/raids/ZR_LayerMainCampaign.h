#pragma once

#include "player/widgets/Hub.h"

// Every mode against the game's own foes: campaign, adventure, raids and the rest.
class ZR_LayerMainCampaign : public Hub
{
public:
    explicit ZR_LayerMainCampaign(int type);
};
