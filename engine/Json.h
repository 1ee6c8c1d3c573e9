#pragma once

#include <string>
#include <string_view>

namespace Json {
class Value;
}

// Reads answers of services: a field that is missing or of another type reads as 0 or "", and nothing throws.
// A number written as text ("86400") counts as that number, and a number reads as its text.
namespace json {

Json::Value parse(std::string_view text);
long long number(const Json::Value& object, const char* field, long long otherwise = 0);
std::string text(const Json::Value& object, const char* field);

}
