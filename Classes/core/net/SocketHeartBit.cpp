#include "core/net/SocketHeartBit.h"

#include "core/net/Messages.h"
#include "core/net/Request.h"
#include "core/net/SocketClient.h"
#include "engine/Scheduler.h"
#include "engine/nodes/View.h"

static constexpr double secondsPerBeat = 10;
static constexpr int beatsUntilDead = 30;

SocketHeartBit::SocketHeartBit() : m_lastTick(scheduler::realTime())
{
    listen();
    scheduler::everyFrame(this, "Tick", [this](float) {
        const double now = scheduler::realTime();
        Tick(now - std::exchange(m_lastTick, now));
    });
}

void SocketHeartBit::listen()
{
    on(message::beat, &SocketHeartBit::sc_account_heart);
    on(message::kicked, &SocketHeartBit::sc_account_kicked);
}

void SocketHeartBit::Tick(double seconds)
{
    m_sinceBeat += seconds;
    m_secondFraction += seconds;
    if (m_secondFraction > 1) {
        const auto whole = uint32_t(m_secondFraction);
        m_secondFraction -= whole;
        if (serverTime != 0) serverTime += whole;
        lookForNewDay();
    }

    auto* client = SocketClient::getInstance();
    if (client->isConnected() && m_sinceBeat > secondsPerBeat) beat();
    const bool hasJustTried = m_reconnecting && m_sinceBeat < 1; // the player wants to see that we did
    if (!client->isLost() || hasJustTried) return;

    m_heartBitCount = 0;
    m_reconnecting = nullptr;
    if (client->stage != SocketClient::Stage::Login && (!m_disconnectBox || !m_disconnectBox->onStage()))
        showDisconnected();
}

// A little later than here, so that the server's day has begun, too. It begins once, though an answer that was long under
// way puts the clock back by a moment.
void SocketHeartBit::lookForNewDay()
{
    constexpr uint32_t grace = 2;
    if (serverTime == 0) return;
    auto* client = SocketClient::getInstance();
    const int today = client->dayOf(serverTime - grace),
              before = std::exchange(m_day, std::max(m_day, today));
    if (before != 0 && before < today) client->receive(Request(newDay).frame());
}

void SocketHeartBit::beat()
{
    if (m_heartBitCount < beatsUntilDead)
        cs_account_heart();
    else
        SocketClient::getInstance()->disconnect();
}

void SocketHeartBit::cs_account_heart()
{
    m_sinceBeat = 0;
    ++m_heartBitCount;
    if (!SocketClient::getInstance()->isConnected()) m_beats.clear();
    m_beats.push_back(scheduler::realTime());
    Request(message::beat).send();
}

void SocketHeartBit::sc_account_heart(SerBuffer& reply)
{
    m_heartBitCount = 0;
    if (!m_beats.empty()) {
        m_answeredUntil = m_beats.front();
        m_beats.pop_front();
    }
    if (const auto time = reply.u32()) {
        serverTime = time;
        m_secondFraction = 0;
        lookForNewDay();
    }
    const auto turning = std::exchange(m_reconnecting, nullptr); // until the next one turns
    if (!turning) return;

    if (SocketClient::getInstance()->stage == SocketClient::Stage::Playing)
        reenterGame();
    else
        backToLogin();
}

void SocketHeartBit::sc_account_kicked(SerBuffer& reply)
{
    const int reason = reply.u8();
    m_whyKicked = reason == 1   ? "帐号异地登录强制下线"
                  : reason == 2 ? "帐号被封禁强制下线"
                                : "帐号强制下线，未知原因";
    ZR_Message::toast(m_whyKicked);
}

// The end of the scene that it stands on may take this box away. Then it is shown again:
// without it there is no way on.
void SocketHeartBit::showDisconnected()
{
    ZR_Message::removeALLMessage(); // nothing else can be answered now
    m_disconnectBox =
        ZR_Message::box(m_whyKicked, "服务器断开，请重新连接", bound(this, [this] { cs_autoconnect(); }));
}

void SocketHeartBit::cs_autoconnect()
{
    m_reconnecting = ZR_Message::turnWheel();
    m_whyKicked.clear();
    clearResponseObjects(); // nothing on the old screens understands the new connection
    listen();
    SocketClient::getInstance()->connectAnew();
    m_heartBitCount = beatsUntilDead - 3; // an answer comes while the player waits, or not at all
    cs_account_heart();
}
