#include "contests/widgets/TurnPages.h"

#include "contests/data/ContestFights.h"

#include "engine/nodes/List.h"

void turnPages(List& list, int start, int count, std::function<void(uint16_t start)> ask, int lastStart)
{
    list.onPulled = [=](bool atEnd) {
        if (!atEnd && start > 0) ask(uint16_t(std::max(0, start - linesPerPage)));
        if (atEnd && count >= linesPerPage && start < lastStart) ask(uint16_t(start + linesPerPage));
    };
}
