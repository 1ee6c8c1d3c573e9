#pragma once

#include "core/net/Question.h"

// What the lord shows to his friends outside the game.
namespace message {

constexpr Question bindWeibo{11810}, sharedOnWeibo{11812};
constexpr int sharedOnWeChat = 10130;

}
