#include "Storm.h"

#include "core/net/SocketClient.h"
#include "core/net/SocketHeartBit.h"
#include "engine/Director.h"
#include "tests/Nonsense.h"

namespace {

std::vector<uint16_t> heardMessages()
{
    auto* client = SocketClient::getInstance();
    std::vector<uint16_t> ids;
    for (uint16_t id = 10000; id < 15000; ++id)
        if (client->receive(Request(id).frame())) ids.push_back(id);
    client->disconnect(); // they were only to find out who listens
    return ids;
}

void pass(int frames)
{
    for (; frames > 0; --frames) director::frame(0.05f, false);
}

}

void storm()
{
    std::mt19937 random(7);
    const auto ids = heardMessages();
    for (int i = 0; i < 100; ++i) {
        SocketClient::getInstance()->receive(nonsense(ids[random() % ids.size()], random).frame());
        pass(3); // a store hears it, then its windows
        const Size stage = director::designSize();
        const Point where{float(random() % int(stage.width)), float(random() % int(stage.height))};
        touches::began(0, where);
        if (i % 3) touches::ended(0, where);
    }
    director::frame(0.05f);
    SocketClient::getInstance()->stage = SocketClient::Stage::Playing;
    SocketClient::getInstance()->disconnect();
    pass(5);
    backToLogin();
    pass(20);
}
