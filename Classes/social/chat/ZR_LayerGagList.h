#pragma once

#include "ui/ZR_LayerWindow.h"

class List;

// Those of whom the player doesn't want to hear in the chat.
class ZR_LayerGagList : public ZR_LayerWindow
{
public:
    ZR_LayerGagList();
    void onResetWnd() override;

private:
    Ref<List> m_pNodeList;
};
