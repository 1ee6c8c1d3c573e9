/*
 * Runs the updater against a download service on this machine and checks which versions the game
 * then finds in its files, above all after broken answers, failed moves and killed processes. The
 * fixture ships an application, `offer` fills the folder of the service, and `update` drives the
 * manager, the server and the scheduler by turns until a final status. `found` reads the files
 * back through the search paths. Where a test breaks off an update or a move,
 * `VersionManager::settle` stands for the next start of the game.
 */
#include "core/update/VersionManager.h"

#include "Upstairs.h"
#include "core/text/Text.h"
#include "engine/Scheduler.h"
#include "engine/files/Http.h"
#include "localserver/Server.h"
#include "player/data/ZR_TitleManager.h"

#include <fmt/format.h>

#include <climits>
#include <csignal>
#include <fcntl.h>
#include <fstream>
#include <set>
#include <sys/syscall.h>
#include <sys/wait.h>
#include <unistd.h>

using localserver::Misbehaviour;
using enum VersionManager::VersionStatus;
namespace fs = std::filesystem;

static localserver::Options offering(const fs::path& folder)
{
    localserver::Options options;
    options.files = folder;
    return options;
}

// How often files can still be moved or deleted, until the power goes or there is no more room to move them.
static int deedsLeft = INT_MAX;
static bool powerGoes = false;
static bool isOver()
{
    // With 2 deeds left, two calls pass and the third is stopped. At 0 the count is no longer
    // lowered, so later calls are stopped, too.
    const bool isLast = deedsLeft <= 0 || deedsLeft-- <= 0;
    // `_exit` runs no destructors, so nothing tidies up and the folder stays as it was at this
    // call.
    if (isLast && powerGoes) _exit(1);
    return isLast;
}
// Takes the place of the C library's function in the whole program, so that moves by
// std::filesystem are counted. It goes on to `renameat`, because `rename` would lead back here.
extern "C" int rename(const char* from, const char* to) noexcept
{
    return isOver() ? (errno = ENOSPC, -1) : renameat(AT_FDCWD, from, AT_FDCWD, to);
}
extern "C" int unlinkat(int folder, const char* name, int flags) noexcept
{
    // Deletions count only towards a power cut, as a full disk still lets files be deleted. The
    // system call is made directly, because the library's function is hidden by this one.
    if (powerGoes) isOver();
    return int(syscall(SYS_unlinkat, folder, name, flags));
}

// An application that was shipped with 500 files, and a download service that may have newer ones. Each file holds the
// version that it comes with.
class UpdateTest : public StoreTest
{
protected:
    UpdateTest()
    {
        ship("1.00.000");
        // Comes before the shipped folder, so that a downloaded file hides the shipped one of the
        // same name.
        files::addSearchPath(folder.path("Res"));
        files::addSearchPath(folder.path("application/Res"));
        setenv("GAME_DOWNLOAD_SERVICE", fmt::format("127.0.0.1:{}", server.ports().download).c_str(), 1);
    }
    ~UpdateTest() override
    {
        // Ends the downloads while `server` still exists, since members are destroyed after this
        // body.
        http::shutDown();
        files::clearSearchPaths();
        unsetenv("GAME_DOWNLOAD_SERVICE");
    }

    static std::string name(int file) { return fmt::format("Res/part{}/{}.txt", file % 7, file); }
    static void write(const fs::path& file, std::string_view content)
    {
        fs::create_directories(file.parent_path());
        fs::remove(file); // writing over it would wait for the disk
        std::ofstream(file) << content;
    }

    // From the file of that number on, all are new with this version.
    void publish(const std::string& place, const std::string& list, const std::string& version, int first = 0)
    {
        std::string text = fmt::format("<Files><Signature Version=\"{}\"/>", version);
        for (int file = 0; file < count; ++file) {
            // With `first` at 490, the list still names all 500 files, but only 490 to 499 are
            // written and have the new version as their checksum. The others repeat 1.00.000, the
            // checksum in the shipped list, and so count as unchanged.
            const bool isNew = file >= first;
            if (isNew) write(folder.path(place + name(file)), version);
            text += fmt::format("<File Name=\"{}\" Size=\"{}\" Version=\"1\" CheckSum=\"{}\"/>", name(file),
                                version.size(), isNew ? version : "1.00.000");
        }
        write(folder.path(place + list), text + "</Files>");
    }
    void ship(const std::string& version)
    {
        publish("application/", "Res.xml", version);
        fs::rename(folder.path("application/Res.xml"), folder.path("application/Res/Res.xml"));
    }
    void offer(const std::string& version, int first = 0)
    {
        publish("service/", "NewVer.xml", version, first);
        write(folder.path("service/MiniVer.xml"),
              fmt::format("<Files><Signature Version=\"{}\"/></Files>", version));
    }

    // Turns the scheduler itself, since nothing else runs the posted work here. Without
    // `servesItself`, another process has to poll the server meanwhile, or the loop never ends.
    Ref<VersionManager> update(bool servesItself = true)
    {
        const auto manager = make<VersionManager>();
        manager->checkVersion();
        while (manager->status != Finished && manager->status != NetworkError &&
               manager->status != StorageError) {
            if (manager->status == FileListReady) manager->download();
            if (servesItself) server.poll(1);
            scheduler::runPosted();
        }
        return manager;
    }

    // The versions that the game finds in its files.
    static std::string found()
    {
        // A set keeps each version once, so a whole version gives one name and a mixture several,
        // joined by "and". `substr(4)` cuts off "Res/", which is already part of the search paths.
        std::set<std::string> versions;
        for (int file = 0; file < count; ++file)
            versions.insert(files::read(name(file).substr(4)).value_or("missing"));
        return fmt::format("{}", fmt::join(versions, " and "));
    }
    std::set<std::string> ownFiles() const
    {
        std::set<std::string> names;
        for (const auto& entry : fs::directory_iterator(folder.path("")))
            names.insert(entry.path().filename());
        names.erase("application");
        names.erase("service");
        return names;
    }

    static constexpr int count = 500;
    localserver::Server server{offering(folder.path("service"))};
};

TEST_F(UpdateTest, BringsWhatDiffersAndReadsItAnew)
{
    offer("1.00.001", 490);
    write(folder.path("service/" + name(490)), "1.00.001");
    const auto manager = update();
    EXPECT_EQ(manager->status, Finished);
    // Ten files of 8 bytes make 80. The 12 requests are `MiniVer.xml`, `NewVer.xml` and the ten
    // files; the second update adds only `MiniVer.xml`.
    EXPECT_EQ(manager->totalSize, 80);
    EXPECT_EQ(manager->completeSize, 80);
    EXPECT_EQ(found(), "1.00.000 and 1.00.001");
    EXPECT_EQ(ownFiles(), (std::set<std::string>{"MiniVer.xml", "Res", "Ver.xml"}));
    EXPECT_EQ(server.requests().size(), 12);

    EXPECT_EQ(update()->status, Finished);
    EXPECT_EQ(server.requests().size(), 13) << "the marker is enough to know that nothing is new";

    // Texts that are in memory, too.
    write(folder.path("service/Res/language/language_zh.ini"), "10000039=新的文字\n");
    write(folder.path("service/Res/xml/title.xml"), "<a><b titleId=\"1\"/></a>");
    write(folder.path("service/MiniVer.xml"), R"(<Files><Signature Version="1.00.002"/></Files>)");
    // The language file has 22 bytes: eight digits, the equals sign, four characters of three
    // bytes each and the line end. Nothing is written for `settings.ini`, and yet the update has
    // to finish.
    write(folder.path("service/NewVer.xml"), R"(<Files><Signature Version="1.00.002"/>
        <File Name="Res/language/language_zh.ini" Size="22" Version="1" CheckSum="a"/>
        <File Name="Res/xml/title.xml" Size="23" Version="1" CheckSum="a"/>
        <File Name="Res/Res.xml" Size="56" Version="1" CheckSum="a"/>
        <File Name="Res/resources-iphonehd/settings.ini" Size="9"/></Files>)");
    write(folder.path("service/Res/Res.xml"), R"(<Files><Signature Version="1.00.002"/></Files>)");
    // Asked before the update, so that both stores have already looked and found nothing when the
    // new files come.
    EXPECT_EQ(getText(10000039), "");
    EXPECT_EQ(ZR_TitleManager::getInstance()->getTitleByID(1), nullptr);
    EXPECT_EQ(update()->status, Finished);
    EXPECT_EQ(getText(10000039), "新的文字");
    EXPECT_TRUE(ZR_TitleManager::getInstance()->getTitleByID(1));

    // The service offers all that it has, but what was shipped and whom to trust is for the application to say.
    VersionManager::settle();
    EXPECT_TRUE(files::exists("language/language_zh.ini"));
    EXPECT_FALSE(files::exists("resources-iphonehd/settings.ini"));
}

TEST_F(UpdateTest, LeavesAWholeVersionWhateverTheServiceDoes)
{
    offer("1.00.001");
    for (const auto how : {Misbehaviour::BrokenList, Misbehaviour::WrongName, Misbehaviour::FailingFile}) {
        server.misbehave(how);
        EXPECT_EQ(update()->status, NetworkError);
        EXPECT_EQ(found(), "1.00.000");
        EXPECT_FALSE(fs::exists(folder.path("New"))) << "bytes that nobody can use";
    }
    server.misbehave(Misbehaviour::None);

    // Names that reach for what else is the player's.
    write(folder.path("info.xml"), "account");
    // These names lead beside `Res`, to an absolute path, out of `Res` again and above the folder.
    // One of them is enough to refuse the list.
    for (const char* wrong : {"info.xml", "/tmp/x", "Res/../info.xml", "../x"}) {
        server.answer(
            "/hdv/chn/NewVer.xml",
            {200, fmt::format(R"(<Files><Signature Version="2"/><File Name="{}"/></Files>)", wrong)});
        EXPECT_EQ(update()->status, NetworkError) << wrong;
    }
    EXPECT_EQ(files::read(folder.path("info.xml")), "account");
    // -1 is no size, and 9 + 9223372036854775807 goes beyond a signed 64-bit sum. In both cases no
    // total may be left standing.
    for (const char* wrong : {"-1", "9223372036854775807"}) {
        const auto two = fmt::format(R"(<File Name="Res/a" Size="9"/><File Name="Res/b" Size="{}"/>)", wrong);
        server.answer("/hdv/chn/NewVer.xml", {200, "<Files><Signature Version=\"2\"/>" + two + "</Files>"});
        EXPECT_EQ(update()->totalSize, 0) << wrong;
    }

    server.answer("/hdv/chn/NewVer.xml", {200, *files::read(folder.path("service/NewVer.xml"))});
    EXPECT_EQ(update()->status, Finished);
    EXPECT_EQ(found(), "1.00.001");

    server.answer("/hdv/chn/MiniVer.xml", {200, "<Files><Signature Version="});
    EXPECT_EQ(update()->status, Finished) << "nobody knows of a newer version";
    server.answer("/hdv/chn/MiniVer.xml", {503, ""});
    EXPECT_EQ(update()->status, NetworkError);
}

TEST_F(UpdateTest, IsCompletedByTheNextStartWhereverItWasKilled)
{
    offer("1.00.001");
    // The first three appear while the downloads gather in `New`, the last two when files have
    // been moved into `Res`.
    for (const auto& moment :
         {"New/" + name(3), "New/" + name(300), std::string("New/Ver.xml"), name(20), name(480)}) {
        for (const char* old : {"New", "Res", "Ver.xml"}) fs::remove_all(folder.path(old));
        http::shutDown(); // a new process can't take threads along
        const pid_t game = fork();
        if (game == 0) {
            // The child leaves the serving to its parent. `pause` holds it after a finished
            // update, so that it never runs on into the rest of the test.
            update(false);
            pause();
        }
        while (!fs::exists(folder.path(moment)) && !fs::exists(folder.path("Ver.xml"))) server.poll(1);
        // The wait also ends at `Ver.xml`, because the update may have run past the moment between
        // two looks.
        kill(game, SIGKILL);
        waitpid(game, nullptr, 0);

        // The child has changed the folder without this process knowing, so files must be looked
        // up afresh.
        files::searchAgain();
        VersionManager::settle();
        const std::string left = found();
        EXPECT_TRUE(left == "1.00.000" || left == "1.00.001") << moment << " left " << left;
        EXPECT_EQ(update()->status, Finished);
        EXPECT_EQ(found(), "1.00.001");
    }
}

TEST_F(UpdateTest, MovesInWholeOrNotAtAllAndHealsAMixture)
{
    offer("1.00.001");
    const auto manager = make<VersionManager>();
    manager->checkVersion();
    while (manager->status == Comparing) {
        server.poll(1);
        scheduler::runPosted();
    }
    manager->download();
    // 800 bytes are 100 of the 500 files, so `New` vanishes in the midst of the downloads. At
    // other sizes the loop ends after one empty round; at 800 it repeats until a deletion
    // succeeds.
    manager->onChanged = [&] {   // somebody else begins an update of his own
        std::error_code failure; // downloads may just add a file
        do
            if (manager->completeSize == 800) fs::remove_all(folder.path("New"), failure);
        while (failure);
    };
    while (manager->status == Downloading) {
        server.poll(1);
        scheduler::runPosted();
    }
    EXPECT_EQ(manager->status, StorageError);
    EXPECT_EQ(found(), "1.00.000");

    EXPECT_EQ(update()->status, Finished);
    // Every third file falls back to the shipped one: 167 old files among 333 new ones. `settle`
    // fetches nothing, so the way to a whole version is back to the shipped one.
    for (int file = 0; file < count; file += 3)
        fs::remove(folder.path(name(file))); // as older games have left it
    files::searchAgain();
    EXPECT_EQ(found(), "1.00.000 and 1.00.001");
    VersionManager::settle();
    EXPECT_EQ(found(), "1.00.000");
    EXPECT_EQ(update()->status, Finished);
    EXPECT_EQ(found(), "1.00.001");
}

// Four files, named by one letter and as long: shipped, downloaded once, and once more.
TEST_F(UpdateTest, AWholeVersionIsInPlayWhereverAMoveEnds)
{
    // Both texts go by position, a to d: `all` holds the checksums in the list, `present` the
    // content of the files that are really there, and a blank stands for none.
    const auto publish = [&](const std::string& place, const std::string& list, char version,
                             const std::string& all, const std::string& present) {
        std::string text = fmt::format("<Files><Signature Version=\"{}\"/>", version);
        for (size_t i = 0; i < all.size(); ++i) {
            const std::string name = fmt::format("Res/{0}/{0}", char('a' + i));
            if (all[i] != ' ')
                text += fmt::format("<File Name=\"{}\" Size=\"1\" CheckSum=\"{}\"/>", name, all[i]);
            if (present[i] != ' ') write(folder.path(place + name), present.substr(i, 1));
        }
        write(folder.path(place + list), text + "</Files>");
    };
    const auto found = [] {
        std::string all;
        for (const char* file : {"a/a", "b/b", "c/c", "d/d"}) all += files::read(file).value_or(" ");
        return all;
    };
    fs::remove_all(folder.path("application"));
    publish("application/", "Res/Res.xml", '1', "111 ", "111 ");

    std::set<std::string> seen;
    for (const bool byPower : {false, true})
        for (int deeds = 0; deeds < 20; ++deeds) {
            for (const char* old : {"New", "Res", "Ver.xml"}) fs::remove_all(folder.path(old));
            // List 2 leaves c to the application, whose checksum is 1 as well, so only a, b and d
            // lie in `Res`. List 3 brings a and c, keeps the b of list 2 and no longer has d,
            // which gives "323 ".
            publish("", "Ver.xml", '2', "2212", "22 2");
            publish("New/", "Ver.xml", '3', "323 ", "3 3 ");
            // When only moves fail, `settle` runs in this process and must itself leave a whole
            // version. When the power goes, a child dies at that deed and the parent settles what
            // it left.
            const pid_t game = byPower ? fork() : 0;
            if (game == 0) {
                deedsLeft = deeds, powerGoes = byPower;
                VersionManager::settle();
                deedsLeft = INT_MAX;
                if (byPower) _exit(0);
            } else {
                waitpid(game, nullptr, 0);
                files::searchAgain();
                VersionManager::settle();
            }
            files::searchAgain();
            seen.insert(found());
        }
    // Equality demands more than the absence of mixtures: each of the three versions must also
    // have come up, so the 20 counts have to reach from an early stop to a completed move.
    EXPECT_EQ(seen, (std::set<std::string>{"111 ", "2212", "323 "}));
}

TEST_F(UpdateTest, AFolderCanBecomeAFileAndAFileAFolder)
{
    offer("1.00.001");
    // File 250 belongs at `Res/part5/250.txt`, where a folder with content now stands. `part3` is
    // a file where a folder is needed.
    write(folder.path(name(250) + "/obstacle"), "");
    write(folder.path("Res/part3"), "");
    EXPECT_EQ(update()->status, Finished);
    EXPECT_EQ(found(), "1.00.001");
    EXPECT_EQ(ownFiles(), (std::set<std::string>{"MiniVer.xml", "Res", "Ver.xml"}));
}

TEST_F(UpdateTest, TakesNothingElseForAFileAndKnowsItsOwnStorage)
{
    offer("1.00.001", 499);
    // Answers with 200 like a success, but with a page instead of the 8 bytes in the list.
    server.answer("/hdv/chn/" + name(499), {200, "<html>请先登录热点</html>"});
    EXPECT_EQ(update()->status, NetworkError);
    EXPECT_EQ(found(), "1.00.000");

    std::string tooMuch = R"(<Files><Signature Version="2"/>)"; // ten thousand gigabytes
    for (int file = 0; file < 5000; ++file)
        tooMuch += fmt::format(R"(<File Name="Res/{}" Size="2000000000"/>)", file);
    server.answer("/hdv/chn/NewVer.xml", {200, tooMuch + "</Files>"});
    EXPECT_EQ(update()->status, StorageError) << "there is no room for it";
    // The list is the last thing asked for, so the room is checked before the first file is
    // fetched.
    EXPECT_EQ(server.requests().back(), "GET /hdv/chn/NewVer.xml");

    fs::remove(folder.path("MiniVer.xml"));
    // A folder that isn't empty can't be replaced by a file, so the marker can't be stored.
    fs::create_directories(folder.path("MiniVer.xml/blocked"));
    EXPECT_EQ(update()->status, StorageError);
}

TEST_F(UpdateTest, AFilesNameMayHaveABlank)
{
    // A blank would end the path in an HTTP request line, so it must be escaped on the way and
    // still be a blank on the disk.
    write(folder.path("service/Res/a b.txt"), "1.00.001");
    write(folder.path("service/MiniVer.xml"), R"(<Files><Signature Version="1.00.001"/></Files>)");
    write(folder.path("service/NewVer.xml"), R"(<Files><Signature Version="1.00.001"/>
        <File Name="Res/a b.txt" Size="8" Version="1" CheckSum="a"/></Files>)");
    EXPECT_EQ(update()->status, Finished);
    EXPECT_EQ(files::read("a b.txt"), "1.00.001");
}

TEST_F(UpdateTest, GivesWayToANewerApplication)
{
    ship("1.0.0");
    offer("1.0.10");
    EXPECT_EQ(update()->status, Finished);
    EXPECT_EQ(found(), "1.0.10");
    // Compared as texts.
    for (const auto& [shipped, expected] : {std::pair("1.0.1", "1.0.10"), {"1.0.9", "1.0.9"}}) {
        // "1.0.10" begins with "1.0.1" and is longer, so it is greater and the download stays.
        // Against "1.0.9" its 1 is less than the 9, so the application wins, although 10 is the
        // greater number.
        ship(shipped);
        files::searchAgain();
        VersionManager::settle();
        EXPECT_EQ(found(), expected);
    }
    EXPECT_FALSE(fs::exists(folder.path("Res")));

    // A power cut has left the downloads, but not their list.
    for (const bool isThere : {false, true}) {
        // A file without a list, or with an empty one, must not hide the shipped file of its name.
        write(folder.path(name(3)), "");
        if (isThere) write(folder.path("Ver.xml"), "");
        files::searchAgain();
        VersionManager::settle();
        EXPECT_EQ(found(), "1.0.9");
    }
}
