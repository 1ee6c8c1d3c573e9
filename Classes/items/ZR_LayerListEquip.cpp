/*
 * One list serves both pages: the chosen tab decides which things are fetched, which kind of row
 * is built for them, and whether the sale button or the node with the common pieces is visible. A
 * change of tab runs the same onResetWnd as a change of the items.
 */
#include "items/ZR_LayerListEquip.h"

#include "items/ZR_LayerListItemSale.h"
#include "items/ZR_NodeDivideUnit.h"
#include "items/ZR_NodeItemUnit.h"
#include "items/widgets/ZR_LayerItemUnionUnit.h"

ZR_LayerListEquip::ZR_LayerListEquip()
{
    BIND(scrollsize, btEquip, btPiece, ItemCount, btSale, m_pNodePiece);
    bind("m_pNodeItem", "m_pItemNumber", m_item);
    // The names in the layout start at 3, so the indexes 0 to 2 belong to nodePiece3 to
    // nodePiece5.
    for (size_t i = 0; i < m_commonPieces.size(); ++i)
        bind("nodePiece" + std::to_string(i + 3), m_commonPieces[i]);
    click("onSaleClicked", [this] { pushLayer(make<ZR_LayerListItemSale>()); });
    click("onCloseClicked", [this] { popLayer(); });
    open("ccbfiles/gui_main_itemlist1.ccbi");
    follow<ItemManager>();
    m_tabs.set({btEquip, btPiece}, [this](int) {
        // The new page is filled in first, so that the scrolling applies to its rows and not to
        // those of the page just left.
        onResetWnd();
        scrollsize->scrollToStart();
    });
    m_tabs.show(Equipment);
}

void ZR_LayerListEquip::onResetWnd()
{
    const auto* items = ItemManager::getInstance();
    const bool isPieces = m_tabs.chosen() == Pieces;
    const auto shown = isPieces ? items->piecesOf(ItemKind::ItemPiece) : items->itemsOf(ItemKind::Equipment);
    m_item.show(items->getCanComposItemNum());
    btSale->setVisible(!isPieces);
    m_pNodePiece->setVisible(isPieces);
    showCommonPieces(m_commonPieces, ItemKind::ItemPiece);
    ItemCount->setText(std::to_string(shown.size()));
    if (isPieces)
        scrollsize->show(shown, [](auto& each, int) { return make<ZR_LayerItemUnionUnit>(*each); });
    else
        showBelowFurnace(*scrollsize, ZR_LayerGerSell::Generals, shown,
                         [](auto& item) { return make<ZR_NodeItemUnit>(*item, ZR_NodeItemUnit::Equipment); });
}
