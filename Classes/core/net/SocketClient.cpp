#include "core/net/SocketClient.h"

#include "core/net/Callback.h"
#include "core/net/Connection.h"
#include "core/net/SocketHeartBit.h"
#include "engine/Log.h"
#include "engine/Scheduler.h"

SocketClient::SocketClient() : m_heartBit(make<SocketHeartBit>())
{
    scheduler::everyFrame(this, "dispatch", [this](float) { dispatchResponseCallbacks(); });
}

SocketClient::~SocketClient() { disconnect(); }

void SocketClient::setAddress(std::string hostAndPort)
{
    if (hostAndPort == m_address) return;
    if (!m_address.empty()) disconnect();
    m_address = std::move(hostAndPort);
    if (m_connection) m_connection->start(m_address);
}

void SocketClient::Send(std::vector<uint8_t> frame)
{
    if (!m_connection || m_connection->isOver()) {
        if (stage != Stage::Login) return logInfo("A request finds no connection, and is dropped");
        connect();
    }
    m_connection->send(frame);
}

void SocketClient::connect()
{
    takeFrames(); // the last words of the connection before
    m_connection = std::make_shared<Connection>();
    if (!m_address.empty()) m_connection->start(m_address);
}

void SocketClient::connectAnew()
{
    disconnect();
    connect();
}

void SocketClient::disconnect()
{
    if (m_connection) m_connection->end();
    m_connection = nullptr;
    m_replies.clear();
    m_responses.clear();
    m_informed.clear();
}

bool SocketClient::isConnected() const { return m_connection && m_connection->isUp(); }
bool SocketClient::isConnecting() const
{
    return m_connection && !m_connection->isUp() && !m_connection->isOver();
}

bool SocketClient::isLost()
{
    if (isConnected() || isConnecting()) return false;
    return !hasResponse();
}

uint32_t SocketClient::getServerTime() const { return m_heartBit->serverTime; }

bool SocketClient::isToday(uint32_t moment) const
{
    const auto day = [](time_t time) {
        tm local{};
        localtime_r(&time, &local);
        return std::pair(local.tm_year, local.tm_yday);
    };
    return day(moment) == day(getServerTime());
}

void SocketClient::takeFrames()
{
    if (!m_connection) return;
    for (auto& frame : m_connection->takeFrames()) receive(std::move(frame));
}

bool SocketClient::receive(std::vector<uint8_t> frame)
{
    m_replies.emplace_back(std::move(frame));
    return !callbacksFor(m_replies.back().id()).empty();
}

// Who listens counts when a reply's turn has come, not when it came in: a window that has opened since then shows
// what it says, too.
bool SocketClient::hasResponse()
{
    takeFrames();
    while (m_responses.empty() && !m_replies.empty()) {
        const SerBuffer reply = std::move(m_replies.front());
        m_replies.pop_front();
        for (auto& callback : callbacksFor(reply.id())) m_responses.push_back({callback, reply});
    }
    return !m_responses.empty();
}

// One who listens a frame, so that a burst of replies doesn't stop the picture.
void SocketClient::dispatchResponseCallbacks()
{
    while (hasResponse()) {
        auto response = std::move(m_responses.front());
        m_responses.pop_front();
        const bool isHeard = response.callback->hear(response.reply);
        if (isHeard) m_informed.push_back(response.callback->owner.get());
        if (m_responses.empty()) tellFollowers(std::exchange(m_informed, {}));
        if (isHeard) return;
    }
}
