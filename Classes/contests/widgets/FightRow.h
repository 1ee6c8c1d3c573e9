#pragma once

#include "contests/data/ContestFights.h"

#include <functional>

class List;

// Fills a list with the fights of a contest and their headings; "回放" asks for one again. None of them is new any more.
//     showFights(*m_pNodeGoing, contest->fights, [contest](auto& fight) { contest->cs_king_replay(fight); });
void showFights(List& list, FightLines& lines, std::function<void(const ZR_KingFightUnit&)> watch);
