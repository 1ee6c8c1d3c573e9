#pragma once

#include <cstdint>
#include <functional>

class List;

// Who pulls a long list of a contest beyond its end asks for the page that follows, and beyond its first line for the one
// before. `start` and `count`: of the page that is shown; `lastStart`: of the last one that there can be.
void turnPages(List& list, int start, int count, std::function<void(uint16_t start)> ask,
               int lastStart = 512);
