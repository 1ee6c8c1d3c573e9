#include "ui/LevelBar.h"

Action fillLevels(const ProgressBar& bar, int from, int to, float percent,
                  const std::function<void(int level)>& reached)
{
    constexpr float seconds = 0.2f; // a level
    float filled = bar.percent();
    Action show;
    for (int level = from + 1; level <= to; ++level)
        show = show + fillBar(seconds, std::exchange(filled, 0.f), 100) +
               call([reached, level] { reached(level); });
    return show + fillBar(seconds, filled, percent);
}
