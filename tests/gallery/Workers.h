#pragma once

#include <cstdio>
#include <fmt/format.h>
#include <functional>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

// Zeros that all processes see which are started from now on.
template <class Record>
Record* shared(size_t count)
{
    return static_cast<Record*>(
        mmap(nullptr, count * sizeof(Record), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
}

// Processes work side by side, each with a stage of its own: no more than the machine has memory for.
class Workers
{
public:
    void start(const std::function<void()>& work)
    {
        if (m_running == 12) waitForOne();
        ++m_running;
        fflush(nullptr);
        if (fork() != 0) return;
        work();
        fflush(nullptr);
        _exit(0);
    }
    bool join()
    {
        while (m_running > 0) waitForOne();
        return m_allWell;
    }

private:
    void waitForOne()
    {
        int status = 0;
        wait(&status);
        --m_running;
        m_allWell &= status == 0;
        if (WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL)
            fmt::print("The machine stopped a process, perhaps for want of memory: windows are missing.\n");
    }

    int m_running = 0;
    bool m_allWell = true;
};
