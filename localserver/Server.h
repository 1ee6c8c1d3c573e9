#pragma once

#include "localserver/Download.h"
#include "localserver/GameConnection.h"
#include "localserver/Login.h"

#include <atomic>
#include <mutex>
#include <thread>

namespace localserver {

struct Ports {
    int game = 0, login = 0, version = 0, download = 0; // 0 = any free one
};

struct Options {
    Ports ports;
    std::filesystem::path players = "localserver/players";
    std::filesystem::path files = "localserver/files"; // what the download service hands out
    std::filesystem::path save;                        // keeps lords and accounts from one run to the next
    std::string player = "lord12";                     // who is played until a login says otherwise
    bool isLoud = false;                               // complaints go to the terminal
    std::string loginRoot{};                           // "/word" before each of the login service's paths
    uint32_t luck = 7;                                 // the same number brings the same luck
    Clock::Time time{};                                // what its clock shows; the machine's when empty
};

// The game server with its login, version and download services, all on this machine. Either `start` gives it
// a thread of its own, or whoever owns it calls `poll`. Everything else may be called at any time.
class Server
{
public:
    explicit Server(Options options = {});
    ~Server();

    void start();
    void poll(int milliseconds); // waits no longer than this for something to do
    Ports ports() const;

    // Runs a script now for every client in the game ("push 10111: u32 500"), or for `Options::player` when
    // there is none ("set gold = 0").
    void run(const std::string& script);

    // Answers a request in another way than the files do.
    void answer(uint16_t request, const std::string& script);
    void answer(const std::string& httpPath, HttpReply reply);

    void misbehave(Misbehaviour how, uint16_t message = 0); // None = behaves again
    bool isPrompt() const;                                  // it answers at once, and owes nobody an answer
    void refuseStrangers();    // who hasn't logged in is answered the beat, the version and the login alone
    void pass(double seconds); // its clock goes on by so much, at once

    // The newest last: "10611 general 7, place 3, item 9, wearer 0", "GET /select accid=1001 serverID=2".
    std::deque<std::string> requests() const;
    std::multiset<std::string> changes() const; // those that have changed what the lord has, each time
    // What it couldn't understand or answer.
    std::deque<std::string> complaints() const;

private:
    struct HttpPort {
        Door door;
        HttpService service;
        std::string root{};
    };

    void letIn();
    HttpReply pay(const HttpRequest& request);
    HttpReply serve(HttpRequest request, const HttpPort& port);
    void wake();

    const Options m_options;
    mutable std::mutex m_mutex;
    Clock m_clock;
    Diary m_diary;
    Game m_game;
    Player& m_player;
    Door m_gameDoor;
    Login m_login;
    Download m_download;
    std::map<std::string, HttpReply> m_httpOverrides;
    HttpPort m_http[3]; // login, version, download
    std::vector<std::unique_ptr<GameConnection>> m_clients;
    std::vector<std::unique_ptr<HttpConnection>> m_visitors;
    double m_secured = 0; // the moment at which the lords last were

    Socket m_bell; // rings when another thread has left something to do
    std::atomic<bool> m_ends = false;
    std::thread m_thread;
};

}
