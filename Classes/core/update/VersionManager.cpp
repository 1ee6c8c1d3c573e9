#include "core/update/VersionManager.h"

#include "core/Store.h"
#include "core/text/ZR_DescriptionCommonTable.h"
#include "core/text/ZR_TextMgr.h"
#include "engine/drawing/Picture.h"
#include "engine/files/Files.h"
#include "engine/files/Http.h"
#include "engine/files/Settings.h"
#include "engine/layout/Layout.h"

#include <algorithm>
#include <filesystem>
#include <set>

namespace fs = std::filesystem;
using enum VersionManager::VersionStatus;

namespace {

// The lists in the writable folder, and where downloads gather. A list among them says that they are complete.
const std::string marker = "MiniVer.xml", newList = "NewVer.xml", list = "Ver.xml", shippedList = "Res.xml";
const std::string resources = "Res/", gathering = "New/";

fs::path own(const std::string& name) { return files::writablePath() + name; }

std::string address(const std::string& name)
{
    std::string path;
    for (const auto& part : fs::path(name)) path += '/' + http::escape(part.string());
    return settings::service("GAME_DOWNLOAD_SERVICE", "127.0.0.1:8080") + "/hdv/chn" + path;
}

// A list comes from outside, and must reach nothing else that is the player's.
bool isResource(const FileInfo& file)
{
    constexpr long long largest = 1LL << 32; // bytes, so that all sizes can be added
    const bool isSized = file.size >= 0 && file.size <= largest;
    return isSized && file.name.starts_with(resources) && files::isSafeName(file.name);
}

// What was shipped, and whom the game trusts, is for the application alone to say. A service that offers its whole folder
// has these files, too.
bool isWanted(const FileInfo& file)
{
    const fs::path name = fs::path(file.name).filename();
    return name != shippedList && name != "settings.ini";
}

bool isThere(const std::string& folder, const FileInfo& file)
{
    std::error_code missing;
    return intmax_t(fs::file_size(own(folder + file.name), missing)) == file.size;
}

// Whether a list vouches for the downloads, and they are all that the shipped files lack. A power cut may have emptied
// both, and a newer application brings what is newer still.
bool areDownloadsWhole()
{
    const auto shipped = VerFileInfo::formatWithVerFile(shippedList);
    const auto downloaded = VerFileInfo::formatWithVerFile(list);
    if (!shipped || !downloaded || downloaded->version <= shipped->version) return false;
    const std::set<FileInfo> known(shipped->files.begin(), shipped->files.end());
    return std::ranges::all_of(downloaded->files, [&](auto& file) {
        return known.contains(file) || !isWanted(file) || isThere("", file);
    });
}

// What the resources hold now: what was shipped, or what has been downloaded since.
std::optional<VerFileInfo> present()
{
    const auto shipped = VerFileInfo::formatWithVerFile(shippedList);
    const auto downloaded = VerFileInfo::formatWithVerFile(list);
    return shipped && downloaded ? downloaded : shipped;
}

void readAnew()
{
    files::searchAgain();
    layout::forgetFiles();
    Picture::dropUnused();
    ZR_TextMgr::sharedZR_TextMgr()->loadText("zh");
    ZR_DescriptionCommonTable::getInstance()->loadConfig();
    destroyStores(); // which hold tables of the last game
}

// Complete downloads become the folder of resources, and take along those of before that haven't changed: no folder ever
// holds two versions. An interrupted move begins again. Where it can't end, files that the list names are missing, and
// all downloads give way to what was shipped.
bool moveIn()
{
    const auto arrived = VerFileInfo::formatWithVerFile(gathering + list);
    std::error_code failure;
    if (arrived && fs::exists(own(gathering + resources), failure)) {
        std::vector<std::string> unchanged;
        for (const auto& file : arrived->files)
            if (isWanted(file) && !isThere(gathering, file) && isThere("", file))
                unchanged.push_back(file.name);
        for (const auto& file : unchanged) // where there is no room for one, nothing has moved yet
            if (fs::create_directories(own(gathering + file).parent_path(), failure); failure) return false;
        for (const auto& file : unchanged)
            if (fs::rename(own(file), own(gathering + file), failure); failure) return false;
        fs::remove_all(own(resources), failure);
        fs::rename(own(gathering + resources), own(resources), failure);
    }
    if (!arrived || failure) return false;
    fs::rename(own(gathering + list), own(list), failure);
    return !failure;
}

}

bool VersionManager::settle()
{
    const bool hasMoved = moveIn(), isWhole = areDownloadsWhole();
    std::error_code ignored;
    fs::remove(own(gathering + list), ignored); // or what is left of the others would count as complete
    fs::remove_all(own(gathering), ignored);
    if (!isWhole) fs::remove(own(list), ignored);
    const bool isDropped = !isWhole && fs::remove_all(own(resources), ignored) > 0;
    if (hasMoved || isDropped) readAnew();
    return hasMoved && isWhole;
}

void VersionManager::change(VersionStatus now)
{
    status = now;
    onChanged();
}

void VersionManager::checkVersion()
{
    settle();
    fetchList(marker, &VersionManager::compareMiniVerFile);
}

void VersionManager::fetchList(const std::string& name, void (VersionManager::*compare)())
{
    http::get(address(name), this, [this, name, compare](const http::Answer& answer) {
        if (!answer.ok()) return change(NetworkError);
        if (!files::write(name, answer.body)) return change(StorageError);
        (this->*compare)();
    });
}

void VersionManager::compareMiniVerFile()
{
    const auto newest = VerFileInfo::formatWithVerFile(marker), now = present();
    if (newest && now && newest->version > now->version)
        fetchList(newList, &VersionManager::compareVerFile);
    else
        change(Finished);
}

void VersionManager::compareVerFile()
{
    const auto newest = VerFileInfo::formatWithVerFile(newList), now = present();
    if (!newest || !now || !std::ranges::all_of(newest->files, isResource)) return change(NetworkError);
    if (newest->version <= now->version) {
        std::error_code ignored;
        fs::remove(own(newList), ignored);
        return change(Finished);
    }

    const std::set<FileInfo> known(now->files.begin(), now->files.end());
    std::ranges::copy_if(newest->files, std::back_inserter(m_downloads),
                         [&](auto& file) { return isWanted(file) && !known.contains(file); });
    for (const auto& file : m_downloads) totalSize += file.size;
    if (m_downloads.empty())
        saveVerFile();
    else
        change(FileListReady);
}

void VersionManager::download()
{
    std::error_code unknown; // then there is room
    if (fs::space(files::writablePath(), unknown).available < uintmax_t(totalSize))
        return giveUp(StorageError);
    change(Downloading);
    for (const auto& file : m_downloads)
        http::download(address(file.name), own(gathering + file.name), file.size, this,
                       [this, &file](const http::Answer& answer) {
                           // A body that was cut, or a page of the network in between, isn't the file.
                           const bool isWhole = answer.ok() && answer.size == file.size;
                           if (isWhole && isThere(gathering, file)) return onFileDownloadComplete(file);
                           giveUp(isWhole ? StorageError : NetworkError);
                       });
}

// Nobody else can use what has come, and it may have filled the disk.
void VersionManager::giveUp(VersionStatus why)
{
    http::cancel(this);
    std::error_code ignored;
    fs::remove_all(own(gathering), ignored);
    change(why);
}

void VersionManager::onFileDownloadComplete(const FileInfo& file)
{
    completeSize += file.size;
    if (++m_arrived == m_downloads.size())
        saveVerFile();
    else
        onChanged();
}

// With their list beside them the downloads are complete, and move in as after an interruption.
void VersionManager::saveVerFile()
{
    const bool isComplete =
        std::ranges::all_of(m_downloads, [](auto& file) { return isThere(gathering, file); });
    std::error_code failure;
    fs::create_directories(own(gathering + resources), failure);
    if (isComplete) fs::rename(own(newList), own(gathering + list), failure);
    if (isComplete && !failure && settle()) return change(Finished);
    giveUp(StorageError);
}
