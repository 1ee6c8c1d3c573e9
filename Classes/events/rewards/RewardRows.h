#pragma once

#include "engine/nodes/List.h"

// Panels and rows that the windows of recurring rewards share. The type is a DailyRewardValue::Type.

// The reward of the moment, with its button or a sign that it was taken; for a newcomer a word of welcome.
Ref<Node> rewardNow(int type);
// The same with what comes next, and a button that leads to all of its kind.
Ref<Node> rewardToday(int type, std::function<void()> showAll);
// All of a kind, from the first; of those for coming the next 29 days.
void showRewardSteps(List& list, int type);
int rewardStepNow(int type); // where the lord stands among them
