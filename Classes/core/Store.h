#pragma once

#include "core/Singleton.h"
#include "core/net/Listener.h"
#include "core/net/Refusal.h"
#include "core/net/Request.h"

// Ends all stores, the newest first, since it may lean on older ones.
void destroyStores();
void rememberStore(void (*destroyInstance)());

// What the server has told us about one side of the game: class ItemManager : public Store<ItemManager>. A
// store is built when it is first asked for, and goes when a player's data is loaded anew. Its constructor is
// its table of contents: on(message, handler), line by line.
template <class Self>
class Store : public Singleton<Self>, public Listener<Self>
{
public:
    static Self* getInstance()
    {
        if (!Singleton<Self>::isAlive()) {
            Singleton<Self>::getInstance();
            rememberStore(Singleton<Self>::destroyInstance);
        }
        return Singleton<Self>::getInstance();
    }
};
