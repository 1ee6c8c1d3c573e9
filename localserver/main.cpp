#include "localserver/Server.h"

#include <csignal>
#include <iostream>

using namespace localserver;

namespace {

volatile sig_atomic_t ends = 0;

Manners manners(const std::string& text)
{
    const size_t colon = std::min(text.find(':'), text.size());
    for (auto& [name, how] : misbehaviours)
        if (name == text.substr(0, colon))
            return {how, uint16_t(colon < text.size() ? std::stoi(text.substr(colon + 1)) : 0)};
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
    Manners behaviour;
    const std::map<std::string, std::function<void(const std::string&)>> settings = {
        {"--game", [&](auto& value) { options.ports.game = std::stoi(value); }},
        {"--login", [&](auto& value) { options.ports.login = std::stoi(value); }},
        {"--version", [&](auto& value) { options.ports.version = std::stoi(value); }},
        {"--download", [&](auto& value) { options.ports.download = std::stoi(value); }},
        {"--player", [&](auto& value) { options.player = value; }},
        {"--players", [&](auto& value) { options.players = value; }},
        {"--files", [&](auto& value) { options.files = value; }},
        {"--save", [&](auto& value) { options.save = value; }},
        {"--misbehave", [&](auto& value) { behaviour = manners(value); }},
    };
    for (int i = 1; i < count; i += 2) {
        const auto setting = settings.find(arguments[i]);
        if (setting == settings.end() || i + 1 == count) throw std::runtime_error(usage());
        setting->second(arguments[i + 1]);
    }

    Server server(options);
    server.misbehave(behaviour.how, behaviour.message);
    const Ports ports = server.ports();
    std::cout << "game " << ports.game << "\nlogin " << ports.login << "\nversion " << ports.version
              << "\ndownload " << ports.download << std::endl;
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
