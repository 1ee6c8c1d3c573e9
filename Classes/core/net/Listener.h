#pragma once

#include "core/net/SocketClient.h"

// Ears for the game server, for any object: class ZR_LayerWindow : public View, public Listener<ZR_LayerWindow>.
// Its constructor names the messages and what happens then:
//     on({10602, 14028}, &ItemManager::sc_item_bag);
//     on(10613, [this](SerBuffer& reply) { … });
// Who speaks up first hears first, so a store has read a reply before the windows that show it. Hearing ends
// with its object. A second handler for the same message changes nothing.
template <class Self>
class Listener
{
protected:
    template <class Handler>
    void on(MessageIds ids, Handler handler)
    {
        for (int id : ids) SocketClient::registerResponseObject(id, self(), heard(handler));
    }

    // Hears the next such message alone.
    template <class Handler>
    void once(MessageIds ids, Handler handler)
    {
        for (int id : ids)
            SocketClient::registerResponseObject(id, self(),
                                                 [this, id, heard = heard(handler)](SerBuffer& reply) {
                                                     off(id);
                                                     heard(reply);
                                                 });
    }

    void off(MessageIds ids)
    {
        for (int id : ids) SocketClient::unregisterResponseObject(id, self());
    }

private:
    Self* self() { return static_cast<Self*>(this); }

    Heard heard(Heard function) { return function; }

    template <class Owner>
    Heard heard(void (Owner::*handler)(SerBuffer&))
    {
        return [owner = static_cast<Owner*>(self()), handler](SerBuffer& reply) { (owner->*handler)(reply); };
    }

    template <class Owner>
    Heard heard(void (Owner::*handler)())
    {
        return [owner = static_cast<Owner*>(self()), handler](SerBuffer&) { (owner->*handler)(); };
    }
};
