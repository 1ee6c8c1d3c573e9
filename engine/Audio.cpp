/*
 * Plays one piece of music and any number of loaded effects through SDL_mixer. The first sound
 * opens the device, and whether that worked is remembered in `device`, which the other calls ask
 * before they touch the mixer. Effects stay loaded under their full path until shutDown(), which
 * also allows the device to be opened anew.
 */
#include "engine/Audio.h"

#include "engine/Log.h"
#include "engine/files/Files.h"

#include <SDL.h>
#include <SDL_mixer.h>
#include <algorithm>
#include <map>
#include <memory>
#include <utility>

namespace audio {
namespace {

constexpr int channels = 32;

struct FreeMusic {
    void operator()(Mix_Music* music) const { Mix_FreeMusic(music); }
};
struct FreeChunk {
    void operator()(Mix_Chunk* chunk) const { Mix_FreeChunk(chunk); }
};

enum class Device { Unknown, Open, Missing } device = Device::Unknown;
std::unique_ptr<Mix_Music, FreeMusic> music;
struct Effect {
    std::unique_ptr<Mix_Chunk, FreeChunk> chunk = {};
    uint64_t begun = 0; // when it was last heard
};
std::map<std::string, Effect> effects;
float musicLevel = 1;

// Levels outside 0 to 1 are cut off; 0.5 gives half of MIX_MAX_VOLUME.
int asVolume(float level) { return int(std::clamp(level, 0.0f, 1.0f) * MIX_MAX_VOLUME); }

// The device is opened by the first sound.
bool isOpen()
{
    if (device != Device::Unknown) return device == Device::Open;
    // Set ahead, so that after either failure the device isn't tried again with each sound.
    device = Device::Missing;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0 || Mix_OpenAudio(44100, AUDIO_S16SYS, 2, 1024) != 0) {
        logInfo("No sound: {}", SDL_GetError());
        return false;
    }
    Mix_AllocateChannels(channels);
    device = Device::Open;
    // A volume chosen before the device was open has only been stored; now it takes effect.
    setMusicVolume(musicLevel);
    return true;
}

std::string find(std::string_view file)
{
    // The sounds folder goes first, then the name as given; the result is empty when neither is
    // found.
    const std::string path = files::fullPath("sounds/" + std::string(file));
    return path.empty() ? files::fullPath(file) : path;
}

Effect* findEffect(std::string_view file)
{
    const std::string path = find(file);
    if (path.empty()) return nullptr;
    auto [known, isNew] = effects.try_emplace(path);
    // A file that can't be loaded keeps its empty entry and isn't read again. The pointer returned
    // below stays good while others are added, as a map doesn't move its elements.
    if (isNew) known->second.chunk.reset(Mix_LoadWAV(path.c_str()));
    return known->second.chunk ? &known->second : nullptr;
}

}

void playMusic(std::string_view file, bool loop)
{
    // Comes before the search, so an unknown file leaves silence and not the previous piece.
    stopMusic();
    const std::string path = find(file);
    if (path.empty() || !isOpen()) return;
    music.reset(Mix_LoadMUS(path.c_str()));
    if (music) Mix_PlayMusic(music.get(), loop ? -1 : 1);
}

void stopMusic() { music.reset(); } // freed music stops

void pauseMusic()
{
    if (music) Mix_PauseMusic();
}

void resumeMusic()
{
    if (music) Mix_ResumeMusic();
}

bool isMusicPlaying() { return music && Mix_PlayingMusic(); }

void setMusicVolume(float volume)
{
    musicLevel = volume;
    if (device == Device::Open) Mix_VolumeMusic(asVolume(volume));
}

float musicVolume() { return musicLevel; }

bool playEffect(std::string_view file, bool loop)
{
    if (!isOpen()) return false;
    Effect* effect = findEffect(file);
    if (!effect) return false;
    constexpr uint64_t moment = 20; // milliseconds. Six who fall together aren't six times as loud
    const uint64_t now = SDL_GetTicks64(), before = std::exchange(effect->begun, now);
    // Asked for at 1000 and again at 1010 ms, the effect sounds once, and the second call still
    // says true. Zero means not asked for yet; loops are exempt.
    if (!loop && before != 0 && now - before < moment) return true;
    return Mix_PlayChannel(-1, effect->chunk.get(), loop ? -1 : 0) >= 0;
}

void stopAllEffects()
{
    if (device == Device::Open) Mix_HaltChannel(-1);
}

void pauseAllEffects()
{
    if (device == Device::Open) Mix_Pause(-1);
}

void resumeAllEffects()
{
    if (device == Device::Open) Mix_Resume(-1);
}

void shutDown()
{
    // Music and chunks are freed while the mixer is still open, and the channels halt before their
    // chunks go.
    music.reset();
    stopAllEffects();
    effects.clear();
    if (device == Device::Open) Mix_CloseAudio();
    if (device == Device::Open) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    device = Device::Unknown;
}

}
