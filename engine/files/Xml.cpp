/*
 * Parses XML with rapidxml and gives it out as light views. The tree points into the text that is
 * kept beside it, so an Xml, and each name or value taken from it, is valid only while its
 * document lives. Lookups walk along siblings or attributes and accept null at each step. A
 * document that can't be parsed gives up its data and has no root.
 */
#include "engine/files/Xml.h"

#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/files/Files.h"

#include <algorithm>
#include <new>

// Many small documents stay in memory.
#define RAPIDXML_STATIC_POOL_SIZE 1024
// Both sizes must be defined before the header is included. allocate() runs only when a pool is
// used up, so bigger pools also mean rarer checks of the depth.
#define RAPIDXML_DYNAMIC_POOL_SIZE (16 * 1024)
#include <rapidxml/rapidxml.hpp>

namespace {

using Node = rapidxml::xml_node<>;
using Attribute = rapidxml::xml_attribute<>;

// The parser is told to write no zeros behind names and values, so they end only by their size.
std::string_view nameOf(const rapidxml::xml_base<>& part) { return {part.name(), part.name_size()}; }
std::string_view valueOf(const rapidxml::xml_base<>& part) { return {part.value(), part.value_size()}; }

// The first element of that name from here on.
Node* find(Node* node, std::string_view name)
{
    // Passes over nodes that aren't elements, such as text between them; an empty name fits any
    // element.
    while (node && (node->type() != rapidxml::node_element || (!name.empty() && name != nameOf(*node))))
        node = node->next_sibling();
    return node;
}

Attribute* findAttribute(const Node* node, std::string_view name)
{
    Attribute* attribute = node ? node->first_attribute() : nullptr;
    while (attribute && name != nameOf(*attribute)) attribute = attribute->next_attribute();
    return attribute;
}

// The parser calls itself for each level of a document, so that a file from outside could use up the stack.
// It asks for memory as it goes: that is where one that got too deep is stopped.
const char* stackBefore;

void* allocate(size_t size)
{
    const auto* stack = static_cast<char*>(__builtin_frame_address(0));
    // The stack grows downwards, so the difference is what the parser has used since parse() noted
    // its own frame: more than 65,536 bytes ends it. `stackBefore` must therefore be set on the
    // same thread just before parsing. parse() catches the exception.
    if (stackBefore - stack > 64 * 1024) throw std::bad_alloc();
    return operator new(size);
}

void release(void* memory) { operator delete(memory); }

}

std::string_view Xml::name() const { return m_node ? nameOf(*m_node) : std::string_view(); }

std::string_view Xml::text() const
{
    const Node* part = m_node ? m_node->first_node() : nullptr;
    // Only the first piece of text counts: where a child element splits it into "x" and "y", this
    // gives "x".
    while (part && part->type() != rapidxml::node_data && part->type() != rapidxml::node_cdata)
        part = part->next_sibling();
    return part ? valueOf(*part) : std::string_view();
}

Xml Xml::first(std::string_view name) const { return m_node ? find(m_node->first_node(), name) : nullptr; }
Xml Xml::next(std::string_view name) const { return m_node ? find(m_node->next_sibling(), name) : nullptr; }

bool Xml::has(std::string_view attribute) const { return findAttribute(m_node, attribute); }

std::string_view Xml::operator[](std::string_view attribute) const
{
    const Attribute* found = findAttribute(m_node, attribute);
    return found ? valueOf(*found) : std::string_view();
}

long long Xml::number(std::string_view attribute, long long otherwise) const
{
    return toInteger((*this)[attribute], otherwise);
}

double Xml::real(std::string_view attribute, double otherwise) const
{
    return toReal((*this)[attribute], otherwise);
}

std::vector<std::pair<std::string_view, std::string_view>> Xml::attributes() const
{
    std::vector<std::pair<std::string_view, std::string_view>> all;
    for (auto* each = m_node ? m_node->first_attribute() : nullptr; each; each = each->next_attribute())
        all.emplace_back(nameOf(*each), valueOf(*each));
    return all;
}

// Lies on the heap as a whole, so that moving an XmlDocument moves only a pointer. The characters
// of a short string would otherwise move with it, and the tree would point to the old place.
struct XmlDocument::Data {
    std::string text; // names and values lie in here
    rapidxml::xml_document<> tree;
};

// These are defined here because the unique_ptr can delete Data only where its type is complete.
XmlDocument::XmlDocument() = default;
XmlDocument::XmlDocument(XmlDocument&&) noexcept = default;
XmlDocument& XmlDocument::operator=(XmlDocument&&) noexcept = default;
XmlDocument::~XmlDocument() = default;

XmlDocument XmlDocument::load(std::string_view resource)
{
    auto document = parse(files::read(resource).value_or(""), resource);
    // A missing resource has an empty path, which doesn't count as a download, so the document
    // without a root is returned.
    const bool isDownload = files::fullPath(resource).starts_with(files::writablePath());
    if (document.root() || !isDownload) return document;
    return parse(files::readShipped(resource).value_or(""), resource);
}

XmlDocument XmlDocument::parse(std::string text, std::string_view name)
{
    XmlDocument document;
    document.m_data = std::make_unique<Data>();
    auto& [kept, tree] = *document.m_data;
    // Must be in its final place before parsing, as the parser changes this buffer and points into
    // it.
    kept = std::move(text);
    // Has to come before the tree asks for any memory, so that all of it is released by the
    // function that matches.
    tree.set_allocator(allocate, release);
    stackBefore = static_cast<char*>(__builtin_frame_address(0));
    try {
        // Closing tags are compared with their opening ones only on request; here a wrong one is
        // an error.
        tree.parse<rapidxml::parse_validate_closing_tags | rapidxml::parse_no_string_terminators>(
            kept.data());
    } catch (const rapidxml::parse_error& error) {
        const auto line = std::count(kept.data(), error.where<char>(), '\n') + 1;
        if (!name.empty()) logError("{}:{}: {}", name, line, error.what());
        document.m_data.reset();
    } catch (const std::bad_alloc&) {
        // Too deep, or really out of memory: nothing is logged, and the document is left without a
        // root like a broken one.
        document.m_data.reset();
    }
    return document;
}

Xml XmlDocument::root() const { return m_data ? find(m_data->tree.first_node(), {}) : nullptr; }

std::string escaped(std::string_view text)
{
    std::string result;
    // Goes over the original text once, so the "&" of a replacement isn't replaced again: "a&b"
    // gives "a&amp;b". A text that is escaped already is escaped once more, to "a&amp;amp;b".
    for (const char c : text) {
        switch (c) {
        case '&': result += "&amp;"; break;
        case '<': result += "&lt;"; break;
        case '>': result += "&gt;"; break;
        case '"': result += "&quot;"; break;
        case '\'': result += "&apos;"; break;
        default: result += c;
        }
    }
    return result;
}
