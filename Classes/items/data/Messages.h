#pragma once

#include "core/net/Question.h"

// What the lord owns, and what he wears.
namespace message {

constexpr int bagPage = 14028; // it comes in several
constexpr Question bag{looking, 10601, 10602, bagPage}, worn{looking, 10604};
constexpr int newItems = 10613, itemsChanged = 10614, itemsGone = 10619, itemRanksChanged = 10624;
constexpr Question itemLimits{looking, 14301}; // how often things can be used today

constexpr Question wear{10611}, takeOff{10609};
constexpr Question composeItem{10631}, useItem{10617}, sellItems{10607};
constexpr Question reinforce{10620}, reinforceOften{10622};
constexpr int forged = 10627;
constexpr Question refine{10625, 10626, forged};
constexpr Question refineTreasure{10633};

}
