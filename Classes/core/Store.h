#pragma once

#include "core/Singleton.h"
#include "core/net/Listener.h"
#include "core/net/Refusal.h"
#include "core/net/Request.h"

// All stores there are, built together when a player's data is loaded, so that none misses what the server tells
// unasked. They end the newest first, since it may lean on older ones.
void buildStores();
void destroyStores();
bool enlistStore(void (*build)());
void rememberStore(void (*destroyInstance)());

// What the server has told us about one side of the game: class ItemManager : public Store<ItemManager>. It goes when
// a player's data is loaded anew. Its constructor is its table of contents: on(message, handler), line by line, and
// on(newDay, …) where something is counted by the day.
template <class Self>
class Store : public Singleton<Self>, public Listener<Self>
{
public:
    Store() { static_cast<void>(s_isEnlisted); }

    static Self* getInstance()
    {
        if (!Singleton<Self>::isAlive()) {
            Singleton<Self>::getInstance();
            rememberStore(Singleton<Self>::destroyInstance);
        }
        return Singleton<Self>::getInstance();
    }

    // For what others do to it: who follows this store sees it, as after a message.
    void changed() { noteChange(static_cast<Self*>(this)); }

    // What no record keeps: windows that show or celebrate it hear it with on<ItemRisen>(…). News that have gains() are
    // told wherever the player is by then: as plain rewards, if no window on stage hears them.
    template <class News>
    requires std::is_class_v<News>
    static void say(News news)
    {
        const auto told = std::make_shared<const News>(std::move(news));
        std::function<void()> otherwise;
        if constexpr (requires { told->gains(); }) otherwise = [told] { showRewards(told->gains()); };
        spreadNews(typeid(News), told, std::move(otherwise));
    }

private:
    static inline const bool s_isEnlisted = enlistStore([] { getInstance(); });
};
