#pragma once

#include "localserver/Server.h"

// One player's game against a server of its own, all in this thread: no waiting, and every time the same.
class Visit
{
public:
    explicit Visit(const std::string& player);
    ~Visit();
    Visit(const Visit&) = delete;

    // Until the server has answered everything, and what the answers led to.
    void hearAll();

    std::deque<std::string> complaints() const { return m_server.complaints(); }

private:
    localserver::Server m_server;
};
