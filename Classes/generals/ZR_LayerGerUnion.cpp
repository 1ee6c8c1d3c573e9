/*
 * Fills one list with either the player's generals or the pieces for new ones, as the chosen tab
 * says. A press on a tab redraws the list and scrolls it to its start; a redraw for other reasons
 * leaves the scrolling alone.
 */
#include "generals/ZR_LayerGerUnion.h"

#include "generals/ZR_NodeGerUnit.h"
#include "generals/data/ZR_GerManager.h"
#include "items/ZR_NodeDivideUnit.h"
#include "items/widgets/ZR_LayerItemUnionUnit.h"

#include "engine/nodes/List.h"

ZR_LayerGerUnion::ZR_LayerGerUnion(Page page)
{
    BIND(scrollsize, now_show_node);
    bind("commonPieces", m_commonPieces);
    BIND(Preson, Union);
    bind("m_pNodeGer", "m_pGerNumber", m_ger);
    BIND(nodePiece);
    click("onListCloseClick", [this] { popLayer(); });
    open("ccbfiles/gui_main_generallist1.ccbi");
    follow<ZR_GerManager, ItemManager>();
    // The buttons must stand in the order of Page, since onResetWnd() compares the chosen index
    // with Pieces.
    m_tabs.set({Preson, Union}, [this](int) {
        onResetWnd();
        scrollsize->scrollToStart();
    });
    m_tabs.show(page);
}

void ZR_LayerGerUnion::onResetWnd()
{
    const bool isPieces = m_tabs.chosen() == Pieces;
    nodePiece->setVisible(isPieces);
    m_ger.show(ItemManager::getInstance()->getCanComposGerNum());
    isPieces ? showPieces() : showGenerals();
    // The bool is subtracted as a number: 13 rows of generals read 12, while 13 rows of pieces
    // read 13.
    now_show_node->setText(std::to_string(scrollsize->count() - !isPieces)); // without the way to the furnace
}

void ZR_LayerGerUnion::showGenerals()
{
    showBelowFurnace(*scrollsize, ZR_LayerGerSell::Generals, ZR_GerManager::getInstance()->getGerDataArray(),
                     [](auto& general) { return make<ZR_NodeGerUnit>(*general, ZR_NodeGerUnit::Browse); });
}

void ZR_LayerGerUnion::showPieces()
{
    showCommonPieces(m_commonPieces, ItemKind::GeneralPiece);
    scrollsize->show(ItemManager::getInstance()->piecesOf(ItemKind::GeneralPiece),
                     [](auto& each, int) { return make<ZR_LayerItemUnionUnit>(*each); });
}
