/*
 * Turns the XML of a layout file, or of a text, into a finished tree of elements and answers
 * questions about their attributes. First written() copies the XML and unrolls what repeats, then
 * takeFrames() cuts out the file's own definitions, and complete() works from the outside inward,
 * putting styles and frames in. Shared styles and frames are read at first need, and finished
 * trees stay in a map until forgetFiles(). Reading an attribute marks it, and complete() relies on
 * these marks to tell what a frame has asked for.
 */
#include "engine/layout/Element.h"

#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/files/Files.h"
#include "engine/files/Xml.h"
#include "engine/layout/Layout.h"

#include <algorithm>
#include <charconv>
#include <map>
#include <optional>

namespace layout {

// Asking is what marks an attribute as used, and has() goes through here as well: a mere test is
// enough to keep complete() from handing it on.
const std::string* Element::find(std::string_view name) const
{
    const auto found = std::ranges::find(attributes, name, &Attribute::name);
    if (found == attributes.end()) return nullptr;
    found->used = true;
    return &found->value;
}

std::string_view Element::text(std::string_view name, std::string_view otherwise) const
{
    const std::string* value = find(name);
    return value ? std::string_view(*value) : otherwise;
}

float Element::number(std::string_view name, float otherwise) const
{
    return float(toReal(text(name), otherwise));
}

bool Element::flag(std::string_view name, bool otherwise) const
{
    const std::string_view value = text(name);
    return value.empty() ? otherwise : value == "yes";
}

std::vector<float> Element::numbers(std::string_view name) const
{
    std::vector<float> result;
    const std::string_view value = text(name);
    const char *at = value.data(), *end = at + value.size();
    while (at < end) {
        float number = 0;
        const auto [next, error] = std::from_chars(at, end, number);
        if (error == std::errc()) result.push_back(number);
        // What can't begin a number is skipped by one character, or the loop would never end:
        // "-40/2" gives -40 and 2, "10-6" gives 10 and -6.
        at = next == at ? at + 1 : next;
    }
    return result;
}

Edges Element::edges(std::string_view name) const
{
    const auto n = numbers(name);
    switch (n.size()) {
    case 1: return {n[0], n[0], n[0], n[0]};
    case 2: return {n[0], n[1], n[0], n[1]};
    case 4: return {n[0], n[1], n[2], n[3]};
    default: return {};
    }
}

Align alignment(std::string_view text, Align otherwise)
{
    if (text == "left" || text == "top") return Align::Left;
    if (text == "right" || text == "bottom") return Align::Right;
    return text == "center" ? Align::Center : otherwise;
}

namespace {

constexpr int deepest = 10; // frames within frames: one that contains itself ends here

using Frames = std::map<std::string, Element, std::less<>>;

// What the shared files say for all others.
struct Look {
    std::map<std::string, std::vector<Element::Attribute>, std::less<>> styles;
    Frames frames;
};
std::optional<Look> theLook;
// By the file's name, or the text itself.
std::map<std::string, std::shared_ptr<const Element>, std::less<>> kept;

// Puts what `valueOf` gives in place of each "$name".
template <class ValueOf>
std::string filled(std::string text, ValueOf valueOf)
{
    // A hyphen belongs to the name: "$title-color" asks for title-color, but "$n-1" asks for n-1
    // and not for n.
    const auto belongs = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '-'; };
    for (size_t at = text.find('$'); at != text.npos; at = text.find('$', at)) {
        const auto end = std::find_if_not(text.begin() + long(at) + 1, text.end(), belongs);
        const std::string value = valueOf(std::string(text.begin() + long(at) + 1, end));
        text.replace(text.begin() + long(at), end, value);
        // Goes on behind the inserted value, so a "$" in it isn't filled again. putNumber()
        // depends on that: it gives unknown names back with their "$", which would otherwise be
        // found for ever.
        at += value.size();
    }
    return text;
}

void putNumber(Element& element, int n)
{
    for (auto& attribute : element.attributes)
        attribute.value = filled(attribute.value, [n](const std::string& name) {
            return name == "n" ? std::to_string(n) : '$' + name;
        });
    for (auto& child : element.children) putNumber(child, n);
}

// The children of a <Repeat>, once for each number.
void repeat(const Element& repeat, std::vector<Element>& into)
{
    // Both ends are included: from 2 to 4 gives the children three times. The bounds are read
    // before frames fill in anything, so a "$name" in them is still unfilled.
    const int first = int(repeat.number("from", 1)), last = int(repeat.number("to"));
    for (int n = first; n <= last; ++n)
        for (const auto& child : repeat.children) putNumber(into.emplace_back(child), n);
}

Element written(Xml xml)
{
    Element element{std::string(xml.name()), {}, {}};
    for (const auto& [name, value] : xml.attributes())
        element.attributes.push_back({std::string(name), std::string(value)});
    for (const Xml each : xml) {
        // The child comes back with everything below it done, so of nested repeats the inner one
        // is unrolled first, and its "$n" are gone when the outer one counts.
        Element child = written(each);
        if (child.kind == "Repeat")
            repeat(child, element.children);
        else
            element.children.push_back(std::move(child));
    }
    return element;
}

std::vector<Element> takeChildren(Element& element, std::string_view kind)
{
    const auto taken =
        std::ranges::stable_partition(element.children, [kind](auto& child) { return child.kind != kind; });
    const std::vector<Element> result(taken.begin(), taken.end());
    element.children.erase(taken.begin(), taken.end());
    return result;
}

// The first child of a definition is the frame, further ones are ignored. Of two definitions with
// the same name in one file the later counts.
Frames takeFrames(Element& element)
{
    Frames frames;
    for (const auto& definition : takeChildren(element, "Define"))
        if (!definition.children.empty())
            frames[std::string(definition.text("name"))] = definition.children.front();
    return frames;
}

// Takes the styles and frames of a shared file, and of those that it names.
void readShared(std::string_view file, Look& look)
{
    Element shared = written(XmlDocument::load(fmt::format("ccbfiles/{}", file)).root());
    // merge() leaves alone what is already there, so a file's frames win over those of the files
    // it names, which are read last.
    look.frames.merge(takeFrames(shared));
    for (auto& style : takeChildren(shared, "Style")) {
        // A second style of the same name is appended, and addStyle() takes the first value it
        // meets, so here the earlier one wins. The style's own name is dropped, or elements would
        // receive it as theirs.
        auto& attributes = look.styles[std::string(style.text("name"))];
        std::ranges::remove_copy(style.attributes, std::back_inserter(attributes), "name",
                                 &Element::Attribute::name);
    }
    for (const auto& more : takeChildren(shared, "Shared")) readShared(more.text("file"), look);
}

const Look& look()
{
    if (!theLook) readShared("shared.ccbi", theLook.emplace());
    return *theLook;
}

void set(Element& element, const Element::Attribute& attribute)
{
    std::erase_if(element.attributes, [&](auto& old) { return old.name == attribute.name; });
    element.attributes.push_back(attribute);
}

// A style gives what the element doesn't say itself.
void addStyle(Element& element, std::string_view name)
{
    const auto style = look().styles.find(name);
    if (style == look().styles.end()) return;
    for (const auto& attribute : style->second)
        if (!std::ranges::count(element.attributes, attribute.name, &Element::Attribute::name))
            element.attributes.push_back(attribute);
}

// What a frame looks like where it is used: `<Content/>` is what the use contains, and a part with an empty `if` is
// left out.
Element framed(const Element& frame, const Element& use, bool& hasContent)
{
    // Asking the use also marks its attribute, so what the frame has worked in isn't set again on
    // the outermost element.
    const auto valueOf = [&use](const std::string& name) { return std::string(use.text(name)); };
    Element result{frame.kind, {}, {}};
    for (const auto& attribute : frame.attributes) {
        std::string value = filled(attribute.value, valueOf);
        // A value that became empty by filling is left out, so that a style or default can step
        // in: a title of "$title" vanishes where the use has none. What the frame itself wrote as
        // empty stays.
        if (attribute.name != "if" && (!value.empty() || attribute.value.empty()))
            result.attributes.push_back({attribute.name, std::move(value)});
    }
    for (const auto& part : frame.children) {
        if (part.has("if") && filled(std::string(part.text("if")), valueOf).empty()) continue;
        if (part.kind != "Content") {
            result.children.push_back(framed(part, use, hasContent));
            continue;
        }
        // Reaches complete() from any depth of the frame. A Content left out by its "if" doesn't
        // count, and the children then go to the outermost element.
        hasContent = true;
        result.children.insert(result.children.end(), use.children.begin(), use.children.end());
    }
    return result;
}

const Element* find(const Frames& own, std::string_view kind)
{
    for (const Frames* frames : {&own, &look().frames})
        if (const auto found = frames->find(kind); found != frames->end()) return &found->second;
    return nullptr;
}

// Fills in the styles and frames of an element and of all below. `own`: the frames that the file defines for itself.
void complete(Element& element, const Frames& own, int depth = 0)
{
    // A copy, since addStyle() appends to the attributes and may move the text a view would point
    // to. The first style named wins over the next, and these over the one called like the kind.
    // Asking also marks the attribute, so a frame keeps its own style.
    const std::string styles(element.text("style"));
    for (size_t at = 0; at < styles.size();) {
        const size_t end = std::min(styles.find(' ', at), styles.size());
        addStyle(element, std::string_view(styles).substr(at, end - at));
        at = end + 1;
    }
    // Done before the frame is filled, so a style called like a frame can supply values for its
    // "$name"s.
    addStyle(element, element.kind);

    const Element* frame = find(own, element.kind);
    if (!frame || depth == deepest) {
        for (auto& child : element.children) complete(child, own, depth);
        return;
    }
    // Timelines stay at the outermost element, also where that is a frame with room for contents.
    const auto timelines = takeChildren(element, "Timeline");
    bool hasContent = false;
    Element whole = framed(*frame, element, hasContent);
    // What the frame didn't ask for belongs to its outermost element.
    if (!hasContent)
        whole.children.insert(whole.children.end(), element.children.begin(), element.children.end());
    whole.children.insert(whole.children.end(), timelines.begin(), timelines.end());
    // The use has the last word: its width replaces the frame's, unless the frame asked for
    // "$width" itself.
    for (const auto& attribute : element.attributes)
        if (!attribute.used) set(whole, attribute);
    element = std::move(whole);
    // Once more from the start: the outermost element may be a frame again, and its styles and
    // children are still to be filled in.
    complete(element, own, depth + 1);
}

std::shared_ptr<const Element> completed(const XmlDocument& document)
{
    if (!document.root()) return nullptr;
    auto element = std::make_shared<Element>(written(document.root()));
    const Frames own = takeFrames(*element);
    complete(*element, own);
    return element;
}

}

std::shared_ptr<const Element> elementOfFile(const std::string& file)
{
    // A broken file is kept as null, so it is found here and not logged again. A missing one isn't
    // kept and is looked for each time.
    if (const auto found = kept.find(file); found != kept.end()) return found->second;
    if (!files::exists(file)) {
        logError("no layout {}", file);
        return nullptr;
    }
    const auto document = XmlDocument::load(file);
    auto element = completed(document);
    if (!element) logError("layout {} is broken", file);
    if (const Xml second = document.root().next())
        logError("{}: {} stands outside the outermost element", file, second.name());
    return kept[file] = std::move(element);
}

std::shared_ptr<const Element> elementOfText(std::string_view text)
{
    const auto found = kept.find(text);
    if (found != kept.end()) return found->second;
    return kept[std::string(text)] = completed(XmlDocument::parse(std::string(text)));
}

// Both go together, since the kept trees have the shared styles and frames worked in. Whoever
// still holds a pointer keeps the old tree.
void forgetFiles()
{
    kept.clear();
    theLook.reset();
}

}
