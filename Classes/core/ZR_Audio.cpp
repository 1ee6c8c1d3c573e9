/*
 * Plays music and effects if their switches are on, and changes from one piece to the next without
 * a hard cut. playBackGround only notes the wanted piece and starts the fade, which runs every
 * frame; begin() makes the wanted piece the playing one. A wish that changes during a fade
 * therefore just changes what begins at its end.
 */
#include "core/ZR_Audio.h"

#include "core/text/ZR_GameInfo.h"
#include "engine/Audio.h"
#include "engine/Scheduler.h"
#include "engine/files/Settings.h"

namespace {

// From full volume to silence: a frame of 0.1 seconds moves the volume by 0.2.
constexpr float fadeSeconds = 0.5f;

const std::string& soundFile(int number)
{
    return ZR_GameInfo::GetConfigValue("background_music.xml", number, "filepath");
}

}

ZR_Audio::ZR_Audio() : m_musicOn(!settings::getBool("musicOff")), m_effectsOn(!settings::getBool("soundOff"))
{}

void ZR_Audio::playBackGround(const std::string& file, bool loop)
{
    m_wanted = file;
    m_loops = loop;
    if (m_musicOn) scheduler::everyFrame(this, "fade", [this](float seconds) { fade(seconds); });
}

// Away, before another piece begins; or back, when the one that is heard is wanted again.
void ZR_Audio::fade(float seconds)
{
    const bool stays = m_wanted == m_playing;
    // With nothing to hear there is nothing to fade, so the new piece begins at once.
    if (!stays && !audio::isMusicPlaying()) return begin();
    const float step = seconds / fadeSeconds, volume = audio::musicVolume() + (stays ? step : -step);
    if (volume <= 0) return begin();
    audio::setMusicVolume(std::min(volume, 1.f));
    // Only a piece that stays gets here with full volume, and its fade is done.
    if (volume >= 1) scheduler::stop(this, "fade");
}

void ZR_Audio::begin()
{
    scheduler::stop(this, "fade");
    m_playing = m_wanted;
    audio::playMusic(m_playing, m_loops);
    audio::setMusicVolume(1);
}

void ZR_Audio::playMusic(Music music, bool loop) { playBackGround(soundFile(music), loop); }

void ZR_Audio::stopBackGround()
{
    scheduler::stop(this, "fade");
    // Forgotten, so that the same piece counts as a new one when it is asked for again. The wanted
    // one is kept, for when music is switched back on.
    m_playing.clear();
    audio::stopMusic();
}

bool ZR_Audio::playEffect(std::string_view file, bool loop)
{
    return m_effectsOn && audio::playEffect(file, loop);
}

void ZR_Audio::playClick(std::string_view file) { playEffect(file.empty() ? soundFile(Click) : file); }
void ZR_Audio::playSound(Sound sound) { playEffect(soundFile(sound)); }

void ZR_Audio::setBackGrondOpen(bool on)
{
    m_musicOn = on;
    if (!on)
        stopBackGround();
    else if (!m_wanted.empty())
        playBackGround(std::string(m_wanted), m_loops);
}
