/*
 * Turns layout XML into placed nodes with bound members, click handlers and timelines. The text
 * first becomes a tree of elements in which repeats, styles and defined elements are already
 * resolved, and that tree is cached, so reading the same layout again only builds new nodes. From
 * the elements comes a tree of boxes, one for each node, which is measured from the leaves up and
 * then placed from the root down; placing relies on the sizes that measuring left in the boxes.
 * Names, clicks and timelines are connected last, on nodes that already stand in place. The boxes
 * point into the cached elements, so the object that keeps the boxes for a later second placing
 * holds a share of the elements too.
 */
#include "engine/Layout.h"

#include "engine/Director.h"
#include "engine/EditBox.h"
#include "engine/Files.h"
#include "engine/List.h"
#include "engine/Log.h"
#include "engine/Particles.h"
#include "engine/Xml.h"

#include <charconv>
#include <map>
#include <memory>
#include <ranges>

namespace layout {

// The first attribute of that name wins. The pointer leads into `attributes` and holds only until
// that list changes.
const std::string* Element::find(std::string_view name) const
{
    for (const auto& [key, value] : attributes)
        if (key == name) return &value;
    return nullptr;
}

// A missing attribute and an empty one both read as empty here; ask `has` where the difference
// matters. The view points into the element and must not outlive it.
std::string_view Element::text(std::string_view name) const
{
    const std::string* value = find(name);
    return value ? std::string_view(*value) : std::string_view();
}

// `from_chars` leaves `number` untouched when it can't read one, which is how `otherwise` survives
// for missing or unreadable text. It stops at the first character that doesn't fit, so "12px"
// reads as 12, but a leading space or plus sign makes it fail.
float Element::number(std::string_view name, float otherwise) const
{
    const std::string_view value = text(name);
    float number = otherwise;
    std::from_chars(value.data(), value.data() + value.size(), number);
    return number;
}

// Just "yes" is true: "true" and "1" read as false, also where `otherwise` is true. The default
// counts only for missing or empty text.
bool Element::flag(std::string_view name, bool otherwise) const
{
    const std::string_view value = text(name);
    return value.empty() ? otherwise : value == "yes";
}

// Whatever isn't part of a number separates numbers, so "6 10" and "6,10" both give 6 and 10.
// Callers choose the meaning by how many came out.
std::vector<float> Element::numbers(std::string_view name) const
{
    std::vector<float> result;
    const std::string_view value = text(name);
    const char *at = value.data(), *end = at + value.size();
    while (at < end) {
        float number = 0;
        const auto [next, error] = std::from_chars(at, end, number);
        if (error == std::errc()) result.push_back(number);
        // Where no number starts, `next` equals `at`; the step of one character keeps the loop
        // from standing still.
        at = next == at ? at + 1 : next;
    }
    return result;
}

namespace {

// ---- From text to elements: styles give defaults, defined elements are replaced by what they stand for.

using Frames = std::map<std::string, Element, std::less<>>;

// What all layouts have in common: for a style its attributes, for a frame the element that
// replaces a use of its name.
struct Shared {
    std::map<std::string, std::vector<std::pair<std::string, std::string>>, std::less<>> styles;
    Frames frames;
};

// Null marks a text that couldn't be parsed, so it isn't tried again until forgetFiles(). Layouts
// in use hold their own share of the element and outlive the entry.
std::map<std::string, std::shared_ptr<const Element>, std::less<>> parsed; // by the file's name, or the text itself
std::optional<Shared> look; // from shared.ccbi
// Makers registered with define(). create() asks here first, so a game kind can take the place of
// a built-in one.
std::map<std::string, std::function<Ref<Node>(const Element&)>, std::less<>> gameKinds;

// Puts a number in place of each "$n".
void number(Element& element, int n)
{
    // A letter after "$n" means a longer name that filled() resolves later: with n = 3, "item$n"
    // becomes "item3" while "$name" stays. The cast is needed because `isalpha` is undefined for
    // negative values.
    for (auto& [name, value] : element.attributes)
        for (size_t at = value.find("$n"); at != value.npos; at = value.find("$n", at + 1))
            if (at + 2 == value.size() || !std::isalpha(static_cast<unsigned char>(value[at + 2])))
                value.replace(at, 2, std::to_string(n));
    for (auto& child : element.children) number(child, n);
}

// Copies the XML so that nothing refers to the document afterwards, and unrolls each Repeat below
// this element. An inner Repeat is unrolled before the outer one numbers its copies, so "$n"
// inside it is the inner count, and its `from` and `to` must be plain numbers.
Element raw(Xml xml)
{
    Element element{std::string(xml.name()), {}, {}};
    for (const auto& [name, value] : xml.attributes()) element.attributes.emplace_back(name, value);
    for (const Xml child : xml) {
        Element below = raw(child);
        if (below.kind != "Repeat") {
            element.children.push_back(std::move(below));
            continue;
        }
        // Copies come count by count: A and B repeated from 1 to 2 give A1 B1 A2 B2. Without `to`
        // the end is 0 and, as `from` starts at 1, nothing is made.
        for (int n = static_cast<int>(below.number("from", 1)); n <= static_cast<int>(below.number("to")); ++n)
            for (Element copy : below.children) {
                number(copy, n);
                element.children.push_back(std::move(copy));
            }
    }
    return element;
}

// Reads the shared file at the first need. `look` is filled before loading, so a file that yields
// nothing isn't read again with each layout.
const Shared& shared()
{
    if (look) return *look;
    look.emplace();
    const XmlDocument document = XmlDocument::load("ccbfiles/shared.ccbi");
    for (const Xml xml : document.root()) {
        Element element = raw(xml);
        const std::string name(element.text("name"));
        // Without this the style's own name would be handed on as the `name` of elements that use
        // the style, and timelines would find them under it.
        std::erase_if(element.attributes, [](auto& attribute) { return attribute.first == "name"; });
        if (element.kind == "Style") look->styles[name] = std::move(element.attributes);
        else if (!element.children.empty()) look->frames[name] = std::move(element.children.front());
    }
    return *look;
}

// Adds only what the element lacks, so the order of calls is the order of precedence. An unknown
// style changes nothing.
void addDefaults(Element& element, std::string_view style)
{
    const auto found = shared().styles.find(style);
    if (found == shared().styles.end()) return;
    for (const auto& attribute : found->second)
        if (!element.has(attribute.first)) element.attributes.push_back(attribute);
}

// Puts the attributes of `use` where `text` names them: "$title".
std::string filled(std::string text, const Element& use, std::vector<std::string>& taken)
{
    // With title "Shop", "$title!" becomes "Shop!". Dashes belong to names, so "$title-color" asks
    // for `title-color`. The search goes on behind the inserted value, so a "$" inside it stays
    // plain text. A name the use doesn't give becomes empty but still counts as taken.
    for (size_t at = text.find('$'); at != text.npos; at = text.find('$', at)) {
        size_t end = at + 1;
        while (end < text.size() && (std::isalnum(static_cast<unsigned char>(text[end])) || text[end] == '-')) ++end;
        const std::string name = text.substr(at + 1, end - at - 1);
        const std::string value(use.text(name));
        taken.push_back(name);
        text.replace(at, end - at, value);
        at += value.size();
    }
    return text;
}

// What a defined element looks like where it is used: `<Content/>` is what the use contains, and elements with an
// empty `if` are left out.
void instantiate(const Element& model, const Element& use, Element& into, std::vector<std::string>& taken)
{
    into.kind = model.kind;
    for (const auto& [name, value] : model.attributes) {
        std::string text = filled(value, use, taken);
        // An attribute that only became empty by filling is dropped, so a style can still supply
        // it later; one that the model itself writes as empty is kept.
        if (!text.empty() || value.empty()) into.attributes.emplace_back(name, std::move(text));
    }
    for (const auto& child : model.children) {
        if (child.kind == "Content") {
            // The contents go in as they are, without filling their "$" names from this use;
            // expand() reaches them later as children of the finished element.
            into.children.insert(into.children.end(), use.children.begin(), use.children.end());
            taken.push_back("Content");
            continue;
        }
        // The test also records the names in `taken`, so an attribute that only decides about a
        // part isn't copied to the outermost element as well.
        if (child.has("if") && filled(std::string(child.text("if")), use, taken).empty()) continue;
        instantiate(child, use, into.children.emplace_back(), taken);
    }
}

// `own`: the frames that the file defines for itself.
void expand(Element& element, const Frames& own, int depth = 0)
{
    // A copy, because addDefaults() may grow the attribute list and so move the text that a view
    // would point to.
    const std::string styles(element.text("style"));
    for (size_t at = 0; at < styles.size();) {
        const size_t end = std::min(styles.find(' ', at), styles.size());
        addDefaults(element, std::string_view(styles).substr(at, end - at));
        at = end + 1;
    }
    // The style named after the kind comes last and is therefore the weakest: the element's own
    // attributes win, then its listed styles from left to right.
    addDefaults(element, element.kind);

    // A definition in the file itself wins over a shared one of the same name.
    auto found = own.find(element.kind);
    if (found == own.end()) found = shared().frames.find(element.kind);
    // The limit ends definitions that contain themselves. `depth` grows with nesting as well as
    // with each replacement, so a defined element thirty levels down stays as it is.
    if (found != shared().frames.end() && depth < 30) {
        Element whole;
        // The styles of the use are already merged into its attributes. Handing `style` on would
        // replace the style that the definition gives its own outermost element.
        std::vector<std::string> taken{"style"};
        instantiate(found->second, element, whole, taken);
        // What the definition didn't ask for belongs to its outermost element.
        if (!std::ranges::count(taken, "Content"))
            whole.children.insert(whole.children.end(), element.children.begin(), element.children.end());
        for (const auto& [name, value] : element.attributes)
            if (!std::ranges::count(taken, name)) {
                // The use overrides the definition: a width of 200 at the use replaces a width of
                // 100 in the model, unless the model took `width` itself through "$width".
                std::erase_if(whole.attributes, [&](auto& attribute) { return attribute.first == name; });
                whole.attributes.emplace_back(name, value);
            }
        element = std::move(whole);
        // Expanded once more, since the outermost element of a definition may be a defined element
        // too, and its styles and children haven't been looked at yet.
        return expand(element, own, depth + 1);
    }
    for (auto& child : element.children) expand(child, own, depth + 1);
}

// Gives null for a document without a root. Only definitions directly below the root are
// collected, and of two with the same name the later one counts.
std::shared_ptr<const Element> parse(const XmlDocument& document)
{
    if (!document.root()) return nullptr;
    auto element = std::make_shared<Element>(raw(document.root()));
    Frames own;
    std::erase_if(element->children, [&](Element& child) {
        if (child.kind != "Define" || child.children.empty()) return false;
        own[std::string(child.text("name"))] = std::move(child.children.front());
        return true;
    });
    // Timelines stay at the outermost element, also where that is a frame with room for contents.
    const auto firstTimeline =
        std::ranges::stable_partition(element->children, [](auto& child) { return child.kind != "Timeline"; }).begin();
    // Timelines are taken out before expanding and put back after it, so styles and definitions
    // don't touch their steps and buildAll() finds them among the root's children.
    const std::vector<Element> timelines(firstTimeline, element->children.end());
    element->children.erase(firstTimeline, element->children.end());
    expand(*element, own);
    element->children.insert(element->children.end(), timelines.begin(), timelines.end());
    return element;
}

// ---- From elements to nodes.

enum class Flow { Column, Row, Canvas };

// One node with its element and what the layout has worked out about it. The element isn't owned:
// it belongs to the tree that File keeps alive.
struct Box {
    const Element* element;
    Ref<Node> node;
    Flow flow = Flow::Canvas;
    // Kept because fit() overwrites the node's size; measuring from that would make an earlier
    // result the new starting point.
    Size own;     // as it was made
    Size natural; // what it needs
    std::vector<Box> children;
    // Takes the box out of measuring and placing, see present(). Set by leaveOutSpare() and,
    // before a second placing, from the node's visibility.
    bool leftOut = false;
};

// "10" all around, "6 10" above and below, then the sides, or "top right bottom left".
struct Edges {
    float top = 0, right = 0, bottom = 0, left = 0;
};

// A count of numbers that isn't listed, such as three, gives no padding.
Edges padding(const Element& element)
{
    const auto n = element.numbers("pad");
    switch (n.size()) {
    case 1: return {n[0], n[0], n[0], n[0]};
    case 2: return {n[0], n[1], n[0], n[1]};
    case 4: return {n[0], n[1], n[2], n[3]};
    default: return {};
    }
}

// Reads the same order as `pad` but returns another: "6 10" becomes {10, 10, 6, 6} and "1 2 3 4"
// becomes {4, 2, 1, 3}.
ScaleNine::Insets insets(const Element& element, std::string_view name = "insets")
{
    const auto n = element.numbers(name);
    if (n.size() == 1) return {n[0], n[0], n[0], n[0]};
    if (n.size() == 2) return {n[1], n[1], n[0], n[0]};
    if (n.size() == 4) return {n[3], n[1], n[0], n[2]};
    return {};
}

// Serves both directions: Left stands for the start of a line and Right for its end, so "top" and
// "left" are the same here. Other words, "fill" among them, give `otherwise`.
Align alignment(std::string_view text, Align otherwise)
{
    if (text == "left" || text == "top") return Align::Left;
    if (text == "right" || text == "bottom") return Align::Right;
    return text == "center" ? Align::Center : otherwise;
}

Ref<Node> label(const Element& element)
{
    auto label = make<Label>(element.text("text"), element.number("size", 12),
                             element.has("font") ? element.text("font") : "text");
    const Align align = alignment(element.text("halign"), Align::Left);
    label->setAlign(align);
    // The anchor follows the alignment, so the aligned edge of the text stays where it is when the
    // text gets longer or shorter.
    label->setAnchor({align == Align::Left ? 0 : align == Align::Right ? 1 : 0.5f, 0.5f});
    if (element.has("outline")) label->setOutline(Color::parse(element.text("outline")), element.number("outline-width", 1));
    return label;
}

// A stretched picture where a size or insets ask for one, else the picture as it is.
Ref<Node> plate(const Element& element, std::string_view picture)
{
    // Only `insets` decides this; an element with just a width still gets a plain Sprite.
    if (element.has("insets")) return make<ScaleNine>(picture, insets(element));
    return make<Sprite>(picture);
}

Ref<Node> button(const Element& element)
{
    auto button = make<Button>();
    // Each table pairs an attribute with the state it dresses. States without an attribute aren't
    // set here and keep what Button gives them.
    constexpr std::pair<const char*, Button::State> looks[] = {
        {"picture", Button::Normal}, {"selected", Button::Selected}, {"disabled", Button::Disabled}};
    for (const auto& [name, state] : looks)
        if (element.has(name)) button->setLook(state, plate(element, element.text(name)));
    constexpr std::pair<const char*, Button::State> titles[] = {{"title", Button::Normal},
                                                                {"selected-title", Button::Selected},
                                                                {"disabled-title", Button::Disabled}};
    for (const auto& [name, state] : titles)
        if (element.has(name)) button->setTitle(element.text(name), state);
    constexpr std::pair<const char*, Button::State> colors[] = {{"title-color", Button::Normal},
                                                                {"selected-color", Button::Selected},
                                                                {"disabled-color", Button::Disabled}};
    for (const auto& [name, state] : colors)
        if (element.has(name)) button->setTitleColor(Color::parse(element.text(name)), state);
    button->title()->setFont(element.has("font") ? element.text("font") : "bold", element.number("size", 12));
    button->titleLift = element.number("title-lift");
    button->sound = element.text("sound");
    button->shrinks = element.flag("shrinks", true);
    button->setEnabled(element.flag("enabled", true));
    return button;
}

Ref<Node> edit(const Element& element)
{
    auto edit = make<EditBox>();
    for (Label* label : {edit->label(), edit->placeholder()})
        label->setFont(element.has("font") ? element.text("font") : "text", element.number("size", 13));
    edit->label()->setAlign(alignment(element.text("halign"), Align::Left));
    // The same `color` is applied a second time by applyCommon(), there to the edit box itself.
    edit->label()->setColor(Color::parse(element.has("color") ? element.text("color") : "#fbeecb"));
    edit->setPlaceholder(element.text("placeholder"));
    edit->setPassword(element.flag("password"));
    edit->maxLength = static_cast<size_t>(element.number("max"));
    return edit;
}

Ref<Node> list(const Element& element)
{
    auto list = make<List>();
    // A zero or negative number of columns becomes 1.
    list->columns = std::max(1, static_cast<int>(element.number("columns", 1)));
    list->gap = element.number("gap");
    list->fromBottom = element.flag("from-bottom");
    return list;
}

Ref<Node> particles(const Element& element)
{
    Particles::Manner manner;
    // Each field's own default serves as `otherwise`, so an attribute that is left out keeps the
    // value Manner starts with.
    const std::pair<const char*, float*> values[] = {
        {"amount", &manner.amount},   {"life", &manner.life},       {"duration", &manner.duration},
        {"speed", &manner.speed},     {"angle", &manner.angle},     {"spread", &manner.spread},
        {"gravity", &manner.gravity}, {"from", &manner.startScale}, {"to", &manner.endScale}};
    for (const auto& [name, value] : values) *value = element.number(name, *value);
    manner.additive = element.flag("additive", true);
    auto particles = make<Particles>(element.text("picture"), manner);
    if (!element.flag("starts", true)) particles->stopEmitting();
    return particles;
}

// Makes the bare node for one element; attributes common to all kinds follow in applyCommon(),
// children in build().
Ref<Node> create(const Element& element)
{
    if (const auto own = gameKinds.find(element.kind); own != gameKinds.end()) return own->second(element);
    const std::string& kind = element.kind;
    const std::string_view picture = element.text("picture");
    if (kind == "Label") return label(element);
    if (kind == "Button") return button(element);
    if (kind == "Menu") return make<Menu>();
    if (kind == "Picture") return make<Sprite>(picture);
    if (kind == "Bar") return make<ProgressBar>(picture, insets(element));
    if (kind == "Edit") return edit(element);
    if (kind == "Scroll") return make<ScrollView>();
    if (kind == "List") return list(element);
    if (kind == "Particles") return particles(element);
    if (kind == "Color") {
        auto layer = make<ColorLayer>();
        // With its anchor respected and at the corner, the layer is positioned by fit() like other
        // boxes.
        layer->setIgnoresAnchor(false);
        layer->setAnchor({0, 0});
        return layer;
    }
    if (kind == "Layer" || kind == "Screen") return make<Layer>();
    // An unknown kind is only logged and still gives a node, so its children and the rest of the
    // layout are built.
    if (kind != "Node" && kind != "Column" && kind != "Row" && kind != "Canvas" && kind != "Space" && kind != "Frame")
        logError("no kind of element is called {}", kind);
    if (picture.empty()) return make<Node>();
    auto frame = make<ScaleNine>(picture, insets(element));
    // On a canvas `x` and `y` mean the anchor's place, so for a framed box they mean the lower
    // left corner unless the element brings its own `anchor`.
    frame->setAnchor({0, 0});
    return frame;
}

// Runs after create(), so what is set here wins over what the kind has set. Attributes asked with
// `has` leave the kind's own value when missing, while tag, tutorial, visible and blocks are
// written each time. `scale` isn't here because fit() has to set it after sizing.
void applyCommon(const Element& element, Node& node)
{
    node.tag = static_cast<int>(element.number("tag", -1));
    node.tutorial = static_cast<int>(element.number("tutorial"));
    if (element.has("z")) node.setZ(static_cast<int>(element.number("z")));
    if (element.has("color")) node.setColor(Color::parse(element.text("color")));
    if (element.has("opacity")) node.setOpacity(static_cast<int>(element.number("opacity")));
    if (element.has("rotation")) node.setRotation(element.number("rotation"));
    if (const auto anchor = element.numbers("anchor"); anchor.size() == 2) node.setAnchor({anchor[0], anchor[1]});
    node.setVisible(element.flag("visible", true));
    if (element.flag("clip")) node.setClips(true);
    node.touch.blocks = element.flag("blocks");
    if (auto* scroll = dynamic_cast<ScrollView*>(&node)) {
        scroll->setDirection(element.text("direction") == "horizontal" ? Direction::Horizontal
                             : element.text("direction") == "both"     ? Direction::Both
                                                                       : Direction::Vertical);
        scroll->bounces = element.flag("bounces", true);
    }
}

// Builds a node with everything below it. The box keeps the address of `element`, which therefore
// must stay where it is as long as the box lives.
Box build(const Element& element)
{
    Box box{&element, create(element), Flow::Canvas, {}, {}, {}};
    box.own = box.node->size();
    const std::string& kind = element.kind;
    if (kind == "Column" || kind == "Screen") box.flow = Flow::Column;
    if (kind == "Row") box.flow = Flow::Row;
    // Must come before the flow of a scroll view is chosen, since it sets the direction that is
    // read below. A view that scrolls both ways is laid out as a column.
    applyCommon(element, *box.node);
    const auto* scroll = dynamic_cast<ScrollView*>(box.node.get());
    if (scroll) box.flow = scroll->direction() == Direction::Horizontal ? Flow::Row : Flow::Column;
    for (const auto& child : element.children) {
        // Timelines make no node; buildAll() reads them from the elements.
        if (child.kind == "Timeline") continue;
        Box& below = box.children.emplace_back(build(child));
        (scroll ? scroll->container() : box.node.get())->add(below.node);
    }
    return box;
}

// Having the attribute is enough to grow; its number is the child's weight among those that grow.
bool grows(const Box& box) { return box.element->has("grow"); }

// A lazy view: it tests `leftOut` while it is walked, so a call after leaveOutSpare() already
// skips what was taken out. It refers to `box` and mustn't outlive it.
auto present(Box& box)
{
    return box.children | std::views::filter([](const Box& child) { return !child.leftOut; });
}

// Gaps lie only between children: three with a gap of 10 need 20, a single one needs none.
float gaps(Box& box)
{
    const auto count = std::ranges::distance(present(box));
    return count > 1 ? box.element->number("gap") * static_cast<float>(count - 1) : 0;
}

Size measure(Box& box, float room);

// How much room the content takes when it may be `room` wide (0 = as it likes).
Size measureContent(Box& box, float room)
{
    const Element& element = *box.element;
    const Edges pad = padding(element);
    const float inner = std::max(0.f, room - pad.left - pad.right);

    // A sprite is asked anew because its picture may have changed, and fit() scales it instead of
    // resizing it. Others start from the size they were made with.
    Size content = dynamic_cast<Sprite*>(box.node.get()) ? box.node->size() : box.own;
    if (auto* label = dynamic_cast<Label*>(box.node.get())) {
        if (element.flag("wrap")) label->setBox({room, 0});
        content = label->size();
    } else if (box.flow == Flow::Column) {
        content = {};
        for (Box& child : present(box)) {
            child.natural = measure(child, inner);
            content.width = std::max(content.width, child.natural.width);
            content.height += child.natural.height;
        }
        content.height += gaps(box);
    } else if (box.flow == Flow::Row) {
        // Children that don't grow are measured first, the others then with their share of the
        // rest, because a wrapped text needs its width to know its height. With 310 of room, a gap
        // of 10, one child of 90 and two growing by 1 and 3, 200 are left and they get 50 and 150.
        content = {gaps(box), 0};
        float growth = 0;
        for (Box& child : present(box)) {
            if (grows(child)) {
                growth += child.element->number("grow", 1);
                continue;
            }
            child.natural = measure(child, 0);
            content.width += child.natural.width;
        }
        const float left = std::max(0.f, inner - content.width);
        for (Box& child : present(box)) {
            if (grows(child)) {
                child.natural = measure(child, left * child.element->number("grow", 1) / growth);
                content.width += child.natural.width;
            }
            content.height = std::max(content.height, child.natural.height);
        }
    } else {
        // Children of a canvas are measured for their own placing but don't enlarge it: without a
        // width or height it keeps the size it was made with, and padding isn't added either.
        for (Box& child : present(box)) child.natural = measure(child, 0);
    }
    if (box.flow == Flow::Canvas) return content;
    return {content.width + pad.left + pad.right, content.height + pad.top + pad.bottom};
}

// How large a box wants to be.
Size measure(Box& box, float room)
{
    const Element& element = *box.element;
    // Two given lengths are taken as they are, a single one scales a picture: 100 by 50 with a
    // width of 60 becomes 60 by 30.
    const bool fixedWidth = element.has("width"), fixedHeight = element.has("height");
    // A negative width counts back from the design width: -40 on a stage 480 wide is 440. For
    // heights there is no such rule.
    const float width = element.number("width") + (element.number("width") < 0 ? director::designSize().width : 0);
    const float height = element.number("height");
    // A width of its own replaces the room offered from outside, so texts inside wrap at the width
    // the box will really have.
    const Size content = measureContent(box, width > 0 ? width : room);
    // A picture with one length keeps its proportions.
    if (fixedWidth != fixedHeight && dynamic_cast<Sprite*>(box.node.get()) && content.width > 0 && content.height > 0)
        return fixedWidth ? Size{width, content.height * width / content.width}
                          : Size{content.width * height / content.height, height};
    return {fixedWidth ? width : content.width, fixedHeight ? height : content.height};
}

void place(Box& box, const Rect& where);

// Gives a node its size, and its anchor the place that belongs to it in the rectangle.
void fit(Box& box, const Rect& where)
{
    const Element& element = *box.element;
    Node& node = *box.node;
    const Size size{where.width, where.height};
    if (auto* label = dynamic_cast<Label*>(&node)) {
        const bool limited = element.has("width") || where.width != box.natural.width;
        // The label gets a limit instead of a size. 0 means none: either it stands in exactly the
        // width it measured, or wrapping already keeps it inside.
        label->room = limited && !element.flag("wrap") ? where.width : 0;
        node.setPosition(where.x + node.anchor().x * where.width, where.y + node.anchor().y * where.height);
        return;
    }
    // A sprite is scaled only if the element gives a width or height; otherwise the picture keeps
    // its size even in a larger rectangle. The test for a size above 0 guards the divisions.
    if (!dynamic_cast<Sprite*>(&node)) {
        node.setSize(size);
    } else if (node.size().width > 0 && node.size().height > 0 && (element.has("width") || element.has("height"))) {
        node.setScaleX(size.width / node.size().width); // it keeps its picture's size
        node.setScaleY(size.height / node.size().height);
    }
    if (node.ignoresAnchor()) node.setPosition(where.x, where.y);
    else node.setPosition(where.x + node.anchor().x * where.width, where.y + node.anchor().y * where.height);
    // Happens at each placing, so again() puts the layout's scale back over one that was set in
    // the meantime.
    if (element.has("scale")) node.setScale(element.number("scale", 1));
}

// Things stand in the middle of a line, boxes take all of it.
bool fillsLine(const Box& box)
{
    // Kinds that aren't listed count as boxes, also those registered by the game.
    constexpr std::string_view things[] = {"Picture", "Label", "Button", "Edit", "Bar", "Particles"};
    return !std::ranges::count(things, box.element->kind);
}

// What is spare goes where the line is too short for all.
void leaveOutSpare(Box& box, float length, bool down)
{
    // Needs the sizes from measure(). All spare children go at once, not just as many as needed:
    // three of 40 in a length of 100 want 120, and if two are spare, both go.
    float wanted = gaps(box);
    for (const Box& child : present(box)) wanted += down ? child.natural.height : child.natural.width;
    if (wanted <= length) return;
    for (Box& child : box.children)
        if (child.element->flag("spare")) {
            child.leftOut = true;
            // `leftOut` only concerns the layout; hiding the node keeps it from being drawn at its
            // old place. leaveOutHidden() shows it again before the next try.
            child.node->setVisible(false);
        }
}

// Children one after the other; those that grow share what is left, others keep their size.
void placeInLine(Box& box, const Rect& inner)
{
    const Element& element = *box.element;
    const bool down = box.flow == Flow::Column;
    // Has to come first, because the gaps, the weights and the number of children below count only
    // those that remain.
    leaveOutSpare(box, down ? inner.height : inner.width, down);
    const float gap = element.number("gap"), length = down ? inner.height : inner.width;
    float used = gaps(box), growth = 0;
    for (const Box& child : present(box)) {
        if (grows(child)) growth += child.element->number("grow", 1);
        else used += down ? child.natural.height : child.natural.width;
    }
    // Negative when the children are too long for the line. Centered ones then stick out equally
    // on both sides: with -20 the first starts at -10.
    const float left = length - used;
    const std::string_view justify = element.text("justify");
    float at = 0, between = gap;
    if (growth == 0 && justify == "center") at = left / 2;
    if (growth == 0 && justify == "end") at = left;
    // Three children of 40 with a gap of 10 in a length of 200 leave 60, so each gap becomes 40
    // and the last child ends at the edge. `justify` has no effect once a child grows, since
    // nothing is left then.
    if (const auto count = std::ranges::distance(present(box)); growth == 0 && justify == "spread" && count > 1)
        between += left / static_cast<float>(count - 1);

    for (Box& child : present(box)) {
        const float main = grows(child) ? std::max(0.f, left) * child.element->number("grow", 1) / growth
                                        : down ? child.natural.height : child.natural.width;
        // The child's own `align` wins over the line's `items`, and the kind decides where both
        // are silent.
        std::string_view align = child.element->text("align");
        if (align.empty()) align = element.text("items");
        if (align.empty()) align = fillsLine(child) ? "fill" : "center";
        const float room = down ? inner.width : inner.height;
        float cross = down ? child.natural.width : child.natural.height;
        const bool fixed = child.element->has(down ? "width" : "height");
        // A child with a fixed length across the line can't be stretched; "fill" then reads as
        // center in alignment() below.
        if (align == "fill" && !fixed) cross = room;
        // Labels in a column have the whole line to stand in.
        const bool label = down && !fixed && child.element->kind == "Label";
        const Align side = alignment(align, Align::Center);
        if (label) {
            cross = room;
            // Without `halign` the side chosen for the line also becomes the side of the text. The
            // cast relies on kind Label giving a Label, so a maker registered under that name must
            // return one too.
            if (!child.element->has("halign")) {
                static_cast<Label*>(child.node.get())->setAlign(side);
                child.node->setAnchor({side == Align::Left ? 0 : side == Align::Right ? 1 : 0.5f, 0.5f});
            }
        }
        const float share = side == Align::Left ? 0 : side == Align::Right ? 1 : 0.5f;
        const float aside = (room - cross) * share;
        // Places count from the top while y grows upward: in a height of 100 with a gap of 10, a
        // child of 30 stands at y 70 and the next, 20 high, at y 40.
        if (down) place(child, {inner.x + aside, inner.top() - at - main, cross, main});
        else place(child, {inner.x + at, inner.top() - aside - cross, main, cross});
        at += main + between;
    }
}

// Children at fixed places: `x` and `y` are their anchor's, counted upward; `left`, `right`, `top` and `bottom` keep
// them to their edges, two opposite ones stretch them. What says nothing stands in the middle.
void placeOnCanvas(Box& box, const Rect& inner)
{
    for (Box& child : present(box)) {
        const Element& element = *child.element;
        const bool fill = element.flag("fill");
        // One rule for both directions, giving start and length. Stretching comes first, then the
        // anchor's place, then a single edge, then the middle. In a room of 200, left 10 and right
        // 20 give a start of 10 and a length of 170; `fill` does the same with missing edges as 0.
        const auto along = [&](const char* at, const char* before, const char* after, float start, float room,
                               float natural, float anchor) -> std::pair<float, float> {
            if (fill || (element.has(before) && element.has(after))) {
                const float from = element.number(before);
                return {start + from, room - from - element.number(after)};
            }
            if (element.has(at)) return {start + element.number(at) - anchor * natural, natural};
            if (element.has(before)) return {start + element.number(before), natural};
            if (element.has(after)) return {start + room - element.number(after) - natural, natural};
            return {start + (room - natural) / 2, natural};
        };
        const Point anchor = child.node->ignoresAnchor() ? Point{} : child.node->anchor();
        const auto [x, width] = along("x", "left", "right", inner.x, inner.width, child.natural.width, anchor.x);
        // Width is settled before height because a stretched width can change the height, which
        // the next step uses.
        if (width != child.natural.width) child.natural = measure(child, width); // its text wraps anew
        const auto [y, height] = along("y", "bottom", "top", inner.y, inner.height, child.natural.height, anchor.y);
        place(child, {x, y, width, height});
    }
}

// The content of a scroll view is as long as it needs to be; the reader keeps his place.
Size unroll(Box& box, ScrollView& scroll)
{
    // Needs the view's final size, so fit() or shrink() must have run. The content is measured
    // again because that width can differ from the one measured before.
    const Size view = scroll.size(), content = measureContent(box, view.width);
    // The distance to the lowest offset is taken before the content changes and added to the new
    // lowest one after: at -150 with a lowest of -200 it is 50, and if the lowest becomes -300 the
    // view goes to -250, within what limited() allows.
    const float place = scroll.offset().y - scroll.lowestOffset().y;
    const bool across = box.flow == Flow::Row;
    scroll.setContentSize({across ? content.width : view.width, across ? view.height : content.height});
    scroll.container()->setPosition(scroll.limited({scroll.offset().x, scroll.lowestOffset().y + place}));
    return scroll.contentSize();
}

// Keeps its own size, and is drawn smaller where there is less room.
Rect shrink(Box& box, const Rect& where)
{
    const Size own = box.natural;
    // The 1 keeps it from being enlarged. A box of 200 by 100 in a room of 100 by 80 gets the
    // smaller of 0.5 and 0.8, so it is drawn 100 by 50 in the middle.
    const float scale = std::min({1.f, where.width / own.width, where.height / own.height});
    box.node->setSize(own);
    box.node->setScale(scale);
    const Point anchor = box.node->anchor();
    box.node->setPosition(where.x + where.width / 2 + (anchor.x - 0.5f) * own.width * scale,
                          where.y + where.height / 2 + (anchor.y - 0.5f) * own.height * scale);
    // The children are laid out in the unscaled size; the node's scale makes them smaller together
    // with it.
    return {0, 0, own.width, own.height};
}

void place(Box& box, const Rect& room)
{
    const bool fits = box.element->flag("fit");
    const Rect where = fits ? shrink(box, room) : room;
    if (!fits) fit(box, where);
    Size size{where.width, where.height};
    // A scroll view without children in the layout keeps the content size it has.
    if (auto* scroll = dynamic_cast<ScrollView*>(box.node.get()); scroll && !box.children.empty())
        size = unroll(box, *scroll);
    const Edges pad = padding(*box.element);
    // Children count from their parent's lower left corner, so the position of `where` plays no
    // part here, and the bottom padding is the start upward.
    const Rect inner{pad.left, pad.bottom, size.width - pad.left - pad.right, size.height - pad.top - pad.bottom};
    if (box.flow == Flow::Canvas) placeOnCanvas(box, inner);
    else placeInLine(box, inner);
}

// ---- Names: what the owner binds, and what timelines move.

using Names = std::vector<std::pair<std::string_view, Node*>>;

// Goes through the boxes in the order of the layout, a parent before its children. A node is known
// by its `member` as well as its `name`; the views in `names` point into the elements and are good
// only while those live.
void tell(const Box& box, Owner* owner, Names& names)
{
    const Element& element = *box.element;
    if (element.has("member")) names.emplace_back(element.text("member"), box.node.get());
    if (element.has("name")) names.emplace_back(element.text("name"), box.node.get());
    if (owner && element.has("member")) owner->assignMember(element.text("member"), *box.node);
    if (auto* button = dynamic_cast<Button*>(box.node.get()); button && owner && element.has("click"))
        button->onClick = owner->resolveSelector(element.text("click"));
    for (const auto& child : box.children) tell(child, owner, names);
}

Timelines::Timeline timeline(const Element& element, const Names& names)
{
    using Property = Timelines::Property;
    Timelines::Timeline result{std::string(element.text("name")), {}, 0, element.flag("loop")};
    for (const auto& step : element.children) {
        // Of several nodes with the same name the first one is moved. A Wait names no node and so
        // ends up in the branch below, where it only makes the timeline longer.
        const auto named = std::ranges::find(names, step.text("node"), &Names::value_type::first);
        if (named == names.end()) {
            if (step.kind != "Wait") logError("timeline {}: no node {}", result.name, step.text("node"));
            result.seconds = std::max(result.seconds, step.number("start") + step.number("seconds"));
            continue;
        }
        Node& node = *named->second;
        const auto from = step.numbers("from"), to = step.numbers("to");
        const auto value = [](const std::vector<float>& numbers, size_t index, float otherwise) {
            return index < numbers.size() ? numbers[index] : otherwise;
        };
        // `index` picks the number to use from `from` and `to`, and `rest` stands in where that
        // number is missing, so a Fade with only `to` starts from the node's present opacity.
        const auto add = [&](Property property, size_t index, float rest) {
            Timelines::Track track{&node, property, step.number("start"), step.number("seconds"), {}, {}, {}, {}, {}};
            track.from = {value(from, index, rest), value(from, 1, 0)};
            track.to = {value(to, index, rest), value(to, 1, 0)};
            track.tintFrom = step.has("from") ? Color::parse(step.text("from")) : node.color();
            track.tintTo = step.has("to") ? Color::parse(step.text("to")) : node.color();
            track.picture = step.text("picture");
            result.tracks.push_back(std::move(track));
        };
        if (step.kind == "Move") add(Property::Move, 0, 0);
        else if (step.kind == "Scale") {
            add(Property::ScaleX, 0, node.scaleX());
            // One number scales both directions alike; as soon as `from` or `to` has two, the
            // second is for the height: "1.2" gives 1.2 twice, "1 2" gives 1 and 2.
            add(Property::ScaleY, from.size() > 1 || to.size() > 1 ? 1 : 0, node.scaleY());
        } else if (step.kind == "Rotate") add(Property::Rotate, 0, node.rotation());
        else if (step.kind == "Fade") add(Property::Fade, 0, float(node.opacity()));
        else if (step.kind == "Tint") add(Property::Tint, 0, 0);
        else if (step.kind == "Show") add(Property::Visible, 0, 1), result.tracks.back().from.x = 0;
        else if (step.kind == "Hide") add(Property::Visible, 0, 0), result.tracks.back().from.x = 1;
        else if (step.kind == "Picture") add(Property::Picture, 0, 0);
        else logError("timeline {}: no step is called {}", result.name, step.kind);
    }
    return result;
}

// Keeps the boxes after reading, so the same nodes can be measured and placed again when their
// content or visibility has changed.
class File : public Arrangement
{
public:
    explicit File(std::shared_ptr<const Element> element) : m_element(std::move(element)), m_box(build(*m_element)) {}

    void place()
    {
        const bool screen = m_element->kind == "Screen";
        const Size stage = director::designSize();
        // Measuring fills in the sizes that placing reads, so it comes first each time. Only a
        // Screen is offered a width, and it takes the whole stage whatever it measured.
        Size size = measure(m_box, screen ? stage.width : 0);
        if (screen) size = stage;
        // The content's lower left corner, or its middle, stands on the root's own origin.
        const bool centered = m_element->text("origin") == "center";
        layout::place(m_box, centered ? Rect{-size.width / 2, -size.height / 2, size.width, size.height}
                                      : Rect{0, 0, size.width, size.height});
    }

    // Nodes that are hidden by now give up their place, and those shown again get it back.
    void again() override
    {
        leaveOutHidden(m_box);
        place();
    }

    Node* root() const override { return m_box.node; }
    const Box& box() const { return m_box; }

private:
    static void leaveOutHidden(Box& box)
    {
        for (auto& child : box.children) {
            // Spare children are shown first so that leaveOutSpare() decides afresh for the
            // present room. Their visibility thus belongs to the layout, and hiding one by hand
            // doesn't last beyond this.
            if (child.element->flag("spare")) child.node->setVisible(true);
            child.leftOut = !child.node->visible();
            leaveOutHidden(child);
        }
    }

    // Must stay above `m_box`: members are initialized in the order of declaration, and the boxes
    // are built from this element.
    std::shared_ptr<const Element> m_element;
    Box m_box;
};

// Gives an empty Reading for null, which stands for a text that couldn't be parsed.
Reading buildAll(const std::shared_ptr<const Element>& element, Owner* owner)
{
    if (!element) return {};
    const auto file = std::make_shared<File>(element);
    // Placed before the timelines are read, because timeline() takes missing values, such as the
    // scale, from the nodes as they stand.
    file->place();

    const Ref<Node>& root = file->box().node;
    Reading reading{root, make<Timelines>(root), file, true};
    Names names;
    tell(file->box(), owner, names);
    for (const auto& child : element->children)
        if (child.kind == "Timeline") reading.timelines->add(timeline(child, names));
    // Only after the loop, when all timelines have been added and can be found by name.
    if (element->has("autoplay")) reading.timelines->play(element->text("autoplay"));
    return reading;
}

}

Reading read(std::string_view file, Owner* owner)
{
    std::string name(file);
    // "shop" and "shop.ccbi" thus share one entry in the cache.
    if (!name.ends_with(".ccbi")) name += ".ccbi";
    auto found = parsed.find(name);
    if (found == parsed.end()) {
        // A missing file isn't remembered and is looked for again next time, whereas a broken one
        // stays in the cache as null and is reported once.
        if (!files::exists(name)) {
            logError("no layout {}", name);
            return {};
        }
        found = parsed.emplace(name, parse(XmlDocument::load(name))).first;
        if (!found->second) logError("layout {} is broken", name);
    }
    Reading reading = buildAll(found->second, owner);
    // Set for a broken file too: it was there, only the rest of the Reading is empty.
    reading.found = true;
    return reading;
}

// The whole text is the key, so each different text stays in memory until forgetFiles(). Text made
// anew with changing values is better kept out of here.
Reading readText(std::string_view text, Owner* owner)
{
    auto found = parsed.find(text);
    if (found == parsed.end())
        found = parsed.emplace(std::string(text), parse(XmlDocument::parse(std::string(text)))).first;
    return buildAll(found->second, owner);
}

// A later maker replaces an earlier one for layouts read from then on, cached ones included, since
// kinds are looked up while building. A defined element of the same name still goes first, as
// expand() has replaced it by then.
void define(std::string_view kind, std::function<Ref<Node>(const Element&)> make)
{
    gameKinds[std::string(kind)] = std::move(make);
}

// Both have to go together: cached elements already contain the shared styles and frames, so
// clearing only `look` would leave them with the old ones. The game's kinds stay registered.
void forgetFiles()
{
    parsed.clear();
    look.reset();
}

}
