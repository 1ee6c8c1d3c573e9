#pragma once

#include "localserver/script/Value.h"

#include <string_view>

namespace localserver {

// How a value stands in a message: u8, i32, str. All numbers are big-endian.
struct Type {
    std::string_view name;
    int bytes; // 0: a text, with its length before it
    bool hasSign;
};

const Type* findType(std::string_view name);             // null when there is none
std::string bytes(const Type& type, const Value& value); // the largest number stands for those beyond
Value readValue(const Type& type, std::string_view& from);

}
