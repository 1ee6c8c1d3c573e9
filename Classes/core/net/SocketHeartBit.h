#pragma once

#include "core/net/Listener.h"
#include "ui/message/ZR_Message.h"

#include <deque>

class View;

// Keeps the line to the game server alive with a beat every 10 seconds, and the server's clock with it. Tells the
// player when the line is lost, and leads him back into the game, or to the login when he hadn't entered yet.
class SocketHeartBit : public Object, public Listener<SocketHeartBit>
{
public:
    SocketHeartBit();

    void Tick(double seconds); // real ones: battles run faster, the server doesn't
    void cs_account_heart();
    void cs_autoconnect();

    uint32_t serverTime = 0;

    // The server answers in order: what was asked before this moment, on the clock of real time, won't be answered any
    // more.
    double answeredUntil() const { return m_answeredUntil; }

private:
    void listen();
    void lookForNewDay();
    void beat();
    void sc_account_heart(SerBuffer& reply);
    void sc_account_kicked(SerBuffer& reply);
    void showDisconnected();

    double m_lastTick;
    double m_sinceBeat = 10;
    double m_secondFraction = 0;
    int m_day = 0;              // as long as the server's clock isn't known
    int m_heartBitCount = 0;    // beats without an answer
    std::deque<double> m_beats; // when each of them went out
    double m_answeredUntil = 0;
    ZR_Message::Wheel m_reconnecting; // until the server has answered
    std::string m_whyKicked;          // also the title of the box, which hides the toast
    Weak<View> m_disconnectBox;
};

// The way back to the login window, with the platform's account logged out.
void backToLogin();

// The way back into the game over a new connection: music and sounds end, all scenes go, and the loading
// layer on the reconnect scene logs in again.
void reenterGame();
