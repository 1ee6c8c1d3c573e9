#pragma once

#include "ui/ZR_LayerWindow.h"

// What a chest of the treasure house holds, to take it once enough was searched.
class ZR_LayerKingBoxInfo : public ZR_LayerWindow
{
public:
    explicit ZR_LayerKingBoxInfo(size_t chest); // counted from 0

    void onResetWnd() override;

private:
    size_t m_chest;
    std::array<Ref<Node>, 2> m_pRewards;
    Ref<Button> GetBtn, OkBtn;
};
