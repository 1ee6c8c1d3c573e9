#pragma once

#include "ui/ZR_LayerWindow.h"

// The chat's button, which floats over the main scene. It can be dragged along the edges of the screen, and glows when
// somebody has spoken.
class ZR_LayerChatMain : public ZR_LayerWindow
{
public:
    ZR_LayerChatMain();
    void onResetWnd() override;

    bool hit(Point world) const override;
    bool touchBegan(const Touch& touch) override;
    void touchMoved(const Touch& touch) override;
    void touchEnded(const Touch& touch) override;
    void touchCancelled(const Touch& touch) override;

private:
    void slideToEdge();

    Ref<Node> m_pSprite;
    bool m_hasNews = false, m_isDragged = false;
};
