/*
 * Makes a fresh folder under /tmp, points the engine's files at it, and deletes it at the end.
 */
#pragma once

#include "engine/files/Files.h"

#include <filesystem>
#include <stdlib.h>

// A writable folder of the test's own, gone afterwards.
class TestFolder
{
public:
    TestFolder() : m_path(mkdtemp(std::string("/tmp/game-test-XXXXXX").data()) + std::string("/"))
    {
        files::setWritablePath(m_path);
    }
    ~TestFolder() { std::filesystem::remove_all(m_path); }
    // A copy's destructor would delete the folder while the other still uses it.
    TestFolder(const TestFolder&) = delete;

    std::string path(std::string_view name) const { return m_path + std::string(name); }

private:
    std::string m_path;
};
