/*
 * Finds pictures by name, reads their sizes at once and their pixels only when something draws
 * them. region() answers with an empty place at first and puts the picture on a list;
 * loadMissing() then reads the whole list on several threads and stores it in the painter. When
 * the painter's generation changes, the same path brings the pixels back.
 */
#include "engine/drawing/Picture.h"

#include "engine/Director.h"
#include "engine/Log.h"
#include "engine/drawing/Painter.h"
#include "engine/files/Files.h"

#include <SDL_image.h>

#include <atomic>
#include <cstdio>
#include <future>
#include <thread>
#include <unordered_map>

namespace {

struct NameHash : std::hash<std::string_view> {
    using is_transparent = void;
};
template <class T>
using ByName = std::unordered_map<std::string, T, NameHash, std::equal_to<>>;
// A null entry means that the name was looked for and not found, which saves another search until
// dropUnused() clears it.
ByName<Ref<Picture>> pictures;
ByName<std::string> otherNames;
std::vector<Ref<Picture>> missing; // asked for by the drawing that is going on

// A PNG says its size in its first bytes; for any other kind the file is read.
Size pixelsOf(const std::string& file)
{
    unsigned char head[24]{};
    if (std::FILE* stream = std::fopen(file.c_str(), "rb")) {
        const size_t got = std::fread(head, 1, sizeof head, stream);
        std::fclose(stream);
        if (got == sizeof head && std::string_view(reinterpret_cast<char*>(head) + 1, 3) == "PNG") {
            // Width and height are stored with the highest byte first: 0, 0, 4, 0 makes 4 << 8 =
            // 1024.
            const auto number = [&](int at) {
                return float(head[at] << 24 | head[at + 1] << 16 | head[at + 2] << 8 | head[at + 3]);
            };
            return {number(16), number(20)};
        }
    }
    SDL_Surface* surface = IMG_Load(file.c_str());
    const Size size = surface ? Size{float(surface->w), float(surface->h)} : Size{};
    SDL_FreeSurface(surface);
    return size;
}

}

Picture::Picture(std::string_view name, std::string file, Size pixels)
    : m_name(name), m_file(std::move(file)), m_size{pixels.width / director::contentScale,
                                                    pixels.height / director::contentScale}
{}

Ref<Picture> Picture::named(std::string_view name)
{
    if (name.empty()) return nullptr;
    // Followed one step only, because store() writes down the picture's own name and not the one
    // it was asked by.
    if (const auto other = otherNames.find(name); other != otherNames.end()) name = other->second;
    if (const auto found = pictures.find(name); found != pictures.end()) return found->second;

    std::string file = files::fullPath("pictures/" + std::string(name));
    if (file.empty()) file = files::fullPath(name);
    const Size pixels = file.empty() ? Size{} : pixelsOf(file);
    if (pixels.width <= 0) logError("no picture {}", name); // said once: the answer is kept
    return pictures[std::string(name)] = pixels.width > 0 ? make<Picture>(name, file, pixels) : nullptr;
}

void Picture::store(std::string_view name, const Ref<Picture>& picture)
{
    if (picture) otherNames[std::string(name)] = picture->name();
}

void Picture::dropUnused()
{
    Painter* painter = director::painter();
    std::erase_if(pictures, [painter](auto& entry) {
        const Ref<Picture>& picture = entry.second;
        if (!picture) return true;
        if (picture->isShared()) return false;
        // A region from an earlier generation is already gone, and its number would now take space
        // from the wrong page.
        if (painter && picture->m_generation == painter->generation()) painter->release(picture->m_region);
        return true;
    });
    if (painter && painter->isMostlyWaste()) painter->forgetTextures();
}

const Region& Picture::region(Painter& painter)
{
    if (m_generation == painter.generation()) return m_region;
    // Set before anything is loaded, so that a picture joins the list once in a generation however
    // often it is drawn. An unreadable file is not tried again until the next one.
    m_generation = painter.generation();
    m_region = {};
    missing.push_back(this);
    return m_region;
}

bool Picture::loadMissing(Painter& painter)
{
    const auto wanted = std::exchange(missing, {});
    if (wanted.empty()) return false;
    IMG_Init(IMG_INIT_PNG);
    std::vector<Pixels> loaded(wanted.size());
    std::atomic<size_t> next = 0;
    const auto load = [&] {
        // The counter gives each index to one thread, and each thread writes only to the slots it
        // was given, so no lock is needed.
        for (size_t i; (i = next++) < wanted.size();)
            loaded[i] = prepared(IMG_Load(wanted[i]->m_file.c_str()));
    };
    std::vector<std::future<void>> helpers(
        std::min<size_t>(std::thread::hardware_concurrency(), wanted.size()) - 1);
    for (auto& helper : helpers) helper = std::async(std::launch::async, load);
    // This thread loads too, then waits, since the helpers use its local variables.
    load();
    for (auto& helper : helpers) helper.wait();

    // Back on one thread, because store() works on the renderer and on a buffer shared by all
    // calls. Null pixels leave the region empty.
    for (size_t i = 0; i < wanted.size(); ++i) {
        wanted[i]->m_region = painter.store(loaded[i], true);
        if (!loaded[i]) logError("cannot read {}", wanted[i]->m_file);
    }
    return true;
}
