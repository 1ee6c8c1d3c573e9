#pragma once

#include <string_view>

// Music and effects. Without a sound device, or without the file: silence, and no error.
namespace audio {

void playMusic(std::string_view file, bool loop = true);
void stopMusic();
void pauseMusic();
void resumeMusic();
void rewindMusic();
bool isMusicPlaying();
void setMusicVolume(float volume); // 0 to 1
float musicVolume();

int playEffect(std::string_view file, bool loop = false); // an id above 0, or 0 when nothing plays
void stopEffect(int id);
void stopAllEffects();
void pauseAllEffects();
void resumeAllEffects();

void shutDown();

}
