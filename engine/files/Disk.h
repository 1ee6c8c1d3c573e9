#pragma once

#include <string>
#include <string_view>

namespace files {

// How the game and the local server write what a player would miss, on any thread: through a temporary file that only its
// owner can read. The old content stays until all is written; `toDisk` waits until the new one would outlast a power cut.
bool replace(const std::string& path, std::string_view content, bool toDisk = false);

// Waits until what a file holds, or the names in a folder, would outlast a power cut. On any thread.
bool syncToDisk(const std::string& path);

}
