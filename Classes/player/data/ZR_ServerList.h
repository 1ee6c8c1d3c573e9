#pragma once

#include "core/Singleton.h"
#include "core/net/Refusal.h"

#include <functional>
#include <json/forwards.h>
#include <string>
#include <vector>

// Who has logged in, and the servers that he can play on, as the login service has told. Stays until he logs out.
class ZR_ServerList : public Singleton<ZR_ServerList>
{
public:
    struct Server {
        int status = 0;
        std::string name;
        int id = 0;
        std::string address; // "host:port"
    };
    std::vector<Server> servers;    // the newest first
    std::vector<int> recentServers; // the last one that he played on first
    int nowServerID = 0;            // the one that he enters: where he played last, else the newest

    std::string account;  // his name, or the platform's session
    std::string password; // its digest; empty when the platform has logged him in
    std::string accountID, loginTicket;
    bool isLoggedIn = false; // and no server has found his ticket wrong
    uint32_t validTime = 0;
    bool isGuest = false;
    bool isShowCode = false; // a new lord is asked who has invited him
    bool hasCodes = true;    // the settings offer invitations and gift codes
    std::string inviteCode;

    void initList(const Json::Value& reply);
    // An older service's answer: servers he was on, all servers and the ticket, each after its count: "1,7&2,…&ticket".
    void parseServerList(std::string_view text);

    const Server* getServerListByID(int id) const;
    const Server* defaultServer() const; // null when there is none
    std::string getNowServerName() const;

private:
    void read(const std::string& all, const std::string& history);
};

// How far he has come on a server that lets him in.
struct Welcome {
    bool hasLord = false, hasGeneral = false;
};
// The way into the server: it looks whether this client is new enough for it, then whether it lets him in. Who has to stay
// outside is told why, after `refused`.
void enterServer(Object* window, std::span<const Refusal> why, std::function<void(Welcome)> letIn,
                 std::function<void()> refused);

// Who is new makes his lord, then chooses his first general.
void makeLord();
void chooseFirstGeneral();
// The game server finds this client too old: back to the version check, which then offers the update.
void goUpdate();
// The server has let him in: loads all that is his, over the scene that is running, and leads into the game.
void startLoading();

// A guest who has come as far as level 10 is asked whether he wants an account of his own. Then it goes on, for everybody.
void offerRegistration(std::function<void()> then = {});
