/*
 * Listens on a loopback port and moves the bytes of TCP connections through sockets that don't
 * block. Each call of Connection::step() runs tick(), receives once, hands the gathered bytes to
 * received() and sends at most one part. Answers only join m_parts through send(), so they go out
 * in the order in which they were queued, even if a later one is due sooner.
 */
#include "localserver/Connection.h"

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <cmath>
#include <system_error>

namespace localserver {
namespace {

constexpr double patience = 60;        // with who says nothing
constexpr size_t mostUnread = 1 << 26; // a thousand of the longest messages

bool isOnlyBusy() { return errno == EAGAIN || errno == EINTR; }

}

Socket::~Socket()
{
    if (m_handle >= 0) ::close(m_handle);
}

Door::Door(int port) : m_port(port) { open(); }

void Door::open()
{
    if (m_socket) return;
    Socket socket(::socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0));
    const int yes = 1;
    setsockopt(socket.handle(), SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_port = htons(uint16_t(m_port));
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    auto* any = reinterpret_cast<sockaddr*>(&address);
    // With port 0 the system picks a free one; getsockname tells which, and m_port keeps it, so
    // that close() and open() come back to the same port.
    if (bind(socket.handle(), any, size) || listen(socket.handle(), 64) ||
        getsockname(socket.handle(), any, &size))
        throw std::system_error(errno, std::generic_category(), "port " + std::to_string(m_port));
    m_port = ntohs(address.sin_port);
    m_socket = std::move(socket);
}

Socket Door::visitor()
{
    Socket socket(m_socket ? accept4(m_socket.handle(), nullptr, nullptr, SOCK_NONBLOCK | SOCK_CLOEXEC) : -1);
    const int yes = 1;
    if (socket) setsockopt(socket.handle(), IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
    return socket;
}

bool Connection::step()
{
    tick(); // what has been due is told before the answer to what is asked now
    char bytes[1 << 16];
    const ssize_t count = recv(m_socket.handle(), bytes, sizeof bytes, 0);
    if (count == 0 || (count < 0 && !isOnlyBusy())) return false;
    if (count > 0) m_used = m_clock.now();
    // After close() what arrives is still read but thrown away, while the parts that wait go out.
    if (count > 0 && !m_closes) {
        m_received.append(bytes, size_t(count));
        received(m_received);
    }
    const bool isSilent = !isKnown() && std::abs(m_clock.now() - m_used) > patience;
    return !isSilent && m_unread < mostUnread && sendPart() && !(m_closes && m_parts.empty());
}

bool Connection::closes() const { return m_closes || m_unread >= mostUnread; }

double Connection::wakeAt() const { return m_parts.empty() ? INFINITY : m_parts.front().at; }

void Connection::send(std::string part, double delay)
{
    m_unread += part.size();
    m_parts.push_back({m_clock.now() + delay, std::move(part)});
}

bool Connection::sendPart()
{
    if (m_parts.empty() || m_parts.front().at > m_clock.now()) return true;
    std::string& bytes = m_parts.front().bytes;
    // MSG_NOSIGNAL turns a lost peer into an error here instead of a signal that would end the
    // program. A send may take only some of the bytes; the rest stays in front for the next step.
    const ssize_t count = ::send(m_socket.handle(), bytes.data(), bytes.size(), MSG_NOSIGNAL);
    if (count < 0) return isOnlyBusy();
    m_used = m_clock.now();
    m_unread -= size_t(count);
    bytes.erase(0, size_t(count));
    if (bytes.empty()) m_parts.pop_front();
    return true;
}

}
