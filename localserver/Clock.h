#pragma once

#include "engine/files/Disk.h"

#include <chrono>
#include <filesystem>
#include <fstream>
#include <functional>

namespace localserver {

// The server's time in seconds since 1970: the machine's, or what tests give. Tests and scripts let it pass without
// waiting; the file keeps how much, so that it never goes back.
class Clock
{
public:
    using Time = std::function<double()>;

    explicit Clock(std::filesystem::path file = {}, Time time = {})
        : m_file(std::move(file)), m_time(time ? std::move(time) : machine)
    {
        std::ifstream(m_file) >> m_passed;
    }

    double now() const { return m_time() + m_passed; }
    void pass(double seconds)
    {
        m_passed += seconds;
        if (!m_file.empty()) files::replace(m_file, std::to_string(int64_t(m_passed)), true);
    }

private:
    static double machine()
    {
        return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
    }

    const std::filesystem::path m_file;
    const Time m_time;
    double m_passed = 0;
};

}
