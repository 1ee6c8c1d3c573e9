#pragma once

#include "ui/ZR_LayerWindow.h"

// The player's bets in the contest for the emperor's throne, and what came of them.
class ZR_LayerEmperorGuess : public ZR_LayerWindow
{
public:
    ZR_LayerEmperorGuess();
};
