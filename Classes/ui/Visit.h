#pragma once

#include "core/net/Questions.h"
#include "core/net/SocketClient.h"

// For a window of something that the server tells about as long as somebody looks on, such as a contest. The
// last one to leave says so, since an old window may go when the next has already come:
//     Visit<&ZR_KingDataManager::cs_king_quit> m_visit;
template <auto leave>
class Visit
{
public:
    Visit() { ++s_visitors; }
    ~Visit()
    {
        if (--s_visitors > 0 || !SocketClient::isAlive() || !SocketClient::getInstance()->isConnected())
            return;
        leave();
        questions::outdateLooks();
    }
    Visit(const Visit&) = delete;
    Visit& operator=(const Visit&) = delete;

private:
    static inline int s_visitors = 0;
};
