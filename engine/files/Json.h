#pragma once

#include <json/value.h>
#include <string>
#include <string_view>

// Reads answers of services: a field that is missing or of another type reads as 0 or "", and nothing throws.
// A number written as text ("86400") counts as that number, and a number reads as its text.
namespace json {

Json::Value parse(std::string_view text); // null when it is broken
const Json::Value& field(const Json::Value& object, std::string_view name);
long long number(const Json::Value& object, std::string_view name, long long otherwise = 0);
std::string text(const Json::Value& object, std::string_view name);

}
