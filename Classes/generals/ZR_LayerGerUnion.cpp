#include "generals/ZR_LayerGerUnion.h"

#include "generals/ZR_NodeGerUnit.h"
#include "generals/data/ZR_GerManager.h"
#include "items/data/ItemManager.h"
#include "items/widgets/Reward.h"
#include "items/widgets/ZR_LayerItemUnionUnit.h"

#include "engine/nodes/List.h"

#include <algorithm>
#include <tuple>

ZR_LayerGerUnion::ZR_LayerGerUnion(Page page)
{
    bind("scrollsize", scrollsize);
    bind("now_show_node", now_show_node);
    bind("commonPieces", m_commonPieces);
    bind("Preson", Preson);
    bind("Union", Union);
    bind("m_pNodeGer", "m_pGerNumber", m_ger);
    bind("nodePiece", nodePiece);
    click("onListCloseClick", [this] { popLayer(true); });
    onYes(10632, &ZR_LayerGerUnion::sc_item_compound);
    open("ccbfiles/gui_main_generallist1.ccbi");
    follow<ZR_GerManager, ItemManager>();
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
    now_show_node->setText(std::to_string(scrollsize->count()));
    arrange();
}

void ZR_LayerGerUnion::showGenerals()
{
    scrollsize->show(ZR_GerManager::getInstance()->getGerDataArray(), [](auto& general, int) {
        return make<ZR_NodeGerUnit>(*general, ZR_NodeGerUnit::Browse);
    });
}

// Those that suffice go first, by general; then the most pieces, the best general.
static auto placeOf(const Ref<ItemData>& pieces)
{
    const auto* items = ItemManager::getInstance();
    const ItemTemplete& kind = *pieces->templete();
    if (items->getCanComposNum(*pieces) > 0) return std::tuple(0, 0, 0, kind.composeItemID);
    return std::tuple(1, -pieces->itemNumber, -items->getStarOfMade(kind), kind.composeItemID);
}

void ZR_LayerGerUnion::showPieces()
{
    const auto* items = ItemManager::getInstance();
    for (uint16_t i = 0; i < m_commonPieces.size(); ++i)
        m_commonPieces[i]->setText(
            std::to_string(items->getItemEntityCount(static_cast<uint16_t>(21141 + i))));

    auto pieces = items->itemsOf(ItemKind::GeneralPiece);
    std::erase_if(pieces, [](auto& each) { return each->itemNumber == 0; });
    std::ranges::stable_sort(pieces, {}, placeOf);
    scrollsize->show(std::move(pieces), [](auto& each, int) { return make<ZR_LayerItemUnionUnit>(*each); });
}

void ZR_LayerGerUnion::sc_item_compound(SerBuffer& reply)
{
    if (const ItemTemplete* piece = ItemManager::getInstance()->getItemTempleteByID(reply.u16()))
        showRewards({{RewardTempleteValue::General, piece->composeItemID, 1}});
}
