#pragma once

#include "engine/nodes/View.h"

// The row of the settings that switches music and sounds.
class ZR_NodeUnitMusic : public View
{
public:
    ZR_NodeUnitMusic();

private:
    void setMusic(bool on);
    void setSound(bool on);
    void refresh();

    Ref<Button> musicOpen, musicClose, soundOpen, soundClose; // each is named for what it does
};
