/*
 * Turns a version list in XML into a VerFileInfo. formatWithVerFile finds the text and
 * formatWithXML parses it, then read gathers the version and the files from the whole tree.
 */
#include "core/update/VerFileInfo.h"

#include "engine/files/Files.h"
#include "engine/files/Xml.h"

static void read(Xml element, VerFileInfo& list)
{
    if (element.name() == "Signature") list.version = element["Version"];
    if (element.name() == "File")
        list.files.push_back({std::string(element["Name"]), element.number("Size"), element.number("Version"),
                              std::string(element["CheckSum"])});
    // Elements count at any depth, whatever they stand in.
    for (const Xml child : element) read(child, list);
}

std::optional<VerFileInfo> VerFileInfo::formatWithVerFile(const std::string& name)
{
    // A copy in the writable folder goes before the one found under the plain name.
    const std::string own = files::writablePath() + name;
    auto text = files::read(files::exists(own) ? own : name);
    return text ? formatWithXML(std::move(*text), name) : std::nullopt;
}

std::optional<VerFileInfo> VerFileInfo::formatWithXML(std::string text, std::string_view name)
{
    const auto document = XmlDocument::parse(std::move(text), name);
    // Text without a root gives no list, which differs from a list without files.
    if (!document.root()) return std::nullopt;
    VerFileInfo list;
    read(document.root(), list);
    return list;
}
