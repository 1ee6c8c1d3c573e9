#pragma once

#include "player/data/Pages.h"
#include "ui/ZR_LayerWindow.h"

// The level that the lord has just reached opens a part of the game: tells him so, and leads there.
class ZR_LayerNewFuncTip : public ZR_LayerWindow
{
public:
    explicit ZR_LayerNewFuncTip(Page function, std::function<void()> closed = {});

    static bool isDue();

    // Shows the tip when a new level has opened something, and says whether it has. `closed` comes when he would
    // rather stay where he is.
    static bool getIsGoNewTip(std::function<void()> closed = {});
};
