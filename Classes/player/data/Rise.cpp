/*
 * Gathers rises in level until the lord can be told of them, and holds the news back while
 * something else must be read first.
 */
#include "player/data/Rise.h"

#include "engine/Scheduler.h"

#include <utility>

void Rise::add(const Lord& stoodBefore)
{
    // Only the first rise since the last telling counts: from 5 to 6 and then to 7 he is told of 5
    // to 7.
    if (before.level == 0) before = stoodBefore;
    if (openingsToldUpTo == 0) openingsToldUpTo = stoodBefore.level;
    isVisiting = false;
    m_since = scheduler::realTime();
}

Rise::Lord Rise::tell() { return std::exchange(before, {}); }

Rise::Hold Rise::hold()
{
    // Holders share one token, watched weakly here: the news is free once the last of them lets
    // go.
    const Hold held = m_hold.expired() ? std::make_shared<int>() : m_hold.lock();
    m_hold = held;
    return held;
}

// What has raised him is on its way, and comes first.
bool Rise::mayBeTold() const
{
    constexpr double wayOfTheReply = 0.5;
    return m_hold.expired() && scheduler::realTime() > m_since + wayOfTheReply;
}
