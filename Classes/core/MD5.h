#pragma once

#include <optional>
#include <string>
#include <string_view>

// The MD5 digest as 32 hexadecimal digits, which the login and the download service ask for.
std::string GetMD5Code(std::string_view data);
std::optional<std::string> GetFileMD5Code(std::string_view path);
