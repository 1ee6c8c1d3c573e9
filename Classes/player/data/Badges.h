#pragma once

#include "player/data/Pages.h"

// What the numbers on the home screen's buttons count.
int openChallenges(); // modes and contests that he could play now
bool isLive(Feature mode);
int guildErrands(); // requests to join, energy from friends, his contribution
