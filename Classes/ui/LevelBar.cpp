/*
 * Chains one filling per step into a single action, then fills to the final percentage.
 */
#include "ui/LevelBar.h"

#include <algorithm>

Action fillLevels(const ProgressBar& bar, int from, int to, float percent,
                  const std::function<void(int level)>& reached)
{
    constexpr float seconds = 0.2f; // a level
    constexpr int most = 6;         // of more, each time stands for several
    const int levels = std::max(to - from, 0), times = std::min(levels, most);
    float filled = bar.percent();
    Action show;
    // From 3 to 13, six fillings report levels 4, 6, 8, 9, 11 and 13. Only the first starts where
    // the bar stands, the others at 0.
    for (int time = 1; time <= times; ++time)
        show = show + fillBar(seconds, std::exchange(filled, 0.f), 100) +
               call([reached, level = from + levels * time / times] { reached(level); });
    return show + fillBar(seconds, filled, percent);
}
