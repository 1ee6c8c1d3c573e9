#pragma once

#include "engine/nodes/Node.h"

// Tells the lord in his hall what he has just achieved, one after the other. What he reaches in a fight waits until he
// is back.
class AchieveNews : public Node
{
public:
    AchieveNews();
    void onEnter() override;

private:
    void showSoon();
    void showNextReward();
};
