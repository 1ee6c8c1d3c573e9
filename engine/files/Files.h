#pragma once

#include <optional>
#include <string>
#include <string_view>

// Files of the game (read only, found through the search folders) and of the player (the writable folder).
namespace files {

// Ends in "/". The setting GAME_HOME of the environment moves it.
const std::string& writablePath();
void setWritablePath(const std::string& folder);

// Keeps other games out of the writable folder until this one ends, however it ends. False when another is there.
bool claimWritablePath();

// Folders are asked in order. Those put in front win: downloads before shipped files.
void addSearchPath(std::string folder, bool inFront = false);
void clearSearchPaths();

// Where a file was found is remembered. Whoever moves or deletes files by other means than write() says so.
void searchAgain();

// Where a resource lies; empty when no folder has it. An absolute path stands for itself.
std::string fullPath(std::string_view name);
bool exists(std::string_view name);
std::optional<std::string> read(std::string_view name);
// Only from folders outside the writable one, so that no download can stand in for it.
std::optional<std::string> readShipped(std::string_view name);

// Replaces a file, as Disk.h does it. A relative name lies in the writable folder.
bool write(std::string_view name, std::string_view content, bool toDisk = false);

// A name from outside that may become a path: relative, and never above its folder.
bool isSafeName(std::string_view name);

}
