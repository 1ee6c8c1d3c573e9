#pragma once

#include <fmt/core.h>

// Lines for the system log and, where there is a terminal, for whoever reads it: logInfo("{} rows", count).
enum class LogLevel { Debug, Info, Error };
void logLine(LogLevel level, std::string_view line);

template <class... Arguments>
void logDebug(fmt::format_string<Arguments...> text, Arguments&&... arguments)
{
    logLine(LogLevel::Debug, fmt::format(text, std::forward<Arguments>(arguments)...));
}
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
