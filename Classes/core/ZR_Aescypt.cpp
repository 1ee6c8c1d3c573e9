/*
 * Changes each byte by XOR with one fixed byte. Doing it twice restores the content, so both
 * directions share the same code.
 */
#include "core/ZR_Aescypt.h"

#include "engine/files/Files.h"

namespace ZR_Aescypt {

std::string encrypt_stream(std::string content)
{
    // 'A' (0x41) becomes 0xE6, and 0xE6 becomes 0x41 again.
    for (char& byte : content) byte ^= '\xA7';
    return content;
}

std::string decrypt_stream(std::string content) { return encrypt_stream(std::move(content)); }

bool encrypt_file(const std::string& from, const std::string& to)
{
    auto content = files::read(from);
    // The content is read in full before anything is written, so both names may mean the same
    // file.
    return content && files::write(to, encrypt_stream(std::move(*content)));
}

bool decrypt_file(const std::string& from, const std::string& to) { return encrypt_file(from, to); }

}
