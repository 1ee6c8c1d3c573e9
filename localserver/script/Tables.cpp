/*
 * Reads XML files into lists of rows and keeps each for the rest of the program. Callers share one
 * list per name, so a change to it shows for all of them. The root element itself is no row; its
 * children are, and each row holds its own children as a further list.
 */
#include "localserver/script/Tables.h"

#include "localserver/Files.h"

#include <charconv>
#include <cmath>
#include <rapidxml/rapidxml.hpp>
#include <stdexcept>

namespace localserver {
namespace {

// Scripts reckon with whole numbers, so a share such as 0.8 comes as 80 percent.
Value valueOf(std::string_view text)
{
    const char* end = text.data() + text.size();
    int64_t number = 0;
    double share = 0;
    if (const auto [rest, error] = std::from_chars(text.data(), end, number);
        error == std::errc() && rest == end)
        return number;
    const auto [rest, error] = std::from_chars(text.data(), end, share, std::chars_format::fixed);
    // "0.29" times 100 falls just below 29 in a double, hence rounding instead of cutting.
    if (error == std::errc() && rest == end) return int64_t(std::lround(share * 100));
    return std::string(text);
}

std::shared_ptr<List> partsOf(rapidxml::xml_node<>& element)
{
    auto parts = std::make_shared<List>();
    for (auto* part = element.first_node(); part; part = part->next_sibling()) {
        if (part->type() != rapidxml::node_element) continue;
        const auto& row = parts->rows.emplace_back(std::make_shared<Row>());
        for (auto* attribute = part->first_attribute(); attribute; attribute = attribute->next_attribute()) {
            row->fields[attribute->name()] = valueOf(attribute->value());
            parts->pattern[attribute->name()] = 0;
        }
        // Set after the attributes, so these three names win over attributes called the same.
        row->fields["element"] = part->name();
        row->fields["text"] = valueOf(part->value());
        row->fields["parts"] = partsOf(*part);
    }
    // insert leaves existing fields alone, so only the missing ones become 0.
    for (const auto& row : parts->rows) row->fields.insert(parts->pattern.begin(), parts->pattern.end());
    return parts;
}

}

std::shared_ptr<List> table(const std::string& name)
{
    static std::map<std::string, std::shared_ptr<List>> known;
    // A failed load leaves this entry null, and the next call tries again.
    auto& table = known[name];
    if (table) return table;
    std::string text = readFile("Resources/" + name);
    rapidxml::xml_document<> document;
    try {
        // The parser writes into the text and its nodes point there, so the text must outlive the
        // document.
        document.parse<0>(text.data());
    } catch (const rapidxml::parse_error& error) {
        throw std::runtime_error(name + ": " + error.what());
    }
    if (!document.first_node()) throw std::runtime_error("there is no table " + name);
    return table = partsOf(*document.first_node());
}

}
