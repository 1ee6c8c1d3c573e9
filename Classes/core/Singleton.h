#pragma once

#include "engine/Object.h"

// The one object of its class, built when it is first asked for: class ZR_ServerList : public
// Singleton<ZR_ServerList>.
template <class Self>
class Singleton : public Object
{
public:
    static Self* getInstance()
    {
        if (!s_instance) s_instance = ::new Self;
        return s_instance;
    }

    static bool isAlive() { return s_instance; }

    static void destroyInstance()
    {
        if (Self* last = std::exchange(s_instance, nullptr)) last->release();
    }

private:
    static inline Self* s_instance = nullptr;
};
