/*
 * Each press stores the choice in the settings, hands it to ZR_Audio and calls refresh(), which
 * reads the settings back to decide which button of each pair is visible.
 */
#include "player/settings/ZR_NodeUnitMusic.h"

#include "core/ZR_Audio.h"
#include "engine/files/Settings.h"

ZR_NodeUnitMusic::ZR_NodeUnitMusic()
{
    bind("musicOpen", musicOpen);
    bind("musicClose", musicClose);
    bind("soundOpen", soundOpen);
    bind("soundClose", soundClose);
    click("onMusicOnClick", [this] { setMusic(true); });
    click("onMusicOffClick", [this] { setMusic(false); });
    click("onSoundOnClick", [this] { setSound(true); });
    click("onSoundOffClick", [this] { setSound(false); });
    open("ccbfiles/obj_setting_unit06.ccbi");
    refresh();
}

void ZR_NodeUnitMusic::setMusic(bool on)
{
    // Kept the other way round: turning music on stores false, and refresh() negates it again, so
    // both must change together.
    settings::set("musicOff", !on);
    ZR_Audio::getInstance()->setBackGrondOpen(on);
    refresh();
}

void ZR_NodeUnitMusic::setSound(bool on)
{
    settings::set("soundOff", !on);
    ZR_Audio::getInstance()->setEffectsoundOpen(on);
    refresh();
}

void ZR_NodeUnitMusic::refresh()
{
    const bool music = !settings::getBool("musicOff"), sound = !settings::getBool("soundOff");
    // The visible button is the one that changes the state: while music plays, that is musicClose.
    musicOpen->setVisible(!music);
    musicClose->setVisible(music);
    soundOpen->setVisible(!sound);
    soundClose->setVisible(sound);
}
