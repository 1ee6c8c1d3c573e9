#pragma once

#include "core/net/Question.h"

// What the lord shows to his friends outside the game.
namespace message {

constexpr Question bindWeibo{owed, 11810}, sharedOnWeibo{owed, 11812};
constexpr int sharedOnWeChat = 10130;

}
