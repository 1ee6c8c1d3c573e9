#pragma once

#include "localserver/Game.h"
#include "localserver/Http.h"

namespace localserver {

// A word that nobody guesses.
std::string secret();

// The login service. An account opens with its own password; one from before there were any opens without until it is
// given one. A guest is known by his device until he registers, and whoever comes from the platform has one account. Each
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
        std::string servers;    // last used first, with commas between
        std::string device{};   // whose guest this is
        std::string password{}; // its digest, which is all that a game sends
    };

    int check(const HttpRequest& request) const;
    std::string logIn(const HttpRequest& request);
    std::string logInByPlatform();
    std::string welcome(const Account& account);
    std::string guest(const std::string& device);
    std::string create(const HttpRequest& request);
    std::string changePassword(const HttpRequest& request);
    std::string bind(const HttpRequest& request);
    std::string select(const HttpRequest& request);
    std::string serverList();
    std::string servers();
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
