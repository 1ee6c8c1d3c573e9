#pragma once

#include "engine/Scheduler.h"

// Lets a button that is hit again and again through only now and then: if (m_clicks.isDoubleClick()) return;
class DoubleClickCheck
{
public:
    bool isDoubleClick()
    {
        const double now = scheduler::realTime();
        if (now <= m_lastAccepted + 0.65) return true;
        m_lastAccepted = now;
        return false;
    }

private:
    double m_lastAccepted = -1;
};
