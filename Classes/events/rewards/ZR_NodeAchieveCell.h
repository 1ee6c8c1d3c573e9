#pragma once

#include "engine/nodes/View.h"

struct AchieveData;

// An achievement: a row of the lord's, and over everything when he has just reached it.
class ZR_NodeAchieveCell : public View
{
public:
    explicit ZR_NodeAchieveCell(const AchieveData& achieve);

    void popupAsAchieve(std::function<void()> then);

private:
    Ref<Node> m_pTake, m_pFinished;
};
