#pragma once

#include "localserver/Server.h"

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <sys/socket.h>

// Where an answer has no room for a no, what is asked for exists, and has the number 0.
inline const std::string known = R"(
when count(ladder) = 0 join_ladder(rank 3500)
set server_id = 0
add lords(uid 0, level 10)
add generals(uid 0, type 1)
add chapters(id 0)
add activities(id 0)
)";

// A bare TCP client that steps the server while it waits, so that nothing sleeps.
class Client
{
public:
    struct Frame {
        uint16_t message;
        std::string payload;
        bool operator==(const Frame&) const = default;
    };

    Client(localserver::Server& server, int port)
        : m_server(server), m_socket(socket(AF_INET, SOCK_STREAM, 0))
    {
        const int yes = 1;
        setsockopt(m_socket.handle(), IPPROTO_TCP, TCP_NODELAY, &yes, sizeof yes);
        sockaddr_in address{AF_INET, htons(uint16_t(port)), {htonl(INADDR_LOOPBACK)}, {}};
        m_isOpen = !connect(m_socket.handle(), reinterpret_cast<sockaddr*>(&address), sizeof address);
        step();
    }

    bool isOpen() const { return m_isOpen; }
    void send(std::string_view bytes) { ::send(m_socket.handle(), bytes.data(), bytes.size(), MSG_NOSIGNAL); }

    void ask(uint16_t message, std::string_view payload = {})
    {
        const size_t size = 5 + payload.size();
        const char head[] = {char(size >> 8), char(size), 0, char(message >> 8), char(message)};
        send(std::string(head, 5).append(payload));
    }

    // One step of the server, and what it brought.
    std::string step()
    {
        m_server.poll(0);
        char bytes[1 << 16];
        const ssize_t count = recv(m_socket.handle(), bytes, sizeof bytes, MSG_DONTWAIT);
        if (count == 0 || (count < 0 && errno != EAGAIN)) m_isOpen = false;
        return {bytes, size_t(std::max<ssize_t>(count, 0))};
    }

    // So many bytes from a server that has its own thread.
    std::string wait(size_t size)
    {
        std::string bytes(size, 0);
        bytes.resize(size_t(std::max<ssize_t>(recv(m_socket.handle(), bytes.data(), size, MSG_WAITALL), 0)));
        return bytes;
    }

    // All that comes until the server has nothing more to say.
    std::string read()
    {
        std::string all;
        for (int quiet = 0; quiet < 3 && m_isOpen; ++quiet)
            for (std::string more; !(more = step()).empty(); quiet = 0) all += more;
        return all;
    }

    std::vector<Frame> frames()
    {
        m_rest += read();
        std::vector<Frame> frames;
        const auto u16 = [this](size_t at) {
            return uint16_t(uint8_t(m_rest[at]) << 8 | uint8_t(m_rest[at + 1]));
        };
        while (m_rest.size() >= 5 && m_rest.size() >= u16(0)) {
            frames.push_back({u16(3), m_rest.substr(5, u16(0) - 5)});
            m_rest.erase(0, u16(0));
        }
        return frames;
    }

private:
    localserver::Server& m_server;
    localserver::Socket m_socket;
    bool m_isOpen = false;
    std::string m_rest; // of a frame that hasn't come whole
};
