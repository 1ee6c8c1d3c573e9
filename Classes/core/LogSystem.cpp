#include "core/LogSystem.h"

#include "engine/files/Files.h"

#include <ctime>
#include <filesystem>
#include <fmt/chrono.h>
#include <fstream>

namespace {

constexpr uintmax_t longest = 4 << 20; // bytes of a file

std::string pathOf(std::string_view name)
{
    return fmt::format("{}zr_log_{}.log", files::writablePath(), name);
}

}

LogSystem::LogSystem()
{
    // What is written so can be read by the player alone.
    for (const auto* name : {"Log", "Error", "All"}) files::write(pathOf(name), "");
    listenToLog(log);
}

LogSystem::~LogSystem() { listenToLog({}); }

void LogSystem::log(LogLevel level, std::string_view line)
{
    const std::string name = level == LogLevel::Error ? "Error" : "Log";
    const std::string entry = fmt::format(
        "----------------------------\n[{:%Y-%m-%d %X %A}] \n#{}#: {}\n----------------------------\n",
        fmt::localtime(std::time(nullptr)), name, line);
    for (const auto& file : {pathOf(name), pathOf("All")}) {
        std::error_code ignored; // one that isn't there yet counts as endless
        const bool isFull = std::filesystem::file_size(file, ignored) > longest;
        std::ofstream(file, isFull ? std::ios::trunc : std::ios::app) << entry;
    }
}
