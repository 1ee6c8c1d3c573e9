/*
 * Names the message numbers for generals, stars, the handbook and recruiting, so that requests and
 * handlers share the same constants.
 */
#pragma once

#include "core/net/Question.h"

// The lord's generals.
namespace message {

constexpr int generalsPage = 14027; // they come in several
// The answer has a number of its own, generalsPage, and sc_ger_info2 joins its pages into one
// list.
constexpr Question generals{looking, 10401, generalsPage};
constexpr int generalChanged = 10405, newGeneral = 10406, generalExperience = 10421, generalsGone = 10430;
constexpr Question generalDetails{looking, 10416};
constexpr Question dismissGenerals{10414}, feedGeneral{10422}, promoteGeneral{10424};

constexpr Question stars{looking, 13801}, openStar{13806}, rollStar{13808}, useStar{13810};
constexpr int starRank = 13805;

constexpr Question gathered{looking, 11601}; // for the handbook
constexpr int newlyGathered = 11603;

constexpr Question cards{looking, 11101}, drawCard{11105}, dealCards{11107}, drawAllCards{11120};

}
