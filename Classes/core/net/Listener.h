#pragma once

#include "core/net/SerBuffer.h"
#include "engine/Object.h"

using Heard = std::function<void(SerBuffer& reply)>;

// One message or several: 10613 or {10602, 14028}.
struct MessageIds : std::vector<int> {
    MessageIds(int id) : vector{id} {}
    MessageIds(std::initializer_list<int> ids) : vector(ids) {}
};

// Who hears which message of the game server; it outlives the connection. Objects speak up through Listener.
enum class Hears { Always, Once };
void registerResponseObject(int id, Object* owner, Heard heard, Hears how = Hears::Always);
void unregisterResponseObject(int id, const Object* owner);
void clearResponseObjects();
// Tells `follower` whenever one of these has changed: once a message, after all who hear it.
void followResponseObjects(Object* follower, std::vector<Object*> listeners, std::function<void()> changed);
void noteChange(const Object* listener); // whoever hears a message has changed; others say it

// What every listener hears when midnight has passed on the server's clock. No message of the server has this number.
constexpr int newDay = 0;

// Ears for the game server, for any object: class ZR_LayerWindow : public View, public Listener<ZR_LayerWindow>.
// Its constructor names the messages and what happens then:
//     on({10602, 14028}, &ItemManager::sc_item_bag);
//     on(10613, [this](SerBuffer& reply) { … });
// Who speaks up first hears first, so a store has read a reply before the windows that show it. Hearing ends
// with its object.
template <class Self>
class Listener
{
protected:
    template <class Handler>
    void on(MessageIds ids, Handler handler)
    {
        for (int id : ids) registerResponseObject(id, self(), heard(handler));
    }
    // Hears only what begins with a yes, and the rest of it: for a window that celebrates. Its store tells why not.
    template <class Handler>
    void onYes(MessageIds ids, Handler handler, int yes = 1)
    {
        on(ids, [heard = heard(handler), yes](SerBuffer& reply) {
            if (reply.u8() == yes) heard(reply);
        });
    }
    // Hears the next such message alone. Asked again before it has come, the newer handler takes the older one's place.
    template <class Handler>
    void once(MessageIds ids, Handler handler)
    {
        for (int id : ids) registerResponseObject(id, self(), heard(handler), Hears::Once);
    }
    void off(MessageIds ids)
    {
        for (int id : ids) unregisterResponseObject(id, self());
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
