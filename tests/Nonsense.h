#pragma once

#include "core/net/Request.h"
#include "localserver/Manners.h"

// A message of the server's that makes no sense.
inline Request nonsense(int message, std::mt19937& random)
{
    Request reply{uint16_t(message)};
    for (const char byte : localserver::nonsense(random)) reply.u8(uint8_t(byte));
    return reply;
}
