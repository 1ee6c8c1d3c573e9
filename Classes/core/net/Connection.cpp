/*
 * Holds the connection to the game server on a thread of its own, which connects, then sends and
 * receives until either side ends it. Other threads leave requests with send() and fetch whole
 * frames with takeFrames(); m_mutex guards these two lists, while the socket, m_sending and
 * m_receiving are worked on by the connection's thread without a lock. That thread sleeps in poll,
 * and m_bell wakes it when there is a request or the state has changed.
 */
#include "core/net/Connection.h"

#include "engine/Log.h"

#include <array>
#include <netdb.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <system_error>
#include <thread>
#include <unistd.h>
#include <utility>

using namespace std::chrono_literals;

static constexpr auto connectWithin = 30s; // as long as the player sees that we try
static constexpr size_t shortestFrame = 5; // length, flag and message id

Connection::Connection() : m_bell(eventfd(0, EFD_NONBLOCK | EFD_CLOEXEC)) {}

Connection::~Connection()
{
    if (m_bell >= 0) close(m_bell);
}

void Connection::start(std::string hostAndPort)
{
    m_state = State::Connecting;
    try {
        // The thread shares ownership, so the object outlives its last user until run() returns.
        // It must therefore belong to a shared_ptr before start() is called.
        std::thread([self = shared_from_this(), hostAndPort] { self->run(hostAndPort); }).detach();
    } catch (const std::system_error& error) {
        logError("No thread for the connection: {}", error.what());
        m_state = State::Over;
    }
}

void Connection::send(const Bytes& frame)
{
    {
        const std::lock_guard lock(m_mutex);
        m_requests.insert(m_requests.end(), frame.begin(), frame.end());
    }
    wake();
}

void Connection::end()
{
    // The state comes before the bell: the other way round, the thread could wake, find nothing
    // changed and go back to sleep.
    m_state = State::Over;
    wake();
}

// The bell counts, so a ring that comes before the thread waits isn't lost.
void Connection::wake() { eventfd_write(m_bell, 1); }

std::vector<Connection::Bytes> Connection::takeFrames()
{
    // Spares the lock when nothing has come. A frame that arrives between this line and the lock
    // is taken now, and the next call may find an empty list.
    if (!m_hasFrames.exchange(false)) return {};
    const std::lock_guard lock(m_mutex);
    return std::exchange(m_frames, {});
}

void Connection::run(const std::string& hostAndPort)
{
    if (connect(hostAndPort)) {
        auto connecting = State::Connecting; // unless it was ended meanwhile
        if (m_state.compare_exchange_strong(connecting, State::Up)) talk();
    } else if (m_state == State::Connecting) {
        logError("The game server {} can't be reached", hostAndPort);
    }
    if (m_socket >= 0) close(m_socket);
    m_state = State::Over;
}

bool Connection::connect(const std::string& hostAndPort)
{
    // The last colon divides: "game:9000" gives "game" and "9000". Without one, all is host and
    // the port is empty; the limits keep substr within the text.
    const auto colon = std::min(hostAndPort.rfind(':'), hostAndPort.size());
    const std::string host = hostAndPort.substr(0, colon);
    const std::string port = hostAndPort.substr(std::min(colon + 1, hostAndPort.size()));

    addrinfo hints{};
    hints.ai_socktype = SOCK_STREAM;
    addrinfo* found = nullptr;
    if (getaddrinfo(host.c_str(), port.c_str(), &hints, &found) != 0) return false;
    const std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> addresses(found, freeaddrinfo);

    // One that is silent leaves the others their share of the time.
    int left = 0;
    for (const addrinfo* address = found; address; address = address->ai_next) left++;
    const auto until = Clock::now() + connectWithin;
    // What is left of the time is divided by the addresses left. Of three, the first gets 10
    // seconds; if it refuses at once, the second gets nearly 15.
    for (const addrinfo* address = found; address; address = address->ai_next, left--)
        if (reach(*address, Clock::now() + (until - Clock::now()) / left)) return true;
    return false;
}

bool Connection::reach(const addrinfo& address, Clock::time_point until)
{
    m_socket =
        socket(address.ai_family, address.ai_socktype | SOCK_NONBLOCK | SOCK_CLOEXEC, address.ai_protocol);
    if (m_socket < 0) return false;
    if (::connect(m_socket, address.ai_addr, address.ai_addrlen) == 0) return true;

    if (errno == EINPROGRESS) {
        short ready = 0;
        // The bell also ends a wait, with nothing ready, so the state and the time are looked at
        // again.
        while (!ready && m_state == State::Connecting && Clock::now() < until)
            ready = waitFor(POLLOUT, until);
        // A failed attempt reports POLLERR or POLLHUP as well, so only POLLOUT alone means
        // connected.
        if (ready == POLLOUT) return true;
    }
    // Set back to -1, so that run() doesn't close the same number a second time.
    close(std::exchange(m_socket, -1));
    return false;
}

void Connection::talk()
{
    // Until then requests are held back, though replies are read; the wait ends in time to send
    // them.
    const auto quietUntil = Clock::now() + m_quietAtFirst;
    while (m_state == State::Up) {
        const bool quiet = Clock::now() < quietUntil;
        const bool writes = !quiet && hasRequests();
        // POLLOUT is asked for only with something to send. A socket is writable nearly all the
        // time, and poll would return at once, over and over.
        const short ready =
            waitFor(writes ? POLLIN | POLLOUT : POLLIN, quiet ? quietUntil : Clock::time_point::max());
        if (ready & POLLOUT) write();
        // Errors and a hang-up go to read() too, which takes what is still there and then finds
        // the end.
        if (ready & ~POLLOUT && !read()) return;
    }
}

short Connection::waitFor(short events, Clock::time_point until)
{
    int atMost = -1; // for ever, as any number below 0
    if (until != Clock::time_point::max()) {
        // Rounded up: with 0.4 milliseconds left, 0 would make the caller's loop spin until the
        // time is over.
        const auto left = std::chrono::ceil<std::chrono::milliseconds>(until - Clock::now());
        atMost = std::max(0, int(left.count()));
    }

    std::array<pollfd, 2> doors{{{m_socket, events, 0}, {m_bell, POLLIN, 0}}};
    poll(doors.data(), doors.size(), atMost);
    eventfd_t rings;
    // Reading sets the count back to 0; otherwise each later poll would return at once.
    if (doors[1].revents) eventfd_read(m_bell, &rings);
    return doors[0].revents;
}

// Requests go out in their order, each whole.
bool Connection::hasRequests()
{
    // New requests are fetched only when the last ones are out, so a frame sent in part is
    // finished first. The swap keeps the lock short.
    if (m_sending.empty()) {
        const std::lock_guard lock(m_mutex);
        m_sending.swap(m_requests);
    }
    return !m_sending.empty();
}

void Connection::write()
{
    // May take fewer bytes than offered; the rest waits for the next turn. Without MSG_NOSIGNAL, a
    // connection closed by the server would end the process with SIGPIPE.
    const auto sent = ::send(m_socket, m_sending.data(), m_sending.size(), MSG_NOSIGNAL);
    if (sent >= 0)
        m_sending.erase(m_sending.begin(), m_sending.begin() + sent);
    else if (errno != EAGAIN && errno != EINTR)
        shutdown(m_socket, SHUT_RDWR); // what has come in is still read, up to the end
}

bool Connection::read()
{
    std::array<uint8_t, 1024> bytes;
    const auto size = recv(m_socket, bytes.data(), bytes.size(), 0);
    if (size < 0) return errno == EAGAIN || errno == EINTR;
    m_receiving.insert(m_receiving.end(), bytes.begin(), bytes.begin() + size);
    // Size 0 means that the server has closed the connection.
    return size > 0 && cutFrames();
}

// Takes the whole frames from what was received. After one that can't be right, nothing can be trusted any
// more.
bool Connection::cutFrames()
{
    while (m_receiving.size() >= 2) {
        // High byte first, and the length counts its own two bytes: 00 07 is a frame of 7 bytes,
        // of which 5 follow.
        const size_t length = m_receiving[0] << 8 | m_receiving[1];
        // A length of 0 would also keep this loop cutting empty frames for ever.
        if (length < shortestFrame) {
            logError("The game server sent a frame of {} bytes", length);
            return false;
        }
        // The rest of this frame is still on its way; what is here stays for the next read.
        if (m_receiving.size() < length) return true;

        const auto end = m_receiving.begin() + long(length);
        const std::lock_guard lock(m_mutex);
        m_frames.emplace_back(m_receiving.begin(), end);
        m_hasFrames = true;
        m_receiving.erase(m_receiving.begin(), end);
    }
    return true;
}
