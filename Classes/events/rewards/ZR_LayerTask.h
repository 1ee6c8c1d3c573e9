#pragma once

#include "ui/ZR_LayerWindow.h"

#include "engine/nodes/List.h"

// The day's tasks, from the home screen: what is done brings its reward, and a button leads to what isn't.
class ZR_LayerTask : public ZR_LayerWindow
{
public:
    ZR_LayerTask();

    void onResetWnd() override;

private:
    Ref<List> m_pNode;
};
