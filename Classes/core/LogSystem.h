#pragma once

#include "engine/Log.h"

#include <string_view>

// Keeps what the game logs in files of the writable folder, for players who send them along with a complaint:
// zr_log_Error.log, zr_log_Log.log and both together in zr_log_All.log. Each start begins them anew, and so does one
// that grows too long: a game may run for days.
class LogSystem
{
public:
    LogSystem();
    ~LogSystem();
    LogSystem(const LogSystem&) = delete;

private:
    static void log(LogLevel level, std::string_view line);
};
