#pragma once

#include "engine/Geometry.h"

// The colour of a name by its grade, 1 white to 7: a general's is his stars plus a tenth of his quality.
Color gradeColor(int grade);

// Of what the player can't pay or lacks, readable on dark wood.
constexpr Color lackingColor{255, 92, 76};
// Of what has grown, or will.
constexpr Color grownColor{143, 224, 160};
// Of what a general's rank has awakened, or what fate grants him; and while it doesn't.
constexpr Color awakeColor{255, 214, 92}, asleepColor{200, 192, 176};
