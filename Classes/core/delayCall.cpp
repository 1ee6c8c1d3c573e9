/*
 * Gives the call to the scheduler, on its own without a key, or else under the key as its name on
 * one shared object, where a newer call takes the older one's place.
 */
#include "core/delayCall.h"

#include "engine/Scheduler.h"

void delayCall(float seconds, std::function<void()> function, int key)
{
    if (key == 0) return scheduler::after(seconds, std::move(function));

    struct Keys : Object {};
    static const auto keys = make<Keys>();
    const std::string name = std::to_string(key);
    scheduler::once(keys, name, seconds, [function = std::move(function)](float) { function(); });
}
