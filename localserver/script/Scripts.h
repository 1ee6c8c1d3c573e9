#pragma once

#include "localserver/script/Compiler.h"

#include <filesystem>

namespace localserver {

// A folder of scripts, in any subfolders: 10611.txt answers request 10611, start.txt says what a lord begins
// with, and any other name is a piece that the others use. A lord's folder holds only what differs from
// common/.
class Scripts
{
public:
    Scripts(const std::filesystem::path& folder, Words& words, const Scripts* common = nullptr);

    const Step* request(uint16_t message) const; // null when nothing answers it
    const Step& piece(const std::string& name) const;
    void start(Turn& turn) const;
    std::set<uint16_t> requests() const;

private:
    const Scripts* m_common;
    std::map<uint16_t, Step> m_requests;
    std::map<std::string, Step> m_pieces;
    std::vector<Step> m_starts;
};

}
