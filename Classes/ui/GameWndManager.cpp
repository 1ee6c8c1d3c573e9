/*
 * Holds windows by name in a map, so that they outlive their time on the stage. OpenWnd and
 * CloseWnd only attach and detach them; ReleaseWnd and ReleaseAll also drop the map's reference.
 * An unknown name does nothing.
 */
#include "ui/GameWndManager.h"

#include "engine/Scheduler.h"

void GameWndManager::AddWnd(const std::string& name, Ref<ZR_LayerWindow> window)
{
    CloseWnd(name);
    m_windows[name] = std::move(window);
}

ZR_LayerWindow* GameWndManager::QueryWnd(const std::string& name) const
{
    const auto found = m_windows.find(name);
    return found == m_windows.end() ? nullptr : found->second.get();
}

void GameWndManager::DirtyWnd(const std::string& name)
{
    if (auto* window = QueryWnd(name)) window->dirty();
}

void GameWndManager::OpenWnd(const std::string& name, Node* parent)
{
    // An open window leaves its old parent first, so opening it again moves it.
    CloseWnd(name);
    if (auto* window = QueryWnd(name)) parent->add(window);
}

void GameWndManager::CloseWnd(const std::string& name)
{
    if (auto* window = QueryWnd(name)) window->removeFromParent(false);
}

void GameWndManager::SwapWnd(const std::string& name, Node* parent)
{
    const auto* window = QueryWnd(name);
    if (window && window->parent())
        CloseWnd(name);
    else
        OpenWnd(name, parent);
}

void GameWndManager::ReleaseWnd(const std::string& name)
{
    // The name is captured by value, since the caller's string may be gone by then. Whatever
    // window bears the name in that frame is the one released.
    scheduler::post(bound(this, [this, name] {
        CloseWnd(name);
        m_windows.erase(name);
    }));
}

void GameWndManager::ReleaseAll()
{
    for (const auto& [name, window] : m_windows) window->removeFromParent();
    m_windows.clear();
}
