/*
 * Numbers the questions about the campaign that its store asks and its windows wait for.
 */
#pragma once

#include "core/net/Question.h"

// The campaign's battles.
namespace message {

constexpr Question campaignProgress{looking, 10201}, chapter{looking, 10203};
constexpr Question challenge{10206}, challengeAdvanced{10213, 10207}, challengeHard{10216, 10207};
constexpr Question sweep{10214};
constexpr Question perfectReward{10208};

}
