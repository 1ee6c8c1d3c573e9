#pragma once

#include "items/data/ItemManager.h"

#include "ui/ZR_LayerWindow.h"

#include <set>

class List;

// Sells what nobody wears: equipment, as the list of equipment opens it, or treasures.
class ZR_LayerListItemSale : public ZR_LayerWindow
{
public:
    explicit ZR_LayerListItemSale(ItemKind kind = ItemKind::Equipment);

    void onResetWnd() override;

private:
    ItemManager::Items offered() const { return ItemManager::getInstance()->idleItems(m_kind); }
    void refreshCount();
    void onAutoClicked();
    void onCommitClicked();

    ItemKind m_kind;
    std::set<uint64_t> m_chosen; // by uid
    Ref<List> scrollsize;
    Ref<Label> SelectCount, m_pProceeds;
};
