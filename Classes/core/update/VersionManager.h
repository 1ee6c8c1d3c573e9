#pragma once

#include "core/update/VerFileInfo.h"

#include "engine/Object.h"

#include <functional>

// Brings the game's resources up to date before the login, from the download service. What is new gathers beside the
// folder "Res" and moves in when all of it has arrived: whatever happens, the player keeps a whole version.
class VersionManager : public Object
{
public:
    enum class VersionStatus { Comparing, FileListReady, Downloading, NetworkError, StorageError, Finished };

    // When the game starts, before it reads anything: finishes a move that was interrupted, and drops downloads that
    // aren't whole, or that a newer application has overtaken. Tells whether a new version is in play.
    static bool settle();

    // Finds out what is new. Then it is up to the player.
    void checkVersion();
    void download();

    VersionStatus status = VersionStatus::Comparing;
    long long totalSize = 0, completeSize = 0; // bytes to download, and those that have come
    std::function<void()> onChanged = [] {};

private:
    void change(VersionStatus now);
    void fetchList(const std::string& name, void (VersionManager::*compare)());
    void compareMiniVerFile();
    void compareVerFile();
    void onFileDownloadComplete(const FileInfo& file);
    void saveVerFile();
    void giveUp(VersionStatus why);

    std::vector<FileInfo> m_downloads;
    size_t m_arrived = 0;
};
