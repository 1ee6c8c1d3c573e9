/*
 * Carries frames to the game server and brings its replies back to whoever listens. Send puts a
 * request on the current connection; what comes in moves through takeFrames and receive into
 * m_replies. From there dispatchResponseCallbacks, run once per frame, takes one reply after
 * another and lets hear pass it on. A frame handed to receive from outside waits in the same
 * queue, so it too is heard later and not within that call.
 */
#include "core/net/SocketClient.h"

#include "core/net/Callback.h"
#include "core/net/Connection.h"
#include "core/net/Messages.h"
#include "core/net/Questions.h"
#include "core/net/SocketHeartBit.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/Scheduler.h"
#include "engine/files/Settings.h"

#include <algorithm>
#include <chrono>
#include <cmath>

// Seconds by which the servers' clocks are ahead of Greenwich's.
static int64_t serverZone()
{
    // The setting may hold parts of an hour: 5.5 gives 19800. Without it the device's own offset
    // at this moment is taken, and m_zone keeps it.
    const std::string hours = settings::configured("GAME_SERVER_ZONE");
    if (!hours.empty()) return std::lround(toReal(hours) * 3600);
    const time_t now = scheduler::now();
    tm here{};
    localtime_r(&now, &here);
    return here.tm_gmtoff;
}

SocketClient::SocketClient() : m_zone(serverZone()), m_heartBit(make<SocketHeartBit>())
{
    scheduler::everyFrame(this, "dispatch", [this](float) { dispatchResponseCallbacks(); });
}

SocketClient::~SocketClient() { disconnect(); }

void SocketClient::setAddress(std::string hostAndPort)
{
    if (hostAndPort == m_address) return;
    // Without an address so far, requests may already wait on a connection that hasn't started, so
    // that one is kept and started below. A real change of server ends it, which leaves nothing to
    // start here.
    if (!m_address.empty()) disconnect();
    m_address = std::move(hostAndPort);
    if (m_connection) m_connection->start(m_address);
}

bool SocketClient::Send(std::vector<uint8_t> frame)
{
    constexpr uint16_t greeting[] = {message::beat.id, message::version.id, message::logIn.id};
    const bool isOver = !m_connection || m_connection->isOver();
    if (isOver && stage == Stage::Login) connect();
    // The id follows two bytes of length and one of flag: bytes 1 and 44 make 300. The frame must
    // hold at least five bytes.
    const int id = frame[3] << 8 | frame[4];
    if ((isOver && stage != Stage::Login) || (isStranger && !std::ranges::count(greeting, id))) {
        logInfo("Request {} finds no way to the server, and is dropped", id);
        return false;
    }
    m_connection->send(frame);
    return true;
}

void SocketClient::connect()
{
    takeFrames(); // the last words of the connection before
    m_connection = std::make_shared<Connection>();
    if (!m_address.empty()) m_connection->start(m_address);
}

void SocketClient::connectAnew()
{
    isStranger = true;
    disconnect();
    connect();
}

void SocketClient::disconnect()
{
    if (m_connection) m_connection->end();
    m_connection = nullptr;
    m_replies.clear();
    questions::forget();
}

bool SocketClient::isConnected() const { return m_connection && m_connection->isUp(); }
bool SocketClient::isConnecting() const
{
    return m_connection && !m_connection->isUp() && !m_connection->isOver();
}

// hasResponse also fetches what has arrived, so a dead connection isn't lost before its last
// replies have left the queue.
bool SocketClient::isLost() { return !isConnected() && !isConnecting() && !hasResponse(); }

uint32_t SocketClient::getServerTime() const { return m_heartBit->serverTime; }

tm SocketClient::calendar(uint32_t moment) const
{
    // The sum is 64 bits wide, and gmtime_r adds no zone of its own: with m_zone at 28800, moment
    // 0 shows as 8:00.
    const time_t there = moment + m_zone;
    tm shown{};
    gmtime_r(&there, &shown);
    return shown;
}

bool SocketClient::hasResponse()
{
    takeFrames();
    return !m_replies.empty();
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

// As many a frame as fit into a part of it, so that a burst of replies neither stops the picture nor keeps waiting who
// has asked something.
void SocketClient::dispatchResponseCallbacks()
{
    using Clock = std::chrono::steady_clock;
    const auto until = Clock::now() + std::chrono::milliseconds(4);
    while (hasResponse() && Clock::now() < until) {
        // It leaves the queue before it is heard, since a listener may call disconnect, which
        // clears m_replies.
        const SerBuffer reply = std::move(m_replies.front());
        m_replies.pop_front();
        hear(reply);
    }
    tellFollowers();                                   // of what has changed without a message
    if (m_connection && isLost()) questions::forget(); // nobody answers them any more
    questions::look();
}

// Who has asked hears it first, then all who listen by now, each from its beginning.
void SocketClient::hear(const SerBuffer& reply)
{
    const auto question = questions::takeAnswered(reply.id());
    // Gathered before anyone hears, so a listener that joins during this reply gets only later
    // ones.
    auto listeners = callbacksFor(reply.id());
    if (question && question->answered) {
        const Callback asker{reply.id(), question->asker, question->answered};
        listeners.insert(listeners.begin(), std::make_shared<Callback>(asker));
    }
    bool isRefusal = false;
    for (const auto& listener : listeners) {
        SerBuffer read = reply;
        listener->hear(read);
        isRefusal |= read.isRefusal;
    }
    tellFollowers();
    if (question) questions::afterAnswer(question, isRefusal);
}
