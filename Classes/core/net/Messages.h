#pragma once

#include "core/net/Question.h"

// The line to the server itself.
namespace message {

constexpr Question beat{10013}; // answered with the server's time
constexpr Question version{12301};
constexpr Question logIn{10001};
constexpr int kicked = 10007;

}
