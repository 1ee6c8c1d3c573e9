#pragma once

#include <atomic>
#include <chrono>
#include <cstdint>
#include <memory>
#include <mutex>
#include <string>
#include <vector>

struct addrinfo;

// One line to the game server, from its first request until it ends. Its thread alone touches the socket, and
// keeps the connection alive; the main thread may let go of it at any time, and never waits.
class Connection : public std::enable_shared_from_this<Connection>
{
public:
    using Bytes = std::vector<uint8_t>;

    Connection();
    ~Connection();

    // Requests given earlier wait for it.
    void start(std::string hostAndPort);
    void send(const Bytes& frame);
    void end();

    bool isUp() const { return m_state == State::Up; }
    bool isOver() const { return m_state == State::Over; }

    // What has come in since the last call, frame by frame.
    std::vector<Bytes> takeFrames();

    // The server gets this long to make itself ready before it hears the first request.
    static inline std::chrono::milliseconds quietAtFirst{1000};

private:
    enum class State { Waiting, Connecting, Up, Over };
    using Clock = std::chrono::steady_clock;

    void run(const std::string& hostAndPort);
    bool connect(const std::string& hostAndPort);
    bool reach(const addrinfo& address, Clock::time_point until);
    void talk();
    bool hasRequests();
    void write();
    bool read();
    bool cutFrames();

    // Until the socket is ready for one of the events, which it returns, or the main thread wants something.
    short waitFor(short events, Clock::time_point until);
    void wake();

    std::atomic<State> m_state = State::Waiting;
    const int m_bell; // wakes the thread
    const Clock::duration m_quietAtFirst = quietAtFirst;

    std::mutex m_mutex; // for the requests and the frames
    Bytes m_requests;
    std::vector<Bytes> m_frames;
    std::atomic<bool> m_hasFrames = false; // saves the main thread the mutex in most frames

    // The thread's own
    int m_socket = -1;
    Bytes m_sending;
    Bytes m_receiving;
};
