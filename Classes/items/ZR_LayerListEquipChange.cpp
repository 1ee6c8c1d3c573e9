/*
 * Shows the item worn in one place of a general and a list of those that can replace it. A click
 * on a row sends the request through the ItemManager, but the window stays until message::wear is
 * answered, and closes then unless the question counts as too late.
 */
#include "items/ZR_LayerListEquipChange.h"

#include "core/net/Questions.h"
#include "items/ZR_NodeItemUnit.h"
#include "items/data/ItemManager.h"
#include "items/data/Messages.h"
#include "player/data/Pages.h"

#include "engine/nodes/List.h"

ZR_LayerListEquipChange::ZR_LayerListEquipChange(uint64_t general, int place)
    : m_general(general), m_place(place)
{
    Ref<Label> m_pTitle;
    BIND(m_pTitle, equip, SubItemPositionSign);
    click("onCloseClicked", [this] { popLayer(); });
    open("ccbfiles/gui_general_equipmentchange.ccbi");
    chooseByRow(*SubItemPositionSign);
    if (isTreasure()) m_pTitle->setText("更换宝物");
    showHeader(true); // the page that has led here does without it
    follow<ItemManager>();
    on(message::wear, [this] { // a refusal leads back, too
        if (!questions::isTooLate()) popLayer();
    });
}

void ZR_LayerListEquipChange::onResetWnd()
{
    const auto* items = ItemManager::getInstance();
    const ItemData* worn = items->getWornItem(m_general, m_place);
    const auto use = isTreasure() ? ZR_NodeItemUnit::WornTreasure : ZR_NodeItemUnit::Equipment;
    // An empty place has no worn item: the node is hidden, and its content is set to null so that
    // no former item stays in it.
    equip->setVisible(worn != nullptr);
    equip->setContent(worn ? make<ZR_NodeItemUnit>(*worn, use) : nullptr);

    const auto putOn = bound(this, [this](ZR_NodeItemUnit& row) {
        auto* items = ItemManager::getInstance();
        // The row hands over just its uid, and the item is looked up at the moment of the click.
        // If it has gone since the list was built, nothing is sent.
        const ItemData* item = items->getItemDataByUID(row.uid());
        if (!item) return;
        items->cs_item_up_equip(m_general, m_place, *item);
    });
    SubItemPositionSign->show(items->getCanEquipArray(m_general, m_place), [putOn](auto& item, int) {
        return make<ZR_NodeItemUnit>(*item, ZR_NodeItemUnit::Wear, putOn);
    });
}
