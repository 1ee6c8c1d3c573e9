#pragma once

#include "engine/Button.h"
#include "engine/Timeline.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

// Layout files: text that a designer edits. ARCHITECTURE.md teaches the language.
namespace layout {

// An element as it stands in the file, styles and shared frames already filled in.
class Element
{
public:
    std::string kind;
    std::vector<std::pair<std::string, std::string>> attributes;
    std::vector<Element> children;

    bool has(std::string_view name) const { return find(name); }
    std::string_view text(std::string_view name) const;
    float number(std::string_view name, float otherwise = 0) const;
    bool flag(std::string_view name, bool otherwise = false) const; // "yes" or "no"
    std::vector<float> numbers(std::string_view name) const;        // "10 6"

private:
    const std::string* find(std::string_view name) const;
};

// Whoever reads a file is told its members and asked for its handlers, in the order of the file, when everything
// has been built and measured. Names that it doesn't know are ignored.
class Owner
{
public:
    virtual ~Owner() = default;
    virtual void assignMember(std::string_view name, Node& node) = 0;
    virtual Button::Clicked resolveSelector(std::string_view name) = 0;
};

// Places a file's nodes anew after their texts or sizes have changed. What is hidden takes no room.
class Arrangement
{
public:
    virtual ~Arrangement() = default;
    virtual void again() = 0;
    virtual Node* root() const = 0;
};

struct Reading {
    Ref<Node> root; // null when there is no such file or it says nothing
    Ref<Timelines> timelines;
    std::shared_ptr<Arrangement> arrangement;
    bool found = false; // there was a file
};
Reading read(std::string_view file, Owner* owner = nullptr);
Reading readText(std::string_view text, Owner* owner = nullptr);

// A kind of element of the game's own.
void define(std::string_view kind, std::function<Ref<Node>(const Element&)> make);

// Forgets parsed files: after an update, and when the design size changes.
void forgetFiles();

}
