/*
 * Keeps what each account has made of each folder's lord, and brings it back from disk. A player
 * is made when first asked for: the start script runs, then the save, whose lines are compiled and
 * run as steps like any script. Saving writes the text with a closing line and remembers the file
 * as unsure; secure() later copies it to the second file, which restoring falls back on when the
 * first was cut short. Steps that run while no client is there get a caller that drops what they
 * send.
 */
#include "localserver/Game.h"

#include "engine/files/Disk.h"
#include "localserver/Files.h"

#include <sstream>
#include <stdexcept>
#include <utility>

namespace localserver {
namespace {

constexpr std::string_view lastLine = "# That is all.\n"; // of a save

// After a power cut a new save may be empty or cut short, though it has taken the old one's name. This one isn't.
std::string secured(const std::filesystem::path& save) { return save.string() + ".safe"; }

// Stands in while nobody is connected.
struct Nobody : Caller {
    explicit Nobody(Clock& clock) : m_clock(clock) {}
    int64_t clockTime() const override { return int64_t(m_clock.now()); }
    void pass(int64_t seconds) override { m_clock.pass(double(seconds)); }
    void send(uint16_t, const std::string&) override {}
    // Dropped, not run at once: nobody is there to wait for it.
    void later(int64_t, std::function<void()>) override {}
    Player& enter(int64_t, int64_t) override { throw std::runtime_error("nobody is connected"); }

private:
    Clock& m_clock;
};

}

// The folders keep a pointer to m_common and share m_words, so both have to be built before the
// first folder is read.
Game::Game(const std::filesystem::path& players, std::filesystem::path save, Clock& clock, Diary& diary,
           uint32_t luck)
    : m_save(std::move(save)), m_clock(clock), m_diary(diary), m_luck(luck),
      m_common(players / "common", m_words)
{
    for (auto& entry : std::filesystem::directory_iterator(players)) {
        const std::string name = entry.path().filename();
        if (entry.is_directory() && name != "common")
            m_folders.try_emplace(name, entry.path(), m_words, &m_common);
    }
    m_words.check();
    if (!m_save.empty()) std::filesystem::create_directories(m_save);
}

std::vector<Game::Entry> Game::entries()
{
    std::vector<Entry> entries;
    for (auto& [folder, scripts] : m_folders) {
        // Account 0 stands for the folder itself. Asking for it runs its start script the first
        // time, which is where the server's values come from.
        auto& lasting = player(folder, 0).lasting;
        entries.push_back(
            {number(lasting["server_id"]), number(lasting["server_status"]), text(lasting["server_name"])});
    }
    return entries;
}

Player& Game::player(int64_t server, int64_t account)
{
    for (auto& [folder, scripts] : m_folders)
        if (number(player(folder, 0).lasting["server_id"]) == server) return player(folder, account);
    throw std::runtime_error("no folder has the server_id " + std::to_string(server));
}

Player& Game::player(const std::string& folder, int64_t account)
{
    const auto scripts = m_folders.find(folder);
    if (scripts == m_folders.end()) throw std::runtime_error("there is no player \"" + folder + '"');
    // Folder "oak" and account 3 give "oak-3", which is also the save's name, "oak-3.txt".
    const std::string name = folder + '-' + std::to_string(account);
    // Does nothing if the name is there already. Both generators start from the same seed, so
    // every new player meets the same luck.
    const auto [found, isNew] = m_players.try_emplace(
        name, Player{name, scripts->second, {}, std::mt19937(m_luck), std::mt19937(m_luck)});
    Player& player = found->second;
    if (!isNew) return player;
    begin(player);
    restore(player);
    return player;
}

void Game::run(Player& player, const Step& step)
{
    Nobody nobody(m_clock);
    Turn turn{nobody, &player, {}, {}, {}};
    step(turn);
}

void Game::catchUp(Player& player)
{
    Nobody nobody(m_clock);
    while (isAnythingDue(player, nobody)) {
        Turn turn{nobody, &player, {}, {}, {}};
        try {
            doNext(turn);
        } catch (const std::runtime_error& error) {
            // One failing step is only noted, so that it doesn't keep the later ones from
            // happening.
            m_diary.complain(error.what());
        }
    }
}

void Game::begin(Player& player)
{
    player.lasting.clear();
    player.coming.clear();
    run(player, [&player](Turn& turn) { player.scripts.start(turn); });
}

std::filesystem::path Game::savedAs(const Player& player) const { return m_save / (player.name + ".txt"); }

void Game::save(Player& player)
{
    // The flag is taken down before the write and put up again below if that fails, so the next
    // save tries once more.
    if (!std::exchange(player.changed, false) || m_save.empty()) return;
    const auto file = savedAs(player);
    const bool isOnlyOne = !std::filesystem::exists(secured(file)); // then it waits for the disk itself
    const std::string text = written(player.lasting) + written(player.coming) + std::string(lastLine);
    if (files::replace(file, text, isOnlyOne)) {
        m_unsure.insert(file);
        return;
    }
    m_diary.complain(file.string() + " can't be written; it keeps what the lord had before");
    player.changed = true;
}

void Game::secure()
{
    // What couldn't be copied stays in the set for the next call. However often a lord was saved
    // in between, he is copied once, as his file is now.
    std::erase_if(m_unsure, [](auto& save) { return files::replace(secured(save), readFile(save), true); });
}

// Line by line, so that a lord outlives what the scripts no longer know.
void Game::restore(Player& player)
{
    const auto file = savedAs(player);
    if (m_save.empty() || !std::filesystem::exists(file)) return;
    std::string mistake, saved = readFile(file);
    const bool isOld = !std::filesystem::exists(secured(file)); // from before there were last lines
    // The last line is written last, so a text that ends with it is whole. Without a safe copy
    // beside it, a save that lacks the line is taken as it is.
    if (saved.empty() || (!isOld && !saved.ends_with(lastLine))) {
        mistake = file.string() + " was cut short";
        saved = readFile(secured(file));
    }
    // The start script has already put its own events there, and they would come twice. The
    // lasting values stay, so what the save doesn't mention keeps its value from the start.
    if (!saved.empty()) player.coming.clear(); // what was still to come then is written there
    std::istringstream lines(saved);
    for (std::string line; std::getline(lines, line);) {
        try {
            Words words;
            run(player, compile(file, line, words));
        } catch (const std::runtime_error& error) {
            mistake = error.what();
        }
    }
    // The lines may have marked him as changed, but what they set is on the disk already.
    player.changed = false;
    if (mistake.empty()) return;
    const std::string aside = file.string() + ".broken"; // the next save takes the file's place
    std::error_code ignored;
    std::filesystem::copy_file(file, aside, std::filesystem::copy_options::overwrite_existing, ignored);
    m_diary.complain(mistake + "; this lord has what could be read, and " + aside + " is what was there");
}

}
