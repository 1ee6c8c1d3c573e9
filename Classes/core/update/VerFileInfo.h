#pragma once

#include <compare>
#include <optional>
#include <string>
#include <vector>

// One resource file of a version list. Lists name it as it lies in the writable folder: "Res/xml/general.xml".
struct FileInfo {
    std::string name;
    long long size = 0; // bytes
    long long version = 0;
    std::string checkSum;

    auto operator<=>(const FileInfo&) const = default;
};

// Which resource files there are, and the version of them all. Versions are compared as texts, so theirs is a fixed
// width: 1.00.010 comes after 1.00.009, but 1.0.10 before 1.0.9.
struct VerFileInfo {
    std::string version;
    std::vector<FileInfo> files;

    // The list of that name in the writable folder, else the application's own; nothing when it is missing or broken.
    static std::optional<VerFileInfo> formatWithVerFile(const std::string& name);
    static std::optional<VerFileInfo> formatWithXML(std::string text, std::string_view name = {});
};
