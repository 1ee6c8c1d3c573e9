#pragma once

#include "adventure/data/ZR_ExplorerManager.h"
#include "ui/ZR_LayerWindow.h"

// The lord has come upon something that doesn't wait for long: where it is, and the way to it.
class ZR_NodeAdventureDetail : public ZR_LayerWindow
{
public:
    // `go` leads there; `closed` comes when he doesn't go.
    ZR_NodeAdventureDetail(const ZR_ExplorerData& found, std::function<void()> go,
                           std::function<void()> closed);
    void onResetWnd() override; // goes when the encounter does

private:
    void close();

    uint16_t m_id;
    std::function<void()> m_closed;
};
