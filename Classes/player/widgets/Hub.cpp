/*
 * Looks up the door with the asked number and lets it put its window on the hub, in place of the
 * one shown before.
 */
#include "player/widgets/Hub.h"

#include <algorithm>

// The span doesn't own the doors, so their table must outlive the hub.
Hub::Hub(std::string_view file, std::span<const Door> doors, int type) : m_doors(doors)
{
    View::open(file);
    enter(type);
    // enter() leaves m_type alone when it finds no open door.
    if (m_type != type) fail();
}

void Hub::enter(int type)
{
    const auto door = std::ranges::find(m_doors, type, [](auto& door) { return door.page.sub; });
    if (door == m_doors.end() || !door->open) return;
    m_type = type;
    door->open(*this);
}

void Hub::show(const Ref<ZR_LayerWindow>& window)
{
    if (ZR_LayerWindow* shown = getSubLayer())
        shown->replaceLayer(window);
    else
        openOver(window);
}
