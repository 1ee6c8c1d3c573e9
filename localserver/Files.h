/*
 * Declares the one function that reads a whole file into memory.
 */
#pragma once

#include <filesystem>
#include <string>

namespace localserver {

std::string readFile(const std::filesystem::path& file);

}
