#include "core/update/VersionManager.h"

#include "core/text/ZR_DescriptionCommonTable.h"
#include "core/text/ZR_DirtyWordsCheck.h"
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

namespace {

// The lists in the writable folder, and where downloads gather. A list among them says that they are complete.
const std::string marker = "MiniVer.xml", newList = "NewVer.xml", list = "Ver.xml", shippedList = "Res.xml";
const std::string resources = "Res/", gathering = "New/";

fs::path own(const std::string& name) { return files::writablePath() + name; }

std::string address(const std::string& name)
{
    std::string path;
    for (const auto& part : fs::path(name)) path += '/' + http::escape(part.string());
    return "http://" + settings::configured("GAME_DOWNLOAD_SERVICE", "127.0.0.1:8080") + "/hdv/chn" + path;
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

// Whether the downloads are all that the shipped files lack. Where two games have updated at once, or the power went
// during a move, many are missing or have another size.
bool isWhole(const VerFileInfo& downloaded, const VerFileInfo& shipped)
{
    const std::set<FileInfo> known(shipped.files.begin(), shipped.files.end());
    return std::ranges::all_of(downloaded.files, [&](auto& file) {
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
    ZR_DirtyWordsCheck::destroyInstance();
}

// What was a file may have become a folder, or the other way round. Only downloads lie there.
void makeWay(const fs::path& to)
{
    std::error_code ignored;
    if (fs::is_directory(to, ignored)) fs::remove_all(to, ignored);
    for (fs::path above = to.parent_path(); above.string().size() > own(resources).string().size();
         above = above.parent_path())
        if (fs::is_regular_file(above, ignored)) fs::remove(above, ignored);
    fs::create_directories(to.parent_path(), ignored);
}

// Puts complete downloads in their place; false when there are none, or something is in the way. The list goes last, so
// that an interrupted move can begin again.
bool moveIn()
{
    const auto arrived = VerFileInfo::formatWithVerFile(gathering + list);
    if (!arrived) return false;
    std::error_code failure;
    for (const auto& file : arrived->files) {
        const fs::path from = own(gathering + file.name), to = own(file.name);
        if (!fs::exists(from, failure)) continue; // it is the same as before, or has moved already
        makeWay(to);
        fs::rename(from, to, failure);
        if (failure) return false;
    }
    fs::rename(own(gathering + list), own(list), failure);
    if (failure) return false;
    fs::remove_all(own(gathering), failure);
    readAnew();
    return true;
}

}

void VersionManager::settle()
{
    moveIn();
    std::error_code ignored;
    if (!fs::exists(own(gathering + list), ignored)) fs::remove_all(own(gathering), ignored);

    const auto shipped = VerFileInfo::formatWithVerFile(shippedList);
    const auto downloaded = VerFileInfo::formatWithVerFile(list);
    if (!shipped || !downloaded) return;
    if (downloaded->version > shipped->version && isWhole(*downloaded, *shipped)) return;
    fs::remove_all(own(resources), ignored);
    fs::remove(own(list), ignored);
    files::searchAgain();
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
        if (!answer.ok()) return change(VersionStatus::NetworkError);
        if (!files::write(name, answer.body)) return change(VersionStatus::StorageError);
        (this->*compare)();
    });
}

void VersionManager::compareMiniVerFile()
{
    const auto newest = VerFileInfo::formatWithVerFile(marker), now = present();
    if (newest && now && newest->version > now->version)
        fetchList(newList, &VersionManager::compareVerFile);
    else
        change(VersionStatus::Finished);
}

void VersionManager::compareVerFile()
{
    const auto newest = VerFileInfo::formatWithVerFile(newList), now = present();
    if (!newest || !now || !std::ranges::all_of(newest->files, isResource))
        return change(VersionStatus::NetworkError);
    if (newest->version <= now->version) {
        std::error_code ignored;
        fs::remove(own(newList), ignored);
        return change(VersionStatus::Finished);
    }

    const std::set<FileInfo> known(now->files.begin(), now->files.end());
    std::ranges::copy_if(newest->files, std::back_inserter(m_downloads),
                         [&](auto& file) { return isWanted(file) && !known.contains(file); });
    for (const auto& file : m_downloads) totalSize += file.size;
    if (m_downloads.empty())
        saveVerFile();
    else
        change(VersionStatus::FileListReady);
}

void VersionManager::download()
{
    std::error_code ignored;
    // The list first, or what is left of the others would count as complete.
    fs::remove(own(gathering + list), ignored);
    fs::remove_all(own(gathering), ignored);
    change(VersionStatus::Downloading);
    for (const auto& file : m_downloads)
        http::download(address(file.name), own(gathering + file.name), file.size, this,
                       [this, &file](const http::Answer& answer) {
                           // A body that was cut, or a page of the network in between, isn't the file.
                           const bool isWhole = answer.ok() && answer.size == file.size;
                           if (isWhole && isThere(gathering, file)) return onFileDownloadComplete(file);
                           http::cancel(this);
                           change(isWhole ? VersionStatus::StorageError : VersionStatus::NetworkError);
                       });
}

void VersionManager::onFileDownloadComplete(const FileInfo& file)
{
    completeSize += file.size;
    if (++m_arrived == m_downloads.size())
        saveVerFile();
    else
        onChanged();
}

void VersionManager::saveVerFile()
{
    const bool isComplete =
        std::ranges::all_of(m_downloads, [](auto& file) { return isThere(gathering, file); });
    if (!isComplete) return change(VersionStatus::StorageError);
    std::error_code failure;
    fs::create_directories(own(gathering), failure);
    fs::rename(own(newList), own(gathering + list), failure);
    change(!failure && moveIn() ? VersionStatus::Finished : VersionStatus::StorageError);
}
