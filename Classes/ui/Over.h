#pragma once

#include "ui/ZR_LayerWindow.h"

// Shows a window over the whole scene, header and command bar too, instead of over the one that opens it. The main scene
// takes it away when another page opens.
void showOver(const Ref<ZR_LayerWindow>& window);
constexpr int overTag = 100886000;

// So does all about one thing, be it an item, a general or the way to either. It lies over such windows as well, and over
// what is being celebrated.
void showDetails(const Ref<ZR_LayerWindow>& window);
