#include "engine/Notifications.h"

#include <algorithm>
#include <string>
#include <vector>

namespace notifications {
namespace {

struct Observer {
    Weak<Object> target;
    std::string name;
    Heard heard;
    bool stopped = false;
};

// Shared, so that an observer that is stopped while it listens lives until it returns.
std::vector<std::shared_ptr<Observer>> observers;

template <class Condition>
void stopWhere(Condition condition)
{
    const auto stays = [&](auto& observer) { return !observer->target.expired() && !condition(*observer); };
    const auto gone = std::ranges::stable_partition(observers, stays);
    for (auto& observer : gone) observer->stopped = true;
    const std::vector ended(gone.begin(), gone.end()); // what they hold may stop others as it goes
    observers.erase(gone.begin(), gone.end());
}

}

void observe(Object* target, std::string_view name, Heard heard)
{
    stop(target, name);
    observers.push_back(std::make_shared<Observer>(target, std::string(name), std::move(heard)));
}

void stop(Object* target, std::string_view name)
{
    stopWhere([&](auto& observer) { return observer.target.get() == target && observer.name == name; });
}

void stopAll(Object* target)
{
    stopWhere([&](auto& observer) { return observer.target.get() == target; });
}

void clear()
{
    stopWhere([](auto&) { return true; });
}

void post(std::string_view name, Object* subject)
{
    const Ref<Object> keptSubject(subject);
    const auto round = observers; // who comes meanwhile waits for the next one
    for (const auto& observer : round) {
        const Ref<Object> target(observer->target.get());
        if (target && !observer->stopped && observer->name == name) observer->heard(subject);
    }
}

}
