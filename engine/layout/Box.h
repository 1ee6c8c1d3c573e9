#pragma once

#include "engine/nodes/Node.h"

class ScrollView;

namespace layout {

class Element;

// An element's node with all below it: each says how much room it needs, and is given its place.
class Box
{
public:
    explicit Box(const Element& element);

    const Element& element() const { return m_element; }
    const Ref<Node>& node() const { return m_node; }
    const std::vector<Box>& children() const { return m_children; }

    Size measure(float room); // how large it wants to be when it may be so wide; 0 = as it likes
    void place(const Rect& where);
    void leaveOutHidden(); // from now on what is hidden takes no room
    // Since all was placed a text or picture has got another size, or something has been hidden or shown.
    bool isOutdated() const;
    void remember(); // that all is in its place

private:
    enum class Flow { Column, Row, Canvas };
    struct Span {
        float start, length;
    };
    struct Sides {
        const char *at, *before, *after;
    };

    float givenWidth() const;
    bool keepsProportions() const;
    Size measureContent(float room);
    Size measureColumn(float room);
    Size measureRow(float room);

    Size fill(const Rect& where);
    Size shrinkInto(const Rect& where);
    void scaleTo(Size scale);
    Size unroll(ScrollView& scroll, Size view);
    void placeInLine(const Rect& inner);
    void leaveOutSpare(float length);
    bool scrolls() const;
    Span across(Box& child, float room) const;
    void placeOnCanvas(const Rect& inner);
    Span alongEdge(const Sides& names, Span room, float natural, float anchor) const;

    auto present(); // the children that take room
    float gaps();
    float along(Size size) const { return m_flow == Flow::Column ? size.height : size.width; }

    const Element& m_element;
    Ref<Node> m_node;
    std::vector<Box> m_children;
    Flow m_flow;
    Size m_own;     // as it was made
    Size m_natural; // as it was last measured
    Size m_placed;
    Size m_scale; // that it was given
    bool m_hasOwnSize;
    float m_growth; // its share of what is left in a line
    bool m_isSpare;
    bool m_isLeftOut = false;
};

}
