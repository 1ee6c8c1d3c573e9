/*
 * Answers requests for the files of an update folder, and spoils the answers on purpose when
 * m_manners asks for it. answer() turns the path into a file of the folder, refuses with 404 what
 * fails() picks, and sends NewVer.xml through list(), which can cut it or falsify its first name.
 */
#include "localserver/Download.h"

#include "localserver/Files.h"

namespace localserver {
namespace {

const std::string root = "/hdv/chn/";
const std::string listName = "NewVer.xml";
const std::string nameAttribute = "Name=\"";

}

HttpReply Download::answer(const HttpRequest& request) const
{
    if (!request.path.starts_with(root)) return {404, ""};
    const std::string name = request.path.substr(root.size());
    // relative_path() drops a leading slash; with it, the / operator would forget m_folder.
    const auto file = m_folder / std::filesystem::path(name).relative_path();
    const bool isOutside = name.find("..") != name.npos;
    std::error_code ignored; // a name may be longer than any file's
    if (isOutside || fails(name) || !std::filesystem::is_regular_file(file, ignored)) return {404, ""};
    return {200, name == listName ? list() : readFile(file)};
}

std::string Download::list() const
{
    std::string list = readFile(m_folder / listName);
    if (m_manners.is(Misbehaviour::BrokenList)) list.resize(list.size() / 2);
    const size_t first = list.find(nameAttribute);
    if (m_manners.is(Misbehaviour::WrongName) && first != list.npos)
        list.insert(first + nameAttribute.size(), "../");
    return list;
}

// The last file of the list is the one that can't be had.
bool Download::fails(const std::string& name) const
{
    if (!m_manners.is(Misbehaviour::FailingFile)) return false;
    const std::string list = readFile(m_folder / listName);
    // A list without names gives npos on both sides, which would pass for equal, hence the second
    // test.
    return list.find(nameAttribute + name + '"') == list.rfind(nameAttribute) &&
           list.rfind(nameAttribute) != list.npos;
}

}
