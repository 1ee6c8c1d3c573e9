#pragma once

#include "localserver/Clock.h"
#include "localserver/Diary.h"
#include "localserver/Manners.h"
#include "localserver/script/Scripts.h"

#include <optional>

namespace localserver {

// The lords that can be played, one a folder beside common/, and what each account has made of them.
class Game
{
public:
    struct Entry { // in the login's list of servers
        int64_t id, status;
        std::string name;
    };

    // `save`: a folder that keeps the lords from one run to the next; none = they last as long as the server.
    Game(const std::filesystem::path& players, std::filesystem::path save, Clock& clock, Diary& diary,
         uint32_t luck = 7);
    ~Game() { secure(); }

    std::vector<Entry> entries();
    Player& player(int64_t server, int64_t account);
    Player& player(const std::string& folder, int64_t account);
    void save(Player& player);
    // Waits for the disk: what the lords have by now would outlast a power cut.
    void secure();

    void pass(int64_t seconds) { m_clock.pass(double(seconds)); }

    // Runs something for a player to whom nobody is connected.
    void run(Player& player, const Step& step);
    // What was to come while he was away has happened, each at its time.
    void catchUp(Player& player);

    Manners manners;
    bool refusesStrangers = false;
    std::map<uint16_t, Step> overrides;     // answers that go before the files
    std::map<int64_t, std::string> tickets; // by account: what the login service has given who opened it

private:
    std::filesystem::path savedAs(const Player& player) const;
    void begin(Player& player);
    void restore(Player& player);

    const std::filesystem::path m_save;
    Clock& m_clock;
    Diary& m_diary;
    const uint32_t m_luck;
    Words m_words;
    const Scripts m_common;
    std::map<std::string, Scripts> m_folders;
    std::map<std::string, Player> m_players;  // by folder and account
    std::set<std::filesystem::path> m_unsure; // saves that a power cut might take
};

}
