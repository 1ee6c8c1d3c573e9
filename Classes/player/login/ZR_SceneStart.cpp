/*
 * Plays the opening animation, starts the video if that ran to its end, and later swaps the layout
 * for the login's landscape.
 */
#include "player/login/ZR_SceneStart.h"

#include "core/OCandCppHelper.h"

static constexpr float secondsOfVideo = 17;

ZR_SceneStart::ZR_SceneStart()
{
    open("ccbfiles/gui_start_loading.ccbi");
    play("Default Timeline", [this](bool finished) {
        if (!finished) return;
        OCandCppHelper::playVideo();
        // The swap goes by the clock, counted from the video's start.
        after(secondsOfVideo, [this] {
            removeAllChildren();
            open("ccbfiles/gui_login_main.ccbi");
        });
    });
}
