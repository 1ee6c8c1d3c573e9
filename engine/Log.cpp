#include "engine/Log.h"

#include <cstdio>
#include <syslog.h>

static std::function<void(LogLevel, std::string_view)> listener;

void listenToLog(std::function<void(LogLevel, std::string_view)> function) { listener = std::move(function); }

void logLine(LogLevel level, std::string_view line)
{
    static constexpr int priorities[] = {LOG_DEBUG, LOG_INFO, LOG_ERR};
    const int length = static_cast<int>(line.size());
    syslog(LOG_USER | priorities[static_cast<int>(level)], "%.*s", length, line.data());
    if (level != LogLevel::Debug) fprintf(stderr, "%.*s\n", length, line.data());
    if (listener) listener(level, line);
}
