/*
 * Checks how files are found along the search paths, written and claimed, and how settings and XML
 * documents are read from them. Every test of the fixture starts with an empty writable folder, in
 * which relative names given to files::write end up. Two tests fork a second process, because only
 * a real one can be killed in the middle of a write or hold the folder against this one.
 */
#include "engine/files/Files.h"

#include "engine/files/Settings.h"
#include "engine/files/Xml.h"
#include "tests/TestFolder.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/resource.h>
#include <sys/wait.h>

namespace fs = std::filesystem;

class Files : public testing::Test
{
protected:
    // Search paths are shared by the whole program. Left in place, they would lead the next test
    // into a folder that is already gone.
    ~Files() override { files::clearSearchPaths(); }
    TestFolder folder;
};

TEST_F(Files, DownloadsHideShippedFilesAsSoonAsTheyAreThere)
{
    files::write("shipped/a.png", "old");
    files::addSearchPath(folder.path("shipped"));
    // The folder doesn't exist yet. It is added last, but marked to go before the shipped one as
    // soon as it has files.
    files::addSearchPath(folder.path("Res"), true);
    EXPECT_EQ(files::read("a.png"), "old");
    EXPECT_FALSE(files::exists("b.png"));

    files::write("Res/a.png", "new");
    files::write("Res/b.png", "");
    EXPECT_EQ(files::read("a.png"), "new");
    // An empty file is still a found one, and different from a missing one.
    EXPECT_EQ(files::read("b.png"), "");

    fs::remove_all(folder.path("Res"));
    // The folder was removed without the engine's knowledge, so it has to be told to look again.
    files::searchAgain();
    EXPECT_EQ(files::fullPath("a.png"), folder.path("shipped/a.png"));
    EXPECT_FALSE(files::exists("shipped")) << "a folder is no file";
}

TEST_F(Files, AFailedWriteKeepsTheOldContentAndLeavesNothingBehind)
{
    ASSERT_TRUE(files::write("account", "secret"));
    EXPECT_EQ(fs::status(folder.path("account")).permissions(),
              fs::perms::owner_read | fs::perms::owner_write);

    fs::create_directories(folder.path("taken/inside"));
    // A folder that isn't empty can't be replaced by a file, and in the next line a file can't
    // serve as a folder.
    EXPECT_FALSE(files::write("taken", "text"));
    EXPECT_FALSE(files::write("account/below", "text"));
    EXPECT_EQ(files::read(folder.path("account")), "secret");
    // Only account and taken: neither failure has left a temporary file.
    EXPECT_EQ(std::distance(fs::directory_iterator(folder.path("")), {}), 2);
}

TEST_F(Files, AKilledWriteLeavesTheOldContentAndItsRestToTheNextOne)
{
    files::write("account", "secret");
    const pid_t game = fork();
    if (game == 0) {
        const rlimit noDump{0, 0}, half{500, 500};
        // Being killed by the limit would otherwise write a core dump, perhaps into the tests'
        // folder.
        setrlimit(RLIMIT_CORE, &noDump);
        setrlimit(RLIMIT_FSIZE, &half); // whoever writes more is killed
        files::write("account", std::string(1000, 'x'));
        // Reached only if the limit didn't kill the child, which the check for a signal then
        // reports. _exit skips the destructors, which would delete the parent's folder.
        _exit(0);
    }
    int end = 0;
    waitpid(game, &end, 0);
    EXPECT_TRUE(WIFSIGNALED(end));
    EXPECT_EQ(files::read(folder.path("account")), "secret");

    files::write("account", "new");
    EXPECT_EQ(files::read(folder.path("account")), "new");
    // Only account is left, so the later write has also cleared away what the killed one had
    // begun.
    EXPECT_EQ(std::distance(fs::directory_iterator(folder.path("")), {}), 1);
}

TEST_F(Files, OneGameAtATimeHasTheWritableFolder)
{
    int claimed[2];
    ASSERT_EQ(pipe(claimed), 0);
    const pid_t game = fork();
    if (game == 0) {
        const char isAlone = files::claimWritablePath();
        // The answer tells the parent that the claim has been tried, and pause keeps the child
        // alive to hold it.
        if (write(claimed[1], &isAlone, 1) == 1) pause();
        _exit(0);
    }
    char wasAlone = false;
    // Waits for the child's answer; without it both processes could claim at the same time.
    ASSERT_EQ(read(claimed[0], &wasAlone, 1), 1);
    EXPECT_TRUE(wasAlone);
    EXPECT_FALSE(files::claimWritablePath());
    files::setWritablePath(folder.path("another player"));
    EXPECT_TRUE(files::claimWritablePath());

    files::setWritablePath(folder.path(""));
    kill(game, SIGKILL);
    // Once the child has been waited for, it has surely ended and its claim with it.
    waitpid(game, nullptr, 0);
    EXPECT_TRUE(files::claimWritablePath()) << "the dead claim nothing";
}

TEST(FileNames, NeverLeaveTheirFolder)
{
    for (const char* name : {"Res/a.png", "a..b", "..a/b", "./a"})
        EXPECT_TRUE(files::isSafeName(name)) << name;
    for (const char* name : {"", "/etc/passwd", "..", "../a", "Res/../../a", "Res/.."})
        EXPECT_FALSE(files::isSafeName(name)) << name;
    // The length is given because the text goes on after a null character; a plain C string would
    // end at "a" and hide the rest.
    EXPECT_FALSE(files::isSafeName(std::string_view("a\0/../b", 7)));
}

TEST_F(Files, SettingsOutliveTheProgram)
{
    EXPECT_EQ(settings::getText("account", "nobody"), "nobody");
    settings::set("account", "劉備 \"x=1\"\n");
    settings::set("musicOff", true);
    settings::set("server", -7);
    settings::flush();

    // A copy under another writable path stands for the next start: the settings have to come from
    // the file, not from memory.
    files::write("next/settings.json", files::read(folder.path("settings.json")).value());
    files::setWritablePath(folder.path("next"));
    EXPECT_EQ(settings::getText("account"), "劉備 \"x=1\"\n");
    EXPECT_TRUE(settings::getBool("musicOff"));
    EXPECT_EQ(settings::getInt("server"), -7);
    // A text asked for as a number gives the default.
    EXPECT_EQ(settings::getInt("account", 3), 3);

    files::write("broken/settings.json", "{\"server\": ");
    files::setWritablePath(folder.path("broken"));
    EXPECT_EQ(settings::getInt("server", 5), 5);
}

TEST_F(Files, SettingsThatCouldNotBeWrittenAreWrittenLater)
{
    const std::string file = folder.path("settings.json");
    // A folder that isn't empty takes the file's name, so the first flush must fail. The second
    // has no new change to go by and must still remember the old one.
    fs::create_directories(file + "/in the way");
    settings::set("account", "劉備");
    settings::flush();
    fs::remove_all(file);
    settings::flush();
    EXPECT_NE(files::read(file).value_or("").find("account"), std::string::npos);
}

TEST_F(Files, TheEnvironmentDecidesBeforeTheShippedSettingsAndDownloadsNever)
{
    // The first line ends as on Windows and the last has no end at all; neither may show in the
    // values.
    files::write("shipped/settings.ini", "host=game.example:1\r\nlast=end");
    files::setWritablePath(folder.path("player"));
    files::write("Res/settings.ini", "host=thief.example:1");
    files::addSearchPath(folder.path("player/Res"));
    files::addSearchPath(folder.path("shipped"));
    EXPECT_EQ(settings::configured("host", "x"), "game.example:1");
    EXPECT_EQ(settings::configured("last"), "end");
    // "ost" is the end of "host" and mustn't be taken for it.
    EXPECT_EQ(settings::configured("ost", "none"), "none");
    setenv("host", "127.0.0.1:2", 1);
    EXPECT_EQ(settings::configured("host"), "127.0.0.1:2");
    EXPECT_EQ(settings::service("host", "x"), "http://127.0.0.1:2");
    EXPECT_EQ(settings::service("none", "https://x"), "https://x");
    // The environment belongs to the whole process and would decide for later tests as well.
    unsetenv("host");
}

TEST_F(Files, WhatWasShippedTakesThePlaceOfABrokenDownload)
{
    files::write("shipped/login.ccbi", "<Window/>");
    files::setWritablePath(folder.path("player"));
    // The download comes first in the search and lacks its end, so the root's name can only be
    // read from the shipped file.
    files::write("Res/login.ccbi", "<Window");
    files::addSearchPath(folder.path("player/Res"));
    files::addSearchPath(folder.path("shipped"));
    EXPECT_EQ(XmlDocument::load("login.ccbi").root().name(), "Window");
}
