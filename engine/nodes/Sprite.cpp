/*
 * Draws a picture as one quad over the node's size, as a grid of nine parts, or as that grid
 * clipped to a share of its width. The picture's region is fetched only after a test against the
 * painter's clip.
 */
#include "engine/nodes/Sprite.h"

#include "engine/drawing/Painter.h"

Sprite::Sprite(std::string_view picture)
{
    setAnchor({0.5f, 0.5f});
    if (!picture.empty()) setPicture(picture);
}

bool Sprite::setPicture(const Ref<Picture>& picture)
{
    if (!picture) return false;
    // The same picture again counts as success but leaves alone a size that was set since; a
    // different one resets the size.
    if (picture == m_picture) return true;
    m_picture = picture;
    setSize(picture->size());
    // setSize() reports nothing when the new picture is as large as the old one, so the change is
    // reported here as well.
    changed();
    return true;
}

void Sprite::draw(Painter& painter, const Transform& world, float opacity)
{
    if (!m_picture || painter.clip().intersection(world.around(size())).empty()) return; // not loaded unseen
    painter.quad(m_picture->region(painter), world, {0, 0, size().width, size().height}, color(), opacity,
                 m_additive);
}

ScaleNine::ScaleNine(std::string_view picture, Edges insets) : m_insets(insets)
{
    setAnchor({0.5f, 0.5f});
    // setPicture() doesn't touch the size here, so the first one is given by hand.
    if (setPicture(picture)) setSize(m_picture->size());
}

bool ScaleNine::setPicture(const Ref<Picture>& picture)
{
    if (!picture) return false;
    change(m_picture, picture);
    return true;
}

namespace {

// Along one axis: where the four cuts lie on the screen, and in the picture.
struct Cuts {
    // Points of the node in the first, shares of the picture from 0 to 1 in the second.
    float at[4], in[4];
};

// Corners that don't fit shrink.
Cuts cut(float before, float after, float picture, float wanted)
{
    // Neither inset may pass the middle, or the cuts would cross. Insets of 20 and 20 in a picture
    // of 60, drawn 30 wide, fit by 0.75: the cuts lie at 0, 15, 15 and 30, and the empty middle is
    // skipped when drawing. The 0.001 avoids a division by zero without insets.
    before = std::min(before, picture / 2);
    after = std::min(after, picture / 2);
    const float fit = std::min(1.f, wanted / std::max(before + after, 0.001f));
    return {{0, before * fit, wanted - after * fit, wanted}, {0, before / picture, 1 - after / picture, 1}};
}

}

void ScaleNine::draw(Painter& painter, const Transform& world, float opacity)
{
    if (!m_picture || painter.clip().intersection(world.around(size())).empty()) return;
    const Region& region = m_picture->region(painter);
    const Size whole = m_picture->size();
    const Cuts x = cut(m_insets.left, m_insets.right, whole.width, size().width);
    const Cuts y = cut(m_insets.bottom, m_insets.top, whole.height, size().height);
    for (int row = 0; row < 3; ++row)
        for (int column = 0; column < 3; ++column) {
            const Rect where{x.at[column], y.at[row], x.at[column + 1] - x.at[column],
                             y.at[row + 1] - y.at[row]};
            if (where.empty()) continue;
            Region part = region;
            // The cuts count from the bottom, the region's place from the top. If the lowest row
            // takes a quarter of the picture, it begins at 0.75 of the region's height.
            part.place = {region.place.x + x.in[column] * region.place.width,
                          region.place.y + (1 - y.in[row + 1]) * region.place.height,
                          (x.in[column + 1] - x.in[column]) * region.place.width,
                          (y.in[row + 1] - y.in[row]) * region.place.height};
            painter.quad(part, world, where, color(), opacity);
        }
}

void ProgressBar::draw(Painter& painter, const Transform& world, float opacity)
{
    if (m_percent <= 0) return;
    // The grid is still laid out for the full width, so corners keep their shape: at 25 percent of
    // 200 points, the first 50 show.
    painter.pushClip(world.around(Size{size().width * m_percent / 100, size().height}));
    ScaleNine::draw(painter, world, opacity);
    painter.popClip();
}
