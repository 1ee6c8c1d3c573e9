#pragma once

#include "engine/nodes/View.h"

// Only the gallery opens this one. The game's opening: a short animation, then the intro video, and behind it the login's
// landscape.
class ZR_SceneStart : public View
{
public:
    ZR_SceneStart();
};
