#pragma once

#include "localserver/Clock.h"

#include <deque>
#include <string>
#include <utility>

namespace localserver {

class Socket
{
public:
    explicit Socket(int handle = -1) : m_handle(handle) {}
    Socket(Socket&& other) noexcept : m_handle(std::exchange(other.m_handle, -1)) {}
    Socket& operator=(Socket&& other) noexcept
    {
        std::swap(m_handle, other.m_handle);
        return *this;
    }
    ~Socket();

    int handle() const { return m_handle; }
    explicit operator bool() const { return m_handle >= 0; }

private:
    int m_handle;
};

// A port of this machine that can be closed and opened again.
class Door
{
public:
    explicit Door(int port); // 0 = any free one
    void open();
    void close() { m_socket = Socket(); }
    Socket visitor(); // nobody there: an empty socket

    int port() const { return m_port; }
    int handle() const { return m_socket.handle(); }

private:
    Socket m_socket;
    int m_port;
};

// One TCP connection. What goes out waits in parts, and each is sent by itself, not before its time.
class Connection
{
public:
    Connection(Socket socket, const Clock& clock)
        : m_clock(clock), m_socket(std::move(socket)), m_used(clock.now())
    {}
    virtual ~Connection() = default;

    // Receives, answers and sends a little; false when the connection has ended, or when it should: other programs may
    // hold a line without a word, or ask without end and read nothing.
    bool step();
    virtual double wakeAt() const;
    bool isBehind() const { return wakeAt() > m_clock.now() && !m_parts.empty(); }
    int handle() const { return m_socket.handle(); }

protected:
    virtual void received(std::string& bytes) = 0; // takes away what it has read
    virtual void tick() {}
    void send(std::string part, double delay = 0);
    void close() { m_closes = true; } // as soon as everything is sent
    bool closes() const;
    virtual bool isKnown() const { return false; } // who is may be silent as long as he likes

    const Clock& m_clock;

private:
    struct Part {
        double at;
        std::string bytes;
    };

    bool sendPart();

    Socket m_socket;
    std::string m_received;
    std::deque<Part> m_parts;
    size_t m_unread = 0; // bytes of them
    double m_used;       // when something came or went last
    bool m_closes = false;
};

}
