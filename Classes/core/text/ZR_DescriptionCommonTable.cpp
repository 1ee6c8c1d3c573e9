/*
 * Keeps the description tables in memory, by file name and then by entry number. The first call of
 * getInstance runs loadConfig, which goes through config.xml and has readTable read each listed
 * file. After that getDesCommon only looks up and hands out pointers into m_tables.
 */
#include "core/text/ZR_DescriptionCommonTable.h"

#include "core/text/Tables.h"
#include "engine/Log.h"
#include "engine/Numbers.h"

#include <strings.h>

namespace {

// An entry's first attribute is its number, whatever its name. Without one it has that of the entry before, and
// the first entry of a number stays.
std::map<uint16_t, DescriptionCommonUnit> readTable(const std::string& path)
{
    std::map<uint16_t, DescriptionCommonUnit> entries;
    uint16_t id = 0;
    eachRow(path, [&](Row row) {
        const auto attributes = row.attributes();
        if (attributes.empty()) return;
        if (const auto number = attributes[0].second; !number.empty()) id = toInteger(number);
        // The number itself is left out of the values. The entry copies them into strings of its
        // own, so it can outlive the document they were read from.
        entries.try_emplace(id, std::span(attributes).subspan(1));
    });
    return entries;
}

}

const std::string& DescriptionCommonUnit::toString(std::string_view name) const
{
    // Static, because a reference to it is returned.
    static const std::string none;
    const auto found = m_values.find(name);
    return found == m_values.end() ? none : found->second;
}

int DescriptionCommonUnit::toInt(std::string_view name) const { return toInteger(toString(name)); }

bool DescriptionCommonUnit::toBoolean(std::string_view name) const
{
    // "TRUE" counts as well, but "1" doesn't, nor does a missing value.
    return strcasecmp(toString(name).c_str(), "true") == 0;
}

ZR_DescriptionCommonTable* ZR_DescriptionCommonTable::getInstance()
{
    static ZR_DescriptionCommonTable tables;
    return &tables;
}

void ZR_DescriptionCommonTable::loadConfig()
{
    // This ends every entry handed out before: pointers from getDesCommon and references from
    // toString must not be kept across a reload.
    m_tables.clear();
    eachRow("xml/description/config.xml", [this](Row row) {
        const std::string file(row["path"]);
        // A file that is listed twice is read once.
        if (!file.empty() && !m_tables.contains(file)) m_tables[file] = readTable("xml/description/" + file);
    });
}

const DescriptionCommonUnit* ZR_DescriptionCommonTable::getDesCommon(std::string_view file, uint16_t id) const
{
    const auto table = m_tables.find(file);
    if (table == m_tables.end()) {
        // An unlisted file is logged, while a missing number in a listed one just gives null.
        logError("xml/description/config.xml doesn't list {}", file);
        return nullptr;
    }
    const auto entry = table->second.find(id);
    return entry == table->second.end() ? nullptr : &entry->second;
}
