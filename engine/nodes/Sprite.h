#pragma once

#include "engine/drawing/Picture.h"
#include "engine/nodes/Node.h"

// Shows a picture at its own size.
class Sprite : public Node
{
public:
    explicit Sprite(std::string_view picture = {});

    // Says whether there is such a picture; if not, the sprite keeps the one it has.
    bool setPicture(std::string_view name) { return setPicture(Picture::named(name)); }
    bool setPicture(const Ref<Picture>& picture);
    const Ref<Picture>& picture() const { return m_picture; }
    void setAdditive(bool additive) { change(m_additive, additive); }

    void draw(Painter& painter, const Transform& world, float opacity) override;

private:
    Ref<Picture> m_picture;
    bool m_additive = false;
};

// A picture whose corners stay while its edges and middle stretch to any size.
class ScaleNine : public Node
{
public:
    ScaleNine() { setAnchor({0.5f, 0.5f}); }
    ScaleNine(std::string_view picture, Edges insets); // points of the picture

    bool setPicture(std::string_view name) { return setPicture(Picture::named(name)); }
    bool setPicture(const Ref<Picture>& picture); // keeps the size
    const Ref<Picture>& picture() const { return m_picture; }

    void draw(Painter& painter, const Transform& world, float opacity) override;

private:
    Ref<Picture> m_picture;
    Edges m_insets;
};

// Fills from the left. Its picture is stretched like a ScaleNine, or cut where it has no insets.
class ProgressBar : public ScaleNine
{
public:
    using ScaleNine::ScaleNine;
    void setPercent(float percent) { change(m_percent, std::clamp(percent, 0.f, 100.f)); }
    float percent() const { return m_percent; }
    void draw(Painter& painter, const Transform& world, float opacity) override;

private:
    float m_percent = 100;
};
