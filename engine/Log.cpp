/*
 * Sends each line to the system log, to stderr and then to one listener, under a single lock so
 * that lines from several threads don't mix.
 */
#include "engine/Log.h"

#include <cstdio>
#include <mutex>
#include <syslog.h>

static std::mutex mutex; // lines come from all threads
static std::function<void(LogLevel, std::string_view)> listener;

void listenToLog(std::function<void(LogLevel, std::string_view)> function)
{
    const std::lock_guard lock(mutex);
    listener = std::move(function);
}

void logLine(LogLevel level, std::string_view line)
{
    const std::lock_guard lock(mutex);
    const int length = int(line.size());
    syslog(LOG_USER | (level == LogLevel::Error ? LOG_ERR : LOG_INFO), "%.*s", length, line.data());
    fprintf(stderr, "%.*s\n", length, line.data());
    // Called with the mutex held: a listener that logged would lock it twice.
    if (listener) listener(level, line);
}
