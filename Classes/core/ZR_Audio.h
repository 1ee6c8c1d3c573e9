#pragma once

#include "core/Singleton.h"

#include <string>
#include <string_view>

// Music and effects as the player wants them. Music that is asked for while it is off is remembered, and begins
// when it is switched on.
class ZR_Audio : public Singleton<ZR_Audio>
{
public:
    ZR_Audio(); // as the settings window has left the settings "musicOff" and "soundOff"

    // What plays already goes on; another piece fades away first.
    void playBackGround(const std::string& file, bool loop = true);
    enum Music { Hall, Fight, Won, Lost, Map = 13, Market, Guild, Boss }; // lines of background_music.xml
    void playMusic(Music music, bool loop = true);
    void playMainMusic() { playMusic(Hall); }
    void stopBackGround();
    bool playEffect(std::string_view file, bool loop = false); // whether it plays
    void playClick(std::string_view file);                     // empty: the usual click

    enum Sound {
        Click = 4,
        Reward = 5,
        Flip = 6,
        LevelUp = 7,
        RankUp = 10,
        Hammer = 11,
        Rare = 12
    }; // lines of background_music.xml
    void playSound(Sound sound);

    void setBackGrondOpen(bool on);
    bool getBackGroundOpen() const { return m_musicOn; }
    void setEffectsoundOpen(bool on) { m_effectsOn = on; }
    bool getEffectsoundOpen() const { return m_effectsOn; }

private:
    void begin();

    bool m_musicOn;
    bool m_effectsOn;
    std::string m_wanted;
    bool m_loops = false;
    std::string m_playing;
};
