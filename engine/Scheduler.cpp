/*
 * Keeps timers in order of priority and runs the due ones from step(). New ones wait in `added`
 * until the next step, and stopped ones are only marked until the round is over, so callbacks may
 * schedule and stop while the list is walked. Functions posted from other threads pass through a
 * queue with its own mutex, which runPosted() empties; nothing else here takes a lock.
 */
#include "engine/Scheduler.h"

#include <algorithm>
#include <ctime>
#include <mutex>
#include <vector>

namespace scheduler {

struct Timer {
    Weak<Object> target;
    std::string name;
    Tick tick;
    float interval = 0; // 0: every frame
    float waited = 0;
    int priority = 0;
    bool repeats = true;
    bool ended = false;
};

namespace {

// In the order of their turn. Each target knows its own, too.
std::vector<std::shared_ptr<Timer>> timers;
std::vector<std::shared_ptr<Timer>> added;
std::vector<std::function<void()>> posted;
std::mutex postedMutex;
float scale = 1;
long long nowForTests = 0;
double skipped = 0;

Timer* find(const Object* target, std::string_view name)
{
    // Nameless timers are never found, so stop() can't end them but stopAll() can.
    for (const auto& timer : target->timers)
        if (timer->name == name && !name.empty()) return timer.get();
    return nullptr;
}

void end(Timer& timer)
{
    // Only the target's share is dropped below; the scheduler's own list still holds the timer, so
    // the reference stays good.
    timer.ended = true;
    if (Object* target = timer.target.get())
        std::erase_if(target->timers, [&](auto& each) { return each.get() == &timer; });
}

void schedule(Object* target, std::string_view name, Tick tick, float interval, int priority, bool repeats)
{
    // The running timer also keeps its first priority; the new one is not looked at.
    if (Timer* running = find(target, name)) {
        running->interval = interval;
        running->tick = std::move(tick);
        running->repeats = repeats;
        return;
    }
    auto timer = std::make_shared<Timer>();
    timer->target = target;
    timer->name = name;
    timer->tick = std::move(tick);
    timer->interval = interval;
    timer->priority = priority;
    timer->repeats = repeats;
    target->timers.push_back(timer);
    added.push_back(std::move(timer));
}

void call(Timer& timer, float elapsed)
{
    // Ended before the call, so that a callback which schedules its own name again gets a new
    // timer, not the one that is finishing.
    if (!timer.repeats) end(timer);
    Tick tick = std::exchange(timer.tick, {}); // the call may give the timer another one
    tick(elapsed);
    if (!timer.tick) timer.tick = std::move(tick);
}

void run(Timer& timer, float seconds)
{
    const Ref<Object> target(timer.target.get());
    const auto isDue = [&] { return !timer.ended && !target->asleep; };
    // Must come before isDue(), which would otherwise look into a null target.
    if (!target) timer.ended = true;
    if (!isDue()) return;
    if (timer.interval <= 0) return call(timer, seconds);
    // With an interval of 0.5, a frame of 1.25 gives two calls of 0.5 each and carries 0.25 over.
    // Time asleep isn't counted, since a sleeping target has returned above.
    timer.waited += seconds;
    // Intervals shorter than a frame catch up.
    while (isDue() && timer.interval > 0 && timer.waited >= timer.interval) {
        timer.waited -= timer.interval;
        call(timer, timer.interval);
    }
}

}

void everyFrame(Object* target, std::string_view name, Tick tick, int priority)
{
    schedule(target, name, std::move(tick), 0, priority, true);
}

void every(Object* target, std::string_view name, float seconds, Tick tick)
{
    schedule(target, name, std::move(tick), seconds, 0, true);
}

void once(Object* target, std::string_view name, float seconds, Tick tick)
{
    schedule(target, name, std::move(tick), seconds, 0, false);
}

void stop(Object* target, std::string_view name)
{
    if (Timer* timer = find(target, name)) end(*timer);
}

void stopAll(Object* target)
{
    for (const auto& timer : std::exchange(target->timers, {})) timer->ended = true;
}

bool isRunning(const Object* target, std::string_view name) { return find(target, name); }

void after(float seconds, std::function<void()> function)
{
    // Each call is a target of its own, which its timer keeps alive until it has run.
    struct Nobody : Object {};
    const auto nobody = make<Nobody>();
    // The function holds its target and the target's list holds the timer; end() breaks this ring
    // when the time comes.
    once(nobody, "after", seconds, [nobody, function = std::move(function)](float) { function(); });
}

void post(std::function<void()> function)
{
    const std::lock_guard lock(postedMutex);
    posted.push_back(std::move(function));
}

void setTimeScale(float value) { scale = value; }
float timeScale() { return scale; }

double realTime()
{
    timespec time;
    clock_gettime(CLOCK_BOOTTIME, &time); // goes on while the machine sleeps
    return time.tv_sec + time.tv_nsec / 1e9 + skipped;
}
void skip(double seconds) { skipped += seconds; }

long long now() { return nowForTests ? nowForTests : time(nullptr); }
void setNow(long long seconds) { nowForTests = seconds; }

void runPosted()
{
    std::vector<std::function<void()>> calls;
    {
        // Only the swap is locked: a posted function may itself call post(), and what it adds
        // waits for the next run.
        const std::lock_guard lock(postedMutex);
        calls.swap(posted);
    }
    for (auto& call : calls) call();
}

void step(float seconds)
{
    seconds *= scale;
    // Behind those of equal priority, so they run in the order they were added: a new 0 among 0,
    // 0, 5 becomes the third.
    for (auto& timer : added)
        timers.insert(std::ranges::upper_bound(timers, timer->priority, {}, &Timer::priority), timer);
    added.clear();
    for (const auto& timer : timers) run(*timer, seconds);
    std::erase_if(timers, [](auto& timer) { return timer->ended; });
}

void reset()
{
    // end() also takes each timer out of its target's list, as targets may outlive the reset.
    for (auto* list : {&timers, &added})
        for (const auto& timer : std::exchange(*list, {})) end(*timer);
    const std::lock_guard lock(postedMutex);
    posted.clear();
    scale = 1;
    nowForTests = 0;
}

}
