#include "core/net/SocketClient.h"

#include "core/net/Connection.h"
#include "core/net/SocketHeartBit.h"
#include "engine/Log.h"
#include "engine/Scheduler.h"

#include <algorithm>
#include <set>

struct SocketClient::Callback {
    int id;
    Weak<Object> owner;
    Heard heard;
    bool ended = false; // hears nothing more, not even what is already on its way

    bool isFor(int message, const Object* listener) const { return id == message && owner.get() == listener; }
};

std::vector<std::shared_ptr<SocketClient::Callback>> SocketClient::s_callbacks;

void SocketClient::registerResponseObject(int id, Object* owner, Heard heard)
{
    const bool known =
        std::ranges::any_of(s_callbacks, [&](auto& callback) { return callback->isFor(id, owner); });
    if (!known) s_callbacks.push_back(std::make_shared<Callback>(Callback{id, owner, std::move(heard)}));
}

void SocketClient::unregisterResponseObject(int id, const Object* owner)
{
    for (auto& callback : s_callbacks)
        if (callback->isFor(id, owner)) callback->ended = true;
    std::erase_if(s_callbacks, [](auto& callback) { return callback->ended; });
}

void SocketClient::clearResponseObjects()
{
    for (auto& callback : s_callbacks) callback->ended = true;
    s_callbacks.clear();
}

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
    std::erase_if(s_callbacks, [](auto& callback) { return callback->owner.expired(); });
    return std::ranges::any_of(s_callbacks,
                               [&](auto& callback) { return callback->id == m_replies.back().id(); });
}

// Who listens counts when a reply's turn has come, not when it came in: a window that has opened since then shows
// what it says, too.
bool SocketClient::hasResponse()
{
    takeFrames();
    while (m_responses.empty() && !m_replies.empty()) {
        const SerBuffer reply = std::move(m_replies.front());
        m_replies.pop_front();
        for (auto& callback : s_callbacks)
            if (callback->id == reply.id()) m_responses.push_back({callback, reply});
    }
    return !m_responses.empty();
}

static void complain(int id)
{
    static std::set<int> known; // once is enough
    if (known.insert(id).second) logError("Message {} is shorter than it should be", id);
}

// Hands out one reply a frame, so that a burst of them doesn't stop the picture.
void SocketClient::dispatchResponseCallbacks()
{
    while (hasResponse()) {
        auto [callback, reply] = std::move(m_responses.front());
        m_responses.pop_front();
        const Ref<Object> owner(callback->owner.get());
        if (!owner || callback->ended) continue;

        callback->heard(reply);
        if (!reply.ok()) complain(reply.id());
        return;
    }
}
