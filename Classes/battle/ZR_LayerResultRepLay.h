#pragma once

#include "battle/Results.h"
#include "battle/ZR_LayerResult.h"

// The end of a fight that was seen again: who of both sides still stands.
class ZR_LayerResultRepLay : public ZR_LayerResult
{
public:
    ZR_LayerResultRepLay(const Battle& battle, const FightSummary& summary);
};
