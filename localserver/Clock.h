#pragma once

#include <chrono>
#include <filesystem>
#include <fstream>

namespace localserver {

// The server's time in seconds since 1970. Tests and scripts let it pass without waiting; the file keeps how much, so
// that it never goes back.
class Clock
{
public:
    explicit Clock(std::filesystem::path file = {}) : m_file(std::move(file))
    {
        std::ifstream(m_file) >> m_passed;
    }

    double now() const
    {
        const std::chrono::duration<double> machine = std::chrono::system_clock::now().time_since_epoch();
        return machine.count() + m_passed;
    }
    void pass(double seconds)
    {
        m_passed += seconds;
        if (!m_file.empty()) std::ofstream(m_file) << int64_t(m_passed);
    }

private:
    const std::filesystem::path m_file;
    double m_passed = 0;
};

}
