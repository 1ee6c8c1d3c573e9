#pragma once

#include <cstdint>
#include <string_view>

namespace localserver {

enum class Misbehaviour {
    None,
    Bytes,  // a frame comes byte by byte
    Stall,  // half a frame, then the rest three seconds later
    Late,   // three seconds late
    Short,  // a frame with half its payload
    Far,    // each question is answered 0.1 to 1.5 seconds late, in order
    Twice,  // the same answer twice
    Flood,  // a thousand times
    Close,  // the connection ends in place of an answer
    Refuse, // no new connections to the game server
    // the download service
    BrokenList,  // the list of files ends in the middle
    WrongName,   // a file in the list wants to lie outside its folder
    FailingFile, // one of the files can't be had
};

struct Manners {
    Misbehaviour how = Misbehaviour::None;
    uint16_t message = 0; // only with this message of the server; 0 = with all

    bool is(Misbehaviour which) const { return how == which; }
};

constexpr std::pair<std::string_view, Misbehaviour> misbehaviours[] = {
    {"bytes", Misbehaviour::Bytes},
    {"stall", Misbehaviour::Stall},
    {"late", Misbehaviour::Late},
    {"far", Misbehaviour::Far},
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
