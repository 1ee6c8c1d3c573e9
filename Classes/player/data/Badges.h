#pragma once

// What the numbers on the home screen's buttons count.
int openChallenges(); // modes and contests that he could play now
int waitingRewards(); // of the reward centre
int guildErrands();   // requests to join, energy from friends, his contribution
