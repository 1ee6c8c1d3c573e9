#pragma once

#include "ui/ZR_LayerWindow.h"

#include <set>

class List;

// Sells equipment that nobody wears, opened from the list of equipment.
class ZR_LayerListItemSale : public ZR_LayerWindow
{
public:
    ZR_LayerListItemSale();

    void onResetWnd() override;

private:
    void refreshCount();
    void onAutoClicked();
    void onCommitClicked();

    std::set<uint64_t> m_chosen; // by uid
    Ref<List> scrollsize;
    Ref<Label> SelectCount, m_pProceeds;
};
