/*
 * Makes the node for an element of a layout. create() looks the kind up in a table of functions,
 * lets the one it finds build the node from the attributes this kind knows, and then sets what all
 * kinds have in common. That step comes last, so an anchor given in the layout replaces the one a
 * kind has chosen. Children are not made here: Box adds them, and reads size, scale and direction
 * from the finished node.
 */
#include "engine/layout/Kinds.h"

#include "engine/Log.h"
#include "engine/layout/Element.h"
#include "engine/nodes/Button.h"
#include "engine/nodes/EditBox.h"
#include "engine/nodes/List.h"
#include "engine/nodes/Particles.h"

#include <map>

namespace layout {

// The anchor moves to the same side, so on a canvas the "x" of a label is the edge it is aligned
// to: aligned right, it ends there. Box::across() calls this too, for texts in a column without
// "halign".
void alignText(Label& label, Align side)
{
    label.setAlign(side);
    label.setAnchor({share(side), 0.5f});
}

namespace {

Ref<Node> space(const Element& element)
{
    if (!element.has("picture")) return make<Node>();
    auto plate = make<ScaleNine>(element.text("picture"), element.edges("insets"));
    // With the anchor set to zero below, "x" and "y" on a canvas give the plate's lower left
    // corner.
    plate->setAnchor({0, 0});
    return plate;
}

Ref<Node> label(const Element& element)
{
    auto label = make<Label>(element.text("text"), element.number("size", 12), element.text("font", "text"));
    alignText(*label, alignment(element.text("halign"), Align::Left));
    if (element.has("outline"))
        label->setOutline(Color::parse(element.text("outline")), element.number("outline-width", 1));
    label->setSmallest(element.number("smallest"));
    return label;
}

Ref<Node> button(const Element& element)
{
    auto button = make<Button>();
    constexpr struct {
        Button::State state;
        const char *picture, *title, *color;
    } looks[] = {{Button::Normal, "picture", "title", "title-color"},
                 {Button::Selected, "selected", "selected-title", "selected-color"},
                 {Button::Disabled, "disabled", "disabled-title", "disabled-color"}};
    for (const auto& [state, picture, title, color] : looks) {
        // The same insets serve all three states: with them a picture becomes a ScaleNine, without
        // them it is set as it is. A state without a picture still gets its title, if only an
        // empty one.
        if (element.has(picture) && element.has("insets"))
            button->setLook(state, make<ScaleNine>(element.text(picture), element.edges("insets")));
        else if (element.has(picture))
            button->setPicture(element.text(picture), state);
        button->setTitle(element.text(title), state);
        if (element.has(color)) button->setTitleColor(Color::parse(element.text(color)), state);
    }
    button->title()->setFont(element.text("font", "bold"), element.number("size", 12));
    button->setTitleLift(element.number("title-lift"));
    button->sound = element.text("sound");
    button->shrinks = element.flag("shrinks", true);
    button->setEnabled(element.flag("enabled", true));
    return button;
}

Ref<Node> edit(const Element& element)
{
    auto edit = make<EditBox>();
    for (Label* label : {edit->label(), edit->placeholder()})
        label->setFont(element.text("font", "text"), element.number("size", 13));
    edit->label()->setAlign(alignment(element.text("halign"), Align::Left));
    edit->label()->setColor(Color::parse(element.text("color", "#fbeecb")));
    edit->setPlaceholder(element.text("placeholder"));
    if (element.has("placeholder-color"))
        edit->placeholder()->setColor(Color::parse(element.text("placeholder-color")));
    // Has to come after the label's alignment, which it copies. Without "halign" the placeholder
    // keeps the one it was made with.
    if (element.has("halign")) edit->placeholder()->setAlign(edit->label()->horizontal());
    edit->setWraps(element.flag("wrap"));
    edit->setPassword(element.flag("password"));
    edit->maxLength = size_t(element.number("max", 120)); // nobody types more, but may paste a book
    return edit;
}

// Shared by List and Scroll. The direction must be set before the node is returned, since Box's
// constructor asks for it to choose between row and column.
Ref<Node> scrolling(const Element& element, const Ref<ScrollView>& view)
{
    if (element.text("direction") == "horizontal") view->setDirection(Direction::Horizontal);
    view->bounces = element.flag("bounces", true);
    return view;
}

Ref<Node> list(const Element& element)
{
    auto list = make<List>();
    // At least one column, whatever is written: 0 gives 1, and 2.7 is cut to 2.
    list->columns = std::max(1, int(element.number("columns", 1)));
    list->gap = element.number("gap");
    list->fromBottom = element.flag("from-bottom");
    list->live = element.flag("live");
    list->uneven = element.flag("uneven");
    if (element.has("empty")) list->setEmptyText(element.text("empty"));
    return scrolling(element, list);
}

Ref<Node> picture(const Element& element)
{
    auto sprite = make<Sprite>(element.text("picture"));
    sprite->setAdditive(element.flag("additive"));
    return sprite;
}

Ref<Node> particles(const Element& element)
{
    Particles::Manner manner;
    const std::pair<const char*, float*> values[] = {
        {"amount", &manner.amount},   {"life", &manner.life},       {"duration", &manner.duration},
        {"speed", &manner.speed},     {"angle", &manner.angle},     {"spread", &manner.spread},
        {"gravity", &manner.gravity}, {"from", &manner.startScale}, {"to", &manner.endScale},
        {"spin", &manner.spin}};
    // The value Manner was made with serves as the default, so an attribute that isn't given
    // leaves its field alone. All must be filled in before Particles is made from it.
    for (const auto& [name, value] : values) *value = element.number(name, *value);
    manner.additive = element.flag("additive", true);
    manner.turns = element.flag("turns");
    auto particles = make<Particles>(element.text("picture"), manner);
    if (!element.flag("starts", true)) particles->stopEmitting();
    return particles;
}

// The element isn't needed, as create() sets the colour. The layer has to heed its anchor, because
// Box::placeOnCanvas() takes zero for a node that ignores it, and an "anchor" in the layout would
// have no effect there.
Ref<Node> color(const Element&)
{
    auto layer = make<ColorLayer>();
    layer->setIgnoresAnchor(false);
    layer->setAnchor({0, 0});
    return layer;
}

// These are plain function pointers, so a lambda must return exactly a Ref of Node, not of the
// type it makes. A new kind needs an entry here, and a case in Box's constructor if its children
// are to stand in a line.
const std::map<std::string_view, Ref<Node> (*)(const Element&)> kinds{
    {"Column", space},
    {"Row", space},
    {"Canvas", space},
    {"Node", space},
    {"Space", space},
    {"Screen", [](auto&) -> Ref<Node> { return make<Layer>(); }},
    {"Label", label},
    {"Picture", picture},
    {"Button", button},
    {"Edit", edit},
    {"List", list},
    {"Scroll", [](auto& element) { return scrolling(element, make<ScrollView>()); }},
    {"Bar",
     [](auto& element) -> Ref<Node> {
         return make<ProgressBar>(element.text("picture"), element.edges("insets"));
     }},
    {"Color", color},
    {"Particles", particles},
};

}

Ref<Node> create(const Element& element)
{
    const auto kind = kinds.find(element.kind);
    if (kind == kinds.end()) logError("no kind of element is called {}", element.kind);
    // An unknown kind still gives a plain node, so its children have something to stand in.
    const Ref<Node> node = kind == kinds.end() ? make<Node>() : kind->second(element);

    node->tag = int(element.number("tag", -1));
    node->tutorial = int(element.number("tutorial"));
    node->setZ(int(element.number("z")));
    if (element.has("color")) node->setColor(Color::parse(element.text("color")));
    node->setOpacity(int(element.number("opacity", 255)));
    node->setRotation(element.number("rotation"));
    node->setScale(element.number("scale", 1));
    // Needs exactly two numbers; with any other count the anchor that the kind chose stays.
    if (const auto anchor = element.numbers("anchor"); anchor.size() == 2)
        node->setAnchor({anchor[0], anchor[1]});
    node->setVisible(element.flag("visible", true));
    // Can switch clipping on but not off: a node that clips by itself goes on doing so, even where
    // "clip" says "no".
    node->setClips(node->clips() || element.flag("clip"));
    node->touch.blocks = element.flag("blocks");
    node->touch.glass = element.flag("glass");
    return node;
}

}
