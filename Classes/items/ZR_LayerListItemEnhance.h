#pragma once

#include "ui/ZR_LayerWindow.h"

class List;

// Chooses which other copy of a piece of equipment shall be melted into it.
class ZR_LayerListItemEnhance : public ZR_LayerWindow
{
public:
    ZR_LayerListItemEnhance(uint64_t uid, std::function<void(uint64_t uid)> chosen);
    void onResetWnd() override;

private:
    uint64_t m_uid;
    std::function<void(uint64_t uid)> m_chosen;
    Ref<List> SubItemPositionSign;
};
