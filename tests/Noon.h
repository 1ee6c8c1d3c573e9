#pragma once

#include "engine/Scheduler.h"
#include "localserver/Server.h"

// A server on a Wednesday at noon. From now on time passes by frames alone, for it as for the game.
inline localserver::Options atNoon()
{
    constexpr double noon = 1799236800;
    scheduler::holdTime();
    localserver::Options options;
    options.time = [begin = scheduler::realTime()] { return noon + scheduler::realTime() - begin; };
    return options;
}
