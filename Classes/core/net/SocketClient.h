#pragma once

#include "core/Singleton.h"
#include "core/net/SerBuffer.h"

#include <ctime>
#include <deque>
#include <functional>
#include <memory>

class Connection;
class SocketHeartBit;

// The game's line to its server: takes requests, and hands each reply to all who listen for it, in their order.
class SocketClient : public Singleton<SocketClient>
{
public:
    SocketClient();
    ~SocketClient() override;

    // How far the player has come with this server. From LoggedIn on, a lost connection is told, and only a
    // new login helps; where it leads depends on this.
    enum class Stage { Login, LoggedIn, Playing };
    Stage stage = Stage::Login;
    // A connection in the middle of a game, on which he has still to log in again: only the greeting goes out.
    bool isStranger = false;

    // "host:port". Requests wait until it is known; another server means another connection.
    void setAddress(std::string hostAndPort);

    // Connects by itself, as long as nobody has logged in. False when there is no way to the server.
    bool Send(std::vector<uint8_t> frame);

    void connectAnew();
    void disconnect(); // and hear nothing more of it
    bool isConnected() const;
    bool isConnecting() const;
    bool isLost(); // and all that came over it has been heard: its last word may say why

    // The server's clock in seconds since 1970, which all countdowns are measured by; 0 until it is known.
    uint32_t getServerTime() const;
    // What the server counts by days, hours or weeks goes by its own calendar, wherever the player is.
    tm calendar(uint32_t moment) const;
    int dayOf(uint32_t moment) const { return int((moment + m_zone) / 86400); } // since 1970
    bool isToday(uint32_t moment) const { return dayOf(moment) == dayOf(getServerTime()); }
    SocketHeartBit& heartBit() { return *m_heartBit; }

    // A frame that has come in; false when nobody listens for it.
    bool receive(std::vector<uint8_t> frame);

private:
    void connect();
    void takeFrames();
    bool hasResponse();
    void dispatchResponseCallbacks();
    void hear(const SerBuffer& reply);

    const int64_t m_zone;
    std::string m_address;
    std::shared_ptr<Connection> m_connection;
    std::deque<SerBuffer> m_replies; // as they came in
    Ref<SocketHeartBit> m_heartBit;
};
