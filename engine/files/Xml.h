#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace rapidxml {
template <class Character>
class xml_node;
}

// A look at one element of a Document. An element that isn't there has no children, and every attribute of it
// reads as "" or 0, so that a chain of questions needs no checks.
class Xml
{
public:
    Xml(rapidxml::xml_node<char>* node = nullptr) : m_node(node) {}
    explicit operator bool() const { return m_node; }
    std::string_view name() const;
    std::string_view text() const; // the element's own text, entities resolved

    Xml first(std::string_view name = {}) const; // the first child element, of any name when none is given
    Xml next(std::string_view name = {}) const;  // the next sibling

    bool has(std::string_view attribute) const;
    std::string_view operator[](std::string_view attribute) const;
    long long number(std::string_view attribute, long long otherwise = 0) const; // a decimal prefix
    double real(std::string_view attribute, double otherwise = 0) const;
    std::vector<std::pair<std::string_view, std::string_view>> attributes() const; // in document order

    // for (Xml child : element)
    struct Iterator;
    Iterator begin() const;
    Iterator end() const;

private:
    rapidxml::xml_node<char>* m_node;
};

struct Xml::Iterator {
    Xml at;
    Xml operator*() const { return at; }
    Iterator& operator++()
    {
        at = at.next();
        return *this;
    }
    bool operator!=(const Iterator& other) const { return at.m_node != other.at.m_node; }
};
inline Xml::Iterator Xml::begin() const { return {first()}; }
inline Xml::Iterator Xml::end() const { return {}; }

// A parsed file or text. A broken or missing one has no root: tables from outside may be broken, and the game goes on
// without them. The log tells where a broken one that has a name is so.
class XmlDocument
{
public:
    XmlDocument();
    XmlDocument(XmlDocument&&) noexcept;
    XmlDocument& operator=(XmlDocument&&) noexcept;
    ~XmlDocument();

    // What was shipped takes the place of a broken download, which might keep the player from the update that mends it.
    static XmlDocument load(std::string_view resource);
    static XmlDocument parse(std::string text, std::string_view name = {});

    Xml root() const;

private:
    struct Data;
    std::unique_ptr<Data> m_data;
};

// A text as the value of an attribute, whatever stands in it.
std::string escaped(std::string_view text);
