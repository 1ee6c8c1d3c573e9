#include "localserver/script/Tables.h"

#include "localserver/script/Scripts.h"

#include <charconv>
#include <rapidxml/rapidxml.hpp>
#include <stdexcept>

namespace localserver {
namespace {

Value valueOf(std::string_view text)
{
    int64_t number = 0;
    const auto [rest, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error == std::errc() && rest == text.data() + text.size()) return number;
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
        row->fields["element"] = part->name();
        row->fields["text"] = valueOf(part->value());
        row->fields["parts"] = partsOf(*part);
    }
    for (const auto& row : parts->rows) row->fields.insert(parts->pattern.begin(), parts->pattern.end());
    return parts;
}

}

std::shared_ptr<List> table(const std::string& name)
{
    static std::map<std::string, std::shared_ptr<List>> known;
    auto& table = known[name];
    if (table) return table;
    std::string text = readFile("Resources/" + name);
    rapidxml::xml_document<> document;
    try {
        document.parse<0>(text.data());
    } catch (const rapidxml::parse_error& error) {
        throw std::runtime_error(name + ": " + error.what());
    }
    if (!document.first_node()) throw std::runtime_error("there is no table " + name);
    return table = partsOf(*document.first_node());
}

}
