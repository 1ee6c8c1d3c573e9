#include "engine/Scheduler.h"

#include <algorithm>
#include <ctime>
#include <mutex>
#include <vector>

namespace scheduler {
namespace {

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

// Shared, so that a timer that is stopped by its own tick lives until the tick returns.
std::vector<std::shared_ptr<Timer>> timers;
std::vector<std::shared_ptr<Timer>> added;
std::vector<std::function<void()>> posted;
std::mutex postedMutex;
float scale = 1;
long long nowForTests = 0;

template <class F>
void eachTimer(const Object* target, F function)
{
    for (auto* list : {&timers, &added})
        for (auto& timer : *list)
            if (!timer->ended && timer->target.get() == target) function(*timer);
}

Timer* find(const Object* target, std::string_view name)
{
    Timer* found = nullptr;
    eachTimer(target, [&](Timer& timer) {
        if (timer.name == name) found = &timer;
    });
    return found;
}

void schedule(Object* target, std::string_view name, Tick tick, float interval, int priority, bool repeats)
{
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
    added.push_back(std::move(timer));
}

void run(const std::shared_ptr<Timer>& timer, float seconds)
{
    const Ref<Object> alive(timer->target.get());
    const auto call = [&](float elapsed) {
        if (!timer->repeats) timer->ended = true;
        const Tick tick = timer->tick; // may be replaced by the call
        tick(elapsed);
    };
    if (timer->interval <= 0) {
        call(seconds);
        return;
    }
    timer->waited += seconds;
    // Intervals shorter than a frame catch up.
    while (!timer->ended && !alive->timersPaused && !alive->asleep && timer->interval > 0 && timer->waited >= timer->interval) {
        timer->waited -= timer->interval;
        call(timer->interval);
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
    if (Timer* timer = find(target, name)) timer->ended = true;
}

void stopAll(Object* target)
{
    eachTimer(target, [](Timer& timer) { timer.ended = true; });
}

void pause(Object* target) { target->timersPaused = true; }
void resume(Object* target) { target->timersPaused = false; }
bool isRunning(const Object* target, std::string_view name) { return find(target, name); }

void after(float seconds, std::function<void()> function)
{
    // Each call is a target of its own, which its timer keeps alive until it has run.
    struct Nobody : Object {};
    const auto nobody = make<Nobody>();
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
    return time.tv_sec + time.tv_nsec / 1e9;
}

long long now() { return nowForTests ? nowForTests : time(nullptr); }
void setNow(long long seconds) { nowForTests = seconds; }

void runPosted()
{
    std::vector<std::function<void()>> calls;
    {
        const std::lock_guard lock(postedMutex);
        calls.swap(posted);
    }
    for (auto& call : calls) call();
}

void step(float seconds)
{
    seconds = std::min(seconds, 0.1f) * scale;
    if (!added.empty()) {
        timers.insert(timers.end(), added.begin(), added.end());
        added.clear();
        std::ranges::stable_sort(timers, {}, [](auto& timer) { return timer->priority; });
    }
    for (const auto& timer : timers) {
        const Object* target = timer->target.get();
        if (!target) timer->ended = true;
        if (!timer->ended && !target->timersPaused && !target->asleep) run(timer, seconds);
    }
    std::erase_if(timers, [](auto& timer) { return timer->ended; });
}

void reset()
{
    timers.clear();
    added.clear();
    const std::lock_guard lock(postedMutex);
    posted.clear();
    scale = 1;
    nowForTests = 0;
}

}
