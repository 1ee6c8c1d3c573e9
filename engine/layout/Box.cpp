#include "engine/layout/Box.h"

#include "engine/Director.h"
#include "engine/layout/Element.h"
#include "engine/layout/Kinds.h"
#include "engine/nodes/Button.h"
#include "engine/nodes/ScrollView.h"

#include <ranges>

namespace layout {

Box::Box(const Element& element)
    : m_element(element), m_node(create(element)),
      m_own(m_node->size()), m_scale{m_node->scaleX(), m_node->scaleY()}
{
    const auto* scroll = dynamic_cast<ScrollView*>(m_node.get());
    if (scroll)
        m_flow = scroll->direction() == Direction::Horizontal ? Flow::Row : Flow::Column;
    else if (element.kind == "Column" || element.kind == "Screen")
        m_flow = Flow::Column;
    else
        m_flow = element.kind == "Row" ? Flow::Row : Flow::Canvas;
    m_growth = element.number("grow");
    m_isSpare = element.flag("spare");
    m_hasOwnSize = dynamic_cast<Label*>(m_node.get()) || dynamic_cast<Sprite*>(m_node.get());

    for (const auto& child : element.children) {
        if (child.kind == "Timeline") continue;
        const Box& below = m_children.emplace_back(child);
        (scroll ? scroll->container() : m_node.get())->add(below.m_node);
    }
}

auto Box::present()
{
    return m_children | std::views::filter([](const Box& child) { return !child.m_isLeftOut; });
}

float Box::gaps()
{
    const auto count = std::ranges::distance(present());
    return count > 1 ? m_element.number("gap") * float(count - 1) : 0;
}

void Box::leaveOutHidden()
{
    for (Box& child : m_children) {
        if (child.m_isSpare) child.m_node->setVisible(true);
        child.m_isLeftOut = !child.m_node->visible();
        child.leaveOutHidden();
    }
}

bool Box::isOutdated() const
{
    if (m_hasOwnSize && m_node->size() != m_placed) return true;
    return std::ranges::any_of(m_children, [](const Box& child) {
        return child.m_isLeftOut == child.m_node->visible() || (!child.m_isLeftOut && child.isOutdated());
    });
}

void Box::remember()
{
    m_placed = m_node->size();
    for (Box& child : m_children) child.remember();
}

// ---- How much room it needs.

// "-40" is what 40 leave of the screen's width, and "-40/2" half of that.
float Box::givenWidth() const
{
    const float given = m_element.number("width");
    if (given >= 0) return given;
    const auto numbers = m_element.numbers("width");
    return (director::designSize().width + given) / (numbers.size() > 1 ? numbers[1] : 1);
}

// A picture, or a button that is nothing but one, of which only one length is given: the other follows.
bool Box::keepsProportions() const
{
    if (m_element.has("width") == m_element.has("height")) return false;
    const auto* button = dynamic_cast<Button*>(m_node.get());
    return dynamic_cast<const Sprite*>(button ? button->look(Button::Normal) : m_node.get());
}

Size Box::measure(float room)
{
    const float width = givenWidth(), height = m_element.number("height");
    const bool fixedWidth = m_element.has("width"), fixedHeight = m_element.has("height");
    const Size content = measureContent(width > 0 ? width : room);
    m_natural = {fixedWidth ? width : content.width, fixedHeight ? height : content.height};
    if (!keepsProportions() || content.width <= 0 || content.height <= 0) return m_natural;
    if (fixedWidth)
        m_natural.height = content.height * width / content.width;
    else
        m_natural.width = content.width * height / content.height;
    return m_natural;
}

Size Box::measureContent(float room)
{
    if (auto* label = dynamic_cast<Label*>(m_node.get())) {
        if (m_element.flag("wrap")) label->setBox({room, 0});
        return label->size();
    }
    if (m_flow == Flow::Canvas) {
        for (Box& child : m_children) child.measure(0);
        return dynamic_cast<Sprite*>(m_node.get()) ? m_node->size() : m_own;
    }
    const Edges pad = m_element.edges("pad");
    const float inner = std::max(0.f, room - pad.left - pad.right);
    const Size content = m_flow == Flow::Column ? measureColumn(inner) : measureRow(inner);
    return {content.width + pad.left + pad.right, content.height + pad.top + pad.bottom};
}

Size Box::measureColumn(float room)
{
    Size content{0, gaps()};
    for (Box& child : present()) {
        const Size size = child.measure(room);
        content = {std::max(content.width, size.width), content.height + size.height};
    }
    return content;
}

// A text that grows wraps in the room that the others leave.
Size Box::measureRow(float room)
{
    Size content{gaps(), 0};
    float growth = 0;
    for (Box& child : present()) {
        growth += child.m_growth;
        if (child.m_growth == 0) content.width += child.measure(0).width;
    }
    const float left = std::max(0.f, room - content.width);
    for (Box& child : present()) {
        if (child.m_growth > 0) content.width += child.measure(left * child.m_growth / growth).width;
        content.height = std::max(content.height, child.m_natural.height);
    }
    return content;
}

// ---- Which room it gets.

void Box::place(const Rect& where)
{
    const Size size = m_element.flag("fit") ? shrinkInto(where) : fill(where);
    const Edges pad = m_element.edges("pad");
    const Rect inner{pad.left, pad.bottom, size.width - pad.left - pad.right,
                     size.height - pad.top - pad.bottom};
    if (m_flow == Flow::Canvas)
        placeOnCanvas(inner);
    else
        placeInLine(inner);
}

// All of it. Returns the size in which the children are placed.
Size Box::fill(const Rect& where)
{
    m_node->standIn(where);
    if (auto* label = dynamic_cast<Label*>(m_node.get())) {
        // Written smaller it may fill its room to the point: it hasn't grown out of it.
        const bool isLimited =
            m_element.has("width") || where.width != m_natural.width || where.width == label->room();
        label->setRoom(isLimited && !m_element.flag("wrap") ? where.width : 0);
    } else if (dynamic_cast<Sprite*>(m_node.get())) {
        const Size picture = m_node->size(); // which it keeps
        const bool isScaled = m_element.has("width") || m_element.has("height");
        if (isScaled && picture.width > 0 && picture.height > 0)
            scaleTo({where.width / picture.width, where.height / picture.height});
        return picture; // and what lies on it is scaled with it
    } else if (m_element.kind == "Scroll") {
        return unroll(static_cast<ScrollView&>(*m_node), {where.width, where.height});
    } else {
        m_node->setSize({where.width, where.height});
        if (keepsProportions())
            static_cast<Button*>(m_node.get())->look(Button::Normal)->setScale(where.width / m_own.width);
    }
    return {where.width, where.height};
}

// Only when that is new: a timeline may be on its way to another size.
void Box::scaleTo(Size scale)
{
    if (std::exchange(m_scale, scale) != scale) m_node->setScale(scale.width, scale.height);
}

// Keeps its own size, and is drawn smaller where there is less room.
Size Box::shrinkInto(const Rect& where)
{
    const float scale = std::min({1.f, where.width / m_natural.width, where.height / m_natural.height});
    const Size drawn{m_natural.width * scale, m_natural.height * scale};
    m_node->setSize(m_natural);
    scaleTo({scale, scale});
    const float left = (where.width - drawn.width) * share(alignment(m_element.text("align")));
    m_node->standIn({where.x + left, where.y + (where.height - drawn.height) / 2, drawn.width, drawn.height});
    return m_natural;
}

// The content of a scroll view is as long as it needs to be, where the layout knows it; the reader keeps his place.
Size Box::unroll(ScrollView& scroll, Size view)
{
    const float place = scroll.offset().y - scroll.lowestOffset().y;
    scroll.setSize(view);
    if (!m_children.empty()) {
        const Size content = measureContent(view.width);
        scroll.setContentSize(m_flow == Flow::Row ? Size{content.width, view.height}
                                                  : Size{view.width, content.height});
    }
    scroll.container()->setPosition(scroll.limited({scroll.offset().x, scroll.lowestOffset().y + place}));
    return scroll.contentSize();
}

// Children one after the other; those that grow share what is left, others keep their size.
void Box::placeInLine(const Rect& inner)
{
    const bool down = m_flow == Flow::Column;
    const float length = along({inner.width, inner.height});
    leaveOutSpare(length);

    float left = length - gaps(), growth = 0, count = 0;
    for (const Box& child : present()) {
        growth += child.m_growth;
        ++count;
        if (child.m_growth == 0) left -= along(child.m_natural);
    }
    // Where a column is too short, what scrolls gives way.
    const auto scrolling = std::ranges::find_if(m_children, &Box::scrolls);
    const float shortage = down && scrolling != m_children.end() ? std::max(0.f, -left) : 0;
    left += shortage;

    const std::string_view justify = m_element.text("justify");
    float at = 0, gap = m_element.number("gap");
    if (growth == 0 && justify == "center") at = left / 2;
    if (growth == 0 && justify == "end") at = left;
    if (growth == 0 && justify == "spread" && count > 1) gap += left / (count - 1);

    for (Box& child : present()) {
        float own =
            child.m_growth > 0 ? std::max(0.f, left) * child.m_growth / growth : along(child.m_natural);
        if (&child == std::to_address(scrolling)) own = std::max(0.f, own - shortage);
        const auto [aside, breadth] = across(child, down ? inner.width : inner.height);
        if (down)
            child.place({inner.x + aside, inner.top() - at - own, breadth, own});
        else
            child.place({inner.x + at, inner.top() - aside - breadth, own, breadth});
        at += own + gap;
    }
}

// Or something in it does.
bool Box::scrolls() const
{
    if (m_isLeftOut) return false;
    return (m_flow == Flow::Column && dynamic_cast<ScrollView*>(m_node.get())) ||
           std::ranges::any_of(m_children, &Box::scrolls);
}

// Things stand in the middle of a line, boxes take all of it. Counted from the left or from above.
Box::Span Box::across(Box& child, float room) const
{
    constexpr std::string_view things[] = {"Picture", "Label", "Button", "Edit", "Bar", "Particles"};
    const bool down = m_flow == Flow::Column, isThing = std::ranges::count(things, child.m_element.kind);
    const std::string_view align =
        child.m_element.text("align", m_element.text("items", isThing ? "center" : "fill"));
    const Align side = alignment(align);
    float length = down ? child.m_natural.width : child.m_natural.height;
    if (!child.m_element.has(down ? "width" : "height")) {
        auto* label = dynamic_cast<Label*>(child.m_node.get());
        if (align == "fill" || (label && down))
            length = room; // texts in a column have the whole line to stand in
        if (label && down && !child.m_element.has("halign")) alignText(*label, side);
    }
    if (child.m_element.flag("fit")) length = std::min(length, room);
    return {(room - length) * share(side), length};
}

// What is spare goes where the line is too short for all.
void Box::leaveOutSpare(float length)
{
    float wanted = gaps();
    for (const Box& child : present()) wanted += along(child.m_natural);
    if (wanted <= length) return;
    for (Box& child : m_children)
        if (child.m_isSpare) {
            child.m_isLeftOut = true;
            child.m_node->setVisible(false);
        }
}

// Children at fixed places: `x` and `y` are their anchor's, counted upward; `left`, `right`, `top` and `bottom` keep
// them to their edges, two opposite ones stretch them. What says nothing stands in the middle.
void Box::placeOnCanvas(const Rect& inner)
{
    for (Box& child : m_children) {
        const Point anchor = child.m_node->ignoresAnchor() ? Point{} : child.m_node->anchor();
        const Span x =
            child.alongEdge({"x", "left", "right"}, {inner.x, inner.width}, child.m_natural.width, anchor.x);
        if (x.length != child.m_natural.width) child.measure(x.length); // its text wraps anew
        const Span y = child.alongEdge({"y", "bottom", "top"}, {inner.y, inner.height},
                                       child.m_natural.height, anchor.y);
        child.place({x.start, y.start, x.length, y.length});
    }
}

Box::Span Box::alongEdge(const Sides& names, Span room, float natural, float anchor) const
{
    const auto [at, before, after] = names;
    if (m_element.flag("fill") || (m_element.has(before) && m_element.has(after))) {
        const float from = m_element.number(before);
        return {room.start + from, room.length - from - m_element.number(after)};
    }
    if (m_element.has(at)) return {room.start + m_element.number(at) - anchor * natural, natural};
    if (m_element.has(before)) return {room.start + m_element.number(before), natural};
    if (m_element.has(after)) return {room.start + room.length - m_element.number(after) - natural, natural};
    return {room.start + (room.length - natural) / 2, natural};
}

}
