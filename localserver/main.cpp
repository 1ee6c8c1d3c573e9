/*
 * Reads the settings from the command line, starts the server, prints its ports and the login
 * root, and then polls on the main thread until SIGTERM or SIGINT. Whatever is thrown on the way
 * ends up in `main`, which prints it and returns 1.
 */
#include "localserver/Server.h"

#include <charconv>
#include <csignal>
#include <iostream>

using namespace localserver;

namespace {

// A signal handler may do little more than set such a flag. The loop looks at it between two
// polls, so it ends after about a second at the latest.
volatile sig_atomic_t ends = 0;

uint16_t number(const std::string& text)
{
    // The type sets the range: "65535" passes, while "65536", "-1", "80a" and the empty text are
    // refused.
    uint16_t number = 0;
    const char* end = text.data() + text.size();
    const auto [rest, error] = std::from_chars(text.data(), end, number);
    if (rest != end || error != std::errc())
        throw std::runtime_error('"' + text + "\" is neither a port nor a message");
    return number;
}

Manners manners(const std::string& text)
{
    // Without a colon the whole text is the name, and the message is 0, which means all.
    // "silent:10611" is silent only about 10611, and "silent:" is refused for its empty number.
    const size_t colon = std::min(text.find(':'), text.size());
    for (auto& [name, how] : misbehaviours)
        if (name == text.substr(0, colon))
            return {how, colon < text.size() ? number(text.substr(colon + 1)) : uint16_t(0), {}};
    throw std::runtime_error("it can't misbehave by \"" + text + '"');
}

std::string usage()
{
    std::string text =
        "localserver [--game PORT] [--login PORT] [--version PORT] [--download PORT] [--player NAME]\n"
        "            [--players DIR] [--files DIR] [--save DIR] [--misbehave HOW[:MESSAGE]]\n"
        "A port that isn't given, or is 0, is any free one. HOW is one of";
    for (auto& [name, how] : misbehaviours) text += ' ' + std::string(name);
    return text + '.';
}

void serve(int count, char** arguments)
{
    Options options;
    options.isLoud = true;
    options.luck = std::random_device()(); // another each evening
    Manners behaviour;
    const std::map<std::string, std::function<void(const std::string&)>> settings = {
        {"--game", [&](auto& value) { options.ports.game = number(value); }},
        {"--login", [&](auto& value) { options.ports.login = number(value); }},
        {"--version", [&](auto& value) { options.ports.version = number(value); }},
        {"--download", [&](auto& value) { options.ports.download = number(value); }},
        {"--player", [&](auto& value) { options.player = value; }},
        {"--players", [&](auto& value) { options.players = value; }},
        {"--files", [&](auto& value) { options.files = value; }},
        {"--save", [&](auto& value) { options.save = value; }},
        {"--misbehave", [&](auto& value) { behaviour = manners(value); }},
    };
    // Arguments come in pairs of name and value. An unknown name or a last one without a value
    // shows the usage; of a setting given twice, the later one counts.
    for (int i = 1; i < count; i += 2) {
        const auto setting = settings.find(arguments[i]);
        if (setting == settings.end() || i + 1 == count) throw std::runtime_error(usage());
        setting->second(arguments[i + 1]);
    }

    // Other programs may find a free port, but not the word that only who reads it here is told.
    if (!options.ports.login) options.loginRoot = '/' + secret();

    // Both rules are set before the first `poll`, so nobody is let in under others. `std::endl`
    // flushes, so that a program reading the ports through a pipe gets them at once.
    Server server(options);
    server.refuseStrangers();
    server.misbehave(behaviour.how, behaviour.message);
    const Ports ports = server.ports();
    std::cout << "game " << ports.game << "\nlogin " << ports.login << options.loginRoot << "\nversion "
              << ports.version << "\ndownload " << ports.download << std::endl;
    while (!ends) server.poll(1000);
}

}

int main(int count, char** arguments)
{
    signal(SIGTERM, [](int) { ends = 1; });
    signal(SIGINT, [](int) { ends = 1; });
    try {
        serve(count, arguments);
    } catch (const std::exception& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
}
