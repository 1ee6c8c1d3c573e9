#pragma once

#include "engine/Geometry.h"

// The colour of a name by its grade, 1 white to 7: a general's is his stars plus a tenth of his quality.
Color gradeColor(int grade);
