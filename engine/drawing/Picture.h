#pragma once

#include "engine/Object.h"
#include "engine/drawing/Region.h"

#include <string>

class Painter;

// A picture file or a named frame. Its size is known at once; its pixels are loaded when it is first drawn.
class Picture : public Object
{
public:
    // The one picture of that name, or null when there is none. Names are those of files, whatever the folder.
    static Ref<Picture> named(std::string_view name);
    // Puts a picture under another name, too.
    static void store(std::string_view name, const Ref<Picture>& picture);
    // Forgets those that no node holds any more.
    static void dropUnused();

    const std::string& name() const { return m_name; }
    Size size() const { return m_size; } // points
    // Empty when it isn't loaded yet: whoever draws calls loadMissing() at the end, and draws again when that says so.
    // Many are read side by side.
    const Region& region(Painter& painter);
    static bool loadMissing(Painter& painter);

    Picture(std::string_view name, std::string file, Size pixels);

private:
    std::string m_name, m_file;
    Size m_size;
    Region m_region;
    int m_generation = 0;
};
