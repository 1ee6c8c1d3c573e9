/*
 * Draws pictures as textured quads: whole, cut off at a share of their width, stretched in nine
 * parts that keep their corners, or clipped to a percentage. A picture is set first, and draw()
 * asks it for its region only once the node's box meets the painter's clip. Sprite takes its size
 * from the picture and its share, whereas ScaleNine is given any size and fits the picture into
 * it. ProgressBar adds a clip around what ScaleNine draws.
 */
#include "engine/Sprite.h"

#include "engine/Painter.h"

Sprite::Sprite(std::string_view picture)
{
    setAnchor({0.5f, 0.5f});
    if (!picture.empty()) setPicture(picture);
}

bool Sprite::setPicture(const Ref<Picture>& picture)
{
    if (!picture) return false;
    // The same picture again leaves the size alone, so one that was set by hand since then
    // survives.
    if (picture == m_picture) return true;
    m_picture = picture;
    setSize({picture->size().width * m_share, picture->size().height});
    changed();
    return true;
}

void Sprite::setShare(float share)
{
    change(m_share, std::clamp(share, 0.f, 1.f));
    if (m_picture) setSize({m_picture->size().width * m_share, m_picture->size().height});
}

void Sprite::draw(Painter& painter, const Transform& world, float opacity)
{
    if (!m_picture || m_share <= 0) return;
    const Rect where{0, 0, size().width, size().height};
    if (painter.clip().intersection(world.around(size())).empty()) return; // not seen yet: not loaded yet
    Region region = m_picture->region(painter);
    // The region is a copy, cut by the same share as the size. So a picture 200 wide at 0.25 shows
    // its left 50 unsqueezed, and the picture's own region stays whole.
    region.place.width *= m_share;
    painter.quad(region, world, where, color(), opacity, m_additive);
}

ScaleNine::ScaleNine(std::string_view picture, Edges insets) : m_insets(insets)
{
    setAnchor({0.5f, 0.5f});
    // The size comes from the picture just here; a later setPicture() keeps the size that the node
    // has.
    if (setPicture(picture)) setSize(m_picture->size());
}

bool ScaleNine::setPicture(const Ref<Picture>& picture)
{
    if (!picture) return false;
    change(m_picture, picture);
    return true;
}

void ScaleNine::draw(Painter& painter, const Transform& world, float opacity)
{
    if (!m_picture || painter.clip().intersection(world.around(size())).empty()) return;
    const Region& region = m_picture->region(painter);
    const Size whole = m_picture->size(), wanted = size();

    // Along each axis: where the four cuts lie on the screen and in the picture. Corners that don't fit shrink.
    const auto cuts = [](float before, float after, float picture, float wanted, float(&at)[4],
                         float(&from)[4]) {
        before = std::min(before, picture / 2), after = std::min(after, picture / 2);
        // Insets of 20 and 20 in a picture of 100, drawn 30 wide, give a fit of 0.75 and cuts at
        // 0, 15, 15 and 30. The middle is then empty and gets no quad. The 0.001 keeps two zero
        // insets from dividing by zero.
        const float fit = std::min(1.f, wanted / std::max(before + after, 0.001f));
        const float places[] = {0, before * fit, wanted - after * fit, wanted};
        const float most = std::max(before + after, picture); // insets wider than the picture share it
        const float shares[] = {0, before / most, 1 - after / most, 1};
        std::ranges::copy(places, at);
        std::ranges::copy(shares, from);
    };
    float x[4], y[4], u[4], v[4];
    cuts(m_insets.left, m_insets.right, whole.width, wanted.width, x, u);
    cuts(m_insets.bottom, m_insets.top, whole.height, wanted.height, y, v);
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            const Rect where{x[column], y[row], x[column + 1] - x[column], y[row + 1] - y[row]};
            if (where.empty()) continue;
            Region part = region;
            // Rows count from below but the region from its top. With v running from 0 to 0.2, the
            // lowest row starts at 0.8 of the height.
            part.place = {region.place.x + u[column] * region.place.width,
                          region.place.y + (1 - v[row + 1]) * region.place.height,
                          (u[column + 1] - u[column]) * region.place.width,
                          (v[row + 1] - v[row]) * region.place.height};
            painter.quad(part, world, where, color(), opacity);
        }
}

void ProgressBar::draw(Painter& painter, const Transform& world, float opacity)
{
    if (m_percent <= 0) return;
    // A clip, not a smaller size, so that the corners keep their shape while the bar fills.
    painter.pushClip(world.around(Size{size().width * m_percent / 100, size().height}));
    ScaleNine::draw(painter, world, opacity);
    painter.popClip();
}
