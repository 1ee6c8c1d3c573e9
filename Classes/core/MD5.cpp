/*
 * Splits the data into blocks of 64 bytes and works each into a state of four 32-bit numbers.
 * GetMD5Code feeds the whole blocks straight from the data, then the padded rest, and writes the
 * state out as text.
 */
#include "core/MD5.h"

#include <array>
#include <bit>
#include <cmath>
#include <cstdint>
#include <cstring>
#include <fmt/core.h>
#include <tuple>

namespace {

using State = std::array<uint32_t, 4>;

std::array<uint32_t, 64> sines()
{
    std::array<uint32_t, 64> values;
    for (int i = 0; i < 64; ++i) values[i] = uint32_t(std::abs(std::sin(i + 1.0)) * 0x1p32);
    return values;
}

void addBlock(State& state, const char* block)
{
    static const auto constants = sines();
    static constexpr int turns[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};
    uint32_t words[16];
    std::memcpy(words, block, sizeof words); // little-endian, as the machine

    auto [a, b, c, d] = state;
    for (int i = 0; i < 64; ++i) {
        const int round = i / 16;
        const uint32_t mixed[] = {(b & c) | (~b & d), (d & b) | (~d & c), b ^ c ^ d, c ^ (b | ~d)};
        // Each round takes the 16 words in another order: the second, from i = 16, begins with
        // words 1, 6, 11 and 0.
        const int word[] = {i, 5 * i + 1, 3 * i + 5, 7 * i};
        const uint32_t sum = a + mixed[round] + constants[i] + words[word[round] % 16];
        std::tie(a, b, c, d) = std::tuple(d, b + std::rotl(sum, turns[round][i % 4]), b, c);
    }
    state = {state[0] + a, state[1] + b, state[2] + c, state[3] + d};
}

}

std::string GetMD5Code(std::string_view data)
{
    State state = {0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476};
    // Taken before the loop, which shortens the data.
    const uint64_t bits = data.size() * 8;
    for (; data.size() >= 64; data.remove_prefix(64)) addBlock(state, data.data());

    std::string end(data);
    end += '\x80';
    // Zeros up to 8 bytes short of a full block, for the length: 3 bytes of data and the mark grow
    // to 56, but 56 and the mark to 120, a second block.
    end.resize((end.size() + 8 + 63) / 64 * 64 - 8);
    end.append(reinterpret_cast<const char*>(&bits), 8);
    for (size_t at = 0; at < end.size(); at += 64) addBlock(state, &end[at]);

    std::string code;
    // The digest shows the lowest byte first, so 0x67452301 would read 01234567.
    for (const uint32_t part : state) code += fmt::format("{:08x}", __builtin_bswap32(part));
    return code;
}
