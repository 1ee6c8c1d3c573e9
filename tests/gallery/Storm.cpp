/*
 * Throws a hundred random messages and touches at an open window, then cuts the connection and
 * returns to the login while the game goes on.
 */
#include "Storm.h"

#include "Showing.h"

#include "core/net/SocketClient.h"
#include "core/net/SocketHeartBit.h"
#include "engine/Director.h"
#include "tests/Nonsense.h"

namespace {

std::vector<uint16_t> heardMessages()
{
    auto* client = SocketClient::getInstance();
    std::vector<uint16_t> ids;
    // An id counts as heard if receive returns true for an empty message of it.
    for (uint16_t id = 10000; id < 15000; ++id)
        if (client->receive(Request(id).frame())) ids.push_back(id);
    client->disconnect(); // they were only to find out who listens
    return ids;
}

}

void storm(Showing& showing)
{
    showing.moveAway();
    // A fixed seed repeats the same choices in each run.
    std::mt19937 random(7);
    const auto ids = heardMessages();
    for (int i = 0; i < 100; ++i) {
        SocketClient::getInstance()->receive(nonsense(ids[random() % ids.size()], random).frame());
        showing.pass(0.1f);
        const Size stage = director::designSize();
        const Point where{float(random() % int(stage.width)), float(random() % int(stage.height))};
        touches::began(0, where);
        // Every third touch, from the first on, stays down.
        if (i % 3) touches::ended(0, where);
    }
    director::frame(0.05f);
    // Set by hand, so that the connection is lost in the midst of play.
    SocketClient::getInstance()->stage = SocketClient::Stage::Playing;
    SocketClient::getInstance()->disconnect();
    showing.pass(0.3f);
    backToLogin();
    showing.pass(1);
}
