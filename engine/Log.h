#pragma once

#include <fmt/core.h>

#include <functional>

// Lines for the system log and, where there is a terminal, for whoever reads it: logInfo("{} rows", count).
enum class LogLevel { Info, Error };
void logLine(LogLevel level, std::string_view line);
// Hears every line too, one at a time, on whichever thread it is written. It writes none itself.
void listenToLog(std::function<void(LogLevel, std::string_view line)> listener);

template <class... Arguments>
void logInfo(fmt::format_string<Arguments...> text, Arguments&&... arguments)
{
    logLine(LogLevel::Info, fmt::format(text, std::forward<Arguments>(arguments)...));
}
template <class... Arguments>
void logError(fmt::format_string<Arguments...> text, Arguments&&... arguments)
{
    logLine(LogLevel::Error, fmt::format(text, std::forward<Arguments>(arguments)...));
}
