#pragma once

#include "engine/Object.h"

#include <string>

// Time for everything that isn't a node as well as for nodes. Timers belong to a target, any object: they don't
// keep it alive, end with it, and can be stopped together. Callbacks get the elapsed game time.
namespace scheduler {

using Tick = std::function<void(float seconds)>;

// Scheduling a running name of the same target again keeps one timer, takes the new interval and function, and
// goes on counting. Timers without a name are each their own.
void everyFrame(Object* target, std::string_view name, Tick tick, int priority = 0);
void every(Object* target, std::string_view name, float seconds, Tick tick);
void once(Object* target, std::string_view name, float seconds, Tick tick);
void stop(Object* target, std::string_view name);
void stopAll(Object* target);
bool isRunning(const Object* target, std::string_view name);

// Once, after a while, for nobody in particular. 0 is the next frame, never inside this call.
void after(float seconds, std::function<void()> function);

// From any thread: runs in the next frame on the main thread.
void post(std::function<void()> function);

// How fast game time runs: 1, and more in battles.
void setTimeScale(float scale);
float timeScale();

// Real seconds since the start, unscaled, counting time in the background too.
double realTime();
void skip(double seconds); // it jumps ahead, for tests

// The wall clock, as seconds since 1970; tests set it.
long long now();
void setNow(long long seconds); // 0 = the machine's clock again

// Steps, one a frame, called by the director (and by tests, which thus step the clock).
void runPosted();
void step(float seconds); // real seconds; scaled here
void reset();             // forgets everything, between tests

}
