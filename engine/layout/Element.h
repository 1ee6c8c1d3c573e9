#pragma once

#include "engine/Geometry.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace layout {

// An element of a layout file, its styles and frames already filled in.
class Element
{
public:
    struct Attribute {
        std::string name, value;
        mutable bool used = false; // somebody has asked for it
    };
    std::string kind;
    std::vector<Attribute> attributes;
    std::vector<Element> children;

    bool has(std::string_view name) const { return find(name); }
    std::string_view text(std::string_view name, std::string_view otherwise = {}) const;
    float number(std::string_view name, float otherwise = 0) const;
    bool flag(std::string_view name, bool otherwise = false) const; // "yes" or "no"
    std::vector<float> numbers(std::string_view name) const;        // "10 6"
    // "10" all around, "6 10" above and below, then the sides, or "top right bottom left".
    Edges edges(std::string_view name) const;

private:
    const std::string* find(std::string_view name) const;
};

Align alignment(std::string_view text, Align otherwise = Align::Center); // "left", "top", "center" …

// The outermost element of a file or a text; null where it is missing or broken. Each is read once and kept.
std::shared_ptr<const Element> elementOfFile(const std::string& file);
std::shared_ptr<const Element> elementOfText(std::string_view text);

}
