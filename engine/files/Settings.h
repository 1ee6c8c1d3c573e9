#pragma once

#include <string>
#include <string_view>

// The key-value store that outlives the program, kept in the writable folder.
namespace settings {

bool getBool(std::string_view key, bool otherwise = false);
int getInt(std::string_view key, int otherwise = 0);
std::string getText(std::string_view key, std::string_view otherwise = {});

void set(std::string_view key, bool value);
void set(std::string_view key, int value);
void set(std::string_view key, float value);
void set(std::string_view key, std::string_view value);
inline void set(std::string_view key, const char* value) { set(key, std::string_view(value)); }

void flush();

// What the machine decides rather than the player (addresses, keys, devices): the environment's variable of
// that name, else the line "name=value" of the shipped "settings.ini", else the last argument.
std::string configured(std::string_view name, std::string_view otherwise = {});

// The same for the address of a service: "host:port" is asked by HTTP, unless it says "https://".
std::string service(std::string_view name, std::string_view otherwise);

}
