/*
 * Checks what surrounds the stores: coming back from the background, the size of the stage, music,
 * forbidden words, the log and small helpers. Time is held and moved by scheduler::step, so
 * absences and fades take no real time. Files go to a temporary folder that is also on the search
 * path, which lets the code find them by relative names. The audio player, the word list and the
 * search paths belong to the whole program, so tests put them away when they are done.
 */
#include "core/DoubleClickCheck.h"
#include "core/GameApplication.h"
#include "core/LogSystem.h"
#include "core/MD5.h"
#include "core/OCandCppHelper.h"
#include "core/ZR_Aescypt.h"
#include "core/ZR_Audio.h"
#include "core/net/SocketClient.h"
#include "core/queue.h"
#include "core/text/ZR_DirtyWordsCheck.h"
#include "engine/Audio.h"
#include "engine/files/Settings.h"

#include "Upstairs.h"

// The game around the stores.
class Game : public StoreTest
{
protected:
    Game() { files::addSearchPath(folder.path("")); }
    ~Game() override
    {
        ZR_Audio::destroyInstance();
        files::clearSearchPaths();
    }
};

TEST_F(Game, ALongAbsenceFromPlayNeedsANewConnection)
{
    using Stage = SocketClient::Stage;
    auto* client = SocketClient::getInstance();
    GameApplication game;
    scheduler::holdTime();
    // The limit is 300 seconds and counts only while playing; someone who has just logged in may
    // be away for 1000. The case that reconnects comes last, since all of them share one client.
    for (const auto& [stage, seconds, reconnects] : {std::tuple(Stage::Playing, 299, false),
                                                     {Stage::LoggedIn, 1000, false},
                                                     {Stage::Playing, 301, true}}) {
        client->stage = stage;
        scheduler::setNow(1000);
        game.applicationDidEnterBackground();
        // The absence has to be measured by the scheduler's time. By this clock 299 seconds would
        // look like 4000, and 301 like a step back.
        scheduler::setNow(reconnects ? 500 : 5000); // somebody has set the machine's clock
        scheduler::step(seconds);
        game.applicationWillEnterForeground();
        EXPECT_EQ(client->isConnecting(), reconnects) << seconds;
    }
}

TEST_F(Game, WhatHasComeInALongAbsenceIsHeardBeforeAllBeginsAnew)
{
    constexpr uint16_t paid = 10196;
    auto* client = SocketClient::getInstance();
    client->stage = SocketClient::Stage::Playing;
    // Stands for any object that has registered for a reply.
    struct Ear : Object {};
    const auto ear = make<Ear>();
    bool isHeard = false;
    registerResponseObject(paid, ear, [&](SerBuffer&) { isHeard = true; });
    GameApplication game;
    scheduler::holdTime();
    game.applicationDidEnterBackground();
    scheduler::step(301);
    // It arrives while the game is still in the background and is only queued. A reconnection that
    // threw the queue away would lose the news of a payment.
    client->receive(Request(paid).frame());
    game.applicationWillEnterForeground();
    for (int frame = 0; frame < 2; ++frame) scheduler::step(0.1f);
    EXPECT_TRUE(isHeard);
    EXPECT_TRUE(client->isConnecting());
}

TEST_F(Game, TheStageHasTheShapeOfItsWindow)
{
    // The shape chooses among three stages, and windows needn't match exactly: 720 x 1270 still
    // gets 320 x 568. Shape isn't all, though: 600 x 800 is as wide for its height as 768 x 1024,
    // but gets 320 x 480.
    for (const auto& [window, stage] : {std::pair(Size{1536, 2048}, Size{384, 512}),
                                        {{768, 1024}, {384, 512}},
                                        {{600, 800}, {320, 480}},
                                        {{1080, 1920}, {320, 568}},
                                        {{640, 1136}, {320, 568}},
                                        {{720, 1270}, {320, 568}},
                                        {{640, 960}, {320, 480}}})
        EXPECT_EQ(GameApplication::designSize(window), stage) << window.width;
}

TEST_F(Game, MusicThatIsOffBeginsWhenItIsSwitchedOn)
{
    // Half a second of silence.
    for (const char* file : {"sounds/music.wav", "sounds/hall.wav"})
        files::write(file, std::string("RIFF\xa4\x10\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x40\x1f\0\0\x40\x1f\0\0"
                                       "\1\0\x08\0data\x80\x10\0\0",
                                       44) +
                               std::string(0x1080, '\x80'));
    // The dummy driver lets SDL play without a sound device. It has to be chosen before the audio
    // is first opened.
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    settings::set("musicOff", true);
    settings::set("soundOff", true);
    auto* player = ZR_Audio::getInstance();
    player->playBackGround("music.wav");
    EXPECT_FALSE(audio::isMusicPlaying());
    EXPECT_EQ(player->playEffect("music.wav"), 0);

    player->setBackGrondOpen(true);
    player->playBackGround("hall.wav");
    player->playBackGround("music.wav"); // of the wishes of one frame the last one counts
    scheduler::step(0.1f);
    scheduler::step(0.1f);
    EXPECT_TRUE(audio::isMusicPlaying());
    EXPECT_EQ(audio::musicVolume(), 1) << "nothing fades away before it";
    // No such file was written, so nothing else can be heard meanwhile. Fading out takes half a
    // second, which leaves 0.5 after a quarter.
    player->playBackGround("other.wav"); // the first one is still heard, and softer
    scheduler::step(0.25f);
    EXPECT_TRUE(audio::isMusicPlaying());
    EXPECT_NEAR(audio::musicVolume(), 0.5f, 0.01f);
    // The volume rises from where it was: 0.5 plus an eighth of a second at the same speed is
    // 0.75.
    player->playBackGround("music.wav"); // comes back, and doesn't begin anew
    scheduler::step(0.125f);
    EXPECT_NEAR(audio::musicVolume(), 0.75f, 0.01f);
    scheduler::step(1);
    EXPECT_EQ(audio::musicVolume(), 1);

    player->setEffectsoundOpen(true);
    EXPECT_GT(player->playEffect("music.wav"), 0);
    player->setBackGrondOpen(false);
    EXPECT_FALSE(audio::isMusicPlaying());
    audio::shutDown();
}

TEST_F(Game, ForbiddenWordsAreFoundAndMasked)
{
    // The entries without a word must be skipped, because an empty word would be found in every
    // text.
    files::write("xml/dirtywords.xml", "<words><w word='董卓'/><w/><w word=''/><w word='ab'/></words>");
    // The list is read when the instance is made, so an older one has to go first.
    ZR_DirtyWordsCheck::destroyInstance();
    const auto* words = ZR_DirtyWordsCheck::getInstance();
    EXPECT_TRUE(words->checkDatabuf("我是董卓！"));
    // One character of a name isn't enough, and "Ab" isn't "ab".
    EXPECT_FALSE(words->checkDatabuf("我是董承 Ab"));
    std::string text = "董卓abab董";
    words->replaceDirtys(text);
    // One star stands for each byte, not each character: 6 for the name and 4 for "abab". The last
    // character is only half of the name and stays.
    EXPECT_EQ(text, "**********董");
    ZR_DirtyWordsCheck::destroyInstance();
}

TEST_F(Game, KeepsItsLogForComplaints)
{
    const auto read = [](const char* name) { return files::read(files::writablePath() + name).value_or(""); };
    files::write("zr_log_All.log", "yesterday's");
    {
        // It listens only inside these braces, so the error after them reaches no file.
        const LogSystem log;
        logInfo("well");
        logError("badly");
        // Five megabytes are put in behind the open log's back, so the size has to be looked at
        // again before the next line is written.
        files::write("zr_log_Error.log", std::string(5 << 20, 'x'));
        logError("very badly");
    }
    logError("too late");
    // The log may hold private matters, so only the owner can read it.
    EXPECT_EQ(std::filesystem::status(folder.path("zr_log_All.log")).permissions(),
              std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
    EXPECT_TRUE(read("zr_log_All.log").starts_with("----------------------------\n[20"));
    EXPECT_NE(read("zr_log_All.log").find("#Log#: well\n"), std::string::npos);
    EXPECT_NE(read("zr_log_All.log").find("#Error#: badly\n"), std::string::npos);
    EXPECT_LT(read("zr_log_Error.log").size(), 200) << "a long one begins anew";
    EXPECT_NE(read("zr_log_Error.log").find("#Error#: very badly\n"), std::string::npos);
    EXPECT_EQ(read("zr_log_All.log").find("late"), std::string::npos);
}

TEST_F(Game, SmallHelpers)
{
    files::write("plain", "some text");
    EXPECT_EQ(GetFileMD5Code("plain"), GetMD5Code("some text"));
    EXPECT_FALSE(GetFileMD5Code("missing"));
    EXPECT_TRUE(ZR_Aescypt::encrypt_file("plain", "scrambled"));
    EXPECT_EQ(files::read("scrambled")->find("text"), std::string::npos);
    EXPECT_TRUE(ZR_Aescypt::decrypt_file("scrambled", "again"));
    EXPECT_EQ(files::read("again"), "some text");

    queue line;
    node_socket first, second;
    queue_put(line, first);
    queue_put(line, second);
    EXPECT_EQ(queue_get(line), &first);
    EXPECT_EQ(queue_get(line), &second);
    EXPECT_EQ(queue_get(line), nullptr);
    // A node can be put in again once it has been taken out. The queue hands back the nodes
    // themselves and not copies, so they must live as long as they are in it.
    queue_put(line, first);
    EXPECT_EQ(queue_get(line), &first);

    EXPECT_EQ(GetMD5Code(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(GetMD5Code("message digest"), "f96b697d7cb7938d525a2f31aaf161d0");
    EXPECT_EQ(GetMD5Code("12345678901234567890123456789012345678901234567890123456789012345678901234567890"),
              "57edf4a22be3c955ac49da2e2107b67a");
    // With 56 bytes the length no longer fits into the first block of 64 after the padding's first
    // byte, so a second block is needed.
    EXPECT_EQ(GetMD5Code(std::string(56, 'a')), "3b0c8ac703f828b04c6c197006d17218");

    DoubleClickCheck clicks;
    EXPECT_FALSE(clicks.isDoubleClick());
    EXPECT_TRUE(clicks.isDoubleClick());

    EXPECT_TRUE(OCandCppHelper::safeContentChect("Hello，劉備！★"));
    // Besides an emoji and Korean, bytes that aren't UTF-8 are refused: one that can't begin a
    // character, and two of the three that a Chinese one needs.
    for (const char* text : {"\U0001F600", "한글", "\xff", "half \xe5\x8a"})
        EXPECT_FALSE(OCandCppHelper::safeContentChect(text)) << text;
}
