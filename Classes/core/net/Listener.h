#pragma once

#include "core/net/Question.h"
#include "core/net/SerBuffer.h"
#include "engine/Object.h"

#include <typeindex>

class Request;

using Heard = std::function<void(SerBuffer& reply)>;

// Who hears which message of the game server; it outlives the connection. Objects speak up through Listener.
enum class Hears { Always, Once };
void registerResponseObject(int id, Object* owner, Heard heard, Hears how = Hears::Always);
void unregisterResponseObject(int id, const Object* owner);
void clearResponseObjects();
// Tells `follower` whenever one of these has changed: once a message, after all who hear it.
void followResponseObjects(Object* follower, std::vector<Object*> listeners, std::function<void()> changed);
void noteChange(const Object* listener); // whoever hears a message has changed; others say it

// What a store says beyond its records, to windows that show or celebrate it: after all who hear the message.
// `otherwise` is called instead when none of them is on stage.
void registerNews(std::type_index kind, Object* owner, std::function<void(const void* news)> heard);
void spreadNews(std::type_index kind, std::shared_ptr<const void> news, std::function<void()> otherwise = {});

// Asks the server for somebody; see Listener::ask.
void ask(Object* asker, const Request& request, float patience = 0, Heard answered = {},
         std::function<void()> givenUp = {});

// What every listener hears when midnight has passed on the server's clock. No message of the server has this number.
constexpr int newDay = 0;

// A handler that keeps what `read` returns, if the message came whole; else what was known stays.
//     on(message::silver, keep(coin, &SerBuffer::u32));
template <class Record, class Read>
Heard keep(Record& record, Read read)
{
    return [&record, read](SerBuffer& reply) {
        Record told(std::invoke(read, reply));
        if (reply.ok()) record = std::move(told);
    };
}

// Ears for the game server, for any object: class ZR_LayerWindow : public View, public Listener<ZR_LayerWindow>.
// Its constructor names the messages and what happens then:
//     on(message::bag, &ItemManager::sc_item_bag);
//     on(message::newItems, [this](SerBuffer& reply) { … });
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
    // Hears what a store says: on(&Window::hailRise), or on<ItemRisen>([this](const ItemRisen& risen) { … }).
    template <class News, std::invocable<const News&> Handler>
    void on(Handler handler)
    {
        registerNews(typeid(News), self(), [handler = std::move(handler)](const void* news) {
            handler(*static_cast<const News*>(news));
        });
    }
    template <class News, class Owner>
    void on(void (Owner::*handler)(const News&))
    {
        on<News>(
            [owner = static_cast<Owner*>(self()), handler](const News& news) { (owner->*handler)(news); });
    }
    // Asks the server; for `patience` seconds a wheel covers the screen, until the answer has been heard by all. What
    // was asked travels with the question: `answered` hears that answer alone, before all others, and however late it
    // comes. `givenUp` is called when the player stops waiting.
    //     ask(Request(message::deleteFriend).u32(id), patience, [this, id](SerBuffer& reply) { … });
    // One deed goes out after the other, see Questions.cpp. Who asks the same again while he waits, or has stopped waiting,
    // waits for the answer that is on its way.
    void ask(const Request& request, float patience = 0, Heard answered = {},
             std::function<void()> givenUp = {})
    {
        ::ask(self(), request, patience, std::move(answered), std::move(givenUp));
    }

private:
    Self* self() { return static_cast<Self*>(this); }
    template <std::invocable<SerBuffer&> Function>
    Heard heard(Function function)
    {
        return function;
    }
    template <std::invocable Function>
    Heard heard(Function function)
    {
        return [function = std::move(function)](SerBuffer&) mutable { function(); };
    }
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
