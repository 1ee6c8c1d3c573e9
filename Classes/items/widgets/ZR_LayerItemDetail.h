#pragma once

#include "items/data/ItemData.h"

#include "ui/ZR_LayerWindow.h"

// What an item is: its card, stars, attributes and description, and of one of the lord's own how far it has come. It
// opens over everything, from wherever one is shown.
class ZR_LayerItemDetail : public ZR_LayerWindow
{
public:
    explicit ZR_LayerItemDetail(uint16_t itemID, uint64_t uid = 0); // 0 = any of its kind
    void onResetWnd() override;

private:
    void showOwn(const ItemData& item);

    uint16_t m_itemID;
    uint64_t m_uid;

    Ref<Label> m_pGerName, m_pTextLevel, Exp, m_pdiscribe;
    Ref<Node> gerCard, m_pRank;
    Ref<ProgressBar> m_pQulity;
    std::array<Ref<Sprite>, 7> m_stars;
    std::array<Ref<Label>, 4> m_attributes;
};

void showItemKind(uint16_t itemID);
void showItem(const ItemData& item); // one of the lord's own
