#pragma once

#include "ui/ZR_LayerWindow.h"

// Only the gallery opens this one. The row of the settings that binds a microblog, or says which one is bound.
class ZR_NodeUnitWeibo : public ZR_LayerWindow
{
public:
    ZR_NodeUnitWeibo();

    void onResetWnd() override;

private:
    Ref<Node> m_pNodeNotLogin, m_pNodeHasLogin;
    Ref<Label> m_pTextLock;
};
