/*
 * Writes new content beside the target and renames it over the old file, so that a reader meets
 * either the old content or the new, not a half. With `toDisk` the temporary file is synced before
 * the rename and the folder after it, since the new name is an entry of the folder.
 */
#include "engine/files/Disk.h"

#include <cerrno>
#include <cstdio>
#include <fcntl.h>
#include <filesystem>
#include <unistd.h>

namespace files {
namespace {

bool writeAll(int file, std::string_view content)
{
    // One call may take only a part: of 10 bytes, 4 written leave 6 for the next round. An
    // interrupted call is tried again.
    while (!content.empty()) {
        const ssize_t written = ::write(file, content.data(), content.size());
        if (written < 0 && errno != EINTR) return false;
        if (written > 0) content.remove_prefix(written);
    }
    return true;
}

}

bool syncToDisk(const std::string& path)
{
    const int file = open(path.c_str(), O_RDONLY | O_CLOEXEC);
    if (file < 0) return false;
    const bool isSynced = fsync(file) == 0;
    close(file);
    return isSynced;
}

bool replace(const std::string& path, std::string_view content, bool toDisk)
{
    // One that was killed has left its part to the next.
    const std::string temporary = path + ".part";
    const int file = open(temporary.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, S_IRUSR | S_IWUSR);
    if (file < 0) return false;
    const bool written = writeAll(file, content);
    const bool closed = close(file) == 0;
    const bool isReady = written && closed && (!toDisk || syncToDisk(temporary));
    if (!isReady || rename(temporary.c_str(), path.c_str()) != 0) {
        unlink(temporary.c_str());
        return false;
    }
    // False from here comes after the rename: the new content is already in place, but may not
    // outlast a power cut.
    return !toDisk || syncToDisk(std::filesystem::path(path).parent_path().string());
}

}
