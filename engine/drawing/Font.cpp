#include "engine/drawing/Font.h"

#include "engine/Log.h"
#include "engine/drawing/Painter.h"

#include <SDL_ttf.h>
#include <fcntl.h>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

#include <array>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace {

const std::string fonts = "/usr/share/fonts/truetype/";
const std::string wenkai = fonts + "lxgw-wenkai/LXGWWenKai-",
                  noto = "/usr/share/fonts/opentype/noto/NotoSansCJK-";

struct Face {
    std::string_view name;
    std::vector<std::string> files; // the first that has a character draws it
};
const std::array faces{
    Face{"text", {wenkai + "Regular.ttf", noto + "Regular.ttc"}},
    Face{"bold", {wenkai + "Bold.ttf", noto + "Bold.ttc"}},
    Face{"brush", {fonts + "kouzan-mouhitsu/kouzan-mouhitsu.ttf", wenkai + "Bold.ttf", noto + "Bold.ttc"}},
};

struct Close {
    void operator()(TTF_Font* font) const { TTF_CloseFont(font); }
};
std::map<std::string, std::unique_ptr<TTF_Font, Close>, std::less<>> opened;
std::map<std::pair<int, float>, Font> known;

// The whole file as memory, for as long as the game runs: every new character looks into it at many places.
SDL_RWops* mapped(const std::string& file)
{
    const int handle = ::open(file.c_str(), O_RDONLY | O_CLOEXEC);
    struct stat status {};
    if (handle < 0 || fstat(handle, &status) != 0) return nullptr;
    const void* content = mmap(nullptr, status.st_size, PROT_READ, MAP_PRIVATE, handle, 0);
    close(handle);
    return content == MAP_FAILED ? nullptr : SDL_RWFromConstMem(content, int(status.st_size));
}

TTF_Font* open(const std::string& file)
{
    const auto [found, isNew] = opened.try_emplace(file);
    if (isNew) {
        if (!TTF_WasInit()) TTF_Init();
        found->second.reset(TTF_OpenFontRW(mapped(file), 1, 24));
        // Hints would take most of the time that a character costs, and nobody sees them at these sizes.
        if (found->second)
            TTF_SetFontHinting(found->second.get(), TTF_HINTING_NONE);
        else
            logError("no font {}: {}", file, TTF_GetError());
    }
    return found->second.get();
}

}

Font& Font::get(std::string_view face, float size)
{
    int number = 0;
    for (int i = 0; i < int(faces.size()); ++i)
        if (faces[i].name == face) number = i;
    return known.try_emplace({number, size}, number, size).first->second;
}

// A character stands on a square of its size, in the middle of a line that is a quarter higher.
Font::Font(int face, float size)
    : m_face(face), m_size(size), m_lineHeight(std::round(size * 1.25f)),
      m_baseline((m_lineHeight - size) / 2 + size * 0.14f)
{}

TTF_Font* Font::fontWith(char32_t character, int pixels)
{
    TTF_Font* chosen = nullptr;
    for (const auto& file : faces[m_face].files) {
        TTF_Font* font = open(file);
        if (!chosen) chosen = font;
        if (!font || !TTF_GlyphIsProvided32(font, character)) continue;
        chosen = font;
        break;
    }
    if (chosen) TTF_SetFontSize(chosen, pixels);
    return chosen;
}

float Font::advance(char32_t character)
{
    const auto [found, isNew] = m_advances.try_emplace(character, 0.f);
    if (isNew && character >= ' ') {
        TTF_Font* font = fontWith(character, int(std::lround(m_size * 2)));
        int advance = 0;
        if (font) TTF_GlyphMetrics32(font, character, nullptr, nullptr, nullptr, nullptr, &advance);
        found->second = float(advance) / 2;
    }
    return found->second;
}

const Glyph& Font::glyph(Painter& painter, char32_t character, float scale, float outline)
{
    if (m_generation != painter.generation()) {
        m_generation = painter.generation();
        m_glyphs.clear();
    }
    const int pixels = std::max(1, int(std::lround(m_size * scale)));
    const int border = int(std::lround(outline * scale));
    const auto [found, isNew] =
        m_glyphs.try_emplace(uint64_t(character) | uint64_t(pixels) << 24 | uint64_t(border) << 48);
    if (!isNew) return found->second;

    TTF_Font* font = fontWith(character, pixels);
    if (!font) return found->second;
    int left = 0, right = 0, bottom = 0, top = 0;
    TTF_GlyphMetrics32(font, character, &left, &right, &bottom, &top, nullptr);
    if (right <= left) return found->second;

    TTF_SetFontOutline(font, border);
    const Pixels drawn = prepared(TTF_RenderGlyph32_Blended(font, character, {255, 255, 255, 255}));
    TTF_SetFontOutline(font, 0);
    if (drawn) {
        // The picture's left edge is the character's, or its place on the line if that lies further left.
        const float x = float(std::min(0, left) - border);
        const float y = float(TTF_FontAscent(font) + border - drawn->h);
        found->second = {painter.store(drawn, false), {x, y, float(drawn->w), float(drawn->h)}};
    }
    return found->second;
}
