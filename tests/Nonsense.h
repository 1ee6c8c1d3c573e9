#pragma once

#include "core/net/Request.h"

#include <random>

// A message of the server's that is full of random bytes, or promises much and holds little.
inline Request nonsense(int message, std::mt19937& random)
{
    static constexpr uint8_t promising[] = {0, 0, 0, 1, 1, 2, 255};
    const bool promises = random() % 2;
    Request reply(static_cast<uint16_t>(message));
    for (auto size = random() % 300; size > 0; --size)
        reply.u8(static_cast<uint8_t>(promises ? promising[random() % std::size(promising)] : random()));
    return reply;
}
