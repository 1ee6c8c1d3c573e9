#pragma once

#include "core/net/Listener.h"

#include <memory>

// One who listens for a message. SocketClient reads each reply out to all of them, one after the other.
struct Callback {
    int id;
    Weak<Object> owner;
    Heard heard;
    Hears how = Hears::Always;
    bool ended = false; // hears nothing more, not even what is already on its way

    bool isFor(int message, const Object* listener) const { return id == message && owner.get() == listener; }
    bool hear(SerBuffer& reply); // false when he has gone, or doesn't listen any more
};

std::vector<std::shared_ptr<Callback>> callbacksFor(int id); // in the order in which they hear

// Those who follow somebody who has changed since the last call, and those who hear what a store has said.
void tellFollowers();
