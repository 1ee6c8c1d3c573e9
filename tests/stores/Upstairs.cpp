#include "Upstairs.h"

#include "core/SocketHeartBit.h"
#include "core/Store.h"
#include "engine/Log.h"
#include "engine/Scheduler.h"
#include "ui/message/ZR_Message.h"

#include <fmt/core.h>
#include <random>

std::vector<std::string> upstairs::asked;
static std::function<void()> button;

void upstairs::press()
{
    const auto pressed = std::exchange(button, nullptr);
    ASSERT_TRUE(pressed) << "no box is open";
    pressed();
}

StoreTest::~StoreTest()
{
    destroyStores();
    SocketClient::destroyInstance();
    SocketClient::clearResponseObjects();
    scheduler::reset();
    button = nullptr;
    upstairs::asked.clear();
}

void StoreTest::frame()
{
    scheduler::runPosted();
    scheduler::step(1 / 60.f);
}

void StoreTest::hear(const Request& reply)
{
    SocketClient::getInstance()->receive(reply.frame());
    for (int listener = 0; listener < 10; ++listener) frame(); // one hears it in each
}

void StoreTest::hearNonsense(const MessageIds& messages)
{
    std::mt19937 random(7);
    static constexpr uint8_t promising[] = {0, 1, 1, 2, 255};
    for (int i = 0; i < 20000; ++i) {
        Request reply(static_cast<uint16_t>(messages[random() % messages.size()]));
        for (auto size = random() % 100; size > 0; --size)
            reply.u8(static_cast<uint8_t>(i % 2 ? random() : promising[random() % std::size(promising)]));
        hear(reply);
    }
}

template <class... Arguments>
static void ask(fmt::format_string<Arguments...> text, Arguments&&... arguments)
{
    upstairs::asked.push_back(fmt::format(text, std::forward<Arguments>(arguments)...));
}

void backToLogin()
{
    ask("backToLogin");
}
void reenterGame()
{
    ask("reenterGame");
}

void ZR_Message::wait(float seconds, std::string_view)
{
    button = nullptr;
    ask("wait {}", seconds);
}
void ZR_Message::removeWait()
{
    ask("removeWait");
}
void ZR_Message::removeALLMessage()
{
    button = nullptr;
}
void ZR_Message::toast(std::string_view text)
{
    ask("toast {}", text);
}
void ZR_Message::showMessage(std::string_view text)
{
    toast(text);
}
void ZR_Message::box(std::string_view title, std::string_view text, std::string_view,
                     std::function<void()> then)
{
    button = std::move(then);
    ask("box {}|{}", title, text);
}

void logLine(LogLevel, std::string_view) {}
