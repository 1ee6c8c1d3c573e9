#pragma once

#include <string_view>

// Music and effects. Without a sound device, or without the file: silence, and no error.
namespace audio {

void playMusic(std::string_view file, bool loop = true);
void stopMusic();
void pauseMusic();
void resumeMusic();
bool isMusicPlaying();
void setMusicVolume(float volume); // 0 to 1
float musicVolume();

bool playEffect(std::string_view file, bool loop = false); // whether it plays
void stopAllEffects();
void pauseAllEffects();
void resumeAllEffects();

void shutDown();

}
