#pragma once

#include "engine/nodes/Action.h"
#include "engine/nodes/Sprite.h"

// A bar that fills once for every level gained, six times at the most, and then as far as the last one has come:
//     m_pExpBar->run(fillLevels(*m_pExpBar, 3, 5, 40, [this](int level) { … }) + call([this] { dirty(); }));
Action fillLevels(const ProgressBar& bar, int from, int to, float percent,
                  const std::function<void(int level)>& reached);
