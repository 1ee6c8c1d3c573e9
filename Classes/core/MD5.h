#pragma once

#include "engine/files/Files.h"

#include <optional>
#include <string>
#include <string_view>

// The MD5 digest as 32 hexadecimal digits, which the login and the download service ask for.
std::string GetMD5Code(std::string_view data);
// Here, since the local server has none of the engine that reads files.
inline std::optional<std::string> GetFileMD5Code(std::string_view path)
{
    const auto content = files::read(path);
    return content ? std::optional(GetMD5Code(*content)) : std::nullopt;
}
