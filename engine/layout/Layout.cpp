/*
 * Builds the node tree of a layout element and hands it back as a Reading. Arrangement measures
 * and places the boxes first, then introduce walks them to fill the owner's members and collect
 * names, and only then are the timelines made, because they look nodes up by those names. The
 * Reading's arrange function shares the Arrangement, so the boxes live as long as somebody can
 * still ask for a new placing.
 */
#include "engine/layout/Layout.h"

#include "engine/Director.h"
#include "engine/Log.h"
#include "engine/layout/Box.h"
#include "engine/layout/Element.h"
#include "engine/layout/Steps.h"

namespace layout {
namespace {

// A file's nodes, in their places on this screen.
class Arrangement
{
public:
    explicit Arrangement(std::shared_ptr<const Element> file) : m_file(std::move(file)), m_box(*m_file)
    {
        place();
    }

    // The height only grows: after 300, a call with 200 does nothing unless the box is outdated,
    // and even then 300 stays the minimum.
    void again(float height)
    {
        if (height <= m_height && !m_box.isOutdated()) return;
        m_height = std::max(m_height, height);
        m_box.leaveOutHidden();
        place();
    }
    const Box& box() const { return m_box; }

private:
    void place()
    {
        const bool isScreen = m_file->kind == "Screen";
        const Size stage = director::designSize(), own = m_box.measure(isScreen ? stage.width : 0);
        // A box measured at 200 x 80 with a minimum height of 120 becomes 200 x 120; a Screen
        // takes the stage's size whatever the minimum.
        const Size size = isScreen ? stage : Size{own.width, std::max(own.height, m_height)};
        // Its lower left corner, or its middle, stands on its own origin.
        const bool isCentered = m_file->text("origin") == "center";
        m_box.place(
            {isCentered ? -size.width / 2 : 0, isCentered ? -size.height / 2 : 0, size.width, size.height});
        m_box.remember();
    }

    // Must stay declared before m_box, which is initialised from *m_file.
    std::shared_ptr<const Element> m_file;
    Box m_box;
    float m_height = 0; // at least
};

// Parents come before their children, and emplace lets the first node keep a name that occurs
// twice.
void introduce(const Box& box, Owner* owner, Names& names)
{
    const Element& element = box.element();
    for (const char* name : {"member", "name"})
        if (element.has(name)) names.emplace(element.text(name), box.node());
    if (element.has("member") && owner) owner->assignMember(element.text("member"), *box.node());
    if (auto* button = dynamic_cast<Button*>(box.node().get()); button && element.has("click") && owner)
        button->onClick = owner->resolveSelector(element.text("click"));
    for (const auto& child : box.children()) introduce(child, owner, names);
}

// What nobody has asked for is misspelt, or means nothing where it stands.
void complainOfUnused(const Element& element, std::string_view file)
{
    if (element.flag("spare")) return; // may be left out today
    for (const auto& attribute : element.attributes)
        if (!std::exchange(attribute.used, true))
            logError("{}: {} has no use for {}=\"{}\"", file, element.kind, attribute.name, attribute.value);
    for (const auto& child : element.children) complainOfUnused(child, file);
}

Reading build(const std::shared_ptr<const Element>& file, Owner* owner)
{
    if (!file) return {};
    const auto arrangement = std::make_shared<Arrangement>(file);
    const Ref<Node>& root = arrangement->box().node();
    const auto timelines = make<Timelines>(root);
    Names names;
    introduce(arrangement->box(), owner, names);
    for (const auto& child : file->children)
        if (child.kind == "Timeline") timelines->add(timeline(child, names));
    if (file->has("autoplay")) timelines->playBeside(file->text("autoplay"));
    const bool isSoft = file->kind == "Screen" && file->flag("soft", true);
    return {root, timelines, [arrangement](float height) { arrangement->again(height); }, isSoft};
}

}

Reading read(std::string_view file, Owner* owner)
{
    // "shop" and "shop.ccbi" both lead to "shop.ccbi".
    const std::string name = std::string(file) + (file.ends_with(".ccbi") ? "" : ".ccbi");
    const auto element = elementOfFile(name);
    Reading reading = build(element, owner);
    if (element) complainOfUnused(*element, name);
    return reading;
}

Reading readText(std::string_view text, Owner* owner) { return build(elementOfText(text), owner); }

}
