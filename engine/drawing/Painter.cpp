/*
 * Packs pictures into big square textures and turns the quads of a frame into batches for SDL. A
 * frame runs from begin() through clips and quads to draw(): a quad is split, cut and clipped as
 * needed, becomes four vertices, and joins the last batch if page and clip are the same. begin()
 * has to come first, as it lays down the clip that quads and pushClip() start from. store()
 * answers with a page number and a place in shares of that page, which hold until forgetTextures()
 * counts the generation up.
 */
#include "engine/drawing/Painter.h"

#include "engine/Log.h"
#include "engine/nodes/Stage.h"

#include <cstring>

namespace {
constexpr int pageSize = 2048;
}

Pixels prepared(SDL_Surface* drawn)
{
    const Pixels original(drawn);
    Pixels result(drawn ? SDL_ConvertSurfaceFormat(drawn, SDL_PIXELFORMAT_RGBA32, 0) : nullptr);
    for (int y = 0; result && y < result->h; ++y) {
        auto* pixel = static_cast<uint8_t*>(result->pixels) + y * result->pitch;
        // Rounds down: 200 at an opacity of 128 becomes 200 * 128 / 255 = 100.
        for (int x = 0; x < result->w; ++x, pixel += 4)
            if (const int opacity = pixel[3]; opacity < 255)
                for (int part = 0; part < 3; ++part) pixel[part] = uint8_t(pixel[part] * opacity / 255);
    }
    return result;
}

static bool isSoftware(SDL_Renderer* renderer)
{
    SDL_RendererInfo info{};
    return SDL_GetRendererInfo(renderer, &info) == 0 && info.flags & SDL_RENDERER_SOFTWARE;
}

// The mode adds the source as it is to what remains of the ground, which is 1 minus the source's
// alpha. With an alpha of 0 the ground remains whole, and the quad only adds light.
Painter::Painter(SDL_Renderer* renderer)
    : m_renderer(renderer), m_isSoftware(isSoftware(renderer)),
      m_blend(SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
                                         SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE,
                                         SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD))
{
    forgetTextures();
}

// The renderer is not destroyed here and has to outlive the painter, for SDL frees a renderer's
// textures along with it.
Painter::~Painter()
{
    dropKept();
    for (auto& page : m_pages) SDL_DestroyTexture(page.texture);
}

void Painter::forgetTextures()
{
    for (auto& page : m_pages) SDL_DestroyTexture(page.texture);
    m_pages.clear();
    // Batches name pages by number, and those pages are gone. The empty list also tells keep()
    // that nothing is left to draw.
    m_batches.clear();
    Stage::untouched = false;
    // Shared by all painters, so that a new one does not repeat the number of an earlier one. It
    // starts at 1, while a Font starts at 0 and so never takes its first painter for known.
    static int generations = 0; // of all windows, one after the other
    m_generation = ++generations;

    SDL_Surface* white = SDL_CreateRGBSurfaceWithFormat(0, 4, 4, 32, SDL_PIXELFORMAT_RGBA32);
    SDL_FillRect(white, nullptr, 0xffffffff);
    m_white = store(prepared(white), true);
}

int Painter::newPage(int size)
{
    Page page;
    page.size = size;
    page.texture =
        SDL_CreateTexture(m_renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, size, size);
    if (!page.texture) {
        logError("no texture of {} pixels: {}", size, SDL_GetError());
        return -1;
    }
    if (SDL_SetTextureBlendMode(page.texture, m_blend) != 0)
        SDL_SetTextureBlendMode(page.texture, SDL_BLENDMODE_BLEND);
    SDL_SetTextureScaleMode(page.texture, SDL_ScaleModeLinear);
    m_pages.push_back(std::move(page));
    return int(m_pages.size()) - 1;
}

// Shelves: rows of pictures of about the same height.
bool Painter::place(Page& page, int width, int height, SDL_Point& at)
{
    // The first shelf with room wins if the picture fills at least three quarters of its height: a
    // shelf of 40 takes heights from 30 to 40.
    for (auto& shelf : page.shelves)
        if (height <= shelf.height && height * 4 >= shelf.height * 3 && shelf.x + width <= page.size) {
            at = {shelf.x, shelf.y};
            shelf.x += width;
            return true;
        }
    if (width > page.size || page.bottom + height > page.size) return false;
    at = {0, page.bottom};
    page.shelves.push_back({page.bottom, height, width});
    page.bottom += height;
    return true;
}

Region Painter::store(const Pixels& pixels, bool bordered)
{
    if (!pixels || pixels->w <= 0 || pixels->h <= 0) return {};
    const int width = pixels->w + 2, height = pixels->h + 2;
    SDL_Point at{};
    int number = 0;
    const int count = int(m_pages.size());
    while (number < count && !place(m_pages[number], width, height, at)) ++number;
    if (number == count) {
        number = newPage(std::max({pageSize, width, height}));
        if (number < 0 || !place(m_pages[number], width, height, at)) return {};
    }
    Page& page = m_pages[number];
    ++page.living;

    // Keeps its memory between calls, so only one thread at a time may store. The zeros become the
    // transparent border of unbordered pictures.
    static std::vector<uint32_t> buffer;
    buffer.assign(size_t(width) * height, 0);
    for (int y = 0; y < height; ++y) {
        const int fromY = std::clamp(y - 1, 0, pixels->h - 1);
        if (!bordered && fromY != y - 1) continue;
        const auto* from = static_cast<const uint8_t*>(pixels->pixels) + fromY * pixels->pitch;
        uint32_t* to = buffer.data() + size_t(y) * width;
        memcpy(to + 1, from, pixels->w * sizeof *to);
        if (!bordered) continue;
        to[0] = to[1];
        to[width - 1] = to[width - 2];
    }
    const SDL_Rect area{at.x, at.y, width, height};
    SDL_UpdateTexture(page.texture, &area, buffer.data(), width * 4);
    const float size = float(page.size);
    // The place leaves the border out: 100 pixels at the very left of a page of 2048 begin at 1 /
    // 2048 and are 100 / 2048 wide.
    return {number, {(at.x + 1) / size, (at.y + 1) / size, pixels->w / size, pixels->h / size}};
}

// The region must come from the present generation, or its number means another page. Its space
// counts as waste until the last picture on the page is released. The white one never is, so its
// page starts afresh only with forgetTextures().
void Painter::release(const Region& region)
{
    if (region.page < 0 || region.page >= int(m_pages.size())) return;
    Page& page = m_pages[region.page];
    page.waste += region.place.width * region.place.height;
    if (--page.living > 0) return;
    page.shelves.clear();
    page.bottom = 0;
    page.waste = 0;
}

bool Painter::isMostlyWaste() const
{
    float waste = 0;
    for (const auto& page : m_pages) waste += page.waste;
    // Counted in pages: of three, more than 1.5 must be waste. Asking for more than one keeps
    // small losses from making everything load again.
    return waste > 1 && waste > float(m_pages.size()) / 2;
}

void Painter::begin(Size pixels)
{
    m_pixels = pixels;
    m_vertices.clear();
    m_batches.clear();
    // The whole frame lies at the bottom of the stack. quadPart() also uses it as the widest clip,
    // so each popClip() needs its own pushClip() before it.
    m_clips.assign(1, {{0, 0, pixels.width, pixels.height}});
}

void Painter::quad(const Region& region, const Transform& world, const Rect& where, Color color,
                   float opacity, bool additive)
{
    const Point corners[] = {world({where.x, where.y}), world({where.right(), where.y}),
                             world({where.x, where.top()}), world({where.right(), where.top()})};
    quad(region, corners, color, opacity, additive);
}

// SDL's software renderer counts area times place in the texture in 32 bits, for whatever is turned; beyond them it reads
// anywhere. So it gets large pictures in parts.
int Painter::partsOf(const Region& region, const Point (&corners)[4]) const
{
    if (!m_isSoftware || !region) return 1;
    const Point side = corners[1] - corners[0], up = corners[2] - corners[0];
    const float area = std::abs(side.x * up.y - side.y * up.x);
    // On a page of 2048 a part may cover 2^28 / 2048 = 131072 pixels. A turned quad of 1000 by
    // 1000 has 7.6 times that; the root, 2.8, is rounded up to 3 parts on each side.
    const float most = float(1 << 28) / float(m_pages[region.page].size);
    return std::max(1, int(std::ceil(std::sqrt(std::min(area, 1e8f) / most))));
}

void Painter::quad(const Region& region, const Point (&corners)[4], Color color, float opacity, bool additive)
{
    const bool upright = corners[0].x == corners[2].x && corners[0].y == corners[1].y;
    const int parts = upright ? 1 : partsOf(region, corners);
    const Point side = (corners[1] - corners[0]) * (1.f / parts),
                up = (corners[2] - corners[0]) * (1.f / parts);
    const Size size{region.place.width / parts, region.place.height / parts};
    for (int i = 0; parts > 1 && i < parts * parts; ++i) {
        // Rows count upwards on the screen but downwards in the texture, so row 0 takes the strip
        // of the region with the largest y.
        const int x = i % parts, y = i / parts;
        const Point from = corners[0] + side * float(x) + up * float(y);
        const Region part{region.page,
                          {region.place.x + size.width * x, region.place.top() - size.height * (y + 1),
                           size.width, size.height}};
        quadPart(part, {from, from + side, from + up, from + side + up}, color, opacity, additive);
    }
    if (parts == 1) quadPart(region, corners, color, opacity, additive);
}

float Painter::Clip::opacityAt(float y) const
{
    // With a soft edge of 20 above a bottom of 100, y = 110 gives 0.5. An edge of width 0 does not
    // fade and is not divided by.
    const float below = soft.bottom > 0 ? std::clamp((y - bottom) / soft.bottom, 0.f, 1.f) : 1;
    const float above = soft.top > 0 ? std::clamp((top - y) / soft.top, 0.f, 1.f) : 1;
    return below * above;
}

// The card knows one opacity for each corner, so an upright quad that begins to fade on its way becomes two.
bool Painter::cutWhereItFades(const Region& region, const Point (&corners)[4], Color color, float opacity,
                              bool additive)
{
    const Clip& clip = m_clips.back();
    const Point up = corners[2] - corners[0];
    if (!clip.fades() || up.x != 0 || corners[0].y != corners[1].y) return false;
    for (const float edge : {clip.bottom + clip.soft.bottom, clip.top - clip.soft.top}) {
        // For a quad from 0 to 200 and an edge at 50 the share is 0.25. Cuts within half a pixel
        // of an end are not made. This also ends the recursion through quadPart(), as both halves
        // end at the edge that cut them.
        const float share = (edge - corners[0].y) / up.y, least = 0.5f / std::abs(up.y);
        if (!(share > least && share < 1 - least)) continue;
        const Rect& from = region.place;
        const float height = from.height * share;
        const Point left = corners[0] + up * share, right = corners[1] + up * share;
        quadPart({region.page, {from.x, from.top() - height, from.width, height}},
                 {corners[0], corners[1], left, right}, color, opacity, additive);
        quadPart({region.page, {from.x, from.y, from.width, from.height - height}},
                 {left, right, corners[2], corners[3]}, color, opacity, additive);
        return true;
    }
    return false;
}

void Painter::quadPart(const Region& region, const Point (&corners)[4], Color color, float opacity,
                       bool additive)
{
    const Rect& clip = this->clip();
    const auto [left, right] = std::minmax({corners[0].x, corners[1].x, corners[2].x, corners[3].x});
    const auto [bottom, top] = std::minmax({corners[0].y, corners[1].y, corners[2].y, corners[3].y});
    if (!region || left == right || bottom == top) return;
    if (right <= clip.x || left >= clip.right() || top <= clip.y || bottom >= clip.top()) return;

    if (cutWhereItFades(region, corners, color, opacity, additive)) return;

    // Upright quads are cut here, so that the graphics card hears of few clips and gets many quads in one go.
    const bool upright = corners[0].x == corners[2].x && corners[0].y == corners[1].y;
    const bool whole = left >= clip.x && right <= clip.right() && bottom >= clip.y && top <= clip.top();
    // Only a turned quad that crosses the edge needs the card to clip it; the others take the
    // frame's clip, and neighbours from one page share a batch.
    const Rect& area = upright || whole ? m_clips.front().area : clip;
    if (m_batches.empty() || m_batches.back().page != region.page || m_batches.back().clip != area)
        m_batches.push_back({region.page, area, int(m_vertices.size()), 0});

    // The color is multiplied by the opacity to match the stored pixels: 200 at 0.5 becomes 100,
    // with an alpha of 128.
    const auto tint = [&](float opacity) {
        const auto faded = [&](uint8_t part) { return uint8_t(part * opacity + 0.5f); };
        return SDL_Color{faded(color.r), faded(color.g), faded(color.b), additive ? uint8_t(0) : faded(255)};
    };
    const SDL_Color everywhere = tint(opacity);
    const Rect& from = region.place;
    const Point first = corners[0], last = corners[3];
    for (int i = 0; i < 4; ++i) {
        Point at = corners[i];
        SDL_FPoint in{i & 1 ? from.right() : from.x, i & 2 ? from.y : from.top()};
        if (upright && !whole) {
            // The place in the texture moves along with the cut corner: a quad from 0 to 100 that
            // is cut at 25 starts a quarter into its region.
            at = {std::clamp(at.x, clip.x, clip.right()), std::clamp(at.y, clip.y, clip.top())};
            in = {from.x + (at.x - first.x) / (last.x - first.x) * from.width,
                  from.top() - (at.y - first.y) / (last.y - first.y) * from.height};
        }
        const SDL_Color here =
            m_clips.back().fades() ? tint(opacity * m_clips.back().opacityAt(at.y)) : everywhere;
        m_vertices.push_back({{at.x, m_pixels.height - at.y}, here, in});
    }
    m_batches.back().vertices += 4;
}

void Painter::fill(const Transform& world, const Rect& where, Color color, float opacity)
{
    quad(m_white, world, where, color, opacity);
}

void Painter::pushClip(const Rect& rectangle, Edges soft)
{
    // Starts from the outer clip, so a rectangle without soft edges still fades where the outer
    // one does. Soft edges are measured from the rectangle as given, not from what the outer clip
    // leaves of it.
    Clip clip = m_clips.back();
    clip.area = clip.area.intersection(rectangle);
    if (soft.bottom > 0 || soft.top > 0) {
        clip.soft = soft;
        clip.bottom = rectangle.y;
        clip.top = rectangle.top();
    }
    m_clips.push_back(clip);
}
void Painter::popClip() { m_clips.pop_back(); }

void Painter::keep()
{
    if (m_batches.empty()) return dropKept(); // its textures have been lost since
    SDL_Texture* picture = SDL_CreateTexture(m_renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET,
                                             int(m_pixels.width), int(m_pixels.height));
    // draw() also lays an older kept picture over this one. That one may go only afterwards, or a
    // fade that is still running would jump.
    if (picture && SDL_SetRenderTarget(m_renderer, picture) == 0) draw();
    SDL_SetRenderTarget(m_renderer, nullptr);
    // The alpha that draw() sets later scales alpha alone and not the colors, which suits the
    // ordinary mode.
    SDL_SetTextureBlendMode(picture, SDL_BLENDMODE_BLEND);
    dropKept();
    m_kept = picture;
    keptOpacity = 1;
}

void Painter::dropKept() { SDL_DestroyTexture(std::exchange(m_kept, nullptr)); }

void Painter::draw()
{
    drawBatches();
    if (!m_kept || keptOpacity <= 0) return;
    SDL_RenderSetClipRect(m_renderer, nullptr);
    SDL_SetTextureAlphaMod(m_kept, uint8_t(keptOpacity * 255));
    SDL_RenderCopy(m_renderer, m_kept, nullptr, nullptr);
}

void Painter::drawBatches()
{
    SDL_SetRenderDrawColor(m_renderer, 0, 0, 0, 255);
    SDL_RenderSetClipRect(m_renderer, nullptr);
    SDL_RenderClear(m_renderer);
    // Continues where earlier frames stopped: 60 indices cover 10 quads, so the next one starts at
    // vertex 40.
    for (int first = int(m_indices.size()) / 6 * 4; first < int(m_vertices.size()); first += 4)
        for (const int corner : {0, 1, 2, 2, 1, 3}) m_indices.push_back(first + corner);
    for (const auto& batch : m_batches) {
        const Rect& clip = batch.clip;
        // Edges are rounded, not the width, so that neighbouring clips meet without a gap: 10.4 to
        // 20.6 becomes 10 to 21.
        const int left = int(std::lround(clip.x)), right = int(std::lround(clip.right()));
        const int top = int(std::lround(m_pixels.height - clip.top()));
        const int bottom = int(std::lround(m_pixels.height - clip.y));
        const SDL_Rect area{left, top, right - left, bottom - top};
        SDL_RenderSetClipRect(m_renderer, &area);
        // The vertices are passed from the batch's first one on, which lets every batch use the
        // same indices from 0.
        SDL_RenderGeometry(m_renderer, m_pages[batch.page].texture, m_vertices.data() + batch.firstVertex,
                           batch.vertices, m_indices.data(), batch.vertices / 4 * 6);
    }
}
