#pragma once

#include "engine/drawing/Region.h"

#include <SDL.h>

#include <memory>
#include <vector>

struct FreePixels {
    void operator()(SDL_Surface* surface) const { SDL_FreeSurface(surface); }
};
// A pixel in four bytes, its opacity multiplied in. That keeps edges clean and lets one mode draw both: an additive
// quad is one without any opacity of its own.
using Pixels = std::unique_ptr<SDL_Surface, FreePixels>;
Pixels prepared(SDL_Surface* drawn); // takes over what was drawn or read; on any thread

// Collects what a frame shows and hands it to the graphics card in a few calls.
class Painter
{
public:
    explicit Painter(SDL_Renderer* renderer);
    ~Painter();

    // Stores pixels in a big texture. Bordered ones repeat their edge pixels around themselves, so that they can be
    // stretched.
    Region store(const Pixels& pixels, bool bordered);
    void release(const Region& region);
    // More than half of what the big textures hold was released: time to begin anew.
    bool isMostlyWaste() const;
    // Counts up when all textures were lost; what was stored before must be stored again.
    int generation() const { return m_generation; }
    void forgetTextures();

    void begin(Size pixels);
    // Corners in pixels: lower left, lower right, upper left, upper right of the region.
    void quad(const Region& region, const Transform& world, const Rect& where, Color color, float opacity,
              bool additive = false);
    void quad(const Region& region, const Point (&corners)[4], Color color, float opacity,
              bool additive = false);
    void fill(const Transform& world, const Rect& where, Color color, float opacity);
    // Clips nest. Rectangles in pixels, y up. Over so many pixels the content fades towards the lower and the upper edge.
    void pushClip(const Rect& rectangle, Edges soft = {});
    void popClip();
    const Rect& clip() const { return m_clips.back().area; }
    void draw();
    // Keeps the picture that was drawn last, and lays it over the next ones as long as `keptOpacity` is above 0.
    void keep();
    void dropKept();
    float keptOpacity = 0;

    SDL_Renderer* renderer() const { return m_renderer; }

private:
    struct Page {
        SDL_Texture* texture = nullptr;
        int size = 0;
        int living = 0;
        float waste = 0; // of its area, from 0 to 1
        struct Shelf {
            int y, height, x;
        };
        std::vector<Shelf> shelves;
        int bottom = 0;
    };
    struct Batch {
        int page;
        Rect clip;
        int firstVertex, vertices;
    };
    struct Clip {
        Rect area;
        Edges soft = {};
        float bottom = 0, top = 0; // of the rectangle that is soft, its own or one around it

        bool fades() const { return soft.bottom > 0 || soft.top > 0; }
        float opacityAt(float y) const;
    };
    bool place(Page& page, int width, int height, SDL_Point& at);
    int newPage(int size);
    int partsOf(const Region& region, const Point (&corners)[4]) const; // on each side
    void drawBatches();
    void quadPart(const Region& region, const Point (&corners)[4], Color color, float opacity, bool additive);
    bool cutWhereItFades(const Region& region, const Point (&corners)[4], Color color, float opacity,
                         bool additive);

    SDL_Renderer* m_renderer;
    const bool m_isSoftware;
    SDL_BlendMode m_blend;
    std::vector<Page> m_pages;
    std::vector<SDL_Vertex> m_vertices;
    std::vector<int> m_indices; // of any number of quads, the same in every frame
    std::vector<Batch> m_batches;
    std::vector<Clip> m_clips;
    Size m_pixels;
    Region m_white;
    SDL_Texture* m_kept = nullptr;
    int m_generation = 0;
};
