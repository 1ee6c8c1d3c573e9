#include "Visit.h"

#include "core/Connection.h"
#include "core/SocketHeartBit.h"
#include "core/Store.h"
#include "engine/Log.h"
#include "engine/Scheduler.h"

#include <fmt/format.h>

static localserver::Options playing(const std::string& player)
{
    localserver::Options options;
    options.player = player;
    return options;
}

Visit::Visit(const std::string& player) : m_server(playing(player))
{
    Connection::quietAtFirst = std::chrono::milliseconds(0);
    hearAll(); // the time, by which the stores measure what they are told
}

Visit::~Visit()
{
    destroyStores();
    SocketClient::destroyInstance();
    SocketClient::clearResponseObjects();
    scheduler::reset();
}

// Hears the server's answer to a beat, after all that it has said before.
class Ear : public Object, public Listener<Ear>
{
public:
    Ear()
    {
        on(10014, [this](SerBuffer&) { hears = true; });
    }
    bool hears = false;
};

// The server answers in order: when it has answered two beats and nothing else was asked between them, all is said.
void Visit::hearAll()
{
    // Windows of the login have ended the connection before.
    SocketClient::getInstance()->setAddress(fmt::format("127.0.0.1:{}", m_server.ports().game));
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(5);
    for (bool askedMore = true; askedMore;) {
        const auto ear = make<Ear>();
        SocketClient::getInstance()->heartBit().cs_account_heart();
        while (!ear->hears) {
            if (std::chrono::steady_clock::now() > end) return logError("the server doesn't answer");
            m_server.poll(1);
            scheduler::runPosted();
            scheduler::step(0);
        }
        const auto asked = m_server.requests();
        askedMore = asked.size() < 2 || asked.end()[-2] != asked.back();
    }
}
