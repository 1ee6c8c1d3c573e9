#pragma once

#include <cstdint>
#include <random>
#include <set>
#include <string>
#include <string_view>

namespace localserver {

enum class Misbehaviour {
    None,
    Bytes,    // a frame comes byte by byte
    Stall,    // half a frame, then the rest three seconds later
    Late,     // three seconds late
    Short,    // a frame with half its payload
    Slow,     // 1.4 seconds late
    Far,      // each question is answered 0.1 to 1.5 seconds late, in order
    Silent,   // each question but the beat is ignored once
    Tardy,    // and answered after 40 seconds, when nobody waits any more; others meanwhile
    Nonsense, // random bytes
    Twice,    // the same answer twice
    Flood,    // a thousand times
    Close,    // the connection ends in place of an answer
    Refuse,   // no new connections to the game server
    // the download service
    BrokenList,  // the list of files ends in the middle
    WrongName,   // a file in the list wants to lie outside its folder
    FailingFile, // one of the files can't be had
};

struct Manners {
    Misbehaviour how = Misbehaviour::None;
    uint16_t message = 0;        // only with this one, or this question; 0 = with all
    std::set<uint16_t> putOff{}; // questions that it has treated badly once

    bool is(Misbehaviour which) const { return how == which; }
};

// What is full of random bytes, or promises much and holds little.
inline std::string nonsense(std::mt19937& random)
{
    static constexpr uint8_t promising[] = {0, 0, 0, 1, 1, 2, 255};
    const bool promises = random() % 2;
    std::string bytes(random() % 300, 0);
    for (char& byte : bytes) byte = char(promises ? promising[random() % std::size(promising)] : random());
    return bytes;
}

constexpr std::pair<std::string_view, Misbehaviour> misbehaviours[] = {
    {"bytes", Misbehaviour::Bytes},
    {"stall", Misbehaviour::Stall},
    {"late", Misbehaviour::Late},
    {"slow", Misbehaviour::Slow},
    {"far", Misbehaviour::Far},
    {"silent", Misbehaviour::Silent},
    {"tardy", Misbehaviour::Tardy},
    {"nonsense", Misbehaviour::Nonsense},
    {"short", Misbehaviour::Short},
    {"twice", Misbehaviour::Twice},
    {"flood", Misbehaviour::Flood},
    {"close", Misbehaviour::Close},
    {"refuse", Misbehaviour::Refuse},
    {"broken-list", Misbehaviour::BrokenList},
    {"wrong-name", Misbehaviour::WrongName},
    {"failing-file", Misbehaviour::FailingFile},
};

}
