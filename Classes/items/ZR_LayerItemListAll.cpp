/*
 * Shows what the player owns in five lists behind five tabs. A change of tab and a change in the
 * followed data both end in onResetWnd, which fills only the list in view and hides the others.
 * The badges and the numbers of common pieces are renewed there too, whichever page is open.
 */
#include "items/ZR_LayerItemListAll.h"

#include "events/shop/data/ZR_ShopManager.h"
#include "generals/ZR_NodeGerUnit.h"
#include "items/ZR_NodeDivideUnit.h"
#include "items/ZR_NodeItemUnit.h"
#include "items/widgets/ZR_LayerItemUnionUnit.h"
#include "player/data/ZR_TutorialManager.h"
#include "team/data/ZR_TeamData.h"

// Each row pairs a list with its tab button, and its position is the page number: page 3 shows
// scroll_equip. The cases in onResetWnd use the same numbers, so a row can't be moved without
// changing Page as well.
static constexpr std::pair<const char*, const char*> pages[] = {{"scroll_bag", "btOther"},
                                                                {"scroll_ger", "Preson"},
                                                                {"scroll_union", "Union"},
                                                                {"scroll_equip", "btEquip"},
                                                                {"scroll_piece", "btPiece"}};

ZR_LayerItemListAll::ZR_LayerItemListAll(Page page)
{
    for (size_t i = 0; i < m_lists.size(); ++i) {
        bind(pages[i].first, m_lists[i]);
        bind(pages[i].second, m_buttons[i]);
    }
    BIND(m_pUnion, m_pNodePiece, m_pComonGerUnionNum, m_pComonPieceNum);
    bind("m_pNodeBag", "m_pGerBagNumber", m_bag);
    bind("m_pNodeUnion", "m_pGerUnionNumber", m_union);
    bind("m_pNodePieceItem", "m_pItemPieceNumber", m_piece);
    click("onCloseClicked", [this] { popLayer(); });
    on<BoxOpened>([](const BoxOpened& box) {
        ZR_TutorialManager::getInstance()->triggerComplete();
        showRewards(box.rewards);
    });
    open("ccbfiles/gui_main_itemlistall.ccbi");
    follow<ItemManager, ZR_GerManager, ZR_TeamData>();
    // Set after the names are bound and the layout is open, because onResetWnd uses the lists and
    // labels at once.
    m_tabs.set({m_buttons.begin(), m_buttons.end()}, [this](int) { onResetWnd(); });
    m_tabs.show(page);
}

void ZR_LayerItemListAll::onResetWnd()
{
    const int page = m_tabs.chosen();
    for (int i = 0; i < 5; ++i) m_lists[i]->setVisible(i == page);
    m_pUnion->setVisible(page == GeneralPieces);
    m_pNodePiece->setVisible(page == ItemPieces);
    showCommonPieces(m_pComonGerUnionNum, ItemKind::GeneralPiece);
    showCommonPieces(m_pComonPieceNum, ItemKind::ItemPiece);
    // Stands above the switch, as do the common pieces, because each case there returns. Whatever
    // should happen on every page has to come before it.
    showBadges();

    const auto* items = ItemManager::getInstance();
    List& list = *m_lists[page];
    // Both pages of pieces differ only in the kind they ask for. The captures by reference are
    // fine because the lambda is called only within this method.
    const auto showPieces = [&](ItemKind kind) {
        list.show(items->piecesOf(kind),
                  [](auto& each, int) { return make<ZR_LayerItemUnionUnit>(*each, true); });
    };
    switch (page) {
    case Others:
        return list.show(items->itemsOf(ItemKind::Other), [](auto& item, int) {
            return make<ZR_NodeItemUnit>(*item, ZR_NodeItemUnit::Other);
        });
    case Generals:
        // The page handed over is the one on which the furnace's own choice begins, so generals
        // lead to generals. All generals are listed here, while the furnace's list takes only the
        // idle ones.
        return showBelowFurnace(
            list, ZR_LayerGerSell::Generals, ZR_GerManager::getInstance()->getGerDataArray(),
            [](auto& general) { return make<ZR_NodeGerUnit>(*general, ZR_NodeGerUnit::Browse); });
    case GeneralPieces: return showPieces(ItemKind::GeneralPiece);
    case Equipment:
        // Here, too, the whole of the equipment is listed, where ZR_LayerGerSell asks for
        // idleEquipment.
        return showBelowFurnace(
            list, ZR_LayerGerSell::Equipment, items->itemsOf(ItemKind::Equipment),
            [](auto& item) { return make<ZR_NodeItemUnit>(*item, ZR_NodeItemUnit::Equipment); });
    case ItemPieces: return showPieces(ItemKind::ItemPiece);
    }
}

// Counts what is waiting on the tabs: boxes, and the generals and items that can be composed. The
// numbers come from the manager and not from the rows, so they hold for lists that haven't been
// filled yet.
void ZR_LayerItemListAll::showBadges()
{
    const auto* items = ItemManager::getInstance();
    m_bag.show(items->getBoxCount());
    m_union.show(items->getCanComposGerNum());
    m_piece.show(items->getCanComposItemNum());
}
