#pragma once

#include "ui/ZR_LayerWindow.h"

// Only tests use this one. A window with one page at a time inside it. The next page comes with the next picture, at
// once or sliding in. The window redraws whenever it returns.
class ZR_LayerWindowEx : public ZR_LayerWindow
{
public:
    // The first page asked for within a frame wins.
    void replaceChildLayer(Ref<Node> page, float slideSeconds = 0);

    void onEnter() override;

private:
    void change();

    Ref<Node> m_page, m_next;
    float m_slideSeconds = 0;
};
