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

    // Lines of background_music.xml.
    enum Music { Hall, Fight, Won, Lost, Map = 13, Market, Guild, Boss };
    enum Sound { Click = 4, Reward, Flip, LevelUp, RankUp = 10, Hammer, Rare };

    // What plays already goes on; another piece fades away first.
    void playBackGround(const std::string& file, bool loop = true);
    void playMusic(Music music, bool loop = true);
    void playMainMusic() { playMusic(Hall); }
    void stopBackGround();
    bool playEffect(std::string_view file, bool loop = false); // whether it plays
    void playClick(std::string_view file);                     // empty: the usual click
    void playSound(Sound sound);

    void setBackGrondOpen(bool on);
    bool getBackGroundOpen() const { return m_musicOn; }
    void setEffectsoundOpen(bool on) { m_effectsOn = on; }
    bool getEffectsoundOpen() const { return m_effectsOn; }

private:
    void begin();
    void fade(float seconds);

    bool m_musicOn;
    bool m_effectsOn;
    std::string m_wanted;
    bool m_loops = false;
    std::string m_playing; // what is heard, until the wanted one begins
};
