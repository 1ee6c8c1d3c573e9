/*
 * Shows layout files as part of the node tree and ties their nodes and buttons to a window's
 * members and functions. The constructor fills m_members and m_handlers first, because open()
 * reads a file with this view as its owner, and assignMember and resolveSelector look names up in
 * those lists. The first file that can be read stays in m_file and gives the view its size, its
 * arranging and its timelines.
 */
#include "engine/nodes/View.h"

#include "engine/Director.h"
#include "engine/Log.h"
#include "engine/nodes/Stage.h"

#include <set>

Node* View::open(std::string_view file, Node* into)
{
    m_opening = file;
    if (m_name.empty()) m_name = file;
    const auto reading = layout::read(file, this);
    // The setter given null makes a fresh object for the member. found stays false, so a later
    // file can still fill it and missing() goes on naming it.
    for (auto& member : m_members)
        if (!member.found && member.set) member.set(nullptr);
    if (!reading.root) {
        fail();
        return nullptr;
    }
    if (!m_file.root) {
        setSize(reading.root->size());
        setIgnoresAnchor(reading.root->ignoresAnchor());
        m_file = reading;
        beforeDraw([this] {
            if (!Stage::untouched) arrange();
        });
    }
    (into ? into : this)->add(reading.root);
    return reading.root;
}

void View::built()
{
    // The setters hold references to what was bound, which for locals of the constructor are dead
    // from here on; open and assignMember skip a member without a setter.
    for (auto& member : m_members) member.set = nullptr;
    arrange();
}

bool View::isPlaying() const { return m_file.root && m_file.timelines->isPlaying(); }

void View::play(std::string_view timeline, std::function<void(bool)> then)
{
    if (then) then = bound(this, std::move(then));
    if (m_file.root) m_file.timelines->play(timeline, std::move(then));
}

void View::arrange(float height)
{
    if (!m_file.root) return;
    const Size before = m_file.root->size();
    m_file.arrange(height);
    // A size that someone else gave the view stays as long as the root keeps its own.
    if (m_file.root->size() != before) setSize(m_file.root->size());
}

void View::click(std::string_view name, std::function<void(Button&)> handler)
{
    m_handlers.push_back({std::string(name), false, bound(this, std::move(handler))});
}

void View::click(std::string_view name, std::function<void()> handler)
{
    click(name, [handler = std::move(handler)](Button&) { handler(); });
}

// What a window uses without having bound it is null, and ends the game: the last line of the log says what was missing.
void View::assignMember(std::string_view name, Node& node)
{
    static std::set<std::string> unbound; // once is enough
    bool isBound = false;
    for (auto& member : m_members) {
        if (member.name != name || !member.set) continue;
        isBound = true;
        member.found = member.set(&node);
        if (!member.found) logError("{}: {} is of another kind", m_opening, name);
    }
    if (!isBound && unbound.insert(m_opening + std::string(name)).second)
        logInfo("{}: nobody binds {}", m_opening, name);
}

Button::Clicked View::resolveSelector(std::string_view name)
{
    for (auto& handler : m_handlers) {
        if (handler.name != name) continue;
        handler.found = true;
        return handler.function;
    }
    return {};
}

std::vector<std::string> View::missing() const
{
    std::vector<std::string> names;
    for (const auto& member : m_members)
        if (!member.found) names.push_back(member.name);
    for (const auto& handler : m_handlers)
        if (!handler.found) names.push_back(handler.name);
    return names;
}

void View::onEnter() { changeScreen(); }
void View::onExiting() { changeScreen(); }

void View::changeScreen()
{
    if (!m_file.isSoft) return;
    // Below a hidden node nothing changes on screen, so there is nothing to dissolve.
    for (const Node* node = this; node; node = node->parent())
        if (!node->visible()) return;
    director::dissolve();
}

void View::onExit()
{
    if (m_file.root) m_file.timelines->dismiss();
}
