#include "core/LogSystem.h"

#include "engine/files/Files.h"

#include <ctime>
#include <filesystem>
#include <fmt/chrono.h>
#include <fstream>

namespace {

std::string pathOf(std::string_view name)
{
    return fmt::format("{}zr_log_{}.log", files::writablePath(), name);
}

}

LogSystem::LogSystem()
{
    std::error_code ignored;
    for (const auto* name : {"Log", "Error", "All"}) std::filesystem::remove(pathOf(name), ignored);
    listenToLog(log);
}

LogSystem::~LogSystem() { listenToLog({}); }

void LogSystem::log(LogLevel level, std::string_view line)
{
    const std::string name = level == LogLevel::Error ? "Error" : "Log";
    const std::string entry = fmt::format(
        "----------------------------\n[{:%Y-%m-%d %X %A}] \n#{}#: {}\n----------------------------\n",
        fmt::localtime(std::time(nullptr)), name, line);
    for (const auto& file : {pathOf(name), pathOf("All")}) std::ofstream(file, std::ios::app) << entry;
}
