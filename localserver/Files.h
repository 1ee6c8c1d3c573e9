#pragma once

#include <filesystem>
#include <string>

namespace localserver {

std::string readFile(const std::filesystem::path& file);

// The new text takes the old one's place when it is on the disk as a whole. False: there was no room, and the old one
// stays.
bool replaceFile(const std::filesystem::path& file, const std::string& text);

}
