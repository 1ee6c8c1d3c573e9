#pragma once

#include "engine/nodes/View.h"

// The land behind the home screen and all pages that leave it in sight.
class ZR_LayerMap : public View
{
public:
    ZR_LayerMap() { open("ccbfiles/gui_main_map.ccbi"); }
};
