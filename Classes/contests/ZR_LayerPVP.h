#pragma once

#include "player/widgets/Hub.h"

// Where lords meet each other: the ladder, robberies, contests and the mines.
class ZR_LayerPVP : public Hub
{
public:
    explicit ZR_LayerPVP(int type);
};
