#pragma once

#include "engine/drawing/Region.h"

#include <cstdint>
#include <string_view>
#include <unordered_map>

class Painter;
typedef struct _TTF_Font TTF_Font;

// A character as it lies in the big textures, in pixels around its place on the line.
struct Glyph {
    Region region;
    Rect box;
};

// Lettering of one face and size. "text", "bold" and "brush" are the faces; any other name is "text". What a face
// lacks comes from the fallback fonts.
class Font
{
public:
    static Font& get(std::string_view face, float size);

    // In points, measured at two pixels a point whatever the window's size.
    float advance(char32_t character);
    float lineHeight() const { return m_lineHeight; }
    float baseline() const { return m_baseline; } // above the lower edge of a line

    // Drawn at `scale` pixels a point; `outline` in points widens it to lie behind the same character.
    const Glyph& glyph(Painter& painter, char32_t character, float scale, float outline = 0);

    Font(int face, float size);

private:
    TTF_Font* fontWith(char32_t character, int pixels);

    int m_face;
    float m_size, m_lineHeight, m_baseline;
    std::unordered_map<char32_t, float> m_advances;
    std::unordered_map<uint64_t, Glyph> m_glyphs;
    int m_generation = 0;
};
