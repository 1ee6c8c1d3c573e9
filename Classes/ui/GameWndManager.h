#pragma once

#include "core/Singleton.h"
#include "ui/ZR_LayerWindow.h"

#include <map>
#include <string>

// Only tests use this one. Windows that are known by a name and stay as they were while nobody sees them.
class GameWndManager : public Singleton<GameWndManager>
{
public:
    void AddWnd(const std::string& name, Ref<ZR_LayerWindow> window);
    ZR_LayerWindow* QueryWnd(const std::string& name) const; // null when there is none

    void DirtyWnd(const std::string& name);
    void OpenWnd(const std::string& name, Node* parent);
    void CloseWnd(const std::string& name);
    void SwapWnd(const std::string& name, Node* parent); // closes an open one, opens a closed one
    void ReleaseWnd(const std::string& name); // in the next frame: a window may ask for its own end
    void ReleaseAll();

private:
    std::map<std::string, Ref<ZR_LayerWindow>> m_windows;
};
