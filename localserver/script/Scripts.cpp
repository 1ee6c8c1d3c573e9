/*
 * Compiles a folder of text files once, sorts each by its name into starts, numbered requests and
 * pieces, and then answers lookups from these. A request or piece that the folder lacks is looked
 * up in the common scripts, which aren't owned here and must outlive this object.
 */
#include "localserver/script/Scripts.h"

#include "localserver/Files.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

namespace localserver {
namespace {

std::vector<std::filesystem::path> textFiles(const std::filesystem::path& folder)
{
    std::vector<std::filesystem::path> files;
    for (auto& entry : std::filesystem::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".txt") files.push_back(entry.path());
    // The directory is walked in no fixed order; sorting makes starts run, and clashes be
    // reported, in the same order each time.
    std::ranges::sort(files);
    return files;
}

// 0 when the name isn't a number.
uint16_t messageNumber(const std::string& name)
{
    uint16_t message = 0;
    const char* end = name.data() + name.size();
    const auto [rest, error] = std::from_chars(name.data(), end, message);
    // The whole name must be digits that fit 16 bits: "10611" gives 10611, but "12a" and "70000"
    // give 0 and so become pieces.
    return rest == end && error == std::errc() ? message : 0;
}

}

Scripts::Scripts(const std::filesystem::path& folder, Words& words, const Scripts* common) : m_common(common)
{
    std::map<std::string, std::string> seen;
    for (auto& file : textFiles(folder)) {
        const std::string name = file.stem();
        Step step = compile(file, readFile(file), words);
        if (name == "start") {
            m_starts.push_back(std::move(step));
            continue;
        }
        // Subfolders don't count: a/gift.txt and b/gift.txt clash. Start files never get here, so
        // there may be several.
        if (!seen.emplace(name, file).second)
            throw std::runtime_error(file.string() + ": " + seen[name] + " has the same name");
        if (const uint16_t message = messageNumber(name))
            m_requests[message] = std::move(step);
        else
            m_pieces[name] = std::move(step);
        words.given.insert(name + ".txt");
    }
}

const Step* Scripts::request(uint16_t message) const
{
    const auto found = m_requests.find(message);
    if (found != m_requests.end()) return &found->second;
    return m_common ? m_common->request(message) : nullptr;
}

const Step& Scripts::piece(const std::string& name) const
{
    const auto found = m_pieces.find(name);
    if (found != m_pieces.end()) return found->second;
    if (m_common) return m_common->piece(name);
    throw std::runtime_error("there is neither a statement nor a piece \"" + name + '"');
}

void Scripts::start(Turn& turn) const
{
    // The common start goes first, so a lord's own can build on it or change it.
    if (m_common) m_common->start(turn);
    for (auto& start : m_starts) start(turn);
}

std::set<uint16_t> Scripts::requests() const
{
    std::set<uint16_t> messages;
    if (m_common) messages = m_common->requests();
    for (auto& [message, step] : m_requests) messages.insert(message);
    return messages;
}

}
