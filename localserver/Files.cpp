/*
 * Hands over a file's bytes as one string, empty if it can't be opened.
 */
#include "localserver/Files.h"

#include <fstream>

namespace localserver {

std::string readFile(const std::filesystem::path& file)
{
    std::ifstream in(file, std::ios::binary);
    return {std::istreambuf_iterator<char>(in), {}};
}

}
