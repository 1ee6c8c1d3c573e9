#pragma once

#include "ui/ZR_LayerWindow.h"

struct ZR_OnesRec;

// A duel of the contest between the servers: how it has ended, and each of its games.
class ZR_LayerOnesReplay : public ZR_LayerWindow
{
public:
    explicit ZR_LayerOnesReplay(const ZR_OnesRec& duel);
};
