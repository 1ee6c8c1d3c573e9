#include "core/net/SocketClient.h"

#include "core/net/Connection.h"
#include "core/net/Listener.h"
#include "core/net/SocketHeartBit.h"
#include "engine/Log.h"
#include "engine/Scheduler.h"

#include <algorithm>
#include <set>

struct Callback {
    int id;
    Weak<Object> owner;
    Heard heard;
    Hears how;
    bool ended = false; // hears nothing more, not even what is already on its way

    bool isFor(int message, const Object* listener) const { return id == message && owner.get() == listener; }
};

namespace {

std::vector<std::shared_ptr<Callback>> callbacks; // in the order in which they hear

struct Follower {
    Weak<Object> owner;
    std::vector<Object*> listeners;
    std::function<void()> changed;
};
std::vector<Follower> followers;

void end(const std::function<bool(const Callback&)>& which)
{
    for (auto& callback : callbacks) callback->ended |= which(*callback);
    std::erase_if(callbacks, [](auto& callback) { return callback->ended; });
}

void tellFollowers(const std::vector<const Object*>& informed)
{
    std::erase_if(followers, [](auto& follower) { return follower.owner.expired(); });
    const auto isInformed = [&](Object* listener) { return std::ranges::count(informed, listener) > 0; };
    for (const auto& follower : std::vector(followers))
        if (std::ranges::any_of(follower.listeners, isInformed)) follower.changed();
}

}

void registerResponseObject(int id, Object* owner, Heard heard, Hears how)
{
    if (how == Hears::Once)
        end([&](auto& callback) { return callback.isFor(id, owner) && callback.how == Hears::Once; });
    callbacks.push_back(std::make_shared<Callback>(Callback{id, owner, std::move(heard), how}));
}

void unregisterResponseObject(int id, const Object* owner)
{
    end([&](auto& callback) { return callback.isFor(id, owner); });
}

void clearResponseObjects()
{
    end([](auto&) { return true; });
    followers.clear();
}

void followResponseObjects(Object* follower, std::vector<Object*> listeners, std::function<void()> changed)
{
    followers.push_back({follower, std::move(listeners), std::move(changed)});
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
    std::erase_if(callbacks, [](auto& callback) { return callback->owner.expired(); });
    return std::ranges::any_of(callbacks,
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
        for (auto& callback : callbacks)
            if (callback->id == reply.id()) m_responses.push_back({callback, reply});
    }
    return !m_responses.empty();
}

static void complain(int id)
{
    static std::set<int> known; // once is enough
    if (known.insert(id).second) logError("Message {} is shorter than it should be", id);
}

bool SocketClient::Response::hear()
{
    const Ref<Object> owner(callback->owner.get());
    if (!owner || callback->ended) return false;
    if (callback->how == Hears::Once) end([&](auto& other) { return &other == callback.get(); });
    callback->heard(reply);
    if (!reply.ok()) complain(reply.id());
    return true;
}

// One who listens a frame, so that a burst of replies doesn't stop the picture.
void SocketClient::dispatchResponseCallbacks()
{
    while (hasResponse()) {
        auto response = std::move(m_responses.front());
        m_responses.pop_front();
        const bool isHeard = response.hear();
        if (isHeard) m_informed.push_back(response.callback->owner.get());
        if (m_responses.empty()) tellFollowers(std::exchange(m_informed, {}));
        if (isHeard) return;
    }
}
