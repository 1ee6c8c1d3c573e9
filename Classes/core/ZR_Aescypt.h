#pragma once

#include <string>

// Only tests use this one. Files that can't be read at a glance. No secret is safe in them: the key lies here.
namespace ZR_Aescypt {

std::string encrypt_stream(std::string content);
std::string decrypt_stream(std::string content);

// From one file to another; false when either can't be opened.
bool encrypt_file(const std::string& from, const std::string& to);
bool decrypt_file(const std::string& from, const std::string& to);

}
