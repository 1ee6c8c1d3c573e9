#pragma once

#include "localserver/Game.h"
#include "localserver/Http.h"

namespace localserver {

// The login service: whoever comes gets in. An account that it hasn't seen is made at once, and passwords are not looked
// at; only who wants a new account needs a name that nobody has. A guest is known by his device until he registers. Each
// player's folder is one server of the list.
class Login
{
public:
    Login(Game& game, int gamePort, std::filesystem::path save, Diary& diary);

    HttpReply answer(const HttpRequest& request);

private:
    struct Account {
        int id;
        bool isGuest;
        std::string servers;  // last used first, with commas between
        std::string device{}; // whose guest this is
    };

    std::string logIn(const std::string& name);
    std::string guest(const std::string& device);
    std::string create(const std::string& name);
    std::string bind(const HttpRequest& request);
    std::string select(const HttpRequest& request);
    std::string serverList();
    Account& account(const std::string& name);
    void read();
    void write() const;

    Game& m_game;
    const int m_gamePort;
    const std::filesystem::path m_file; // empty: accounts last as long as the server
    Diary& m_diary;
    std::map<std::string, Account> m_accounts;
};

}
