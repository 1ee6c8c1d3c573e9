#pragma once

#include <chrono>

namespace localserver {

// The server's time in seconds since 1970. Tests let it pass without waiting.
class Clock
{
public:
    double now() const
    {
        const std::chrono::duration<double> machine = std::chrono::system_clock::now().time_since_epoch();
        return machine.count() + m_passed;
    }
    void pass(double seconds) { m_passed += seconds; }

private:
    double m_passed = 0;
};

}
