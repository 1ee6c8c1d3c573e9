/*
 * Turns names of resources into paths by trying the search folders in order, and reads and writes
 * files by them. Both hits and misses are remembered in `found`, which is emptied when the folders
 * change or write() has run. The writable folder is settled at the first question for it, unless
 * it was set before.
 */
#include "engine/files/Files.h"

#include "engine/files/Disk.h"

#include <cerrno>
#include <cstdlib>
#include <fcntl.h>
#include <filesystem>
#include <fstream>
#include <unordered_map>
#include <vector>

namespace fs = std::filesystem;

namespace files {
namespace {

std::string writableFolder;
std::vector<std::string> searchFolders;

// Where names were found, or weren't: drawing asks for the same pictures again and again.
struct Hash {
    using is_transparent = void;
    // With std::equal_to<> beside it, this lets find() take a string_view without building a
    // string for each lookup.
    size_t operator()(std::string_view name) const { return std::hash<std::string_view>()(name); }
};
std::unordered_map<std::string, std::string, Hash, std::equal_to<>> found;

// Folders and names are joined by a plain +, so a folder without its slash would run into the
// name.
std::string asFolder(std::string folder)
{
    if (!folder.ends_with('/')) folder += '/';
    return folder;
}

std::string defaultWritableFolder()
{
    if (const char* home = getenv("GAME_HOME")) return home;
    if (const char* data = getenv("XDG_DATA_HOME")) return asFolder(data) + "three-kingdoms";
    const char* home = getenv("HOME");
    return asFolder(home ? home : ".") + ".local/share/three-kingdoms";
}

bool isFile(const std::string& path)
{
    std::error_code ignored;
    return fs::is_regular_file(path, ignored);
}

std::string search(std::string_view name)
{
    for (const auto& folder : searchFolders)
        if (std::string path = folder + std::string(name); isFile(path)) return path;
    return {};
}

}

const std::string& writablePath()
{
    if (writableFolder.empty()) setWritablePath(defaultWritableFolder());
    return writableFolder;
}

void setWritablePath(const std::string& folder)
{
    // Made absolute, so that a later change of the working directory doesn't move it, and so that
    // paths can be compared with it by their beginning.
    writableFolder = asFolder(fs::absolute(folder));
    std::error_code ignored;
    fs::create_directories(writableFolder, ignored);
}

bool claimWritablePath()
{
    // Stays open: the claim lasts as long as the process.
    const int file = open((writablePath() + "lock").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, S_IRUSR | S_IWUSR);
    struct flock whole {};
    // Start and length stay 0, which means the whole file. Such a lock belongs to the process and
    // goes when any descriptor of the file is closed in it, so nothing else in here may open and
    // close "lock".
    whole.l_type = F_WRLCK;
    const bool isTaken = fcntl(file, F_SETLK, &whole) != 0 && (errno == EACCES || errno == EAGAIN);
    return !isTaken; // also where a disk knows no locks
}

void addSearchPath(std::string folder, bool inFront)
{
    // The last one put in front is asked first: A, then B in front gives B, A.
    searchFolders.insert(inFront ? searchFolders.begin() : searchFolders.end(), asFolder(std::move(folder)));
    found.clear();
}

void clearSearchPaths()
{
    searchFolders.clear();
    found.clear();
}

void searchAgain() { found.clear(); }

std::string fullPath(std::string_view name)
{
    if (name.starts_with('/')) return isFile(std::string(name)) ? std::string(name) : std::string();
    if (name.empty()) return {};
    if (const auto known = found.find(name); known != found.end()) return known->second;
    // A miss is stored as an empty path, so that the folders aren't asked again for it until
    // `found` is cleared.
    return found.emplace(name, search(name)).first->second;
}

bool exists(std::string_view name) { return !fullPath(name).empty(); }

std::optional<std::string> read(std::string_view name)
{
    // Opened at its end, so that tellg() gives the size. A name that wasn't found is an empty
    // path, which doesn't open.
    std::ifstream file(fullPath(name), std::ios::binary | std::ios::ate);
    if (!file) return std::nullopt;
    std::string content(file.tellg(), '\0');
    file.seekg(0).read(content.data(), content.size());
    return content;
}

std::optional<std::string> readShipped(std::string_view name)
{
    // Goes past `found`, where a download may be remembered under this name. The path is made
    // absolute so that read() takes it as it stands instead of searching again.
    for (const auto& folder : searchFolders)
        if (!folder.starts_with(writablePath()) && isFile(folder + std::string(name)))
            return read(fs::absolute(folder + std::string(name)).string());
    return std::nullopt;
}

bool write(std::string_view name, std::string_view content, bool toDisk)
{
    const fs::path path = fs::path(writablePath()) / name; // an absolute one stands for itself
    std::error_code ignored;
    fs::create_directories(path.parent_path(), ignored);
    const bool isWritten = replace(path.string(), content, toDisk);
    // A name remembered as missing, or as found in another folder, may now lead to the new file.
    found.clear();
    return isWritten;
}

bool isSafeName(std::string_view name)
{
    if (name.empty() || name.starts_with('/') || name.find('\0') != name.npos) return false;
    // Whole parts are compared: "a..b/c" passes, while "a/../b" doesn't, though it would stay
    // inside.
    for (const auto& part : fs::path(name))
        if (part == "..") return false;
    return true;
}

}
