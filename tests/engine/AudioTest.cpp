/*
 * Checks that effects and music play with a working audio driver and a readable file, and that
 * anything else ends in silence instead of a crash.
 */
#include "engine/Audio.h"

#include "tests/TestFolder.h"

#include <gtest/gtest.h>
#include <stdlib.h>

// A tenth of a second of silence.
static std::string wave()
{
    // 44,100 samples a second of 2 bytes each make 8,820 bytes in a tenth of a second.
    const std::string samples(8820, '\0');
    const auto number = [](uint32_t value, int bytes) {
        return std::string(reinterpret_cast<char*>(&value), bytes);
    };
    // The first size leaves out the 8 bytes up to its own end: 36 bytes of header remain, then the
    // samples.
    return "RIFF" + number(36 + samples.size(), 4) + "WAVEfmt " + number(16, 4) + number(1, 2) +
           number(1, 2) + number(44100, 4) + number(88200, 4) + number(2, 2) + number(16, 2) + "data" +
           number(samples.size(), 4) + samples;
}

TEST(Audio, PlaysWhatIsThereAndIsSilentOtherwise)
{
    const TestFolder folder;
    files::write("click.wav", wave());
    files::write("broken.wav", "RIFF");

    setenv("SDL_AUDIODRIVER", "none such", 1);
    audio::setMusicVolume(0.5);
    EXPECT_FALSE(audio::playEffect(folder.path("click.wav")));
    audio::playMusic(folder.path("click.wav"));
    EXPECT_FALSE(audio::isMusicPlaying());
    audio::shutDown();

    // The shutdown before this lets the next sound open audio anew, with the other driver.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    EXPECT_TRUE(audio::playEffect(folder.path("click.wav"), true));
    EXPECT_FALSE(audio::playEffect(folder.path("broken.wav")));
    EXPECT_FALSE(audio::playEffect(""));
    audio::playMusic(folder.path("click.wav"));
    EXPECT_TRUE(audio::isMusicPlaying());
    EXPECT_EQ(audio::musicVolume(), 0.5);
    audio::playMusic("missing");
    EXPECT_FALSE(audio::isMusicPlaying());
    audio::shutDown();
}
