#pragma once

#include <cstdint>
#include <map>
#include <span>
#include <string>
#include <string_view>

// One entry of a description table: values by name, "" and 0 for what it lacks.
class DescriptionCommonUnit
{
public:
    // The first value of a name counts.
    explicit DescriptionCommonUnit(std::span<const std::pair<std::string_view, std::string_view>> values)
        : m_values(values.begin(), values.end())
    {}

    bool contains(std::string_view name) const { return m_values.contains(name); }
    const std::string& toString(std::string_view name) const;
    int toInt(std::string_view name) const;
    bool toBoolean(std::string_view name) const;

private:
    std::map<std::string, std::string, std::less<>> m_values;
};

// The small tables under xml/description/ that config.xml lists: texts, colours, sounds and prices by number.
// Most of the game asks them through ZR_GameInfo.
class ZR_DescriptionCommonTable
{
public:
    static ZR_DescriptionCommonTable* getInstance();

    // Reads them all, again after new ones were downloaded.
    void loadConfig();

    // Null when the file isn't listed or has no such entry.
    const DescriptionCommonUnit* getDesCommon(std::string_view file, uint16_t id) const;

private:
    ZR_DescriptionCommonTable() { loadConfig(); }

    std::map<std::string, std::map<uint16_t, DescriptionCommonUnit>, std::less<>> m_tables;
};
