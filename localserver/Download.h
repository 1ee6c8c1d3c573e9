#pragma once

#include "localserver/Http.h"
#include "localserver/Manners.h"

#include <filesystem>

namespace localserver {

// The download service: hands out an update, which is a folder with MiniVer.xml, NewVer.xml and the files
// listed there.
class Download
{
public:
    Download(std::filesystem::path folder, const Manners& manners)
        : m_folder(std::move(folder)), m_manners(manners)
    {}

    HttpReply answer(const HttpRequest& request) const;

private:
    std::string list() const;
    bool fails(const std::string& name) const;

    const std::filesystem::path m_folder;
    const Manners& m_manners;
};

}
