/*
 * Checks that listeners may be added, stopped and destroyed while a notification is being given
 * out. Each Listener appends its name to a shared log and then runs the function it was given, if
 * there is one.
 */
#include "engine/Notifications.h"

#include <gtest/gtest.h>

struct Listener : Object {
    explicit Listener(std::string* log, std::string name) : log(log), name(std::move(name)) {}
    std::string* log;
    std::string name;
    void listen(std::function<void()> then = {})
    {
        notifications::observe(this, "news", [this, then](Object*) {
            *log += name;
            if (then) then();
        });
    }
};

TEST(Notifications, ListenersMayComeAndGoDuringTheNews)
{
    std::string log;
    auto late = make<Listener>(&log, "late ");
    auto gone = make<Listener>(&log, "gone ");
    auto stopped = make<Listener>(&log, "stopped ");
    auto first = make<Listener>(&log, "first ");
    // This one listens first, so it changes the others before their turn comes.
    first->listen([&] {
        late->listen();
        gone = nullptr;
        notifications::stopAll(stopped);
        notifications::stopAll(first);
        first = nullptr; // while it runs
    });
    gone->listen();
    stopped->listen();
    notifications::post("other");
    notifications::post("news");
    // "late" was added during this news and hears just the next one.
    EXPECT_EQ(log, "first ");
    notifications::post("news");
    EXPECT_EQ(log, "first late ");
    notifications::clear();
    notifications::post("news");
    EXPECT_EQ(log, "first late ");
}
