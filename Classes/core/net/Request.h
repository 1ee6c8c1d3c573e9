#pragma once

#include "core/net/Question.h"

#include <cstdint>
#include <string_view>
#include <vector>

// A message to the game server: Request(message::wear).u64(general).u8(place). See Listener::ask; only what needs no
// answer of its own is just sent.
class Request
{
public:
    explicit Request(const Question& question);
    explicit Request(int id) : Request(Question(id)) {}

    const Question question;

    Request& u8(uint8_t value) { return number(value, 1); }
    Request& u16(uint16_t value) { return number(value, 2); }
    Request& u32(uint32_t value) { return number(value, 4); }
    Request& u64(uint64_t value) { return number(value, 8); }
    Request& text(std::string_view value);

    bool send() const; // false when there is no way to the server

    // As it goes over the wire: the length of the whole frame comes first.
    std::vector<uint8_t> frame() const;

    // While one of these lives nothing should be sent; the log tells of what is.
    struct Quiet {
        Quiet() { ++s_quiet; }
        ~Quiet() { --s_quiet; }
    };

private:
    static inline int s_quiet = 0;

    Request& number(uint64_t value, int bytes);

    std::vector<uint8_t> m_frame;
};
