#pragma once

#include "ui/ZR_LayerWindow.h"

// What celebrates something, a reward or a new level, comes over all windows, one after the other: the next one is made
// when the player has closed the one before.
void hail(std::function<Ref<ZR_LayerWindow>()> make);
bool isHailing();
constexpr int hailZ = 8; // over the chat, too
