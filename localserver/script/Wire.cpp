/*
 * Turns values into the bytes of a message and back, steered by a table of types. Reading moves
 * the view past what it took, so successive calls walk through a request, and one that ends too
 * early throws before anything beyond it is read.
 */
#include "localserver/script/Wire.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

namespace localserver {
namespace {

constexpr Type types[] = {{"u8", 1, false},  {"u16", 2, false}, {"u32", 4, false}, {"u64", 8, false},
                          {"i8", 1, true},   {"i16", 2, true},  {"i32", 4, true},  {"i64", 8, true},
                          {"str", 0, false}, {"raw", 0, false}};
// Finds u16 by its position, so the order of the table matters.
constexpr Type textLength = types[1];

void checkSize(std::string_view from, size_t size)
{
    if (from.size() < size) throw std::runtime_error("the request is too short");
}

}

const Type* findType(std::string_view name)
{
    const auto found = std::ranges::find(types, name, &Type::name);
    return found == std::end(types) ? nullptr : found;
}

std::string bytes(const Type& type, const Value& value)
{
    if (type.name == "raw") return text(value);
    if (!type.bytes) return bytes(textLength, int64_t(text(value).size())) + text(value);
    int64_t digits = number(value);
    const int bits = type.bytes * 8;
    if (bits < 64) {
        // u8 has the end 256 and keeps 0 to 255; i8 has 128 and keeps -128 to 127. With 64 bits
        // this shift would overflow.
        const int64_t end = int64_t(1) << (bits - type.hasSign);
        digits = std::clamp(digits, type.hasSign ? -end : 0, end - 1);
    }
    std::string written;
    // The highest byte goes first: 500 as u16 is written as 1, then 244.
    for (int shift = bits - 8; shift >= 0; shift -= 8) written += char(digits >> shift);
    return written;
}

Value readValue(const Type& type, std::string_view& from)
{
    if (type.name == "raw") return std::string(std::exchange(from, {}));
    if (!type.bytes) {
        const size_t length = size_t(number(readValue(textLength, from)));
        checkSize(from, length);
        std::string text(from.substr(0, length));
        from.remove_prefix(length);
        return text;
    }
    checkSize(from, size_t(type.bytes));
    // A negative number starts from all ones, so that the bits above its own are set: the byte
    // 0xFE gives -2 as i8, but 254 as u8.
    uint64_t value = type.hasSign && (from[0] & 0x80) ? UINT64_MAX : 0;
    for (const char byte : from.substr(0, size_t(type.bytes))) value = value << 8 | uint8_t(byte);
    from.remove_prefix(size_t(type.bytes));
    return int64_t(value);
}

}
